#include "match_rules/records/match_data.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <random>

#include "match_rules/records/constants.h"

namespace {

using namespace Shared::Messages;
using namespace Shared::Messages::Models;

void Throw(MatchData& match, const List<int32_t>& standing, int32_t famePoints = 0) {
    const int32_t index = match.GetLastThrow()->ThrowIndex;
    match.SetThrowPinsUpAndProceedGame(standing, index, false, "ball", Constants::PIN_LAYOUT_DEFAULT_PATTERN);
    match.SetThrowFamePoints(famePoints, index);
}

/// Knocks down so many of the pins that stand, the head pin last.
void Knock(MatchData& match, int pins) {
    std::vector<int32_t> standing = match.GetLastThrowPinsUp().Items();
    standing.resize(standing.size() - pins);
    Throw(match, standing);
}

Ref<MatchData> Rebuilt(const MatchData& match) {
    auto copy = Make<MatchData>();
    copy->IsCompleted = match.IsCompleted;
    for (const auto& ball : match.Throws) copy->Throws.Add(Make<ThrowData>(*ball));
    copy->RecreateData();
    return copy;
}

/// What a record answers to every question, as one row of numbers.
std::vector<int> Answers(const MatchData& match) {
    std::vector<int> answers{match.IsCompleted, match.GetScore(), match.GetFamePoints()};
    const auto addFrames = [&](const std::vector<FrameInfo>& frames) {
        answers.push_back(frames.size());
        for (const FrameInfo& frame : frames) {
            answers.insert(answers.end(), {frame.IsClosed, frame.IsCompleted});
            for (const ThrowInfo& ball : frame.Throws)
                answers.insert(answers.end(), {ball.Score, static_cast<int>(ball.Type), static_cast<int>(ball.Result)});
        }
    };
    addFrames(match.GetFrameInfo());
    for (int frame = 0; frame <= 4; ++frame) {
        addFrames(match.GetFrameInfoTill(frame));
        answers.push_back(match.GetFamePointsTill(frame));
        for (int ball = 1; ball <= 3; ++ball) {
            addFrames(match.GetFrameInfoTill(frame, ball));
            answers.insert(answers.end(), {match.GetThrowIndex(frame, ball), match.IsFrameClosedFor(frame, ball),
                                           match.IsMatchCompletedFor(frame, ball), match.GetFamePointsTill(frame, ball),
                                           match.GetThrowCountWithAllStartPinsUpFor(frame, ball)});
        }
    }
    for (const auto& ball : match.Throws) {
        answers.push_back(ball->ThrowIndex);
        answers.insert(answers.end(), ball->StartPinsUp.begin(), ball->StartPinsUp.end());
    }
    return answers;
}

TEST(MatchData, ScoresThreeFrames) {
    const struct {
        const char* Name;
        std::vector<int> Throws;
        int Total;
        bool IsCompleted;
        ThrowResult Last;
    } cases[] = {
        {"no ball", {}, 0, false, ThrowResult::None},
        {"a strike earns the next two balls", {10, 7, 2}, 28, false, ThrowResult::Open},
        {"a spare earns the next ball", {7, 3, 4}, 18, false, ThrowResult::AnyPin},
        {"three open frames", {4, 5, 4, 5, 4, 5}, 27, true, ThrowResult::Open},
        {"nothing but strikes", {10, 10, 10, 10, 10}, 90, true, ThrowResult::Strike},
        {"a spare at the end brings one more ball", {0, 0, 0, 0, 9, 1, 10}, 20, true, ThrowResult::Strike},
        {"the last rack is played on after a strike", {0, 0, 0, 0, 10, 6}, 16, false, ThrowResult::AnyPin},
        {"and then ends the match", {0, 0, 0, 0, 10, 6, 4}, 20, true, ThrowResult::Spare},
    };
    for (const auto& c : cases) {
        auto match = MatchData::Create();
        for (const int pins : c.Throws) Knock(*match, pins);
        EXPECT_EQ(match->GetScore(), c.Total) << c.Name;
        EXPECT_EQ(match->IsCompleted, c.IsCompleted) << c.Name;
        EXPECT_EQ(match->Throws.Count(), c.Throws.size() + !c.IsCompleted) << c.Name;
        const auto thrown = std::find_if(match->Frames.rbegin(), match->Frames.rend(),
                                         [](const FrameData& frame) { return frame.Info().IsValid(); });
        const ThrowInfo last = thrown == match->Frames.rend() ? ThrowInfo() : thrown->Info().GetLastThrowInfo();
        EXPECT_EQ(last.Result, c.Last) << c.Name;

        if (!c.IsCompleted) continue;    // else it ends with its last ball, and not before
        const int balls = match->Throws.Count() - match->GetLastFrame().StartThrow->ThrowIndex;
        EXPECT_TRUE(match->IsMatchCompletedFor(3, balls)) << c.Name;
        EXPECT_FALSE(match->IsMatchCompletedFor(3, balls - 1)) << c.Name;
    }
}

TEST(MatchData, AnswersTheSameWhenRebuiltFromItsThrows) {
    std::mt19937 random(7);
    for (int i = 0; i < 300; ++i) {
        auto match = MatchData::Create();
        while (!match->IsCompleted) {
            ASSERT_EQ(Answers(*match), Answers(*Rebuilt(*match))) << "match " << i;
            std::vector<int32_t> standing;
            const unsigned chance = random() % 3;    // of 0 a pin never stays up
            for (const int32_t pin : match->GetLastThrowPinsUp()) {
                if (random() % 3 < chance) standing.push_back(pin);
            }
            Throw(*match, standing, random() % 20);
        }
        ASSERT_EQ(Answers(*match), Answers(*Rebuilt(*match))) << "match " << i;
    }
}

TEST(MatchData, TakesOverTheServersRecordWithoutLosingAThrow) {
    auto server = MatchData::Create();
    auto client = MatchData::Create();
    for (const int pins : {10, 3}) {
        Knock(*server, pins);
        Knock(*client, pins);
    }
    const auto late = Rebuilt(*server);
    Knock(*client, 6);    // the server's answer to the ball before is still on its way
    const auto before = Answers(*client);
    client->Sync(*late);
    EXPECT_EQ(Answers(*client), before);

    for (const int pins : {6, 10, 10, 2}) Knock(*server, pins);
    client->Sync(*server);
    EXPECT_EQ(Answers(*client), Answers(*server));
    EXPECT_TRUE(client->IsCompleted);
}

}    // namespace
