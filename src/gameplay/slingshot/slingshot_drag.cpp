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
constexpr float TouchDistance = 10;       // metres from the camera to the ball
constexpr float SidewaysShare = 0.65f;    // of the finger's way
constexpr float ClearlyBack = 0.3f;       // behind the resting ball
constexpr float RolledBallRadius = 0.1f;
constexpr float PickedUpScale = 1.2f;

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
    Send(ReplayCommandType::AimBall, ReplayCommandState::Stop, {_flick.IsOne() ? 1.0f : 0.0f, _swing.Progress});
    EndTouch();
}

void SlingshotModule::StartTouch(Vector3 point) {
    if (!_isMoveModeEnabled && !_isAimModeEnabled) return;
    _flick.Clear();
    _lastPlanePosition = point;

    _transformPosition = _ball->Host().Position();
    _transformPosition.Y = Constants::BallPosition.Y;
    _mode.Set(SlingshotMode::Ready);
    _ball->SwitchFreeze(true);
    _slingshotRoot->AimFlow->SetRootTransform(&_ball->Host());
    ControlHolder->SwitchControl(false);
    HideHelpHand();    // after the pads: one that is let go starts the help
    if (_ballFollow) _ballFollow->SwitchState(true);
    _speedProgress.Set(0);
    _slingshotRoot->Host().SetPosition({_transformPosition.X, 0, _transformPosition.Z});
    _throwVisual = ThrowVisualVariant::WithoutAnimation;
    Send(ReplayCommandType::SetThrowVisual, ReplayCommandState::Execute, {static_cast<float>(_throwVisual)});
}

void SlingshotModule::MoveTouch(Vector3 point) {
    switch (_mode.Value()) {
        case SlingshotMode::Ready:
            StartPull(point);
            break;
        case SlingshotMode::Move:
            if (_isMoveModeEnabled) MoveAside(point);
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
        ShowSideways(_isMoveModeEnabled);
        return;
    }
    if (_isAimModeEnabled) {
        SlingshotObject& slingshot = *_slingshotRoot;
        SceneObject& shownBall = *slingshot.OjbSlingShotBall;
        shownBall.SetPosition(slingshot.Host().Position());
        shownBall.SetRotation(_ball->RotatedRoot().Rotation());
        shownBall.SetLocalScale(PickedUpScale);
        slingshot.Host().SetActive(true);
        slingshot.ActiveRoot().SwitchState(false);
        NoteTouch(point);

        const bool isBallShown =
            _swing.Control == ControlType::Slingshot || _swing.Control == ControlType::SlingshotReverseVisual;
        shownBall.SetActive(isBallShown);
        slingshot.AimFlow->IsInversed = _swing.Control != ControlType::Swipe;
        if (isBallShown) shownBall.SetPosition(_transformPosition);
        if (_ballFollow) _ballFollow->SwitchState(false);
    }
    _mode.Set(SlingshotMode::ReadyToAim);
    Director::Instance().SimpleTimer().StartTimer(TickTimer::TimerType::ThrowAimDuration, true);
}

void SlingshotModule::ShowSideways(bool isShown) {
    if (!_slingshotRoot || !_slingshotRoot->SidewaysSign) return;
    _slingshotRoot->SidewaysSign->SetActive(isShown);
    _slingshotRoot->SidewaysSign->SetPosition({_transformPosition.X, 0, 0});
}

void SlingshotModule::MoveAside(Vector3 point) {
    const float before = _transformPosition.X;
    _transformPosition.X =
        Clamp(before + (point.X - _lastPlanePosition.X) * SidewaysShare, -ClampXMovePosition, ClampXMovePosition);
    _ball->Host().SetPosition(_transformPosition);
    ShowSideways(true);
    Utilities::RotateBy(_ball->RotatedRoot(), _transformPosition.X - before, 0, RolledBallRadius);
}

void SlingshotModule::PullBack(Vector3 point) {
    const float z = Clamp(point.Z, -Constants::AIM_MAX_Z_OFFSET, Constants::BallPosition.Z);
    const float aside = std::tan(_directionAngle * DegreesToRadians) * std::abs(z);
    _transformPosition.X = _slingshotRoot->Host().Position().X - aside;
    _transformPosition.Z = z;
}

