// What happens on the lane: how pins stand, fall and repeat.

#include <gtest/gtest.h>

#include <set>

#include "gameplay/lane_rig.h"
#include "gameplay/physics/lane.h"
#include "gameplay/replay/replay_object_provider.h"
#include "gameplay/replay/replay_player.h"
#include "gameplay/replay/replay_recorder.h"
#include "match_rules/records/constants.h"

namespace {

struct Lane : testing::Test {
    LaneRig Rig;

    std::vector<Pose> PinPoses() const {
        std::vector<Pose> poses;
        for (const auto& pin : Rig.Pins->GetPins()) poses.push_back({pin->Host().Position(), pin->Host().Rotation()});
        return poses;
    }
};

TEST_F(Lane, PinsStandAndSleepWithinASecondAfterAnyReset) {
    const List<int> racks[] = {nullptr, {6, 9}, nullptr, {0, 4}, {}, nullptr};
    for (int round = 0; round < 5; ++round)
        for (const List<int>& rack : racks) {
            Rig.Pins->ResetPins(rack);
            Rig.Ball->ResetBall();
            Rig.Ball->SwitchForAim(true);
            Rig.RunSteps(49);
            EXPECT_TRUE(Rig.Pins->IsAllPinStops());
            const List<int>& expected = rack.Has() ? rack : Shared::Messages::Constants::AllPinsUpIndices;
            EXPECT_EQ(Rig.Pins->GetPinsUpIndices(), expected.Items());
            EXPECT_TRUE(IsNear(Rig.Ball->Host().Position(), Game::Constants::BallPosition));
        }
}

/// Balls that roll at 6 to 7 metres a second, spread evenly over a window of places and angles.
TEST_F(Lane, PinsFallAsABowlerExpects) {
    const struct {
        const char* Name;
        Vector2 Offset, Degrees;
        float LeastStrikes, MostStrikes;    // shares of the throws
        std::vector<int> Corners;           // one of these stays in most throws that are no strike
    } windows[] = {
        {"pocket", {0.045f, 0.075f}, {2, 5}, 0.55f, 0.9f, {3, 6, 7, 9}},
        {"head-on", {-0.01f, 0.01f}, {0, 1}, 0.15f, 0.6f, {3, 4, 6, 9}},
        {"light", {0.10f, 0.14f}, {0, 4}, 0, 0.6f, {3, 4, 6, 7}},
    };
    constexpr int Steps = 4;
    for (const auto& window : windows) {
        int strikes = 0, corners = 0;
        for (int i = 0; i < Steps * Steps * Steps; ++i) {
            const auto pick = [](Vector2 range, int step) {
                return range.X + (range.Y - range.X) * step / (Steps - 1);
            };
            Rig.Reset();
            Rig.Roll(pick(window.Offset, i % Steps), pick(window.Degrees, i / Steps % Steps),
                     pick({6, 7}, i / Steps / Steps));
            const std::vector<int> left = Rig.Settle();
            strikes += left.empty();
            corners += std::any_of(left.begin(), left.end(), [&](int pin) {
                return std::find(window.Corners.begin(), window.Corners.end(), pin) != window.Corners.end();
            });
            for (const auto& pin : Rig.Pins->GetPins()) {
                const Vector3 at = pin->Host().Position();
                EXPECT_TRUE(at.Y < 0 || (std::abs(at.X) < 0.77f && at.Z > 17.8f && at.Z < 19.83f)) << window.Name << at;
            }
        }
        const float throws = Steps * Steps * Steps;
        EXPECT_GE(strikes / throws, window.LeastStrikes) << window.Name;
        EXPECT_LE(strikes / throws, window.MostStrikes) << window.Name;
        EXPECT_GE(corners, 0.8f * (throws - strikes)) << window.Name;
    }
}

/// Pushed aside, it would leave one corner standing far more often than the other.
TEST_F(Lane, AHeadPinHitInTheMiddleGoesStraightBack) {
    for (const float speed : {5.5f, 6.0f, 6.5f}) {
        Rig.Reset();
        Rig.Roll(0, 0, speed);
        const Ref<Game::Pin> head = Rig.Pins->GetPins()[0];
        while (head->Body->Velocity().Z < 1) Rig.RunSteps(1);
        EXPECT_LT(std::abs(head->Body->Velocity().X), 0.005f * head->Body->Velocity().Z) << speed;
    }
}

TEST_F(Lane, TheBallStaysOnTheBoardsOrInTheGutter) {
    for (const float speed : {6.5f, 9.0f, 12.0f}) {
        Rig.Reset();
        Rig.Launch({.Speed = speed});
        while (Rig.Ball->Host().Position().Z < 6) Rig.RunSteps(1);
        while (Rig.Ball->Host().Position().Z < 18) {
            Rig.RunSteps(1);
            EXPECT_NEAR(Rig.Ball->Host().Position().Y, 0.1085f, 0.001f);
        }
    }
    for (const float yaw : {-8.0f, -5.0f, 4.0f, 7.0f})
        for (const float speed : {6.5f, 8.0f, 11.0f}) {
            Rig.Reset();
            Rig.Launch({.Yaw = yaw, .Speed = speed});
            EXPECT_EQ(Rig.Settle().size(), 10u) << yaw << " at " << speed;
            EXPECT_LT(Rig.Ball->Host().Position().Y, 0.05f);    // below the boards
        }
}

/// The lessons and experiments of the game rely on these.
TEST_F(Lane, KnownThrowsDoWhatTheyAreKnownFor) {
    Rig.Reset();
    Rig.Launch({.X = 0.07f});
    EXPECT_LE(Rig.Settle().size(), 2u);

    Rig.Reset({9});
    Rig.Launch({.X = -0.162f, .Spin = 52});
    EXPECT_TRUE(Rig.Settle().empty());

    Rig.Reset();
    Rig.Launch({.X = -0.35f, .Yaw = -1.4f, .Spin = 78});    // around the head pin and into the pocket
    while (Rig.Ball->Host().Position().Z < 17.9f) Rig.RunSteps(1);
    const Vector3 way = Rig.Ball->Velocity();
    EXPECT_NEAR(Rig.Ball->Host().Position().X, -0.1f, 0.05f);
    EXPECT_GT(way.X, std::tan(4.5f * Engine::DegreesToRadians) * way.Z);
    EXPECT_LE(Rig.Settle().size(), 1u);

    Rig.Reset();
    Rig.Launch({.Loft = 10});
    Rig.RunSteps(7);
    EXPECT_GT(Rig.Ball->Host().Position().Y, Game::Constants::BallPosition.Y + 0.05f);    // it flies at first

    Rig.Scene->TrackFriction->SelectedFrictionData = Game::Lane::DryBoards;
    Rig.Scene->TrackFriction->Setup();
    for (const float speed : {7.0f, 8.0f}) {
        Rig.Reset();
        Rig.Launch({.X = -0.405f, .Yaw = 8, .Speed = speed, .Spin = -98});
        EXPECT_LE(Rig.Settle().size(), 7u) << speed;
    }
}

TEST(LaneRepeats, TheSameThrowEndsWithTheSamePinsBitForBit) {
    const auto play = [](int throwsBefore) {
        LaneRig rig;
        for (int i = 0; i <= throwsBefore; ++i) {
            const bool isLast = i == throwsBefore;
            rig.Reset();
            rig.Launch({.X = isLast ? 0.05f : 0.1f * i, .Yaw = -0.5f, .Loft = 3, .Spin = 20});
            rig.Settle();
        }
        std::vector<Vector3> places;
        for (const auto& pin : rig.Pins->GetPins()) places.push_back(pin->Host().Position());
        return places;
    };
    const auto first = play(0);
    EXPECT_EQ(play(0), first);
    EXPECT_EQ(play(3), first);
}

TEST_F(Lane, ARecordedThrowIsShownAgainAsItWas) {
    const auto objects = Make<Replayer::ReplayObjectProvider>();
    objects->SetupReplayRecorder(Rig.Scene);
    const auto recorder = Make<Replayer::ReplayRecorder>("1", objects);

    Rig.Reset();
    recorder->Record();
    Rig.Launch({.X = 0.06f});
    recorder->Throw();
    for (int i = 0; i < 300; ++i) {
        recorder->Update(Time::PhysicsStep());
        Rig.RunSteps(1);
    }
    const auto turn = recorder->GetReplayData();
    const std::vector<Pose> played = PinPoses();

    Rig.Reset();
    Rig.Pins->FreezePins();
    std::set<PhysicsBody*> touched;
    Rig.Ball->OnCollisionWithPin.Attach(Bind([&](const Contact& contact) { touched.insert(contact.Other); }));
    bool isOver = false;
    const auto player = Make<Replayer::ReplayPlayer>(objects);
    player->OnPlayerStop.Attach(Bind([&] { isOver = true; }));
    player->SetReplay(turn);
    player->Play();
    for (int i = 0; i < 400 && !isOver; ++i) {
        player->Update(Time::PhysicsStep());
        Rig.RunSteps(1);
    }

    EXPECT_TRUE(isOver);
    EXPECT_GE(touched.size(), 2u);    // hits are heard again
    EXPECT_EQ(turn->GetEndPinsUpIndices().Items(), Rig.Pins->GetPinsUpIndices());
    const std::vector<Pose> shown = PinPoses();
    for (std::size_t i = 0; i < played.size(); ++i) {
        EXPECT_LT((shown[i].Position - played[i].Position).Length(), 1e-4f) << "pin " << i;
        EXPECT_GT(std::abs(Dot(shown[i].Rotation, played[i].Rotation)), 0.9999f) << "pin " << i;
    }
}

}    // namespace
