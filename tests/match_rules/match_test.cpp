#include <gtest/gtest.h>

#include <deque>
#include <map>
#include <random>

#include "match_rules/analytic_events.h"
#include "match_rules/match_module.h"
#include "match_rules/records/constants.h"
#include "match_rules/records/replay_turn_data.h"
#include "model/progression/sponsors.h"
#include "protocol/messages/match.h"
#include "protocol/serializer/serializer.h"

namespace {

using namespace Shared::Messages;
using namespace Shared::Messages::Models;
using Kesh::Match::MatchModule;

const Ref<ISerializer> Wire = ISerializer::Create();

struct QuietLogger : ILogger {
    void Log(std::string_view) override {}
    void LogError(std::string_view) override {}
    void LogWarning(std::string_view) override {}
    void LogException(const std::exception&) override {}
};

/// What arrives at the other end.
template <class Message>
Ref<Message> Sent(const Ref<Message>& message) {
    return Wire->Deserialize(Wire->Serialize(message)).template As<Message>();
}

/// Pins knocked down in three frames, with the bonus balls thrown so far.
int Total(const std::vector<int>& pins) {
    const auto ball = [&](std::size_t i) { return i < pins.size() ? pins[i] : 0; };
    int total = 0;
    for (std::size_t frame = 0, i = 0; frame < 3; ++frame) {
        const bool isStrike = ball(i) == 10;
        const int own = isStrike ? 10 : ball(i) + ball(i + 1);
        total += own + (isStrike ? ball(i + 1) + ball(i + 2) : own == 10 ? ball(i + 2) : 0);
        i += isStrike ? 1 : 2;
    }
    return total;
}

Ref<ReplayFrame> FrameWith(const List<int32_t>& standing) {
    auto frame = Make<ReplayFrame>();
    for (const int32_t pin : standing)
        frame->PositionDatas.Add(
            ReplayPositionData::Create(static_cast<ReplayObjectType>(pin), {0, 0.002f, 18}, {0, 77, 0}));
    return frame;
}

Ref<ReplayTurnData> Turn(const PlayerFrameData& turn, const List<int32_t>& start, const List<int32_t>& end) {
    auto recorded = Make<ReplayTurnData>(turn.PlayerID);
    recorded->SetTurnInfo(turn.Frame, turn.Throw);
    recorded->PinLayout = turn.PinLayout;
    recorded->AddReplayFrame(FrameWith(start));
    recorded->AddReplayFrame(FrameWith(end));
    return recorded;
}

Ref<MatchModule> NewMatch(const std::vector<const char*>& ids,
                          MatchModule::Services services = {Make<QuietLogger>(), nullptr, nullptr}) {
    auto cards = List<Ref<ShortPlayerData>>::Empty();
    for (const char* id : ids) {
        auto card = Make<ShortPlayerData>();
        card->PlayerId = id;
        for (const char* ball : {"a", "b", "c", "d", "e"}) {
            auto state = Make<ShortPlayerData::PlayerRackspotState::MatchBallState>();
            state->BallTemplateId = ball;
            card->Rackspot->BallsState.Add(state);
        }
        cards.Add(card);
    }
    auto layouts = List<Ref<MatchPinLayout>>::Empty();
    for (const char* pattern : {"", "44,33,35,22,24,26,11,13,15,17", "33,35,22,24,26,11,13,15,17,44", "", ""}) {
        auto layout = Make<MatchPinLayout>();
        layout->Layout = pattern;
        layouts.Add(layout);
    }
    return MatchModule::Create(3, ControlType::Slingshot, cards, {Make<Rpg::PlayerRpgCharacteristics>()}, {layouts},
                               "sequence", std::move(services), false);
}

/// A phone in a match: it shows its turns at once and hears from the server some time later.
struct Phone {
    Text Id;
    MatchModule& Server;
    Ref<MatchModule> Match;
    std::deque<Ref<MatchSyncResponse>> Answers;
    std::map<std::string, std::vector<int>> SeenPins;    // by player
    std::map<std::string, int> SeenFame;

    Phone(const char* id, MatchModule& server) : Id(id), Server(server) { Join(); }

