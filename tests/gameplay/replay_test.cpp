#include <gtest/gtest.h>

#include <limits>

#include "gameplay/lane_rig.h"
#include "gameplay/replay/replay_object_provider.h"
#include "gameplay/replay/replay_player.h"
#include "gameplay/replay/replay_recorder.h"

namespace {

using namespace Replayer;
using Shared::Messages::Models::ReplayFrame;
using Shared::Messages::Models::ReplayPositionData;

struct Replay : testing::Test {
    LaneRig Rig;
    Ref<ReplayObjectProvider> Objects = Make<ReplayObjectProvider>();
    int Stops = 0;

    Replay() { Objects->SetupReplayRecorder(Rig.Scene); }

    Ref<ReplayPlayer> PlayerOf(const Ref<ReplayTurnData>& turn) {
        const auto player = Make<ReplayPlayer>(Objects);
        player->OnPlayerStop.Attach(Bind([this] { ++Stops; }));
        player->SetReplay(turn);
        return player;
    }
    /// The ball at these places, a frame each.
    static Ref<ReplayTurnData> TurnThrough(const std::vector<List<float>>& places) {
        const auto turn = Make<ReplayTurnData>("1");
        turn->FrameCompression = 1;
        for (const List<float>& place : places) {
            const auto frame = Make<ReplayFrame>();
            frame->PositionDatas.Add(ReplayPositionData::Create(ReplayObjectType::Ball, place, {0, 0, 0}));
            turn->AddReplayFrame(frame);
        }
        return turn;
    }
    float BallZ() const { return Rig.Ball->Host().Position().Z; }
};

TEST_F(Replay, AFullFrameComesFirstEvery75StepsAndLast) {
    const auto recorder = Make<ReplayRecorder>("1", Objects);
    const auto command = Make<ReplayCommand>();
    Rig.Reset();
    recorder->ApplyCommand(command);    // nobody records yet
    recorder->Record();
    recorder->ApplyCommand(command);
    recorder->Throw();
    for (int i = 0; i < 150; ++i) recorder->Update(Time::PhysicsStep());

    const auto turn = recorder->GetReplayData();
    EXPECT_EQ(recorder->GetReplayData(), turn);
    EXPECT_EQ(turn->GetCommands().size(), 1u);
    ASSERT_EQ(turn->GetFrames().size(), 151u);
    for (const std::size_t i : {0, 1, 74, 75, 149, 150}) {
        const bool isFull = i % 75 == 0;
        EXPECT_EQ(turn->GetFrames()[i]->PositionDatas.Count(), isFull ? 11u : 1u) << i;    // the pins sleep
    }
}

TEST_F(Replay, ATurnTakesAsLongAsItTook) {
    const auto recorder = Make<ReplayRecorder>("1", Objects);
    const auto record = [&](int steps) {
        for (int i = 0; i < steps; ++i) recorder->Update(Time::PhysicsStep());
    };
    for (const char* turn : {"the first", "the next"}) {
        recorder->Record();
        record(3);
        recorder->ApplyCommand(Make<ReplayCommand>());
        record(2);
        recorder->Throw();
        record(4);
        const auto player = PlayerOf(recorder->GetReplayData());
        std::vector<int> sent;
        int step = 0;
        player->OnCommandSended.Attach(Bind([&](const Ref<ReplayCommand>&) { sent.push_back(step); }));
        for (const char* time : {"once", "again"}) {
            player->Play();
            for (step = 1, Stops = 0; Stops == 0; ++step) player->Update(Time::PhysicsStep());
            EXPECT_EQ(std::exchange(sent, {}), std::vector{4}) << turn << ", " << time;
            EXPECT_EQ(step, 12) << turn << ", " << time;
            player->SpeedFactor = 5;    // somebody was in a hurry
        }
    }
}

TEST_F(Replay, AThinnedTurnTakesAsLongAsTheWholeOne) {
    const auto turn = TurnThrough({{0, 1, 0}, {0, 1, 3}});
    turn->FrameCompression = 3;
    const auto late = Make<ReplayCommand>();
    late->Time = 2 * Time::PhysicsStep();
    turn->AddReplayCommand(late);
    const auto player = PlayerOf(turn);
    int sent = 0;
    player->OnCommandSended.Attach(Bind([&](const Ref<ReplayCommand>&) { ++sent; }));

    player->Play();
    for (const float z : {1, 2, 3, 3, 3, 3}) {
        EXPECT_EQ(Stops, 0);
        player->Update(Time::PhysicsStep());
        EXPECT_EQ(sent, z == 3 ? 1 : 0);
        Rig.RunSteps(1);
        EXPECT_NEAR(BallZ(), z, 1e-5f);
    }
    player->Update(Time::PhysicsStep());
    EXPECT_EQ(Stops, 1);
}

TEST_F(Replay, NobodyWatchesHowNothingHappens) {
    constexpr int Rolls = 50, Rests = 200;
    std::vector<List<float>> places;
    for (int i = 0; i < Rolls + Rests; ++i) places.push_back({0, 1, 0.1f * static_cast<float>(std::min(i, Rolls))});
    const auto turn = TurnThrough(places);
    constexpr float Thinks = 9, Aims = 0.5f;
    for (std::size_t i = 0; i < places.size(); ++i)
        turn->GetFrames()[i]->Time = Thinks + Aims + Time::PhysicsStep() * static_cast<float>(i);
    const auto command = Make<ReplayCommand>();
    command->Time = Thinks;
    turn->AddReplayCommand(command);
    const auto player = PlayerOf(turn);
    player->Play();
    float seconds = 0, toCommand = 0;
    player->OnCommandSended.Attach(Bind([&](const Ref<ReplayCommand>&) { toCommand = seconds; }));
    for (; Stops == 0; seconds += Time::PhysicsStep()) {
        player->HurryOn();
        player->Update(Time::PhysicsStep());
    }
    EXPECT_NEAR(toCommand, 0.8f, 0.05f);
    EXPECT_NEAR(seconds, toCommand + Aims + Rolls * Time::PhysicsStep() + 0.4f, 0.1f) << "all that moves is seen";
}

TEST_F(Replay, ThePlayerMayGoAtItsEnd) {
    Ref<ReplayPlayer> player = PlayerOf(TurnThrough({}));
    player->OnPlayerStop.Attach(Bind([&] { player = nullptr; }));    // the next turn has another one
    player->Play();
    player->Update(Time::PhysicsStep());
    EXPECT_FALSE(player);
    EXPECT_EQ(Stops, 1);
}

TEST_F(Replay, TurnsFromElsewhereDoNoHarm) {
    const auto old = TurnThrough({{0, 1, 0}});
    old->Version = 9;
    PlayerOf(old)->Play();
    PlayerOf(nullptr)->Play();
    EXPECT_EQ(Stops, 2);

    const float nan = std::numeric_limits<float>::quiet_NaN();
    const auto damaged = TurnThrough({{0, 1, 0}, {0, 1}, {nan, 1, 2}, {0, 1, 4}, {0, 1, 5}});
    damaged->FrameCompression = 0;
    const auto player = PlayerOf(damaged);
    player->Play();
    int errors = 0;
    for (int i = 0; i < 6; ++i) {
        try {
            player->Update(Time::PhysicsStep());
        } catch (const Error&) {
            ++errors;
        }
        Rig.RunSteps(1);
    }
    EXPECT_EQ(Stops, 3);    // it goes on past what it cannot read, to its end
    EXPECT_GT(errors, 0);
    EXPECT_NEAR(BallZ(), 5, 0.01f);
}

}    // namespace
