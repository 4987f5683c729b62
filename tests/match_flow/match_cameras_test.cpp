#include "match_flow/presentation/match_cameras.h"

#include <gtest/gtest.h>

#include "engine/scene/runtime.h"
#include "match_flow/presentation/object_holder.h"
#include "match_flow/presentation/pindeck_glow_blink.h"

using namespace Game;
using Client::Quality::LevelOfQuality;

namespace {

class MatchCamerasTest : public testing::Test {
protected:
    std::string Live() const { return _cameras->GetLiveCamera()->Host().Name(); }
    Callback<> Count(int& count) {
        return Bind([&count] { ++count; });
    }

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

TEST_F(MatchCamerasTest, AShakeGivesTheCamerasTheirNoiseBack) {
    const Ref<CameraNoise> noise = _cameras->ThrowCamera->Host().Find<CameraNoise>();
    const Ref<NoiseProfile> usual = noise->Profile;
    _cameras->Setup(_holder, nullptr, LevelOfQuality::Medium);
    EXPECT_EQ(noise->AmplitudeGain, 0);
    _cameras->Setup(_holder, nullptr, LevelOfQuality::High);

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
    deck->Materials = {Make<Material>("Standard")};
    const auto glow = _scene->Add<PindeckGlowBlink>();
    glow->Renderers = {deck};
    glow->BlinkCurve = Curve::Linear(0, 1, 1, 0.5f);
    _cameras->Setup(_holder, glow, LevelOfQuality::Low);
    const auto shown = [&] { return deck->OwnMaterial()->GetFloat("_BallImpact"); };

    _cameras->BlinkSceneGLow();
    _runtime.RunFor(0.5f);
    EXPECT_NEAR(shown(), 0.75f, 0.02f);
    _runtime.RunFor(0.6f);
    EXPECT_EQ(shown(), 0);
}

}    // namespace
