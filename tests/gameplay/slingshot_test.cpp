#include "gameplay/slingshot/slingshot_module.h"

#include <gtest/gtest.h>

#include <deque>

#include "engine/render/screen.h"
#include "engine/ui/touch_moment.h"
#include "gameplay/cameras/game_animations_state_controller.h"
#include "gameplay/lane_rig.h"
#include "gameplay/looks/unit_animator.h"
#include "gameplay/slingshot/slingshot_content.h"
#include "gameplay/slingshot/slingshot_control_holder.h"
#include "gameplay/turn/turn_state_machine.h"

namespace {

using Core::SlingshotMode;
using Core::SlingshotThrowStatus;
using Shared::Messages::ReplayCommandState;
using Shared::Messages::ReplayCommandType;

struct Thrown {
    Vector3 Force;
    float Power = 0;
    SlingshotThrowStatus Grade{};
};

/// A slingshot with a ball in it, ready for a finger or for commands.
struct Shooter {
    LaneRig Rig;
    Ref<Client::PlayerData> Player = Make<Client::PlayerData>();
    Ref<Game::SlingshotModule> Slingshot;
    std::vector<Thrown> Throws;
    struct Sent {
        double Time;
        Ref<Replayer::ReplayCommand> Command;
    };
    std::deque<Sent> Commands;
    float FrameSeconds;

    explicit Shooter(float framesPerSecond = 60, int width = 1080) : FrameSeconds(1 / framesPerSecond) {
        Engine::SetContentFolder(CONTENT_FOLDER);
        Screen::SetSize(width, width * 16 / 9);
        Player->BallModel.TemplateId.Set("ball");
        Player->BallModel.MaxSpin.Set(60);
        Player->PlayerIngameModel.Loft.Set(50);
        Rig.Reset();

        const Ref<SceneObject> screen = SceneObject::Create("Screen");
        screen->Add<Canvas>();
        screen->Add<CanvasScaler>();
        Slingshot = Game::SlingshotContent::BuildOnScreen(*screen);
        Game::ConnectSlingshot({.ObjectHolder = Rig.Scene, .PlayerData = Player, .Slingshot = Slingshot});
        Slingshot->SwitchState(true);
        Slingshot->SwitchBallSetupControlsForPlayerTurn(true);
        Rig.Scene->GameAnimationController->OnStartTurn(true);
        Run(2);

        Slingshot->OnBallThrow.Attach(Bind([this](Vector3 force) {
            Throws.push_back({force, Slingshot->SpeedProgress().Get(), Slingshot->ThrowStatus().Get()});
        }));
        Slingshot->OnCommandSended.Attach(Bind([this](const Ref<Replayer::ReplayCommand>& command) {
            Commands.push_back({Time::Now(), command});
        }));
    }

    void Run(float seconds) { Rig.Game.RunFor(seconds, FrameSeconds); }
    SlingshotMode Mode() { return Slingshot->Mode().Get(); }

