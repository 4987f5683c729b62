// The finger's way: it rolls the ball aside, or pulls it back and lets it go. Recorded turns go the same way.

#include <cmath>

#include "common/constants.h"
#include "engine/physics/layers.h"
#include "engine/physics/physics_space.h"
#include "engine/ui/touch_moment.h"
#include "foundation/scene/object_helpers.h"
#include "foundation/scheduling/director.h"
#include "foundation/sound/sound_behaviour.h"
#include "gameplay/ball/ball.h"
#include "gameplay/ball/ball_render.h"
#include "gameplay/slingshot/slingshot_control_holder.h"
#include "gameplay/slingshot/slingshot_help_hand.h"
#include "gameplay/slingshot/slingshot_module.h"
#include "gameplay/slingshot/slingshot_object.h"

using namespace Engine;

namespace Game {
namespace {

using Core::SlingshotMode;
using Shared::Messages::ReplayCommandState;
using Shared::Messages::ReplayCommandType;

constexpr float TouchPlaneHeight = 0.1f;
constexpr float TouchDistance = 10;    // metres from the camera to the ball
constexpr float ClearlyBack = 0.3f;    // behind the resting ball
constexpr float RolledBallRadius = 0.1f;

}    // namespace

/// Where the finger points at on a plane just above the lane.
Vector3 SlingshotModule::ProjectToPlane(Vector2 screenPoint) const {
    const Ray ray = _checkCamera->ScreenPointToRay(screenPoint);
    const float distance = std::abs(ray.Direction.Y) < 1e-6f ? 0 : (TouchPlaneHeight - ray.Origin.Y) / ray.Direction.Y;
    return ray.At(std::abs(distance));
}

// What the finger does is recorded, too.
void SlingshotModule::SendStart(Vector3 point) {
    Send(ReplayCommandType::AimBall, ReplayCommandState::Start, {point.X, point.Y, point.Z, _controlSens});
    StartTouch(point);
}
void SlingshotModule::SendMove(Vector3 point) {
    Send(ReplayCommandType::AimBall, ReplayCommandState::Execute, {point.X, point.Y, point.Z});
    MoveTouch(point);
}

void SlingshotModule::OnPointerDown(PointerEvent& event) {
    if (!_isTouchEnabled || !_isTouchEnabledExternal || _pointerID != INVALID_POINTER_ID) return;
    if (!_isMoveModeEnabled && !_isAimModeEnabled) return;    // a lesson speaks of something else
    const Ray ray = _checkCamera->ScreenPointToRay(event.Position);
    const unsigned ballLayer = Layers::Mask(Layers::Number(Constants::BALL_TOUCH_OBJECT_LAYER_NAME));
    if (!PhysicsSpace::Main().CastRay(ray.Origin, ray.Direction, TouchDistance, ballLayer)) return;

    _pointerID = event.Id;
    SendStart(ProjectToPlane(event.Position));
}

void SlingshotModule::OnDrag(PointerEvent& event) {
    if (event.Id != _pointerID) return;
    const Vector3 point = ProjectToPlane(event.Position);
    if (_mode.Value() == SlingshotMode::Move && _isAimModeEnabled && point.Z < -ClearlyBack) PickUpAfterRolling(point);
    // The first step only tells what the drag is to be; a quick one may have no other.
    if (_mode.Value() == SlingshotMode::Ready) SendMove(Mix(_lastPlanePosition, point, 0.1f));
    SendMove(point);
}

/// Who rolled the ball aside and then pulls it back wants to throw it, without lifting the finger.
void SlingshotModule::PickUpAfterRolling(Vector3 point) {
    Send(ReplayCommandType::AimBall, ReplayCommandState::Stop, {});
    EndTouch();
    SendStart({point.X, point.Y, Constants::BallPosition.Z});
}

void SlingshotModule::OnPointerUp(PointerEvent& event) {
    if (event.Id == _pointerID) LetGo();
}

/// A call must not throw the ball: it goes back the way that a finger would take it, so that recordings show it too.
void SlingshotModule::OnApplicationPause(bool isPaused) {
    if (!isPaused || _pointerID == INVALID_POINTER_ID) return;
    _pointerID = INVALID_POINTER_ID;
    const bool isPulled = _mode.Value() == SlingshotMode::ReadyToAim || _mode.Value() == SlingshotMode::Aim;
    for (int times = isPulled ? 2 : 0; times > 0; --times)
        SendMove(Constants::BallPosition);    // once would be a flick
    LetGo();
}

void SlingshotModule::LetGo() {
    _pointerID = INVALID_POINTER_ID;
    // Whoever plays this turn back knows the swing only from here, so it counts here too.
    if (_mode.Value() == SlingshotMode::Aim) {
        _swing.Advance(_speedProgress.Value(), TouchMoment::AfterLastFrame());
        ShowAimAngle();
    }
    const bool isFlicked =
        _flick.IsOne() && (_mode.Value() == SlingshotMode::Aim || _swing.Control == ControlType::Swipe);
    Send(ReplayCommandType::AimBall, ReplayCommandState::Stop, {isFlicked ? 1.0f : 0.0f, _swing.Progress});
    EndTouch();
}

void SlingshotModule::StartTouch(Vector3 point) {
    _flick.Clear();
    _lastPlanePosition = point;

    _pull.Start(_lane.Ball->Host().Position());
    _mode.Set(SlingshotMode::Ready);
    _lane.Ball->SwitchFreeze(true);
    _lane.Slingshot->AimFlow->SetRootTransform(&_lane.Ball->Host());
    ControlHolder->SwitchControl(false);
    HideHelpHand();    // after the pads: one that is let go starts the help
    if (_lane.BallFollow) _lane.BallFollow->SwitchState(true);
    _speedProgress.Set(0);
    _lane.Slingshot->Host().SetPosition(_pull.Slingshot);
    _throwVisual = ThrowVisualVariant::WithoutAnimation;
    Send(ReplayCommandType::SetThrowVisual, ReplayCommandState::Execute, {static_cast<float>(_throwVisual)});
}

void SlingshotModule::MoveTouch(Vector3 point) {
    switch (_mode.Value()) {
        case SlingshotMode::Ready:
            StartPull(point);
            break;
        case SlingshotMode::Move:
            if (_isMoveModeEnabled) RollAside(point);
            break;
        case SlingshotMode::ReadyToAim:
            if (_isAimModeEnabled) MoveWhileReady(point);
            break;
        case SlingshotMode::Aim:
            MoveWhileAiming(point);
            break;
        default:
            break;
    }
    _lastPlanePosition = point;
}

/// The first step decides: steeply back picks the ball up, anything else rolls it aside.
void SlingshotModule::StartPull(Vector3 point) {
    const Vector3 step = point - _lastPlanePosition;
    if (step.Z >= 0 || (step.X != 0 && std::abs(step.Z / step.X) <= _controlSens)) {
        _mode.Set(SlingshotMode::Move);
        _lane.Slingshot->ShowSideways(_isMoveModeEnabled, _pull.Ball.X);
        return;
    }
    if (_isAimModeEnabled) {
        _lane.Slingshot->TakeBall(*_lane.Ball, _pull.Ball);
        if (_lane.BallFollow) _lane.BallFollow->SwitchState(false);
        NoteTouch(point);
    }
    _mode.Set(SlingshotMode::ReadyToAim);
    Director::Instance().SimpleTimer().StartTimer(TickTimer::TimerType::ThrowAimDuration, true);
}

void SlingshotModule::RollAside(Vector3 point) {
    const float before = _pull.Ball.X;
    _pull.RollAside(point.X - _lastPlanePosition.X);
    _lane.Ball->Host().SetPosition(_pull.Ball);
    _lane.Slingshot->ShowSideways(true, _pull.Ball.X);
    Utilities::RotateBy(_lane.Ball->RotatedRoot(), _pull.Ball.X - before, 0, RolledBallRadius);
}

void SlingshotModule::MoveWhileReady(Vector3 point) {
    _pull.PullBack(point.Z, _directionAngle);
    _lane.Ball->Host().SetPosition(_pull.Ball);
    if (_pull.Ball.Z < -Constants::AIM_START_Z_OFFSET) StartAim();
    NoteTouch(point);
}

void SlingshotModule::MoveWhileAiming(Vector3 point) {
    _pull.PullBack(point.Z, _directionAngle);
    _pull.KeepInReach();
    UpdateProgress();    // the power follows the finger, whatever the frame rate
    NoteTouch(point);
    if (_pull.Ball.Z <= -Constants::AIM_START_Z_OFFSET) return;

    if (_enableSwipe && _flick.IsOne() && _pointerID != INVALID_POINTER_ID) {
        LetGo();
        return;
    }
    _lane.Slingshot->ShowAim(false);
    _lane.Ball->RotatedRoot().SetLocalScale(1);
    _mode.Set(SlingshotMode::ReadyToAim);
}

void SlingshotModule::EndTouch() {
    _lane.Slingshot->ShowSideways(false, _pull.Ball.X);
    HelpHand->StartTimer();
    Director::Instance().SimpleTimer().StopTimer(TickTimer::TimerType::ThrowAimDuration);
    _lane.Ball->SwitchFreeze(false);
    ControlHolder->SwitchControl(true);

    const bool isFlick = _flick.IsOne();
    if (_swing.Control == ControlType::Swipe) {
        _lane.Ball->ShowBall();
        if (!isFlick) return ResetBall();
        ShowAim();
    } else {
        const bool isPulled = std::abs(_pull.Ball.Z) > Constants::AIM_START_Z_OFFSET;
        if (_mode.Value() != SlingshotMode::Aim || (!isPulled && !(_enableSwipe && isFlick))) return ResetBall();
    }
    ControlHolder->SwitchControl(false);
    _mode.Set(SlingshotMode::Swing);
    ThrowBall();
}

void SlingshotModule::ResetBall() {
    _pull.PutBack();
    _lane.Ball->Host().SetPosition(_pull.Ball);
    _lane.Ball->RotatedRoot().SetLocalScale(1);
    _lane.Slingshot->Host().SetActive(false);
    _mode.Set(SlingshotMode::None);
    _speedProgress.Set(0);
    if (_lane.BallFollow) _lane.BallFollow->SwitchState(true);
}

void SlingshotModule::NoteTouch(Vector3 point) {
    _flick.Note(_checkCamera->WorldToScreenPoint(point), _speedProgress.Value());
}

}    // namespace Game
