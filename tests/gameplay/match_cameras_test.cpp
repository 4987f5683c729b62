#include "gameplay/cameras/match_cameras.h"

#include <gtest/gtest.h>

#include "common/constants.h"
#include "engine/render/screen.h"
#include "engine/render/still_watch.h"
#include "engine/scene/runtime.h"
#include "foundation/quality/quality_manager.h"
#include "gameplay/cameras/camera_follow.h"
#include "gameplay/lane_rig.h"
#include "gameplay/looks/pindeck_glow_blink.h"
#include "gameplay/scene/object_holder.h"
#include "gameplay/slingshot/slingshot_object.h"
#include "support/temporary_folder.h"

using namespace Game;
using namespace Client::Quality;

namespace {

class MatchCamerasTest : public testing::Test {
protected:
    std::string Live() const { return _cameras->GetLiveCamera()->Host().Name(); }
    Callback<> Count(int& count) {
        return Bind([&count] { ++count; });
    }

    TemporaryFolder _folder;
    Runtime _runtime;
    Ref<SceneObject> _scene = SceneObject::Create("Match");
    Ref<ObjectHolder> _holder = _scene->Add<ObjectHolder>();
    Ref<GameAnimationsStateController> _cameras = BuildMatchCameras(*_scene, *_holder);
};

TEST_F(MatchCamerasTest, EveryIntroEndsAndTellsSo) {
    for (const bool isEnabled : {false, true, true, true, true}) {
        int ended = 0;
        const auto count = Count(ended);
        _cameras->PlayIntro(isEnabled, count);
        ASSERT_TRUE(_runtime.RunUntil([&] { return ended > 0; }, isEnabled ? 4 : 0.2f));
        _runtime.RunFor(1);
        EXPECT_EQ(ended, 1);
        EXPECT_EQ(Live(), "Intro");
    }
}

TEST_F(MatchCamerasTest, ATurnBeginsWhenTheViewHasArrived) {
    int arrived = 0;
    const auto count = Count(arrived);
    _cameras->OnTurnTransitionEnded.Attach(count);
    _cameras->OnStartTurn(false);
    _runtime.RunFor(0.5f);    // skipped
    _cameras->OnStartTurn(true);
    _runtime.RunFor(1);
    EXPECT_EQ(arrived, 0);
    EXPECT_EQ(Live(), "PlayerAim");
    _runtime.RunFor(0.2f);
    EXPECT_EQ(arrived, 1);
    EXPECT_TRUE(_cameras->IsTurnTransitionEnded());

    _cameras->AimCamera->Host().SetPosition({0.4f, 1, -2});
    _cameras->OnStartMove(ThrowVisualVariant::WithoutAnimation, 0.5f);
    _runtime.RunFor(0.1f);
    EXPECT_EQ(Live(), "PlayerMove_2");
    EXPECT_EQ(_holder->InGameCamera->Host().Position(), (Vector3{0.4f, 1, -2}));

    _cameras->OnStartTurn(false);
    _cameras->OnStartMove(ThrowVisualVariant::WithAnimation, 0.5f);    // only the own moves are shown so
    _runtime.RunFor(0.1f);
    EXPECT_EQ(Live(), "OpponentAim");
}

TEST_F(MatchCamerasTest, AnOpponentsBallStaysInThePictureHoweverFarHePullsIt) {
    constexpr float Aside = 0.55f;    // rolled there, and pulled for a slanting throw
    _cameras->OnStartTurn(false);
    _runtime.RunFor(1.5f);
    ASSERT_EQ(Live(), "OpponentAim");
    for (const auto& [width, height] : {std::pair{1080, 2400}, {540, 960}, {1366, 768}}) {
        Screen::SetSize(width, height);
        _runtime.RunFrame();
        for (const float x : {-Aside, Aside}) {
            for (const float z : {0.0f, -Constants::AIM_MAX_Z_OFFSET}) {
                const Vector3 seen = _holder->InGameCamera->WorldToScreenPoint({x, 0.1f, z});
                EXPECT_TRUE(Rect({0, 0}, Screen::Size()).Contains(seen.XY())) << x << ", " << z << ": " << seen;
            }
        }
    }
}

TEST_F(MatchCamerasTest, AShakeGivesTheCamerasTheirNoiseBack) {
    const Ref<CameraNoise> noise = _cameras->ThrowCamera->Host().Find<CameraNoise>();
    const Ref<NoiseProfile> usual = noise->Profile;
    QualityManagerSource::Instance().SetQuality(LevelOfQuality::Medium);
    _cameras->Setup(_holder, nullptr);
    EXPECT_EQ(noise->AmplitudeGain, 0);
    QualityManagerSource::Instance().SetQuality(LevelOfQuality::High);
    _cameras->Setup(_holder, nullptr);

    const struct { float Intensity, Gain; } cases[] = {{0.5f, 1.75f}, {2, 2.4f}, {-1, 1.1f}};
    for (const auto& c : cases) {
        _cameras->Shake(c.Intensity);
        EXPECT_FLOAT_EQ(noise->AmplitudeGain, c.Gain);
    }
    _runtime.RunFor(0.4f);    // three at once leave nothing behind either
    EXPECT_FLOAT_EQ(noise->AmplitudeGain, 0.5f);
    EXPECT_EQ(noise->Profile, usual);
}

TEST_F(MatchCamerasTest, TheDeckGlowsAndGoesOut) {
    const auto deck = SceneObject::Create("Deck")->Add<Engine::Model>();
    deck->Materials = {Make<Material>("Baked")};
    const auto glow = _scene->Add<PindeckGlowBlink>();
    glow->Renderers = {deck};
    glow->BlinkCurve = Curve::Linear(0, 1, 1, 0.5f);
    _cameras->Setup(_holder, glow);
    const auto shown = [&] { return deck->OwnMaterial()->GetFloat("_BallImpact"); };

    _cameras->BlinkSceneGLow();
    _runtime.RunFor(0.5f);
    EXPECT_NEAR(shown(), 0.75f, 0.02f);
    _runtime.RunFor(0.6f);
    EXPECT_EQ(shown(), 0);

    _cameras->BlinkSceneGLow();
    for (int frame = 0; frame < 3; ++frame) _runtime.RunFrame(0.5f);    // two of them are just its length
    EXPECT_EQ(shown(), 0);
}

TEST(MatchCameras, TheViewGoesDownTheLaneWithTheBall) {
    const TemporaryFolder folder;
    LaneRig lane;
    const Ref<GameAnimationsStateController> cameras = lane.Scene->GameAnimationController.Lock();
    int arrived = 0;
    const auto count = Bind([&] { ++arrived; });
    cameras->OnCameraMovementEnded.Attach(count);

    cameras->Setup(lane.Scene, nullptr);
    lane.Reset();
    cameras->OnStartTurn(true);
    lane.Scene->FollowController->OnPlayerTurn();
    lane.RunSteps(60);
    cameras->OnStartMove(ThrowVisualVariant::WithAnimation, 1);
    lane.Launch({.Speed = 8});

    std::vector<std::string> seen;
    float cameraZ = -10;
    for (int i = 0; i < 200; ++i) {
        lane.RunSteps(1);
        const std::string live = cameras->GetLiveCamera()->Host().Name();
        if (seen.empty() || seen.back() != live) seen.push_back(live);
        const float z = lane.Scene->InGameCamera->Host().Position().Z;
        EXPECT_TRUE(live == "PlayerMove_1" || z >= cameraZ - 0.01f) << "the view goes back at step " << i;
        EXPECT_TRUE(cameraZ < 0 || z > 15 || z > cameraZ + 0.02f) << "the view halts at step " << i;
        cameraZ = z;
    }
    EXPECT_EQ(seen, (std::vector<std::string>{"PlayerMove_1", "Throw", "Pins"}));
    EXPECT_EQ(arrived, 1);
    EXPECT_NEAR(cameras->ThrowCamera->FieldOfView, cameras->InitialThrowCameraFOV + 10,
                0.01f);    // the fastest throw has the widest view

    lane.Ball->Host().SetPosition({0, 1, 5});    // back and over the line once more
    lane.RunSteps(1);
    lane.Ball->Host().SetPosition({0, 1, 14});
    lane.RunSteps(1);
    EXPECT_EQ(arrived, 1);
}

TEST(MatchCameras, NothingInTheHallMovesWhileSomebodyAims) {
    const TemporaryFolder folder;
    LaneRig lane;
    const Ref<GameAnimationsStateController> cameras = lane.Scene->GameAnimationController.Lock();
    cameras->Setup(lane.Scene, nullptr);
    lane.Reset();
    cameras->OnStartTurn(true);
    lane.Ball->CritFX->SetActive(true);
    lane.Scene->SlingshotObject->Host().SetActive(true);
    lane.RunSteps(80);    // the view arrives

    const Camera& camera = *lane.Scene->InGameCamera;
    Engine::StillWatch hall;
    hall.Look(camera, camera.StillLayers);
    for (int step = 0; step < 50; ++step) {
        lane.Ball->Host().SetPosition({0.001f * float(step), Constants::BallPosition.Y, -0.01f * float(step)});
        lane.RunSteps(1);
        hall.Look(camera, camera.StillLayers);
        EXPECT_EQ(hall.MovingFrames(), 0) << step;
    }
}

TEST(MatchCameras, BallAndPinsStayWholeInThePictureAndAboveTheWordOnThem) {
    constexpr float BackRow = 19.08f, OuterEdge = 0.52f, PinHeight = 0.38f;
    const TemporaryFolder folder;
    LaneRig lane;
    const Ref<GameAnimationsStateController> cameras = lane.Scene->GameAnimationController.Lock();
    cameras->Setup(lane.Scene, nullptr);
    const auto isSeen = [&](Vector3 point) {
        return Rect({0, 0}, Screen::Size()).Contains(lane.Scene->InGameCamera->WorldToScreenPoint(point).XY());
    };
    const LaneRig::Throw throws[] = {{.X = 0.05f, .Speed = 5},         {.X = 0.05f, .Speed = 11},
                                     {.X = 0.41f, .Speed = 5},         {.X = -0.41f, .Speed = 11},
                                     {.Yaw = 1.4f, .Speed = 8},        {.X = 0.3f, .Yaw = -2.4f, .Speed = 11},
                                     {.X = 0.3f, .Yaw = 3, .Speed = 8}};    // into the gutter
    for (const auto& [width, height] : {std::pair{1080, 2340}, {1080, 1920}, {1536, 2048}, {1366, 768}}) {
        Screen::SetSize(width, height);
        for (const LaneRig::Throw& thrown : throws) {
            SCOPED_TRACE(testing::Message()
                         << width << " x " << height << ", from " << thrown.X << " by " << thrown.Yaw);
            lane.Reset({6, 9});    // both corners, which hold no ball back
            cameras->OnStartTurn(true);
            lane.Scene->FollowController->OnPlayerTurn();
            lane.RunSteps(60);
            lane.Launch(thrown);
            int stepsSincePins = 0;
            while (stepsSincePins < 100) {
                lane.RunSteps(1);
                const Vector3 ball = lane.Ball->Host().Position();
                if (ball.Z > Constants::TRACK_LENGTH) ++stepsSincePins;
                const Vector3 side{Constants::BallRadius, 0, 0};
                // Beside the pins one in the gutter may leave it.
                const float end = std::abs(ball.X) < Constants::TRACK_WIDTH_HALF ? BackRow : 18;
                EXPECT_TRUE(ball.Z < 3 || ball.Z > end || (isSeen(ball - side) && isSeen(ball + side))) << ball;
                if (stepsSincePins == 0) continue;
                for (const float x : {-OuterEdge, OuterEdge})
                    for (const float y : {0.0f, PinHeight})
                        EXPECT_TRUE(isSeen({x, y, BackRow})) << ball << x << " " << y;
            }
            cameras->MakeRoomBelowPins();
            lane.RunSteps(60);
            const Vector3 foot = lane.Scene->InGameCamera->WorldToScreenPoint({0, 0, Constants::TRACK_LENGTH});
            const float word = float(height) / 2 - 340 * float(std::min(width, height * 9 / 16)) / 1080;    // its top
            EXPECT_GT(foot.Y, word);
        }
    }
}

}    // namespace