    Vector2 OnScreen(Vector3 point) { return Rig.Scene->InGameCamera->WorldToScreenPoint(point).XY(); }
    /// The finger goes through these points of the lane in equal steps of time.
    void Drag(const std::vector<Vector3>& points, float holdSeconds, bool isPausedAtEnd = false) {
        constexpr float stepSeconds = 0.05f;
        Pointers::Current().Down(1, OnScreen(points[0]));
        for (const Vector3& point : points) {
            Pointers::Current().Move(1, OnScreen(point));
            Run(stepSeconds);
        }
        Run(holdSeconds);
        if (isPausedAtEnd)    // the game went to the background
            Slingshot->OnApplicationPause(true);
        else
            Pointers::Current().Up(1, OnScreen(points.back()));
        Run(1.5f);
    }
    /// The finger goes from the middle of the pad to these places, told in its widths.
    static void DragPad(Utilities::TouchControl& pad, std::initializer_list<float> widths) {
        const Ref<Rectangle> area = Rectangle::On(pad.Host());
        const Vector2 middle = area->WorldCenter().XY();
        Pointers::Current().Down(1, middle);
        for (const float width : widths)
            Pointers::Current().Move(1, middle + Vector2{width * area->WorldArea().Width(), 0});
        Pointers::Current().Up(1, middle);
    }
    void Apply(ReplayCommandType type, ReplayCommandState state, List<float> parameters) {
        const auto command = Make<Replayer::ReplayCommand>(Shared::Messages::ReplayCommandSource::AimBallWindow);
        command->Type = type;
        command->State = state;
        command->Parameters = std::move(parameters);
        Slingshot->ApplyCommand(command);
    }
};

TEST(Slingshot, ThrowsAsFarAsItIsPulledAndAsWellAsItIsLetGo) {
    const struct {
        const char* Name;
        std::vector<Vector3> Points;
        float Hold;
        int Throws;
        float LeastPower, MostPower;
    } drags[] = {
        {"a short pull puts the ball back", {{0, 0.1f, 0}, {0, 0.1f, -0.2f}, {0, 0.1f, -0.35f}}, 0.1f, 0, 0, 0},
        {"aside it only rolls", {{0, 0.1f, 0}, {0.2f, 0.1f, 0}, {0.3f, 0.1f, -0.2f}}, 0.1f, 0, 0, 0},
        {"and may then be pulled", {{0, 0.1f, 0}, {0.2f, 0.1f, 0}, {0.2f, 0.1f, -0.6f}}, 0.1f, 1, 0.3f, 0.9f},
        {"in a single step", {{0, 0.1f, 0}, {0, 0.1f, -0.6f}}, 0.1f, 1, 0.3f, 0.9f},
        {"never off the lane", {{0, 0.1f, 0}, {0.5f, 0.1f, 0}, {1.5f, 0.1f, 0}}, 0.1f, 0, 0, 0},
        {"half", {{0, 0.1f, 0}, {0, 0.1f, -0.3f}, {0, 0.1f, -0.6f}}, 0.1f, 1, 0.3f, 0.9f},
        {"full", {{0, 0.1f, 0}, {0, 0.1f, -0.5f}, {0, 0.1f, -1.2f}}, 0.1f, 1, 1.25f, 1.25f},
    };
    for (const auto& drag : drags) {
        Shooter shooter;
        shooter.Drag(drag.Points, drag.Hold);
        ASSERT_EQ(shooter.Throws.size(), drag.Throws) << drag.Name;
        EXPECT_EQ(shooter.Mode(), SlingshotMode::None) << drag.Name;
        EXPECT_LT(shooter.Rig.Ball->Host().Position().X, Game::Constants::TRACK_WIDTH_HALF) << drag.Name;
        if (drag.Throws == 0) continue;
        EXPECT_GE(shooter.Throws[0].Power, drag.LeastPower) << drag.Name;
        EXPECT_LE(shooter.Throws[0].Power, drag.MostPower) << drag.Name;
        EXPECT_NEAR(shooter.Throws[0].Force.Length(), shooter.Throws[0].Power, 1e-4f) << drag.Name;
        shooter.Drag(drag.Points, drag.Hold);
        EXPECT_EQ(shooter.Throws.size(), 1u) << "a ball that is on its way was pulled back again";
    }
}

TEST(Slingshot, TheSwingGradesTheThrowAndLeadsItAstray) {
    const struct {
        const char* Name;
        float Pull, Swing;    // 0.5 is the middle of the swing, which goes 45 degrees to each side
        SlingshotThrowStatus Grade;
        float Degrees;
    } cases[] = {
        {"in the middle", 0.6f, 0.5f, SlingshotThrowStatus::Perfect, 0},
        {"7.5 degrees beside it", 0.6f, 0.5f + 7.5f / 90, SlingshotThrowStatus::Perfect, 0},
        {"with overpower that is too far", 1.2f, 0.5f + 7.5f / 90, SlingshotThrowStatus::Nice, 1.5f * 7.5f / 45},
        {"14 degrees", 0.6f, 0.5f - 14 / 90.0f, SlingshotThrowStatus::Nice, -1.5f * 14 / 45},
        {"at the end of the swing", 0.6f, 1, SlingshotThrowStatus::Good, 1.5f},
    };
    Shooter shooter;
    for (const auto& c : cases) {
        shooter.Rig.Reset();
        shooter.Throws.clear();
        shooter.Apply(ReplayCommandType::AimBall, ReplayCommandState::Start, {0, 0.1f, 0, 3});
        for (const float z : {-0.1f, -0.5f, -c.Pull})
            shooter.Apply(ReplayCommandType::AimBall, ReplayCommandState::Execute, {0, 0.1f, z});
        shooter.Apply(ReplayCommandType::AimBall, ReplayCommandState::Stop, {0, c.Swing});
        shooter.Run(1.5f);
        ASSERT_EQ(shooter.Throws.size(), 1u) << c.Name;
        EXPECT_EQ(shooter.Throws[0].Grade, c.Grade) << c.Name;
        const Vector3 way = shooter.Throws[0].Force;
        EXPECT_NEAR(std::atan2(way.X, way.Z) * Engine::RadiansToDegrees, c.Degrees, 0.01f) << c.Name;
    }
}

TEST(Slingshot, AnArrowIsWhereItWasWhenTheFingerLeftWhateverTheFrameRate) {
    const struct {
        float FramesPerSecond;
        int Frames;
        float Later;    // seconds after the last one
    } cases[] = {{60, 21, 0}, {30, 10, 1 / 60.0f}};
    std::vector<float> swings;
    for (const auto& c : cases) {
        Shooter shooter(c.FramesPerSecond);
        Pointers::Current().Down(1, shooter.OnScreen({0, 0.1f, 0}));
        for (const float z : {-0.3f, -1.2f, -1.2f}) Pointers::Current().Move(1, shooter.OnScreen({0, 0.1f, z}));
        for (int frame = 0; frame < c.Frames; ++frame) shooter.Rig.Game.RunFrame(shooter.FrameSeconds);
        Engine::TouchMoment::Set(c.Later);
        Pointers::Current().Up(1, shooter.OnScreen({0, 0.1f, -1.2f}));
        Engine::TouchMoment::Set(0);
        const List<float> stop = shooter.Commands.back().Command->Parameters;
        ASSERT_EQ(stop.Count(), 2u);
        swings.push_back(stop[1]);
    }
    EXPECT_NEAR(swings[0], swings[1], 0.005f);
    EXPECT_GT(swings[0], 0);
}

TEST(Slingshot, AnotherFingerNeitherMovesNorThrowsTheBall) {
    Shooter shooter;
    Pointers::Current().Down(1, shooter.OnScreen({0, 0.1f, 0}));
    for (const float z : {-0.3f, -0.7f}) {
        Pointers::Current().Move(1, shooter.OnScreen({0, 0.1f, z}));
        shooter.Run(0.05f);
    }
    const float power = shooter.Slingshot->SpeedProgress().Get();
    Pointers::Current().Down(2, shooter.OnScreen(shooter.Rig.Ball->Host().Position()));
    Pointers::Current().Move(2, shooter.OnScreen({0.1f, 0.1f, -1}));
    EXPECT_EQ(shooter.Slingshot->SpeedProgress().Get(), power);
    Pointers::Current().Up(2, shooter.OnScreen({0.1f, 0.1f, -1}));
    EXPECT_EQ(shooter.Mode(), SlingshotMode::Aim);
    Pointers::Current().Up(1, shooter.OnScreen({0, 0.1f, -0.7f}));
    shooter.Run(1.5f);
    ASSERT_EQ(shooter.Throws.size(), 1u);
    EXPECT_EQ(shooter.Throws[0].Power, power);
}

TEST(Slingshot, ItsCommandsMakeTheSameThrowAtAnotherFrameRate) {
    for (const float hold : {0.2f, 0.45f, 0.7f, 0.95f, 1.3f}) {
        std::deque<Shooter::Sent> commands;
        Thrown live;
        double start;
        {
            Shooter shooter(60);
            start = Time::Now();
            shooter.Slingshot->SetDirectionProgress(0.4f);
            Shooter::DragPad(*shooter.Slingshot->ControlHolder->TwistControl, {0.1f, 0.2f});
            shooter.Drag({{0, 0.1f, 0}, {0.01f, 0.1f, -0.3f}, {0.02f, 0.1f, -0.6f}, {0.02f, 0.1f, -0.8f}}, hold);
            ASSERT_EQ(shooter.Throws.size(), 1u);
            live = shooter.Throws[0];
            commands = shooter.Commands;
        }

        Shooter other(23);
        const double otherStart = Time::Now();
        while (!commands.empty()) {
            while (!commands.empty() && commands[0].Time - start < Time::Now() - otherStart) {
                other.Slingshot->ApplyCommand(commands[0].Command);
                commands.pop_front();
            }
            other.Run(other.FrameSeconds);
        }
        other.Run(1.5f);
        ASSERT_EQ(other.Throws.size(), 1u);
        EXPECT_EQ(other.Throws[0].Grade, live.Grade) << hold;
        EXPECT_FLOAT_EQ(other.Throws[0].Power, live.Power) << hold;
        EXPECT_LT((other.Throws[0].Force - live.Force).Length(), 1e-5f) << hold;
        EXPECT_EQ(other.Player->BallModel.Spin.Value(), 40) << hold;
    }
}

TEST(Slingshot, ACallPutsTheBallBackAlsoInTheRecording) {
    for (const float pull : {-0.3f, -0.8f}) {
        std::deque<Shooter::Sent> commands;
        {
            Shooter shooter;
            shooter.Drag({{0, 0.1f, 0}, {0, 0.1f, -0.2f}, {0, 0.1f, pull}}, 0.1f, true);
            EXPECT_TRUE(shooter.Throws.empty()) << pull;
            EXPECT_EQ(shooter.Mode(), SlingshotMode::None);
            commands = shooter.Commands;
            shooter.Drag({{0, 0.1f, 0}, {0, 0.1f, -0.3f}, {0, 0.1f, -0.6f}}, 0.1f);
            EXPECT_EQ(shooter.Throws.size(), 1u) << pull;
        }
        Shooter other;
        for (const Shooter::Sent& sent : commands) other.Slingshot->ApplyCommand(sent.Command);
        other.Run(1.5f);
        EXPECT_TRUE(other.Throws.empty()) << pull;
        EXPECT_LT((other.Rig.Ball->Host().Position() - Game::Constants::BallPosition).Length(), 0.02f) << pull;
    }
}

TEST(Slingshot, AFlickThrowsWithThePowerFromBeforeIt) {
    const struct {
        const char* Name;
        std::vector<Vector3> Points;
        float LeastPower;
    } flicks[] = {
        {"held before", {{0, 0.1f, 0}, {0, 0.1f, -0.4f}, {0, 0.1f, -0.85f}, {0, 0.1f, -0.85f}, {0, 0.1f, 0.2f}}, 1},
        {"pulled in one step", {{0, 0.1f, 0}, {0, 0.1f, -1.2f}, {0, 0.1f, -0.7f}}, 0.3f},
    };
    for (const auto& flick : flicks) {
        Shooter shooter;
        shooter.Drag(flick.Points, 0);
        ASSERT_EQ(shooter.Throws.size(), 1u) << flick.Name;
        EXPECT_GT(shooter.Throws[0].Power, flick.LeastPower) << flick.Name;
    }
}

TEST(Slingshot, ARecordedThrowIsAsStrongOnEveryScreen) {
    constexpr int Small = 540, Large = 2160;    // the same step of the finger is a flick on one only
    const std::vector<Vector3> drags[] = {
        {{0, 0.1f, 0}, {0, 0.1f, -0.3f}, {0, 0.1f, -0.85f}, {0, 0.1f, -0.6f}},
        {{0, 0.1f, 0}, {0, 0.1f, -0.3f}, {0, 0.1f, -0.85f}, {0, 0.1f, -0.7f}, {0, 0.1f, -0.55f}}};
    for (const auto& drag : drags) {
        float powers[2];
        for (const int width : {Small, Large}) {
            std::deque<Shooter::Sent> commands;
            {
                Shooter shooter(60, width);
                shooter.Drag(drag, 0);
                ASSERT_EQ(shooter.Throws.size(), 1u);
                powers[width == Large] = shooter.Throws[0].Power;
                commands = shooter.Commands;
            }
            Shooter other(60, width == Small ? Large : Small);
            for (const Shooter::Sent& sent : commands) other.Slingshot->ApplyCommand(sent.Command);
            other.Run(1.5f);
            ASSERT_EQ(other.Throws.size(), 1u);
            EXPECT_NEAR(other.Throws[0].Power, powers[width == Large], 1e-4f) << drag.size() << " points, " << width;
        }
        EXPECT_LT(powers[0] + 0.2f, powers[1]);
    }
}

TEST(Slingshot, APullThatWasTooShortLeavesTheBallWhereItLayAlsoInTheRecording) {
    const std::vector<Vector3> drags[] = {
        {{0, 0.1f, 0}, {0, 0.1f, -0.2f}, {0, 0.1f, -0.38f}},
        {{0, 0.1f, 0}, {0, 0.1f, -0.2f}, {0, 0.1f, -0.38f}, {0, 0.1f, -0.2f}, {0, 0.1f, 0.1f}}};    // back like a flick
    for (const auto& drag : drags) {
        std::deque<Shooter::Sent> commands;
        const auto expectAtRest = [&](const Shooter& shooter) {
            EXPECT_TRUE(shooter.Throws.empty()) << drag.size() << " points";
            EXPECT_NEAR(shooter.Rig.Ball->Host().Position().X, 0, 1e-4f) << drag.size() << " points";
        };
        {
            Shooter shooter;
            shooter.Slingshot->SetDirectionProgress(1);    // the aim is slanted
            shooter.Drag(drag, 0);
            expectAtRest(shooter);
            commands = shooter.Commands;
        }
        Shooter other;
        for (const Shooter::Sent& sent : commands) other.Slingshot->ApplyCommand(sent.Command);
        other.Run(1.5f);
        expectAtRest(other);
    }
}

TEST(Slingshot, ABallThatWentBackToTheRackIsNotThrown) {
    Shooter shooter;
    shooter.Player->BallModel.TemplateId.Set("");
    shooter.Rig.Ball->RollOut();    // it was still on its way when the rack opened again
    shooter.Run(1);
    shooter.Drag({{0, 0.1f, 0}, {0, 0.1f, -0.3f}, {0, 0.1f, -0.6f}}, 0.1f);
    EXPECT_TRUE(shooter.Throws.empty());
}

TEST(Slingshot, UnevenFramesNeitherHoldNorHurlTheBall) {
    Shooter shooter;
    float shownSpeed = 0;
    shooter.Slingshot->OnBallThrow.Attach(Bind([&](Vector3) { shownSpeed = shooter.Slingshot->AnimatedThrowSpeed(); }));
    Pointers::Current().Down(1, shooter.OnScreen({0, 0.1f, 0}));
    for (const float z : {-0.3f, -0.8f}) Pointers::Current().Move(1, shooter.OnScreen({0, 0.1f, z}));
    shooter.Run(0.2f);
    Pointers::Current().Up(1, shooter.OnScreen({0, 0.1f, -0.8f}));
    for (int i = 0; i < 20; ++i)
        for (const float seconds : {0.03f, 0.001f}) shooter.Rig.Game.RunFrame(seconds);
    ASSERT_EQ(shooter.Throws.size(), 1u);
    EXPECT_GT(shownSpeed, 2);
    EXPECT_LT(shownSpeed, 25);
}

TEST(Slingshot, ARecordedThrowMayBeCarriedByTheBowler) {
    Shooter shooter;
    using Type = ReplayCommandType;
    using State = ReplayCommandState;
    shooter.Apply(Type::AimBall, State::Start, {0, 0.1f, 0, 3});
    shooter.Apply(Type::AimBall, State::Execute, {0, 0.1f, -0.1f});
    shooter.Apply(Type::AimBall, State::Execute, {0, 0.1f, -0.6f});
    shooter.Apply(Type::SetThrowVisual, State::Execute, {0});
    shooter.Apply(Type::AimBall, State::Stop, {0, 0.5f});
    shooter.Run(0.3f);
    EXPECT_EQ(shooter.Mode(), SlingshotMode::Swing);
    EXPECT_TRUE(shooter.Rig.Scene->UnitAnimator->Host().IsActive());
    shooter.Run(1);
    ASSERT_EQ(shooter.Throws.size(), 1u);
    EXPECT_GT(shooter.Throws[0].Power, 0.3f);
}

TEST(Slingshot, PadsTurnTheAimAndSpinTheBallWithinTheirLimits) {
    Shooter shooter;
    const Game::SlingshotControlHolder& pads = *shooter.Slingshot->ControlHolder;
    Shooter::DragPad(*pads.TwistControl, {0.1f, 0.3f, 0.9f});
    EXPECT_EQ(shooter.Player->BallModel.Spin.Value(), 60);        // what this ball can do
    Shooter::DragPad(*pads.TwistControl, {0.1f, 0.2f, 0.15f});    // farther right, and a little back
    EXPECT_EQ(shooter.Player->BallModel.Spin.Value(), 50);
    Shooter::DragPad(*pads.DirectionControl, {0.1f, 0.2f, 2});    // the line follows the finger
    EXPECT_NEAR(shooter.Slingshot->AimDirection().X, std::sin(8 * Engine::DegreesToRadians), 1e-5f);
}

TEST(Slingshot, APadIsLetGoWhenAnotherFingerPullsTheBall) {
    Shooter shooter;
    const Game::SlingshotControlHolder& pads = *shooter.Slingshot->ControlHolder;
    int letGo = 0;
    shooter.Slingshot->OnAllControlTouchEnded.Attach(Bind([&] { ++letGo; }));
    const Ref<Rectangle> pad = Rectangle::On(pads.TwistControl->Host());
    const Vector2 middle = pad->WorldCenter().XY(), step{0.1f * pad->WorldArea().Width(), 0};
    Pointers::Current().Down(2, middle);
    Pointers::Current().Move(2, middle + step);

    shooter.Drag({{0, 0.1f, 0}, {0, 0.1f, -0.2f}, {0, 0.1f, -0.35f}}, 4);    // not far enough for a throw
    Pointers::Current().Up(2, middle + step);
    EXPECT_EQ(letGo, 1);
    EXPECT_FALSE(pads.IsAnyControlActive());

    Pointers::Current().Down(2, middle);    // it goes on from where it was
    Pointers::Current().Move(2, middle + step);
    EXPECT_EQ(shooter.Player->BallModel.Spin.Value(), 40);
}

TEST(Slingshot, DamagedCommandsAreIgnored) {
    Shooter shooter;
    for (const auto type :
         {Shared::Messages::ReplayCommandType::ChangeAimDirection, Shared::Messages::ReplayCommandType::ChangeAimTwist,
          Shared::Messages::ReplayCommandType::SetThrowVisual}) {
        const auto command = Make<Replayer::ReplayCommand>();
        command->Source = Shared::Messages::ReplayCommandSource::AimBallWindow;
        command->Type = type;
        EXPECT_NO_THROW(shooter.Slingshot->ApplyCommand(command));
    }
    EXPECT_EQ(shooter.Slingshot->AimDirection(), Vector3::Forward());
}

}    // namespace
