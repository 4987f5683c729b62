// The aim while the ball is held back, and the release: power, swing, and what becomes of the throw.

#include <algorithm>

#include "engine/scene/time.h"
#include "foundation/scheduling/director.h"
#include "foundation/sound/sound_behaviour.h"
#include "gameplay/ball/ball.h"
#include "gameplay/cameras/game_animations_state_controller.h"
#include "gameplay/slingshot/slingshot_control_holder.h"
#include "gameplay/slingshot/slingshot_help_hand.h"
#include "gameplay/slingshot/slingshot_module.h"
#include "gameplay/slingshot/slingshot_object.h"
#include "gameplay/slingshot/slingshot_throw_result.h"
#include "gameplay/turn/extra_effect_helper.h"

using namespace Engine;

namespace Game {
namespace {

using Core::SlingshotMode;
using Core::SlingshotThrowStatus;

}    // namespace

// Runs the step that belongs to the mode: Aim while the ball is held, Swing while it comes
// forward, Toss while it goes up. In Aim, UpdateProgress comes first because the zoom, the held
// ball and the swing use the power it sets; the arrow is drawn after the swing has moved.
void SlingshotModule::Update() {
    switch (_mode.Value()) {
        case SlingshotMode::Aim:
            UpdateProgress();
            // The view widens on the player's own turn alone, while the ball and the arrow move on
            // other turns too.
            if (ControlHolder->IsPlayerTurn()) _zoom.Follow(_speedProgress.Value());
            _release.ShowHeld(_speedProgress.Value(), _directionAngle);
            _swing.Advance(_speedProgress.Value(), Time::FrameSeconds());
            ShowAimAngle();
            break;
        case SlingshotMode::Swing:
            // True means that the ball is still on its way, or in the bowler's hand; then
            // StartToss comes from the callback and not from here.
            if (_release.GoForward(Time::FrameSeconds())) break;
            StartToss();
            MoveInToss(0);    // in this very frame, or the ball would halt for one
            break;
        case SlingshotMode::Toss:
            MoveInToss(Time::FrameSeconds());
            break;
        default:
            // Keeps the hand at the ball outside a throw, as long as touch is allowed.
            if (_isTouchEnabled && _lane.Ball) HelpHand->SetupPosition(OnScreen(_lane.Ball->Host().Position()));
            break;
    }
}

// ---- The aim

void SlingshotModule::StartAim() {
    _flick.Clear();    // before the aim there is no power that a flick could keep
    _swing.Start();
    _speedProgress.Set(0);
    ShowAim();
    UpdateProgress();
    if (ThrowSound) ThrowSound->Play(SoundTypes::SlingshotPullOn, false);
    _mode.Set(SlingshotMode::Aim);
}

void SlingshotModule::UpdateProgress() {
    const float power = _pull.Power();
    _lane.Slingshot->ActiveRoot().SwitchMaxLoft(power >= 1);
    _speedProgress.Set(power);
    _lane.Slingshot->AimFlow->SetSpeedProgress(power);
}

void SlingshotModule::ShowAim() {
    _lane.Slingshot->ShowAim(true);
    // Has to come before SwitchGlow, since it renews HasFocus; otherwise the glow would follow an
    // older state.
    ShowAimAngle();
    _lane.Slingshot->ActiveRoot().SwitchGlow(_swing.HasFocus);
}

void SlingshotModule::ShowAimAngle() {
    _swing.HasFocus =
        _extraEffectHelper && _extraEffectHelper->EffectType().Get() == ExtraEffectHelper::ExtraEffectType::Focus;
    _lane.Slingshot->ActiveRoot().SetAimYRotation(_swing.Angle(), _directionAngle);
    _lane.Slingshot->ActiveRoot().UpdateArrowVisualForAngle(_swing.Angle(), _swing.SnapAngle(_speedProgress.Value()));
}

Vector3 SlingshotModule::AimDirection() const {
    return Quaternion::AngleAxis(_directionAngle, Vector3::Up()) * Vector3::Forward();
}

// Unlike AimDirection, this includes the error of the swing and has the power as its length: aim 2
// degrees, astray 1 and power 0.5 give a vector 0.5 long at 3 degrees.
Vector3 SlingshotModule::ThrowForce() const {
    const float power = _speedProgress.Value();
    return Quaternion::AngleAxis(_directionAngle + _swing.Astray(power), Vector3::Up()) * Vector3::Forward() * power;
}

// ---- The release

void SlingshotModule::ThrowBall() {
    HideHelpHand();
    Director::Instance().SimpleTimer().StopTimer(TickTimer::TimerType::TurnDuration);
    Director::Instance().SimpleTimer().StopTimer(TickTimer::TimerType::ThrowAimDuration);
    OnAimEnded.Raise();
    _isTouchEnabled = false;

    const float power = _speedProgress.Value(), snap = _swing.SnapAngle(power);
    const SlingshotThrowStatus status = _swing.Grade(power);
    _throwStatus.Set(status, true);
    // Both values shown are shares of the wider angle. A swing of 10 degrees with a snap of 2, let
    // go at 5, shows 0.5 and 0.2; a still arrow divides by the snap instead of by zero and shows 0
    // and 1.
    const float range = std::max(_swing.Range(), snap);    // without a swing all is perfect
    ThrowResultDisplay->ShowResult({status, _swing.Angle() / range, snap / range});
    StartRelease();
}

// Hands the ball to ReleasePath in one of two ways. The animation needs a bowler, so without one
// the ball goes from the slingshot even with that visual. Loft is kept in percent: 50 becomes 0.5,
// and missing player data counts as no loft.
void SlingshotModule::StartRelease() {
    const float power = _speedProgress.Value();
    // Frozen until EndToss, since ReleasePath sets its place by hand in the meantime.
    _lane.Ball->SwitchFreeze(true);
    if (_throwVisual == ThrowVisualVariant::WithAnimation && _lane.Bowler)
        _release.StartInHand(power, Bind<&SlingshotModule::StartToss>(this));
    else
        _release.Start({.Held = _pull.Ball,
                        .Direction = ThrowForce(),
                        .AimDegrees = _directionAngle,
                        .Power = power,
                        .Loft = _playerData ? _playerData->PlayerIngameModel.Loft.Value() / 100.0f : 0});
    if (_cameraController) _cameraController->OnStartMove(_throwVisual, power);
    if (ThrowSound) ThrowSound->Play(SoundTypes::ThrowBall, false);
}

// Reached from Update when the ball gets to the slingshot, or from the bowler's hand when it
// opens.
void SlingshotModule::StartToss() {
    _release.StartArc();
    _mode.Set(SlingshotMode::Toss);
}

void SlingshotModule::MoveInToss(float seconds) {
    if (!_release.GoUp(seconds)) EndToss();
}

// Gives the ball over to physics. The mode goes to None first, so that Update no longer moves the
// ball. ThrowForce reads _speedProgress, so the power from the flick has to be in it before
// OnBallThrow, and the reset to 0 has to come after.
void SlingshotModule::EndToss() {
    _mode.Set(SlingshotMode::None);
    _lane.Ball->SwitchFreeze(false);
    _lane.Ball->SwitchForAim(false);
    _lane.Ball->RenderRotator->SetUpdated(true);
    _speedProgress.Set(_flick.PowerBefore());    // a flick does not lessen it
    Send(Shared::Messages::ReplayCommandType::ThrowBall, Shared::Messages::ReplayCommandState::Execute,
         List<float>::Empty());
    OnBallThrow.Raise(ThrowForce());
    _speedProgress.Set(0);
    _zoom.End();
}

float SlingshotModule::AnimatedThrowSpeed() const { return _release.Speed(); }

}    // namespace Game
