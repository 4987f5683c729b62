// The three lessons: throwing, aiming, spinning.

#include <cmath>

#include "foundation/scheduling/director.h"
#include "gameplay/ball/ball.h"
#include "gameplay/cameras/game_animations_state_controller.h"
#include "gameplay/looks/unit_animator.h"
#include "gameplay/slingshot/slingshot_object.h"
#include "pve_tutorial/tutorial/tutorial_ingame_step.h"

namespace Tutorial {
namespace {

constexpr int RightCornerPin = 9, LeftCornerPin = 6;    // at the back

// Greeting, pull, release. The lesson is passed whatever the throw hits, so it has no Restart of
// its own.
class TutorialIngameStepFirstExplainThrow final : public TutorialIngameStepBase {
public:
    explicit TutorialIngameStepFirstExplainThrow(const LessonContext& context)
        : TutorialIngameStepBase(context, TutorialStage::First, {0, 1, 2, 3, 4, 5, 6, 7, 8, 9}, "tutor_1") {}

    void Start() override {
        Track("1_see");
        SayAndWait("Hi!\nLet’s start\nyour <color={0}>TRAINING</color> now!",
                   Bind<&TutorialIngameStepFirstExplainThrow::OnGreeted>(this));
        SlowDownArrow();
        // The ball glides aside during the greeting, before the player can touch it.
        MoveBall(0.07f);
    }

    /// The pointer stands where the arrow ends when it is in the middle.
    void Update() override {
        const Game::ObjectHolder& scene = *_context.Lane->Parts.ObjectHolder;
        // Replaces the base method without calling it: this lesson does not point at a pin.
        PutAt(*Guide().OjbReleasePointer, scene.SlingshotObject->ActiveRoot().AimCenterFX->Host().Position());
        // The throw ends the listening, so the darkness does not come back even if the mode is
        // None again while the ball rolls. The hole is renewed each frame because the ball may
        // still be gliding.
        const bool waitsForPull = !_listening.HaveEnded() && Slingshot().Mode().Get() == SlingshotMode::None;
        if (waitsForPull) Guide().ShowOnlyBall(OnScreen(scene.Ball->Host().Position()));
    }

    void OnResultShown(int pinsUp) override {
        Track("2_throw_result", {{"1st_throw_pins_down", pinsUp}});
        End(StepState::Done);
    }

private:
    static constexpr float HelpsAtOnce = 0.01f;
    static constexpr const char* HowToThrow =
        "To make a throw\n<color={0}>DRAG</color> the ball back\nand <color={0}>RELEASE</color>";

    // OnBallThrow switches the deviation on again.
    void LockControls() override { Slingshot().SwitchAimDeviation(false); }

    void OnGreeted() {
        Track("1_tap");
        UseBall(1);
        AllowThrow(HowToThrow, HelpsAtOnce);
        // Joins the subscriptions made by AllowThrow and ends with them at the throw.
        _listening.Listen(Slingshot().SpeedProgress(), Bind<&TutorialIngameStepFirstExplainThrow::OnPower>(this));
    }

    void OnSlingshotMode(SlingshotMode mode) override {
        TutorialIngameStepBase::OnSlingshotMode(mode);
        // Back at None without a throw, the player has let go too early and is told the whole
        // movement again. Update brings the darkness back.
        if (mode == SlingshotMode::None) return Say(HowToThrow);
        Guide().ShowAll();
        // In the remaining modes the pointer and the words stay as they are.
        if (mode != SlingshotMode::Ready && mode != SlingshotMode::ReadyToAim) return;
        Guide().OjbReleasePointer->SetActive(false);
        Say("<color={0}>DRAG</color> the ball\n<color={0}>BACK</color>");
    }

    void OnPower(float power) {
        // The visible pointer also marks that the words have been said, so a stream of power
        // values says them once. After OnSlingshotMode has hidden it, the next power above 0 says
        // them again.
        if (power <= 0 || Guide().OjbReleasePointer->IsActiveSelf()) return;
        Guide().OjbReleasePointer->SetActive(true);
        // Places the pointer at once; otherwise it could show for a frame where it last stood.
        Update();
        Say("<color={0}>RELEASE</color> when\ntwo pointers are <color={0}>ALIGNED</color>");
    }
};

// Greeting, then the arrows, then the throw. Aiming opens once the direction has been moved far
// enough; after a failure it is open from the start.
class TutorialIngameStepAimExplain final : public TutorialIngameStepBase {
public:
    explicit TutorialIngameStepAimExplain(const LessonContext& context)
        : TutorialIngameStepBase(context, TutorialStage::Second, {LeftCornerPin}, "tutor_3") {}

    void Start() override {
        Track("1_see");
        SayAndWait("Nice shot!\nLet’s learn to <color={0}>AIM</color>",
                   Bind<&TutorialIngameStepAimExplain::OnGreeted>(this));
        UseBall(1);
    }

    void Restart() override {
        SlowDownArrow();
        Slingshot().SwitchDirectionControl(true);
        UseBall(1);
        // Has to come before PointAtPad: Explain ends all listening and hides the aiming hand,
        // which would undo what PointAtPad sets up. When the player then moves the direction,
        // OnDirection calls Explain once more.
        Explain();
        PointAtPad();
    }

    void OnResultShown(int pinsUp) override {
        // One pin stood at first, so any pin left means a miss, and the lesson repeats at once. A
        // hit goes through Cheer and Pass and ends 0.5 + 2 = 2.5 seconds later.
        if (pinsUp > 0) return End(StepState::Failed);
        constexpr float WordSeconds = 0.5f;    // the rest of it, over the pins
        Director::Instance().StateScheduler().Schedule(Bind<&TutorialIngameStepAimExplain::Cheer>(this), WordSeconds);
    }

private:
    static constexpr float NoticedDegrees = 0.9f;

