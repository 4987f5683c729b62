/*
 * Plays tweens, sequences, animators and virtual cameras in a Runtime whose time moves only when a
 * test runs it, and compares places and the order of what was heard. All tests but the one for the
 * easing curves share a fixture with a ball to move and a Log for listeners to write into. Its
 * frames last 0.125 seconds, which a float holds exactly, so times add up without rounding.
 */
#include <gtest/gtest.h>

#include <string>
#include <vector>

#include "engine/animation/animator.h"
#include "engine/animation/camera_rig.h"
#include "engine/animation/tween.h"
#include "engine/scene/runtime.h"
#include "engine/scene/scene_object.h"

namespace {

using Heard = std::vector<std::string>;

class AnimationTest : public testing::Test {
protected:
    // The line is copied into the callback, which runs long after this method has returned.
    Callback<> Write(std::string line) {
        return Bind([this, line] { Log.push_back(line); });
    }
    void Listen(Tween& tween, const std::string& name) { tween.Completed.Attach(Write(name + " completed")); }
    float X() const { return _ball->LocalPosition().X; }
    // Only makes the tween; it moves nothing until it is played, alone or within a sequence. Being
    // linear, it is half way after half its time, which keeps the expected numbers simple.
    Ref<ValueTween<Vector3>> MoveTo(float x, float seconds) {
        return TweenLocalPosition(*_ball, {x, 0, 0}, seconds, Ease::Linear);
    }
    void Run(float seconds) { _runtime.RunFor(seconds, 0.125f); }

