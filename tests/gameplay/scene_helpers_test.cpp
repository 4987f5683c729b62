#include "gameplay/scene/scene_helpers.h"

#include <gtest/gtest.h>

#include <algorithm>

#include "engine/render/drawn.h"
#include "engine/scene/runtime.h"
#include "engine/scene/time.h"
#include "gameplay/hall/crowd.h"
#include "gameplay/hall/hall_plan.h"
#include "gameplay/scene/coin_flow.h"
#include "gameplay/scene/slowdown_manager.h"
#include "gameplay/scene/tips_util.h"
#include "gameplay/scene/view_helpers.h"

using namespace Utilities;

namespace {

class SceneHelpersTest : public testing::Test {
protected:
    /// So many sparks at once, each living for a second.
    Handle<Particles> AddSparks(int count) {
        return _object->AddChild("Sparks")->Add<Particles>([count](Particles& p) {
            p.Duration = 1;
            p.IsLooping = p.PlaysWhenShown = false;
            p.RateOverTime = 0;
            p.MaxParticles = count;
            p.Bursts = {{0, count}};
            p.Lifetime = 1;
        });
    }

    Runtime _runtime;
    Ref<SceneObject> _object = SceneObject::Create("Object");
};

TEST_F(SceneHelpersTest, ACoinFlowTellsItsThresholdItsProgressAndItsEnd) {
    const auto flow = _object->Add<CoinFlow>();
    flow->Systems = {AddSparks(10), AddSparks(5)};
    float thresholdAt = 0, endAt = 0, lastProgress = -1;
    const auto threshold = Bind([&] { thresholdAt = thresholdAt ? thresholdAt : float(Time::Now()); });
    const auto end = Bind([&] { endAt = float(Time::Now()); });
    const auto progress = Bind([&](float share) {
        EXPECT_GE(share, lastProgress);
        lastProgress = share;
    });
    flow->OnFlowReachThreshold.Attach(threshold);
    flow->OnFlowEnded.Attach(end);
    flow->OnFlowCompletionProgressUpdated.Attach(progress);

    flow->Play();
    _runtime.RunFor(0.2f);
    EXPECT_EQ(lastProgress, 0);
    _runtime.RunFor(2);
    EXPECT_NEAR(thresholdAt, 0.4f, 0.05f);
    EXPECT_EQ(lastProgress, 1);
    EXPECT_NEAR(endAt, 1.5f, 0.05f);

    // A second flow is not ended by the first one's clock.
    lastProgress = -1;
    flow->Play();
    _runtime.RunFor(1);
    lastProgress = -1;
    flow->Play();
    endAt = 0;
    _runtime.RunFor(1);
    EXPECT_EQ(endAt, 0);
}

TEST_F(SceneHelpersTest, SparksSwitchTheirObjectOffWhenTheyAreOut) {
    const auto sparks = AddSparks(3);
    const auto effect = SceneObject::Create("Effect");
    effect->Add<ParticleSystemDisabler>([&](ParticleSystemDisabler& d) { d.ParticleSystems = {sparks}; });
    sparks->Lifetime = 1.5f;
    sparks->Play();
    _runtime.RunFor(1.4f);
    EXPECT_TRUE(effect->IsActive());
    _runtime.RunFor(0.5f);
    EXPECT_FALSE(effect->IsActive());
}

TEST_F(SceneHelpersTest, TipsChangeEveryTwoSecondsUntilStopped) {
    const auto tips = Make<TipsUtil>();
    int count = 0;
    const auto shown = Bind([&](const std::string& tip) {
        EXPECT_FALSE(tip.empty());
        ++count;
    });
    tips->NewTipChoosen.Attach(shown);
    tips->StartTips(0);
    EXPECT_EQ(count, 1);
    _runtime.RunFor(4.1f);
    EXPECT_EQ(count, 3);
    tips->StopTips();
    _runtime.RunFor(4);
    EXPECT_EQ(count, 3);
}

TEST_F(SceneHelpersTest, AStoryIsTypedByWholeLetters) {
    const auto label = _object->Add<Label>();
    label->SetText("Ja – ß");
    int ended = 0;
    const auto end = Bind([&] { ++ended; });
    const auto typing = _object->Add<TextTyping>([&](TextTyping& t) {
        t.Txt = label;
        t.OnPrintEnded = end;
    });
    EXPECT_EQ(label->Written(), "J");
    std::vector<std::string> seen;
    for (int i = 0; i < 40; ++i) {
        _runtime.RunFrame(0.01f);
        if (seen.empty() || seen.back() != label->Written()) seen.push_back(label->Written());
    }
    EXPECT_EQ(seen, (std::vector<std::string>{"J", "Ja", "Ja ", "Ja –", "Ja – ", "Ja – ß"}));
    EXPECT_EQ(ended, 1);

    label->SetText("");
    typing->SetEnabled(false);
    typing->SetEnabled(true);
    EXPECT_EQ(ended, 2);    // there is nothing to type
}

TEST_F(SceneHelpersTest, PicturesFollowEachOtherToTheLast) {
    const auto image = _object->Add<Image>();
    const auto first = Make<Engine::Sprite>(nullptr, Rect{}), last = Make<Engine::Sprite>(nullptr, Rect{});
    _object->Add<UIImageAnimation>([&](UIImageAnimation& a) {
        a.Sprites = {first, last};
        a.Loop = false;
    });
    _runtime.RunFor(0.6f);
    EXPECT_EQ(image->Source(), first);
    _runtime.RunFor(3);
    EXPECT_EQ(image->Source(), last);
}

TEST_F(SceneHelpersTest, AFigureWithoutStatesStillWaitsBetweenPoses) {
    const auto animator = _object->Add<Engine::Animator>();
    const auto idle = _object->Add<RandIdle>();
    idle->Animator = animator;
    _runtime.RunFor(1.2f);
    EXPECT_EQ(animator->Value("Rand"), 0);
    idle->DestroyNow();
    _runtime.RunFor(3);
}

TEST_F(SceneHelpersTest, SlowMotionPassesAlsoWhenItIsAskedForTwice) {
    const float step = Time::PhysicsStep();
    const auto motion = _object->Add<SlowdownManager>();
    motion->Slowdown();
    _runtime.RunFrame(0.1f);
    EXPECT_FLOAT_EQ(Time::Scale(), 0.5f);
    EXPECT_FLOAT_EQ(Time::PhysicsStep(), step / 2);
    _runtime.RunFor(0.9f);
    EXPECT_GT(Time::Scale(), 0.6f);

    motion->Slowdown();
    _runtime.RunUntil([] { return Time::Scale() == 1; }, 10);
    EXPECT_FLOAT_EQ(Time::PhysicsStep(), step);

    motion->Slowdown();
    _runtime.RunFrame(0.1f);
    _object->SetActive(false);    // the scene goes
    EXPECT_EQ(Time::Scale(), 1);
    EXPECT_FLOAT_EQ(Time::PhysicsStep(), step);
}

TEST_F(SceneHelpersTest, AColourIsReachedTheShortWayRoundTheCircle) {
    const auto image = _object->Add<Image>();
    ColorShift shift;
    shift.Target = Color::FromHex(0xff0000);
    image->SetShift(shift);
    const auto applier = _object->Add<HSVApplier>();
    for (const auto& [color, hue] : {std::pair{0xff00ffu, -1 / 6.0f}, {0x00ff00u, 1 / 3.0f}, {0x0000ffu, -1 / 3.0f}}) {
        applier->TargetColor = Color::FromHex(color);
        applier->ApplyTargetColor();
        EXPECT_NEAR(image->Shift().Hue, hue, 1e-5f);
    }
}

TEST_F(SceneHelpersTest, SpectatorsClapForAWhileWhenTold) {
    const auto crowd = Gameplay::Crowd::Build(*_object);
    const auto isClapping = [&] {
        const auto animators = crowd->Host().FindAllBelow<Animator>();
        return std::ranges::all_of(animators, [](const auto& one) { return one->Current().State == "Clapping"; });
    };
    _runtime.RunFor(0.1f);
    EXPECT_FALSE(isClapping());
    crowd->Applaud();
    _runtime.RunFor(0.1f);
    EXPECT_TRUE(isClapping());
    _runtime.RunFor(6);
    EXPECT_FALSE(isClapping());    // one call, one applause
}

TEST_F(SceneHelpersTest, ARowOfSpectatorsIsOneShapeUntilSomebodyComesNear) {
    const auto crowd = Gameplay::Crowd::Build(*_object);
    struct Seen {
        int Shapes = 0;
        std::size_t Corners = 0;
    };
    const auto look = [](Vector3 from) {
        Seen seen;
        for (Engine::Drawn* one : Engine::DrawnThings::Current().Things)
            if (const Mesh* shape = one->MeshFor({from, {}})) {
                ++seen.Shapes;
                seen.Corners += shape->Vertices.size();
            }
        return seen;
    };
    constexpr Vector3 Far{0, 1, 0}, Near{0, 1, Gameplay::Hall::MaskNear - 3};
    _runtime.RunFor(0.1f);
    const Seen calm = look(Far);
    EXPECT_EQ(calm.Shapes, 2);
    EXPECT_EQ(look(Near).Shapes, 1 + 13);    // the gallery above, and those on the stand one by one
    EXPECT_EQ(look(Far).Corners, calm.Corners);
    crowd->Applaud();
    _runtime.RunFor(0.1f);
    EXPECT_EQ(look(Far).Shapes, 2);
    EXPECT_GT(look(Far).Corners, calm.Corners);    // they lift their arms
}

TEST_F(SceneHelpersTest, ALightSweepsAndRests) {
    const auto image = _object->Add<Image>();
    _object->Add<LightMoving>();
    int sweeps = 0;
    bool wasShining = false;
    for (float passed = 0; passed < 12.5f; passed += 0.05f) {    // two rounds of six seconds, and a little
        _runtime.RunFrame(0.05f);
        const bool isShining = image->ShinePlace() >= 0;
        sweeps += isShining && !wasShining;
        wasShining = isShining;
        if (passed > 2 && passed < 5) {
            EXPECT_FALSE(isShining) << passed;
        }
    }
    EXPECT_EQ(sweeps, 3);
}

TEST_F(SceneHelpersTest, AnObjectSwitchesItselfOffEachTimeItWasShown) {
    _object->Add<GameObjectActivator>();
    for (int time = 0; time < 2; ++time) {
        _object->SetActive(true);
        _runtime.RunFor(0.4f);
        EXPECT_TRUE(_object->IsActive());
        _runtime.RunFor(0.2f);
        EXPECT_FALSE(_object->IsActive());
    }
}

}    // namespace