void SlingshotModule::MoveWhileReady(Vector3 point) {
    PullBack(point);
    _ball->Host().SetPosition(_transformPosition);
    if (_transformPosition.Z < -Constants::AIM_START_Z_OFFSET) StartAim();
    NoteTouch(point);
}

void SlingshotModule::StartAim() {
    _flick.Clear();    // before the aim there is no power that a flick could keep
    _swing.Start();
    _speedProgress.Set(0);
    BaseAimControl& control = _slingshotRoot->ActiveRoot();
    control.SwitchState(true);
    ShowAimAngle();
    control.SwitchGlow(_swing.HasFocus);
    _slingshotRoot->AimFlow->SwitchState(ShowsAimFlow());
    UpdateProgress();
    if (ThrowSound) ThrowSound->Play(SoundTypes::SlingshotPullOn, false);
    _mode.Set(SlingshotMode::Aim);
}

void SlingshotModule::MoveWhileAiming(Vector3 point) {
    PullBack(point);
    const Vector3 middle = _slingshotRoot->ActiveRoot().GetPosition();
    const Vector3 away{_transformPosition.X - middle.X, 0, _transformPosition.Z - middle.Z};
    const float farthest = Constants::AIM_MAX_Z_OFFSET - Constants::BallPosition.Z;
    if (away.Length() > farthest) {
        const Vector3 edge = middle + away.Normalized() * farthest;
        _transformPosition = {edge.X, _transformPosition.Y, edge.Z};
    }
    UpdateProgress();    // the power follows the finger, whatever the frame rate
    NoteTouch(point);
    if (_transformPosition.Z <= -Constants::AIM_START_Z_OFFSET) return;

    if (_enableSwipe && _flick.IsOne() && _pointerID != INVALID_POINTER_ID) {
        LetGo();
        return;
    }
    _slingshotRoot->ActiveRoot().SwitchState(false);
    _slingshotRoot->AimFlow->SwitchState(false);
    SetBallScale(1);
    _mode.Set(SlingshotMode::ReadyToAim);
}

void SlingshotModule::EndTouch() {
    ShowSideways(false);
    HelpHand->StartTimer();
    Director::Instance().SimpleTimer().StopTimer(TickTimer::TimerType::ThrowAimDuration);
    _ball->SwitchFreeze(false);
    ControlHolder->SwitchControl(true);

    const bool isFlick = _flick.IsOne();
    if (_swing.Control == ControlType::Swipe) {
        _ball->ShowBall();
        if (!isFlick) return ResetBall();
        _slingshotRoot->ActiveRoot().SwitchState(true);
        ShowAimAngle();
        _slingshotRoot->ActiveRoot().SwitchGlow(_swing.HasFocus);
        _slingshotRoot->AimFlow->SwitchState(false);
    } else {
        const bool isPulled = std::abs(_transformPosition.Z) > Constants::AIM_START_Z_OFFSET;
        if (_mode.Value() != SlingshotMode::Aim || (!isPulled && !(_enableSwipe && isFlick))) return ResetBall();
    }
    ControlHolder->SwitchControl(false);
    _mode.Set(SlingshotMode::Swing);
    ThrowBall();
}

void SlingshotModule::ResetBall() {
    _transformPosition.Z = Constants::BallPosition.Z;
    if (_mode.Value() == SlingshotMode::Aim || _mode.Value() == SlingshotMode::Ready)
        _transformPosition.X = _slingshotRoot->Host().Position().X;
    _ball->Host().SetPosition(_transformPosition);
    SetBallScale(1);
    _slingshotRoot->Host().SetActive(false);
    _mode.Set(SlingshotMode::None);
    _speedProgress.Set(0);
    if (_ballFollow) _ballFollow->SwitchState(true);
}

void SlingshotModule::SetBallScale(float scale) { _ball->RotatedRoot().SetLocalScale(scale); }

void SlingshotModule::NoteTouch(Vector3 point) {
    _flick.Note(_checkCamera->WorldToScreenPoint(point), _speedProgress.Value());
}

}    // namespace Game
