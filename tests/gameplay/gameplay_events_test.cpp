#include <gtest/gtest.h>

#include <cmath>

#include "engine/core/json.h"
#include "engine/scene/data_asset.h"
#include "gameplay/events/gameplay_event_system.h"

namespace {

using namespace Gameplay;
using Shared::Messages::ThrowResult;

/// Writes down what the actions do.
struct Stage : IEventContext, IThrowEffects {
    std::string Log;
    int32_t FamePoints = 0;

    void Note(const std::string& text) { Log += text + "; "; }
    std::string Take() { return std::exchange(Log, {}); }

    IThrowEffects& Effects() override { return *this; }
    int32_t BallSpin() const override { return -40; }
    void PlayThrowResultFX(ThrowResult result) override { Note("result " + EnumName(result)); }
    void PlaySpeedFX(float) override { Note("speed"); }
    void StopSpeedFX() override { Note("no speed"); }
    void StopFullScreenExtraFX() override {}
    void SwitchFPTableState(bool show) override { Note(show ? "table" : "no table"); }
    int32_t GetFamePoints() const override { return FamePoints; }
    void SetFamePoints(int32_t points) override { FamePoints = points; }
    int32_t CalculateFamepointValue(FamePointsValuesTypes, float measured) override { return std::lround(measured); }
    float GetFamepointForCurrentThrowStatus() override { return 50; }
    void AddThrowFamepoints(FamePointsValuesTypes, int32_t, const std::string& text) override { Note(text); }

    void PlayBlowFX() override {}
    void StartBallTrailFX() override { Note("trail"); }
    void StopBallTrailFX() override { Note("no trail"); }
    void PlayBallHitLaneFX() override { Note("lane"); }
    void PlayBallHitPinFX() override { Note("pins"); }
    void PlayPinTossed(int32_t pinIndex) override { Note("pin " + std::to_string(pinIndex)); }
    void Shake(float) override { Note("shake"); }
    void BlinkSceneGLow() override {}
    void ContinuousTaptic(float, float, float) override {}
};

struct GameplayEvents : testing::Test {
    GameplayEvents() { Engine::SetContentFolder(CONTENT_FOLDER); }
    Ref<Stage> Context = Make<Stage>();
};

TEST_F(GameplayEvents, TheGamesTriggersFollowAThrow) {
    GameplayEventSystem system(Context);
    const auto ball = Make<PhysicSubject>();
    const auto match = Make<MatchSubject>();
    system.AddSubject(ball);
    system.AddSubject(match);

    ball->OnThrow(0.9f, 30, 1);
    system.Update();
    EXPECT_EQ(Context->Take(), "trail; speed; +80 loft; ");
    ball->OnBallHitLane(0.5f);
    system.Update();
    EXPECT_EQ(Context->Take(), "lane; shake; +50 accuracy; ");
    ball->OnBallPassSpinPoint();
    system.Update();
    EXPECT_EQ(Context->Take(), "+40 spin; ");
    EXPECT_EQ(Context->FamePoints, 170);
    ball->OnBallHitFirstPin(1);
    ball->OnBallHitPin();
    system.Update();
    EXPECT_EQ(Context->Take(), "no trail; pins; no speed; shake; ");

    match->OnTurnEnded(ThrowResult::Spare, true);
    system.Update();
    EXPECT_EQ(Context->Take(), "no trail; no speed; no table; result Spare; ");
    match->OnTurnEnded(ThrowResult::Spare, false);
    system.Update();
    EXPECT_EQ(Context->Take(), "no trail; no speed; result None; ");
    system.Update();
    EXPECT_EQ(Context->Take(), "");
}

TEST_F(GameplayEvents, ATriggerWaitsForItsLastCondition) {
    const auto data = Engine::FromJson<GameplayEventData>(R"({"Triggers": [{
        "Conditions": [null,
                       {"kind": "PhysicEventCondition", "TrackedEvent": "OnLuckyPinTossed"},
                       {"kind": "PhysicEventCondition", "TrackedEvent": "OnBallHitLane"}],
        "GameplayActions": [{"kind": "FXGameplayAction"}]}]})");
    GameplayEventSystem system(Context, data);
    const auto ball = Make<PhysicSubject>();
    system.AddSubject(ball);
    ball->OnPinTossed(3);
    ball->OnPinTossed(4);
    system.Update();
    system.RemoveSubject(ball);
    ball->OnBallHitLane(1);    // nobody listens
    system.Update();
    system.AddSubject(ball);
    EXPECT_EQ(Context->Take(), "");

    ball->OnBallHitLane(1);
    system.Update();
    EXPECT_EQ(Context->Take(), "pin 4; lane; ");
    ball->OnBallHitLane(1);    // it waits for both again
    system.Update();
    EXPECT_EQ(Context->Take(), "");

    // A new match does not remember the ball of the last one.
    GameplayEventSystem nextMatch(Context, data);
    nextMatch.AddSubject(ball);
    ball->OnPinTossed(5);
    nextMatch.Update();
    EXPECT_EQ(Context->Take(), "");
}

TEST_F(GameplayEvents, ARecordedTurnRaisesTheSameEvents) {
    struct Recorder : Object, Replayer::IReplayCommandReceiver {
        std::vector<Ref<Replayer::ReplayCommand>> Commands;
        void ApplyCommand(const Ref<Replayer::ReplayCommand>& command) override { Commands.push_back(command); }
    };
    const auto live = Make<PhysicSubject>();
    const auto recorder = Make<Recorder>();
    Replayer::ReplayCommandProvider bus;
    bus.AddSender(live);
    bus.AddSender(live);
    bus.AddReceiver(recorder);
    bus.AddReceiver(recorder);
    live->OnThrow(0.5f, 30, 1.2f);
    live->OnPinTossed(7);
    bus.Clear();
    live->OnBallHitLane(1);
    ASSERT_EQ(recorder->Commands.size(), 2u);

    GameplayEventSystem system(Context);
    const auto replayed = Make<PhysicSubject>();
    system.AddSubject(replayed);
    replayed->ApplyCommand(recorder->Commands[0]);
    const auto thrown = Context->FrameEvents.back().As<PhysicEvent>();
    EXPECT_EQ(thrown->TossStat, 30);
    EXPECT_EQ(thrown->ThrowPower, 1.2f);
    replayed->ApplyCommand(recorder->Commands[1]);
    EXPECT_EQ(Context->FrameEvents.back().As<PhysicEvent>()->TossedPinIndex, 7);

    const auto damaged = recorder->Commands[1];    // from a peer that sends less
    damaged->Parameters.Clear();
    replayed->ApplyCommand(damaged);
    EXPECT_EQ(Context->FrameEvents.back().As<PhysicEvent>()->TossedPinIndex, 0);
}

}    // namespace