    void Cheer() {
        constexpr float HappySeconds = 2;
        const Game::ObjectHolder& scene = *_context.Lane->Parts.ObjectHolder;
        scene.UnitAnimator->PlayUnitAnimation(Game::UnitAnimator::UnitAnimationTypes::Happiness, false);
        scene.UnitAnimator->Celebrate();
        scene.GameAnimationController->ShowCharacter();
        Director::Instance().StateScheduler().Schedule(Bind<&TutorialIngameStepAimExplain::Pass>(this), HappySeconds);
    }

    void LockControls() override {
        // Holds the throw back until AllowThrow switches the aim on.
        Slingshot().SwitchAimMode(false);
        Slingshot().SwitchHelpHand(false);
    }

    void OnGreeted() {
        Track("1_tap");
        Slingshot().SwitchDirectionControl(true);
        Say("To change the shot angle,\n<color={0}>SWIPE</color> the arrows\n<color={0}>LEFT</color> or "
            "<color={0}>RIGHT</color>");
        HearTouches();
        PointAtPad();
    }

    /// Until it has been moved: a straight throw misses.
    void PointAtPad() {
        PointAtPin();
        Slingshot().SwitchHelpHand(false);
        Slingshot().SwitchAimHelpHand(true);
        _listening.Listen(Slingshot().OnAimDirectionChanged, Bind<&TutorialIngameStepAimExplain::OnDirection>(this));
    }

    void OnDirection(float degrees) {
        // Either side counts: -1.2 degrees is enough, 0.5 is not. Explain then ends this
        // subscription, so it does not answer again to every further change.
        if (std::abs(degrees) >= NoticedDegrees) Explain();
    }

    void Explain() {
        // Drops the direction and the earlier touch subscription first; without this, HearTouches
        // below would report each touch twice.
        _listening.End();
        Slingshot().SwitchAimHelpHand(false);
        HearTouches();
        AllowThrow("<color={0}>SWIPE</color> the arrow\nto <color={0}>AIM</color> at the pin");
    }

    void Pass() { End(StepState::Done); }
};

// Like aiming, but without a greeting, and what has to be moved is the spin. The throw opens when
// the slider has gone far enough.
class TutorialIngameStepSpinExplain final : public TutorialIngameStepBase {
public:
    explicit TutorialIngameStepSpinExplain(const LessonContext& context)
        : TutorialIngameStepBase(context, TutorialStage::Eight, {RightCornerPin}, "tutor_4") {}

    void Start() override {
        PutBall();
        Slingshot().SwitchTwistControl(true);
        Say("To <color={0}>SPIN</color> the ball,\n<color={0}>DRAG</color> the <color={0}>SLIDER</color>\nleft or "
            "right");
        HearTouches();
        PointAtPad();
    }

    void Restart() override {
        SlowDownArrow();
        PutBall();
        Slingshot().SwitchTwistControl(true);
        // Before PointAtPad for the same reason as in the aiming lesson: it would end the new
        // subscription to the spin and hide the hand.
        Explain();
        PointAtPad();
    }

    void OnResultShown(int pinsUp) override { End(pinsUp > 0 ? StepState::Failed : StepState::Done); }

private:
    static constexpr std::int32_t NoticedSpin = 17;
    /// Metres a second, whatever the player wears: a slower ball with all its spin curves past the pin, a faster one
    /// needs more than the slider has.
    static constexpr float Speed = 7.5f;

    void LockControls() override {
        Slingshot().SwitchAimMode(false);
        Slingshot().SwitchHelpHand(false);
    }

    void PutBall() {
        // Set before UseBall turns the prediction on, and again for each attempt.
        _context.Services->Player->PlayerIngameModel.Speed.Set(Speed);
        UseBall(2);
        MoveBall(-0.162f);
    }

    /// Until it has been moved: a straight throw misses.
    void PointAtPad() {
        PointAtPin();
        Slingshot().SwitchHelpHand(false);
        Slingshot().SwitchSpinHelpHand(true);
        // PutBall has already set the spin to 0, so the value of a failed attempt does not count
        // as a new move.
        _listening.Listen(_context.Services->Player->BallModel.Spin,
                          Bind<&TutorialIngameStepSpinExplain::OnSpin>(this));
    }

    void OnSpin(std::int32_t spin) {
        // Compared with its sign: 17 is enough, 16 and -40 are not.
        if (spin >= NoticedSpin) Explain();
    }

    void Explain() {
        _listening.End();
        Slingshot().SwitchSpinHelpHand(false);
        HearTouches();
        AllowThrow("<color={0}>SET UP</color> a spin\nto shoot a strike");
    }
};

}    // namespace

// A player at the first stage gets aiming right after throwing; one who comes back at the second
// gets aiming alone. For other stages the list is empty, and the controller reports the end of the
// tutorial as soon as the view has arrived.
std::vector<Ref<TutorialIngameStepBase>> MakeLessons(const LessonContext& context, TutorialStage stage) {
    if (stage == TutorialStage::First)
        return {Make<TutorialIngameStepFirstExplainThrow>(context), Make<TutorialIngameStepAimExplain>(context)};
    if (stage == TutorialStage::Second) return {Make<TutorialIngameStepAimExplain>(context)};
    if (stage == TutorialStage::Eight) return {Make<TutorialIngameStepSpinExplain>(context)};
    return {};
}

}    // namespace Tutorial