    // Members are made in this order and go in the reverse one, so the Runtime is there before the
    // ball is created and until its reference is gone.
    Runtime _runtime;
    Heard Log;
    Ref<SceneObject> _ball = SceneObject::Create("Ball");
};

TEST_F(AnimationTest, ATweenPlaysWhenToldAndCanBeUsedAgain) {
    const auto move = MoveTo(4, 1);
    Listen(*move, "move");
    Run(1);
    // A second has passed, but nobody has called Play yet.
    EXPECT_EQ(X(), 0);

    move->Play();
    Run(0.5f);
    EXPECT_FLOAT_EQ(X(), 2);
    EXPECT_FLOAT_EQ(move->Share(), 0.5f);
    move->Pause();
    // Time that passes during the pause does not count; the tween goes on from 2 afterwards.
    Run(1);
    EXPECT_FLOAT_EQ(X(), 2);
    move->Play();
    // Only half a second was left, so the rest of the two seconds must not carry it beyond its
    // end.
    Run(2);
    EXPECT_FLOAT_EQ(X(), 4);

    move->SetStart({10, 0, 0});
    move->SetEnd({20, 0, 0});
    // Restart puts the ball at the new start at once, without waiting for a frame.
    move->Restart();
    EXPECT_FLOAT_EQ(X(), 10);
    // Jumps to the end and reports completion like an ordinary end, which is why the Log has the
    // line twice.
    move->Complete();
    EXPECT_FLOAT_EQ(X(), 20);
    EXPECT_EQ(Log, (Heard{"move completed", "move completed"}));

    move->Restart();
    // The tween is running again when its target goes, and must end with it rather than move what
    // is gone.
    _ball->DestroyNow();
    Run(1);
    EXPECT_TRUE(move->IsDead());
}

TEST_F(AnimationTest, ASequenceKeepsItsOrderWhateverTheFrames) {
    // The longest frame, 10 seconds, passes over nearly the whole sequence at once. The calls must
    // still come in the order of their times.
    for (const float frame : {0.125f, 1.0f, 10.0f}) {
        Log.clear();
        _ball->SetLocalPosition({});
        const auto there = MoveTo(1, 0.5f), back = MoveTo(0, 0.5f), nested = MoveTo(5, 0.5f);
        const auto grow = TweenScale(*_ball, {3, 3, 3}, 0.5f);
        Listen(*there, "there");
        Listen(*back, "back");
        Listen(*grow, "grow");
        // Half a second of pause and half a second of movement make this part 1 second long.
        const auto inner = Make<Sequence>();
        inner->AppendPause(0.5).Append(nested).AppendCall(Write("inner end"));

        const auto all = Make<Sequence>();
        // Join lets grow start together with there. The length is 0.5 for both, 1 for the pause,
        // 0.5 for back and 1 for inner, which makes 3.
        all->Append(there).Join(grow).AppendCall(Write("turn")).AppendPause(1).Append(back).Append(inner);
        // Added last but placed at time 0, so it is heard before everything else.
        all->InsertCall(0, Write("first"));
        Listen(*all, "all");
        EXPECT_DOUBLE_EQ(all->Length(), 3);
        all->Play();
        // A short frame first, so the longer ones begin in the middle of the first movement.
        _runtime.RunFrame(0.125f);
        _runtime.RunFor(20, frame);
        EXPECT_EQ(Log, (Heard{"first", "there completed", "grow completed", "turn", "back completed", "inner end",
                              "all completed"}))
            << frame;
        EXPECT_FLOAT_EQ(X(), 5);
        EXPECT_FLOAT_EQ(_ball->LocalScale().X, 3);
    }
}

/// What it would call on a screen that has closed finds nothing there.
TEST_F(AnimationTest, ASequenceEndsWithWhatItMoves) {
    const auto all = Make<Sequence>(), inner = Make<Sequence>();
    inner->Append(MoveTo(1, 0.5f));
    // The inner movement ends at 0.5 and the pause at 1.5. The ball goes at 1, so "ends" is still
    // ahead and must not be heard.
    all->AppendCall(Write("begins")).Append(inner).AppendPause(1).AppendCall(Write("ends"));
    all->Play();
    Run(1);
    _ball->DestroyNow();
    Run(2);
    EXPECT_EQ(Log, (Heard{"begins"}));
    EXPECT_TRUE(all->IsDead());
}

TEST_F(AnimationTest, RoundsRepeatOrSwing) {
    const auto blink = Make<Sequence>();
    // A round lasts 2 seconds, so the calls fall at 0, 1, 2 and 3, and 3.5 seconds hear all four.
    blink->AppendCall(Write("on")).AppendPause(1).AppendCall(Write("off")).AppendPause(1);
    blink->Times = Tween::Endless;
    blink->Play();
    Run(3.5f);
    EXPECT_EQ(Log, (Heard{"on", "off", "on", "off"}));
    // An endless sequence does not finish by itself and would go on writing into the Log.
    blink->Kill();

    const auto swing = MoveTo(4, 1);
    swing->Times = 2;
    swing->Swings = true;
    // After the delay of 1 the ball goes out until 2 and back until 3. At 1.5 and at 2.5 it is
    // therefore at the same place, once on each way.
    swing->Delay = 1;
    swing->Play();
    Run(1.5f);
    EXPECT_FLOAT_EQ(X(), 2);
    Run(1);
    EXPECT_FLOAT_EQ(X(), 2);
    Run(2);
    EXPECT_FLOAT_EQ(X(), 0);
}

TEST(Ease, MeetsItsEndsAndOvershootsWhereItShould) {
    // Goes through the curves by number, which relies on InOutBounce being the last in Ease.
    for (int i = 0; i <= static_cast<int>(Ease::InOutBounce); ++i) {
        const auto ease = static_cast<Ease>(i);
        EXPECT_NEAR(Eased(ease, 0), 0, 1e-3f) << i;
        // ThereAndBack is the one curve that ends where it began.
        EXPECT_NEAR(Eased(ease, 1), ease == Ease::ThereAndBack ? 0 : 1, 1e-3f) << i;
    }
    // 1 - (1 - 0.5)^3 = 0.875.
    EXPECT_FLOAT_EQ(Eased(Ease::OutCubic, 0.5f), 0.875f);
    EXPECT_GT(Eased(Ease::OutBack, 0.7f), 1);
    EXPECT_LT(Eased(Ease::InOutBack, 0.2f), 0);
    EXPECT_FLOAT_EQ(Eased(Ease::ThereAndBack, 0.5f), 1);
    EXPECT_NEAR(Eased(Ease::OutBounce, 1 / 2.75f), 1, 1e-5f);    // the first touch of the ground
    // Half way between the touches at 1 / 2.75 and 2 / 2.75, the deepest point of the first
    // bounce.
    EXPECT_NEAR(Eased(Ease::OutBounce, 1.5f / 2.75f), 0.75f, 1e-5f);
}

// Layer 0 holds Idle, Throw and Cheer, and starts in Idle. Board is alone in layer 1 and takes its
// speed from a parameter. The trigger leads from Idle to Throw, whose end leads back, and IsGlad
// at 1, set as a bool in the test below, leads to Cheer.
Ref<AnimatorTable> ThrowTable() {
    const auto table = Make<AnimatorTable>(std::vector<AnimatorState>{
        {.Name = "Idle", .Seconds = 1},
        {.Name = "Throw", .Seconds = 2},
        {.Name = "Cheer", .Seconds = 3},
        {.Name = "Board", .Seconds = 2, .Layer = 1, .SpeedParameter = "Speed"},
    });
    table->OnTrigger("Throw", "Throw", "Idle").OnValue("IsGlad", 1, "Cheer").AtEnd("Throw", "Idle");
    return table;
}

TEST_F(AnimationTest, AnAnimatorGoesThroughItsStates) {
    const auto animator = _ball->Add<Animator>();
    const auto left = Bind([this](const AnimatorMoment& moment) { Log.push_back("left " + moment.State); });
    animator->StateLeft.Attach(left);
    animator->SetTable(ThrowTable());
    EXPECT_EQ(animator->Current().State, "Idle");

    animator->SetTrigger("Throw");
    // A trigger is only noted here and takes effect in the next frame, so the length is still
    // Idle's 1 second.
    EXPECT_EQ(animator->Current().Seconds, 1);    // still the old state in this call
    Run(0.125f);
    EXPECT_EQ(animator->Current().State, "Throw");
    Run(1);
    // One second into a state of 2 seconds.
    EXPECT_FLOAT_EQ(animator->Current().Share, 0.5f);
    Run(1);
    EXPECT_EQ(Log, (Heard{"left Idle", "left Throw"}));

    animator->SetBool("IsGlad", true);
    Run(1);
    EXPECT_EQ(animator->Current().State, "Cheer");
    // Taken back first, so that the condition cannot lead to Cheer again and blur the checks
    // below.
    animator->SetBool("IsGlad", false);
    // Switching off the component keeps the state, while deactivating its object further down
    // starts again from Idle.
    animator->SetEnabled(false);
    animator->SetEnabled(true);
    EXPECT_EQ(animator->Current().State, "Cheer");
    _ball->SetActive(false);
    _ball->SetActive(true);
    EXPECT_EQ(animator->Current().State, "Idle");

    // Whoever hears that a state is left may give the animator another table.
    animator->StateLeft.Attach(Bind([&animator](const AnimatorMoment&) {
        // Without listeners this one runs only once, however often a state is left from here on.
        animator->StateLeft.Clear();
        animator->SetTable(Make<AnimatorTable>(std::vector<AnimatorState>{{.Name = "Rest", .Seconds = 1}}));
    }));
    animator->Play("Cheer");
    // The table set by the listener wins over the Cheer that was asked for, which it does not even
    // contain.
    EXPECT_EQ(animator->Current().State, "Rest");
}

TEST_F(AnimationTest, AFaultyListenerStopsNoOtherAnimator) {
    const auto faulty = _ball->Add<Animator>(), other = SceneObject::Create("Pin")->Add<Animator>();
    for (const auto& animator : {faulty, other}) {
        animator->SetTable(ThrowTable());
        animator->SetTrigger("Throw");
    }
    // Thrown while the first animator enters its state. RunFrame has to catch it and still bring
    // the other one to Throw.
    faulty->StateEntered.Attach(Bind([](const AnimatorMoment&) { throw Engine::Error("faulty"); }));
    _runtime.RunFrame();
    EXPECT_EQ(other->Current().State, "Throw");
}

TEST_F(AnimationTest, ALayerOfAnAnimatorCanRunBackwards) {
    const auto animator = _ball->Add<Animator>();
    animator->SetTable(ThrowTable());
    animator->SetFloat("Speed", -1);
    // Starts layer 1 at its end, share 1. Three seconds backwards in a state of 2 seconds give 1 -
    // 1.5 = -0.5, so the share is not held between 0 and 1. Layer 0 does not use Speed and passes
    // its 1 second three times.
    animator->PlayCurrentAgain(1, 1);
    Run(3);
    EXPECT_FLOAT_EQ(animator->Current(1).Share, -0.5f);
    EXPECT_FLOAT_EQ(animator->Current(0).Share, 3);
}

TEST_F(AnimationTest, TheRealCameraFollowsTheLiveOne) {
    const auto animator = _ball->Add<Animator>();
    animator->SetTable(ThrowTable());
    const auto cameras = SceneObject::Create("Cameras")->Add<StateCameras>();
    const auto addCamera = [&](const char* state, float z, float fieldOfView) {
        const auto camera = cameras->Host().AddChild(state)->Add<VirtualCamera>();
        camera->Host().SetLocalPosition({0, 0, z});
        camera->FieldOfView = fieldOfView;
        camera->BlendSeconds = 1;
        // Ties the name of an animator state to the camera that is live during it.
        cameras->Choices.push_back({state, camera});
        return camera;
    };
    const auto idle = addCamera("Idle", 1, 60), thrown = addCamera("Throw", 5, 80);
    cameras->States = animator;

    float fieldOfView = 0;
    const auto rig = SceneObject::Create("Camera")->Add<CameraRig>();
    rig->Active = cameras;
    // The rig hands its angle to a function, so the test can read it without a real Camera.
    rig->SetFieldOfView = [&](float degrees) { fieldOfView = degrees; };
    Run(0.25f);
    EXPECT_EQ(cameras->LiveChild(), idle);
    // The first live camera is taken at once; a blend needs one to come from.
    EXPECT_FLOAT_EQ(rig->Host().Position().Z, 1);

    animator->SetTrigger("Throw");
    Run(0.5f);
    EXPECT_EQ(cameras->LiveChild(), thrown);
    // Half of the blend of 1 second has passed: (1 + 5) / 2 = 3, and (60 + 80) / 2 = 70 for the
    // angle.
    EXPECT_NEAR(rig->Host().Position().Z, 3, 0.01f);
    EXPECT_NEAR(fieldOfView, 70, 0.1f);
    Run(0.5f);
    EXPECT_FLOAT_EQ(rig->Host().Position().Z, 5);

    const auto noise = thrown->Host().Add<CameraNoise>();
    noise->Profile = Make<NoiseProfile>();
    noise->Profile->Metres = {0, 0, 0.1f};
    Run(0.125f);
    // The noise must be felt but stay within its 0.1; the last digit of 0.1001 leaves room for
    // rounding.
    EXPECT_NE(rig->Host().Position().Z, 5);
    EXPECT_NEAR(rig->Host().Position().Z, 5, 0.1001f);
}

}    // namespace
