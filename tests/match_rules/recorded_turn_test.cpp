#include <gtest/gtest.h>

#include <cmath>

#include "match_rules/records/player_match_data.h"
#include "match_rules/records/recorded_replay.h"
#include "match_rules/records/replay_turn_data.h"
#include "protocol/serializer/serializer.h"

namespace {

using namespace Shared::Messages;
using namespace Shared::Messages::Models;

/// Frames 0, 1, 2 …, each with the objects that start a sound in it.
Ref<ReplayTurnData> TurnWithSounds(const std::vector<std::vector<ReplayObjectType>>& sounds) {
    auto turn = Make<ReplayTurnData>("ann");
    for (const auto& sounding : sounds) {
        auto frame = Make<ReplayFrame>();
        frame->Time = turn->GetFrames().size();
        for (const auto object : sounding)
            frame->SoundEvents.Add(ReplaySoundData::Create(object, frame->Time, ReplaySoundData::SoundEventType::PLAY));
        turn->AddReplayFrame(frame);
    }
    return turn;
}

/// The frames that are kept, each with the frames from which its sounds come: "0 3:1,2 4".
std::string Describe(const ReplayTurnData& turn) {
    std::string text;
    for (const auto& frame : turn.GetFrames()) {
        text += (text.empty() ? "" : " ") + std::to_string(int(frame->Time));
        char separator = ':';
        for (const auto& sound : frame->SoundEvents) {
            text += separator + std::to_string(sound->SoundId);
            separator = ',';
        }
    }
    return text;
}

TEST(RecordedTurn, DroppedFramesHandTheirSoundsOn) {
    constexpr auto Ball = ReplayObjectType::Ball, Pin = ReplayObjectType::Pin1;
    const struct {
        int Compression;
        std::vector<std::vector<ReplayObjectType>> Sounds;
        const char* Kept;
    } cases[] = {
        {1, {{Ball}, {}, {Pin}}, "0:0 1 2:2"},
        {-1, {{}, {Pin}}, "0 1:1"},
        {0, {{}, {Pin}, {}, {}}, "0 3:1"},
        {3, {{}, {}, {}, {}, {Pin}, {}, {}, {Ball}}, "0 3 6:4 7:7"},
        {3, {{}, {Ball, Pin}, {Ball}, {}}, "0 3:1,2"},    // the ball sounds again: only the later one counts
        {3, {}, ""},
    };
    for (const auto& c : cases) {
        const auto turn = TurnWithSounds(c.Sounds);
        turn->FrameCompression = c.Compression;
        turn->Compress();
        EXPECT_EQ(Describe(*turn), c.Kept) << "every " << c.Compression;
    }
}

TEST(RecordedTurn, TravelsPacked) {
    const auto serializer = Kesh::Pylk::Serializer::Serializer::Create();
    const auto turn = TurnWithSounds({{}, {ReplayObjectType::Ball}, {}});
    turn->GetFrames()[0]->PositionDatas.Add(ReplayPositionData::Create(ReplayObjectType::Pin5, {0, 0, 18}, {0, 9, 0}));
    auto command = Make<ReplayCommand>(ReplayCommandSource::PhysicEvent);
    command->Parameters.Add(0.5f);
    const Ref<ReplayFrame> last = turn->LastFrame;
    turn->AddReplayCommand(nullptr);    // a peer may leave gaps
    turn->AddReplayCommand(command);
    turn->AddReplayFrame(nullptr);
    turn->AddReplayFrame(last);
    turn->SerializeInternals(*serializer);

    const auto arrived = serializer->Decompress<ReplayTurnData>(Bytes(serializer->Compress(turn)));
    EXPECT_TRUE(arrived->GetFrames().empty());
    EXPECT_EQ(arrived->GetStartPinsUnIndices(), List<int32_t>{4});
    EXPECT_EQ(arrived->GetEndPinsUpIndices(), List<int32_t>::Empty());

    arrived->DeserializeInternals(*serializer);
    EXPECT_EQ(Describe(*arrived), "0 1:1 2 2");
    EXPECT_EQ(arrived->GetCommands().at(0)->Parameters, List<float>{0.5f});
    EXPECT_EQ(Describe(*arrived->GetStrippedData()), "0 2");

    arrived->FramesData.Clear();
    EXPECT_THROW(arrived->DeserializeInternals(*serializer), Error);
}

TEST(RecordedTurn, IsRefusedWhenNoGameCanHaveRecordedIt) {
    const auto serializer = Kesh::Pylk::Serializer::Serializer::Create();
    const List<float> place{0, 0, 18};
    const auto isShown = [&](const List<Ref<ReplayPositionData>>& things, const List<Ref<ReplaySoundData>>& sounds) {
        const auto turn = TurnWithSounds({{}});
        turn->LastFrame->PositionDatas = things;
        turn->LastFrame->SoundEvents = sounds;
        turn->SerializeInternals(*serializer);
        try {
            turn->DeserializeInternals(*serializer);
            return true;
        } catch (const Error&) {
            return false;
        }
    };
    const auto pin = [](const List<float>& position, const List<float>& rotation) {
        return ReplayPositionData::Create(ReplayObjectType::Pin1, position, rotation);
    };
    const std::vector<Ref<ReplayPositionData>> eleven(11, pin(place, place)), many(12, pin(place, place));
    EXPECT_TRUE(isShown(eleven, List<Ref<ReplaySoundData>>::Empty()));
    EXPECT_FALSE(isShown(many, List<Ref<ReplaySoundData>>::Empty()));
    EXPECT_FALSE(isShown(eleven, {nullptr}));
    EXPECT_FALSE(isShown({nullptr}, List<Ref<ReplaySoundData>>::Empty()));
    for (const auto& wrong : {List<float>(), List<float>{1}, List<float>{0, 0, NAN}}) {
        EXPECT_FALSE(isShown({pin(wrong, place)}, List<Ref<ReplaySoundData>>::Empty()));
        EXPECT_FALSE(isShown({pin(place, wrong)}, List<Ref<ReplaySoundData>>::Empty()));
    }
}

Ref<ReplayTurnData> Turn(int frame, int ball, float secondsToThrow = 0) {
    auto turn = TurnWithSounds({{}, {}});
    turn->SetTurnInfo(frame, ball);
    auto command = Make<ReplayCommand>(ReplayCommandSource::PhysicEvent);
    command->Type = ReplayCommandType::ThrowBall;
    command->Time = secondsToThrow;
    turn->AddReplayCommand(command);
    return turn;
}

TEST(PlayerMatch, StoresTurnsInPlayingOrder) {
    const auto player = PlayerMatchData::Create(1, ControlType::Slingshot, nullptr, nullptr, nullptr, nullptr);
    const auto again = Turn(1, 2);
    for (const auto& turn : {Turn(1, 1), Turn(2, 1), Turn(1, 2), Turn(2, 2), again}) player->AddPlayerTurn(turn);

    std::string order;
    for (const auto& turn : player->Replays) order += std::to_string(turn->Frame) + std::to_string(turn->Throw) + " ";
    EXPECT_EQ(order, "11 12 21 22 ");
    EXPECT_EQ(player->GetReplayTurnData(1, 2), again);
    EXPECT_EQ(player->GetReplayTurnData(4), nullptr);
}

TEST(PlayerMatch, ATurnWithoutAResultHitsNothing) {
    const auto player = PlayerMatchData::Create(1, ControlType::Slingshot, nullptr, nullptr, nullptr, nullptr);
    auto broken = Make<ReplayTurnData>("ann");
    broken->SetTurnInfo(1, 1);
    player->AddPlayerTurn(broken);
    EXPECT_EQ(player->MetaData->Score, 0);
    EXPECT_TRUE(player->Replays.IsBlank());
}

TEST(PlayerMatch, QuickThrowsHaveTheirGrade) {
    const struct {
        float Seconds;
        int Grade;
    } cases[] = {{30, 1}, {18, 2}, {12, 4}, {8, 5}, {3, 3}};
    for (const auto& c : cases) {
        const auto player = PlayerMatchData::Create(1, ControlType::Slingshot, nullptr, nullptr, nullptr, nullptr);
        player->AddPlayerTurn(Turn(1, 1, c.Seconds));
        EXPECT_EQ(player->MetaData->Quality, c.Grade) << c.Seconds;
    }
}

TEST(RecordedReplay, KeepsItsTurnsWhileTheMatchGoesOn) {
    using namespace Shared::Messages::ReplayRecording;
    struct Storage : IReplayStorage {
        std::string SaveReplay(const Ref<RecordedReplay>& replay) override {
            Saved = replay;
            return "path";
        }
        Ref<RecordedReplay> LoadReplay(const std::string&) override { return Saved; }
        Ref<RecordedReplay> Saved;
    };
    const auto storage = Make<Storage>();
    const auto newMatch = [] {
        return PlayerMatchData::Create(1, ControlType::Slingshot, Make<ShortPlayerData>(), nullptr, nullptr, nullptr);
    };
    const auto replay = RecordedReplay::Create(newMatch(), storage, Kesh::Pylk::Serializer::Serializer::Create());
    auto rack = Make<ShortPlayerData::PlayerRackspotState>();
    rack->InitialBallsState = {"a"};
    replay->SetRackspotState(rack);
    rack->InitialBallsState = {"b"};

    const auto turn = Turn(1, 1);
    replay->AddReplay(turn);
    turn->BallId = "changed later";
    const auto match = newMatch();
    match->AddPlayerTurn(Turn(1, 1));
    match->AddPlayerTurn(Turn(1, 2));
    replay->SetMatchData(match);

    EXPECT_EQ(replay->Save(), "path");
    const auto saved = std::exchange(storage->Saved, nullptr)->MatchData;
    EXPECT_EQ(saved->Replays.Count(), 1u);
    EXPECT_FALSE(saved->Replays[0]->BallId.Has());
    EXPECT_EQ(saved->MetaData->PlayerData->Rackspot->InitialBallsState, List<Text>{"a"});
    EXPECT_EQ(saved->MetaData->Score, match->MetaData->Score);
}

}    // namespace