    /// Also after a restart: everything comes from the server.
    void Join() {
        Answers.clear();
        auto request = Make<MatchSyncRequest>();
        request->ShouldAddOpponentReplays = true;
        const auto state = Sent(Server.GetSyncMessage(*Sent(request), Id));
        Match = MatchModule::Create(*state, {Make<QuietLogger>(), nullptr, nullptr});
        Match->ApplySyncMessage(state, Id);
    }

    void HearAnswer() {
        if (Answers.empty()) return;
        EXPECT_TRUE(Match->ApplySyncMessage(Answers.front(), Id));
        Answers.pop_front();
    }

    void Report(const Ref<ReplayTurnData>& turn) {
        SeenPins[*turn->PlayerId].push_back(turn->GetStartPinsUnIndices().Count() -
                                            turn->GetEndPinsUpIndices().Count());
        SeenFame[*turn->PlayerId] += turn->FamePoints;
        auto request = Make<AddPlayerTurnRequest>();
        request->Data = turn;
        Match->AddPlayerTurn(*request, Id);
        Answers.push_back(Sent(Server.AddPlayerTurn(*Sent(request), Id)));
    }

    /// The recorded turn of another player, asked for when it is missing.
    Ref<ReplayTurnData> Watch(const PlayerFrameData& turn) {
        const auto find = [&] {
            return Match->GetPlayerMatchData(turn.PlayerID)->GetReplayTurnData(turn.Frame, turn.Throw);
        };
        if (!find()) {
            auto request = Make<OpponentReplayRequest>();
            request->RequestingPlayerId = Id;
            request->ReplayFrame = turn.Frame;
            Match->ApplyOpponentsReplays(Sent(Server.GetOpponentsReplays(*Sent(request))));
        }
        return find() ? find()->GetStrippedData() : nullptr;
    }

    /// Throws or watches the next ball; nothing when the other player has not thrown it yet.
    void Step(std::mt19937& random) {
        const auto next = Match->GetNextTurnForPlayer(Id);
        const auto offer = Match->GetBallsForThrow(Id, next->PlayerID);
        ASSERT_EQ(offer.size(), 3u);
        if (next->PlayerID != Id) {
            const auto watched = Watch(*next);
            if (!watched) return;
            EXPECT_TRUE(std::find(offer.begin(), offer.end(), watched->BallId) != offer.end());
            Report(watched);
            return;
        }
        const List<int32_t> start = Match->GetPlayerMatchData(Id)->MetaData->MatchData->GetLastThrowPinsUp();
        auto end = List<int32_t>::Empty();
        const unsigned chance = random() % 3;    // of 0 nothing stays up
        for (const int32_t pin : start) {
            if (random() % 3 < chance) end.Add(pin);
        }
        const auto turn = Turn(*next, start, end);
        turn->BallId = offer[random() % offer.size()];
        turn->FamePoints = random() % 50;
        Report(turn);
        const auto following = Match->GetBallsForThrow(Id, Id);    // the ball goes to the back of the rack
        EXPECT_EQ(std::find(following.begin(), following.end(), turn->BallId), following.end());
    }

