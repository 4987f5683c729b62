/*
 * Holds what the lessons on the lane share. Setup locks the controls, the lesson opens those it
 * teaches, and AllowThrow opens the aim and begins to listen to the slingshot. The throw ends that
 * listening, restores the slingshot and clears the guide away. Once the result has been shown the
 * lesson judges it and calls End, which tells the controller to go on or to repeat.
 */
#include "pve_tutorial/tutorial/tutorial_ingame_step.h"

#include "engine/render/camera.h"
#include "gameplay/ball/ball.h"
#include "gameplay/ball/ball_select_menu.h"
#include "gameplay/pins/pin.h"
#include "gameplay/pins/pin_holder.h"
#include "integrations/track.h"

namespace Tutorial {

TutorialIngameStepBase::TutorialIngameStepBase(LessonContext context, TutorialStage stage, std::vector<int> initialPins,
                                               std::string tag)
    : Stage(stage), InitialPins(std::move(initialPins)), _context(std::move(context)), _tag(std::move(tag)) {}

void TutorialIngameStepBase::Setup() {
    _context.Screen->BallSelect->SwitchBallSelect(false);
    _context.Screen->BallSelect->SwitchState(false);
    Slingshot().SwitchDirectionControl(false);
    Slingshot().SwitchTwistControl(false);
    Slingshot().SwitchMoveMode(false);
    LockControls();
    // Forgets the last result, so the controller has to read a failure before it calls Setup.
    _state = StepState::None;
}

void TutorialIngameStepBase::Update() {
    constexpr Vector3 AboveItsHead{0, 0.42f, 0};
    // The first of InitialPins is the one pointed at, so a lesson that keeps this Update needs at
    // least one pin.
    const Game::Pin& pin = *_context.Lane->Parts.ObjectHolder->PinHolder->GetPins()[InitialPins[0]];
    PutAt(*Guide().ObjPinPointer, pin.Host().Position() + AboveItsHead);
}

Vector2 TutorialIngameStepBase::OnScreen(Vector3 place) const {
    return _context.Lane->Parts.ObjectHolder->InGameCamera->WorldToScreenPoint(place).XY();
}

void TutorialIngameStepBase::PutAt(SceneObject& pointer, Vector3 place) const {
    const Vector2 onScreen = OnScreen(place);
    pointer.SetPosition({onScreen.X, onScreen.Y, 0});
}

void TutorialIngameStepBase::Track(const std::string& event, Client::AnalyticData data) const {
    Client::Track(*_context.Services, _tag + "_" + event, std::move(data));
}

void TutorialIngameStepBase::SayAndWait(std::string_view text, const Callback<>& onTap) {
    Guide().ObjPanel->OnClick = onTap;
    Guide().ObjPanel->ShowPanel(text, true);
}

void TutorialIngameStepBase::UseBall(int index) {
    _context.Lane->Parts.BallSelectModule->SelectBall(index);
    Client::DummyBallModel& ball = _context.Services->Player->BallModel;
    // The ball model belongs to the player and outlives the attempt, so the values of the last
    // throw are overwritten here.
    ball.Trajectory.Set(1);
    ball.Spin.Set(0);
    _context.Lane->TrackPrediction(true);
}

void TutorialIngameStepBase::MoveBall(float metres) const {
    constexpr float Seconds = 0.35f;
    SceneObject& ball = _context.Lane->Parts.ObjectHolder->Ball->Host();
    // The target is counted from where the ball is now; a second call in the same attempt would
    // push it further.
    TweenPosition(ball, ball.Position() + Vector3{metres, 0, 0}, Seconds)->Play();
}

void TutorialIngameStepBase::SlowDownArrow() const {
    // Both multipliers go back to 1 in OnBallThrow.
    Slingshot().SetSnapAngleMultiplier(2);
    Slingshot().SetAimSpeedMultiplier(0.4f);
}

void TutorialIngameStepBase::HearTouches() {
    _listening.Listen(Slingshot().OnAnyControlTouchStarted, Bind<&TutorialIngameStepBase::OnControlTouched>(this));
}

void TutorialIngameStepBase::AllowThrow(std::string_view words, float secondsToHelp) {
    Slingshot().SwitchAimMode(true);
    Slingshot().SwitchHelpHand(true);
    Slingshot().ShowHelpHand(secondsToHelp);
    Say(words);
    // The bound method is virtual, so a lesson that overrides it hears the mode through this same
    // subscription.
    _listening.Listen(Slingshot().Mode(), Bind<&TutorialIngameStepBase::OnSlingshotMode>(this));
    _listening.Listen(Slingshot().OnBallThrow, Bind<&TutorialIngameStepBase::OnBallThrow>(this));
}

void TutorialIngameStepBase::OnSlingshotMode(SlingshotMode mode) {
    if (mode == SlingshotMode::Ready) Track("2_drag");
}

void TutorialIngameStepBase::OnBallThrow(Vector3) {
    Track("2_release");
    // Ends before the switches below, so that a change of mode they cause no longer reaches the
    // lesson as if the player had made it.
    _listening.End();
    Slingshot().SwitchMoveMode(true);
    Slingshot().SwitchAimMode(true);
    Slingshot().SwitchAimDeviation(true);
    Slingshot().SetSnapAngleMultiplier(1);
    Slingshot().SetAimSpeedMultiplier(1);
    Guide().ShowAll();
    Guide().ObjPanel->HidePanel();
    Guide().OjbReleasePointer->SetActive(false);
    Guide().ObjPinPointer->SetActive(false);
}

void TutorialIngameStepBase::End(StepState state) {
    // Set before the event is raised, because the controller reads it while handling the event.
    _state = state;
    OnStepEnded.Raise();
}

}    // namespace Tutorial