    void ExpectToSeeWhatWasThrown() const {
        const auto frames = Match->GetMatchFrameInfosForPlayer(Id);
        const auto fame = Match->GetMatchFamePointsForPlayer(Id);
        for (const auto& [player, pins] : SeenPins) {
            int shown = 0;
            for (const FrameInfo& frame : *frames.Find(player)) shown += frame.FullScore();
            ASSERT_EQ(shown, Total(pins)) << *Id << " sees " << player;
            ASSERT_EQ(*fame.Find(player), SeenFame.at(player)) << *Id << " sees " << player;
        }
    }
};

int TotalOn(const MatchModule& match, const Text& player) {
    return match.GetPlayerMatchData(player)->MetaData->MatchData->GetScore();
}

TEST(Match, TwoPhonesAndTheServerAgreeWhateverTheDelay) {
    constexpr int Matches = 1000;
    for (int seed = 0; seed < Matches; ++seed) {
        SCOPED_TRACE(seed);
        std::mt19937 random(seed);
        const auto server = NewMatch({"ann", "bob"});
        Phone phones[] = {{"ann", *server}, {"bob", *server}};
        int steps = 0;
        while (!phones[0].Match->IsMatchCompleted("ann") || !phones[1].Match->IsMatchCompleted("bob")) {
            ASSERT_LT(++steps, 2000);
            Phone& phone = phones[random() % 2];
            switch (random() % 16) {
                case 0:
                    phone.Join();
                    break;
                case 1:
                case 2:
                case 3:
                case 4:
                case 5:
                case 6:
                    phone.HearAnswer();
                    break;
                default:
                    if (!phone.Match->IsMatchCompleted(phone.Id)) phone.Step(random);
            }
            phone.ExpectToSeeWhatWasThrown();
            if (testing::Test::HasFailure()) return;
        }
        for (Phone& phone : phones) {
            while (!phone.Answers.empty()) phone.HearAnswer();
            phone.ExpectToSeeWhatWasThrown();
            for (const char* player : {"ann", "bob"})
                ASSERT_EQ(TotalOn(*phone.Match, player), TotalOn(*server, player)) << *phone.Id << " sees " << player;
        }
        ASSERT_TRUE(server->IsMatchCompletedForAllPlayers({"ann", "bob"}));
        ASSERT_EQ(server->GetMatchEndData("bob")->Score, Total(phones[0].SeenPins["bob"]));
    }
}

TEST(Match, IsOverForAllWhenOneLeaves) {
    const auto server = NewMatch({"ann", "bob"});
    EXPECT_THROW(server->ProcessMessage(Make<LeaveMatchRequest>(), "eve"), Error);
    EXPECT_THROW(server->ProcessMessage(nullptr, "ann"), Error);
    EXPECT_FALSE(server->IsMatchCompleted("bob"));

    auto request = Make<LeaveMatchRequest>();
    request->RequestId = 7;
    EXPECT_EQ(server->ProcessMessage(request, "ann")->RequestId, 7);
    EXPECT_TRUE(server->IsMatchCompleted("bob"));
}

TEST(Match, AnswersStrangersWithAnError) {
    const auto server = NewMatch({"ann", "bob"});
    const auto answer = server->GetSyncMessage(*Make<MatchSyncRequest>(), "eve");
    EXPECT_EQ(answer->Error->Message, "Player is not in match");
    EXPECT_FALSE(server->ApplySyncMessage(answer, "ann"));
    EXPECT_FALSE(server->IsMatchCompleted("eve"));
    EXPECT_TRUE(server->GetMatchFrameInfosForPlayer("eve").IsBlank());

    auto report = Make<AddPlayerTurnRequest>();
    report->Data = Turn(*server->GetNextTurnForPlayer("ann"), Constants::AllPinsUpIndices, {0});
    EXPECT_TRUE(server->AddPlayerTurn(*report, "eve")->Error);
    EXPECT_EQ(TotalOn(*server, "ann"), 0);
}

TEST(Match, ADamagedTurnChangesNothing) {
    const auto match = NewMatch({"ann", "bob"});
    auto report = Make<AddPlayerTurnRequest>();
    report->Data = Turn(*match->GetNextTurnForPlayer("ann"), Constants::AllPinsUpIndices, {0});
    report->Data->LastFrame->PositionDatas[0]->Position = {0, 0};
    EXPECT_THROW(match->AddPlayerTurn(*report, "ann"), Error);
    EXPECT_FALSE(match->GetPlayerFrameData("ann"));
    EXPECT_TRUE(match->GetPlayerMatchData("ann")->Replays.IsBlank());
}

TEST(Match, KeepsItsOrderOfTurnsWhenAnAnswerHasNone) {
    const auto match = NewMatch({"ann", "bob"});
    auto answer = match->GetSyncMessage(*Make<MatchSyncRequest>(), "ann");
    answer->PlayerTurnData = List<Text>::Empty();
    EXPECT_TRUE(match->ApplySyncMessage(answer, "ann"));
    EXPECT_EQ(match->GetNextTurnForPlayer("ann")->PlayerID, "ann");
}

TEST(Match, TheLastFrameTakesANewLayoutForEachRack) {
    // Balls thrown, then the index of the layout of the next: five of them, by pattern.
    const struct {
        std::vector<int> Balls;
        const char* Layout;
    } cases[] = {{{}, "first"},
                 {{10, 10}, "third"},
                 {{10, 10, 10}, "fourth"},
                 {{10, 10, 10, 10}, "fifth"},
                 {{10, 10, 10, 7}, "fourth"},
                 {{10, 10, 7}, "third"},
                 {{10, 10, 7, 3}, "fourth"}};
    for (const auto& c : cases) {
        const auto match = NewMatch({"ann"});
        auto& layouts = match->Players[0]->MetaData->PinLayouts;
        int i = 0;
        for (const char* name : {"first", "second", "third", "fourth", "fifth"}) layouts[i++]->Layout = name;
        for (const int pins : c.Balls) {
            const List<int32_t> start = match->Players[0]->MetaData->MatchData->GetLastThrowPinsUp();
            std::vector<int32_t> end = start.Items();
            end.resize(end.size() - pins);
            auto request = Make<AddPlayerTurnRequest>();
            request->Data = Turn(*match->GetNextTurnForPlayer("ann"), start, end);
            request->Data->PinLayout = "";
            match->AddPlayerTurn(*request, "ann");
        }
        EXPECT_EQ(match->GetNextTurnForPlayer("ann")->PinLayout, c.Layout) << testing::PrintToString(c.Balls);
    }
}

TEST(Match, TheServerReportsThrows) {
    struct Receiver : Kesh::Pylk::AnalyticEvents::IAnalyticEventReceiver {
        void AddEvent(const Ref<Kesh::Pylk::AnalyticEvents::IAnalyticEvent>& event) override {
            Last = event.As<Kesh::Pylk::AnalyticEvents::MatchEvent>();
        }
        void Flush() override {}
        Ref<Kesh::Pylk::AnalyticEvents::MatchEvent> Last;
    };
    const auto receiver = Make<Receiver>();
    const auto server = NewMatch({"ann"}, {Make<QuietLogger>(), receiver, Wire});

    const auto turn = Turn(*server->GetNextTurnForPlayer("ann"), Constants::AllPinsUpIndices, {6, 9});
    const struct {
        ReplayCommandType Type;
        ReplayCommandState State;
        float Time;
        List<float> Parameters;
    } commands[] = {{ReplayCommandType::AimBall, ReplayCommandState::Start, 2, {}},
                    {ReplayCommandType::ChangeAimTwist, ReplayCommandState::Execute, 5, {30}},
                    {ReplayCommandType::ChangeAimTwist, ReplayCommandState::Execute, 3, {10}},
                    {ReplayCommandType::AimBall, ReplayCommandState::Stop, 6, {}}};
    for (const auto& c : commands) {
        auto command = Make<ReplayCommand>();
        command->Type = c.Type;
        command->State = c.State;
        command->Time = c.Time;
        command->Parameters = c.Parameters;
        turn->AddReplayCommand(command);
    }
    turn->SerializeInternals(*Wire);
    auto request = Make<AddPlayerTurnRequest>();
    request->Data = turn;
    server->AddPlayerTurn(*request, "ann");

    ASSERT_TRUE(receiver->Last);
    EXPECT_EQ(receiver->Last->EventType, "THROW");
    EXPECT_EQ(receiver->Last->ThrowNumber, 1);
    EXPECT_EQ(receiver->Last->PinsDown, 8);
    EXPECT_EQ(receiver->Last->SpinThrowValue, 30);
    EXPECT_EQ(receiver->Last->ControlTime, 4);

    const auto payload = Kesh::Pylk::AnalyticEvents::AnalyticEventPayload::FromAnalyticEvent(*receiver->Last);
    EXPECT_EQ(payload.StreamName, "Match");
    EXPECT_EQ(payload.PartitionKey, receiver->Last->PlayerId);
    EXPECT_NE(payload.Data.find("\"PinsDown\":8"), std::string::npos) << payload.Data;
}

}    // namespace
