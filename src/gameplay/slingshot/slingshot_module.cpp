#include "gameplay/slingshot/slingshot_module.h"

#include <cmath>

#include "core_loop/presentation/unit_animator.h"
#include "engine/animation/camera_rig.h"
#include "engine/math/whole.h"
#include "engine/physics/layers.h"
#include "engine/physics/physics_space.h"
#include "engine/scene/time.h"
#include "foundation/console/console.h"
#include "foundation/scene/object_helpers.h"
#include "foundation/scheduling/director.h"
#include "foundation/util/math_extensions.h"
#include "gameplay/physics/ball.h"
#include "gameplay/physics/ball_render.h"
#include "gameplay/physics/ball_select_module.h"
#include "gameplay/physics/game_parameters.h"
#include "gameplay/slingshot/slingshot_control_holder.h"
#include "gameplay/slingshot/slingshot_help_hand.h"
#include "gameplay/slingshot/slingshot_object.h"
#include "gameplay/slingshot/slingshot_throw_result.h"
#include "match_flow/constants.h"
#include "match_flow/presentation/game_animations_state_controller.h"
#include "match_rules/client/extra_effect_helper.h"

using namespace Engine;

namespace Game {
namespace {

using Core::SlingshotMode;
using MathExtensions::MathExtensionMethods::MapValue;
using Shared::Messages::ReplayCommandSource;
using Shared::Messages::ReplayCommandState;
using Shared::Messages::ReplayCommandType;

constexpr float CONTROL_SENS = 3;
constexpr float TouchPlaneHeight = 0.1f;
constexpr float TouchDistance = 10;       // metres from the camera to the ball
constexpr float SidewaysShare = 0.65f;    // of the finger's way
constexpr float RolledBallRadius = 0.1f;
constexpr float PickedUpScale = 1.2f;
constexpr float FlickSteepness = 0.45f;    // of a step up the screen
constexpr float OverpowerZoom = 3;         // degrees
constexpr float SwipeRange = 90, SwipeDivisor = 25;

Vector3 PointOf(const List<float>& parameters) {
    return parameters.OrEmpty().size() < 3 ? Vector3::Zero() : Vector3{parameters[0], parameters[1], parameters[2]};
}

}    // namespace

// ---- On and off

void SlingshotModule::OnActivated() {
    if (_slingshotRoot) _slingshotRoot->ObjSlingshotBallForGirlAnimation->FreezeXPosition = false;
    _pointerID = INVALID_POINTER_ID;
    _controlSens = CONTROL_SENS;
    _mode.Set(SlingshotMode::None);
    _speedProgress.Set(0);
    SetUpSlingshot();
    ControlHolder->ResetControls();
    ControlHolder->SwitchControl(false);
    _isTouchEnabledExternal = HasBallTemplate();
    _isTouchEnabled = false;
    if (_unitAnimator) _unitAnimator->ResetUnit();
    AddConsoleCommands();

    ControlHolder->OnAnyControlStarted.Attach(Bind<&SlingshotModule::OnPadTouchStarted>(this));
    ControlHolder->OnDirectionProgressChanged.Attach(Bind<&SlingshotModule::OnDirectionPadMoved>(this));
    ControlHolder->OnTwistProgressChagned.Attach(Bind<&SlingshotModule::OnTwistPadMoved>(this));
    ControlHolder->OnAllControlStopped.Attach(Bind<&SlingshotModule::OnPadTouchEnded>(this));
    OnDirectionPadMoved(0);
    Rectangle::On(Host())->OnResized().Attach(Bind<&SlingshotModule::PlaceControls>(this));
    if (_ball) _ball->SwitchForAim(true);

    if (_playerData) _playerData->BallModel.MaxSpin.Bind(Bind<&SlingshotModule::OnMaxSpinChanged>(this));
    if (_ballSelectModule) _ballSelectModule->OnBallSelected.Attach(Bind<&SlingshotModule::OnBallSelected>(this));
    if (_cameraController) {
        _cameraController->OnTurnTransitionEnded.Attach(Bind<&SlingshotModule::OnTurnTransitionEnded>(this));
        if (_cameraController->IsTurnTransitionEnded()) OnTurnTransitionEnded();
    }
}

void SlingshotModule::OnDeactivated() {
    Rectangle::On(Host())->OnResized().Detach(Bind<&SlingshotModule::PlaceControls>(this));
    if (_slingshotRoot) _slingshotRoot->Host().SetActive(false);
    if (_ball) _ball->SwitchForAim(false);
    if (_playerData) _playerData->BallModel.MaxSpin.Detach(Bind<&SlingshotModule::OnMaxSpinChanged>(this));
    if (_ballSelectModule) _ballSelectModule->OnBallSelected.Detach(Bind<&SlingshotModule::OnBallSelected>(this));
    RemoveConsoleCommands();
    if (_pointerID != INVALID_POINTER_ID) {
        _pointerID = INVALID_POINTER_ID;
        _mode.Set(SlingshotMode::None);
        _speedProgress.Set(0);
        EndTouch();
    }
    if (_cameraController)
        _cameraController->OnTurnTransitionEnded.Detach(Bind<&SlingshotModule::OnTurnTransitionEnded>(this));
    if (HelpHand) HideHelpHand();
    if (!ControlHolder) return;    // the whole scene is going
    ControlHolder->OnAnyControlStarted.Detach(Bind<&SlingshotModule::OnPadTouchStarted>(this));
    ControlHolder->OnDirectionProgressChanged.Detach(Bind<&SlingshotModule::OnDirectionPadMoved>(this));
    ControlHolder->OnTwistProgressChagned.Detach(Bind<&SlingshotModule::OnTwistPadMoved>(this));
    ControlHolder->OnAllControlStopped.Detach(Bind<&SlingshotModule::OnPadTouchEnded>(this));
}

void SlingshotModule::SetUpSlingshot() {
    if (_slingshotRoot) {
        _slingshotRoot->Host().SetActive(false);
        _slingshotRoot->AimFlow->SwitchState(false);
        _slingshotRoot->ActiveRoot().SetRootYRotation(_directionAngle);
        _slingshotRoot->ActiveRoot().SwitchMaxLoft(false);
        _slingshotRoot->SwitchToControl(_controlType);
        if (_ball) _slingshotRoot->AimFlow->SetRootTransform(&_ball->Host());
    }
    _isMoveModeEnabled = _isAimModeEnabled = _isAimDeviationEnabled = true;
}

// ---- What the match sets

void SlingshotModule::SetSlingshotRoot(const Ref<SlingshotObject>& root) {
    _slingshotRoot = root;
    SetUpSlingshot();
}

void SlingshotModule::SetBall(const Ref<Ball>& ball) {
    if (_ball) _ball->OnRollAnimationEnded.Detach(Bind<&SlingshotModule::OnRollAnimationEnded>(this));
    _ball = ball;
    if (!ball) return;
    ball->OnRollAnimationEnded.Attach(Bind<&SlingshotModule::OnRollAnimationEnded>(this));
    ball->SwitchForAim(true);
    if (_slingshotRoot) _slingshotRoot->AimFlow->SetRootTransform(&ball->Host());
}

void SlingshotModule::SetPlayerData(const Ref<Client::IPlayerData>& playerData) {
    if (_playerData) _playerData->BallModel.MaxSpin.Detach(Bind<&SlingshotModule::OnMaxSpinChanged>(this));
    _playerData = playerData;
    if (!IsLive() || !playerData) return;
    playerData->BallModel.MaxSpin.Bind(Bind<&SlingshotModule::OnMaxSpinChanged>(this));
    if (HasBallTemplate() && _isTouchEnabled) ControlHolder->SwitchControl(true);
    _isTouchEnabledExternal = HasBallTemplate();
}

void SlingshotModule::SetBallSelectModule(const Ref<BallSelectModule>& module) {
    if (_ballSelectModule) _ballSelectModule->OnBallSelected.Detach(Bind<&SlingshotModule::OnBallSelected>(this));
    _ballSelectModule = module;
    if (IsLive() && module) module->OnBallSelected.Attach(Bind<&SlingshotModule::OnBallSelected>(this));
}

void SlingshotModule::SetCameraController(const Ref<GameAnimationsStateController>& controller) {
    const auto handler = Bind<&SlingshotModule::OnTurnTransitionEnded>(this);
    if (_cameraController) _cameraController->OnTurnTransitionEnded.Detach(handler);
    _cameraController = controller;
    if (IsLive() && controller) controller->OnTurnTransitionEnded.Attach(handler);
}

void SlingshotModule::SetUnitAnimator(const Ref<UnitAnimator>& animator) { _unitAnimator = animator; }
void SlingshotModule::SetExtraEffectHelper(const Ref<ExtraEffectHelper>& helper) { _extraEffectHelper = helper; }

void SlingshotModule::SetBallFollow(const Ref<BallFollow>& follow) {
    _ballFollow = follow;
    if (follow) follow->ApplyYRotation(_directionAngle);
}

void SlingshotModule::SwitchControl(ControlType type) {
    _controlType = type;
    if (_slingshotRoot) _slingshotRoot->SwitchToControl(type);
}

void SlingshotModule::SwitchBallSetupControlsForPlayerTurn(bool isPlayerTurn) {
    ControlHolder->SetPlayerTurn(isPlayerTurn);
}
void SlingshotModule::SwitchHelpHand(bool isEnabled) { HelpHand->Host().SetActive(isEnabled); }
void SlingshotModule::SwitchSpinControl(bool isEnabled) { ControlHolder->SwitchTwistControl(isEnabled); }
void SlingshotModule::SwitchDirectionControl(bool isEnabled) { ControlHolder->SwitchDirectionControl(isEnabled); }
void SlingshotModule::SwitchTwistLogic(bool isEnabled) { ControlHolder->SwitchTwistLogic(isEnabled); }
void SlingshotModule::SetTwistControlMask(bool isPositive, bool isNegative) {
    ControlHolder->SetTwistMask(isPositive ? 1 : 0, isNegative ? 1 : 0);
}
void SlingshotModule::SwitchShowMaxTwistValue(bool shouldShow) { ControlHolder->ShouldModifyTwistToMax = shouldShow; }
void SlingshotModule::ShowHelpHand(float delay) { HelpHand->StartTimer(delay); }

void SlingshotModule::SetDirectionProgress(float progress) {
    ControlHolder->SetDirectionProgress(progress);
    OnDirectionPadMoved(progress);
}

bool SlingshotModule::HasBallTemplate() const {
    return _playerData && !_playerData->BallModel.TemplateId.Value().IsBlank();
}

// ---- The turn and the rack

void SlingshotModule::OnTurnTransitionEnded() {
    _isTouchEnabled = true;
    if (_initialFOV < 0) {
        _aimCamera = _cameraController->GetLiveCamera();
        if (_aimCamera) _initialFOV = _aimCamera->FieldOfView;
    } else if (_aimCamera) {
        _aimCamera->FieldOfView = _initialFOV;
    }
    if (HasBallTemplate()) ControlHolder->SwitchControl(true);
    if (_playerData) OnMaxSpinChanged(_playerData->BallModel.MaxSpin.Value());

    PlaceControls();
    Director::Instance().SimpleTimer().StartTimer(TickTimer::TimerType::TurnDuration, true);
    TryStartHelpTimer();
}

/// Around the ball at the foul line.
void SlingshotModule::PlaceControls() {
    if (!_isTouchEnabled) return;
    const Vector2 ball = OnScreen(Constants::BallPosition);
    ControlHolder->SetupPosition(ball);
    HelpHand->SetupPosition(ball);
    ThrowResultDisplay->SetupPosition(ball);
}

Vector2 SlingshotModule::OnScreen(Vector3 place) const {
    Vector2 local;
    const Vector3 onScreen = _checkCamera->WorldToScreenPoint(place);
    ScreenToLocal(*Rectangle::On(Host()), onScreen.XY(), _uiCamera.Get(), local);
    return local;
}

void SlingshotModule::OnBallSelected(const Text& ballId) {
    if (!ballId.IsBlank()) {
        _ball->RollOut();
        return;
    }
    _isTouchEnabledExternal = false;
    ControlHolder->SwitchControl(false);
    TryStartHelpTimer();
}

void SlingshotModule::OnRollAnimationEnded(bool isRollOut) {
    // The rack may have opened again before the ball was out; then none is chosen.
    _isTouchEnabledExternal = isRollOut && HasBallTemplate();
    if (_isTouchEnabledExternal && _isTouchEnabled) ControlHolder->SwitchControl(true);
    TryStartHelpTimer();
}

void SlingshotModule::TryStartHelpTimer() {
    if (!_isTouchEnabled) return;
    if (_ballSelectModule && _ballSelectModule->GetLastSelectedBall() && !ControlHolder->IsAnyControlActive())
        HelpHand->StartTimer();
    else
        HideHelpHand();
}

void SlingshotModule::HideHelpHand() {
    HelpHand->StopTimer();
    HelpHand->HideHand();
}

// ---- The finger

/// Where the finger points at on a plane just above the lane.
Vector3 SlingshotModule::ProjectToPlane(Vector2 screenPoint) const {
    const Ray ray = _checkCamera->ScreenPointToRay(screenPoint);
    const float distance = std::abs(ray.Direction.Y) < 1e-6f ? 0 : (TouchPlaneHeight - ray.Origin.Y) / ray.Direction.Y;
    return ray.At(std::abs(distance));
}

void SlingshotModule::OnPointerDown(PointerEvent& event) {
    if (!_isTouchEnabled || !_isTouchEnabledExternal || _pointerID != INVALID_POINTER_ID) return;
    const Ray ray = _checkCamera->ScreenPointToRay(event.Position);
    const unsigned ballLayer = Layers::Mask(Layers::Number(Constants::BALL_TOUCH_OBJECT_LAYER_NAME));
    if (!PhysicsSpace::Main().CastRay(ray.Origin, ray.Direction, TouchDistance, ballLayer)) return;

    _pointerID = event.Id;
    const Vector3 point = ProjectToPlane(event.Position);
    Send(ReplayCommandType::AimBall, ReplayCommandState::Start, {point.X, point.Y, point.Z, _controlSens});
    StartTouch(point);
}

void SlingshotModule::OnDrag(PointerEvent& event) {
    if (event.Id != _pointerID) return;
    const Vector3 point = ProjectToPlane(event.Position);
    Send(ReplayCommandType::AimBall, ReplayCommandState::Execute, {point.X, point.Y, point.Z});
    MoveTouch(point);
}

void SlingshotModule::OnPointerUp(PointerEvent& event) {
    if (event.Id == _pointerID) LetGo();
}

void SlingshotModule::OnApplicationPause(bool isPaused) {
    if (isPaused && _pointerID != INVALID_POINTER_ID) LetGo();
}

void SlingshotModule::LetGo() {
    _pointerID = INVALID_POINTER_ID;
    // Whoever plays this turn back knows the swing only from here, so it counts here too.
    if (_mode.Value() == SlingshotMode::Aim) ShowAimAngle();
    Send(ReplayCommandType::AimBall, ReplayCommandState::Stop, {WasFlick() ? 1.0f : 0.0f, _directionMoveProgress});
    EndTouch();
}

void SlingshotModule::StartTouch(Vector3 point) {
    if (!_isMoveModeEnabled && !_isAimModeEnabled) return;
    _touchQueue.clear();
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
            _controlType == ControlType::Slingshot || _controlType == ControlType::SlingshotReverseVisual;
        shownBall.SetActive(isBallShown);
        slingshot.AimFlow->IsInversed = _controlType != ControlType::Swipe;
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
    _touchQueue.clear();    // before the aim there is no power that a flick could keep
    _directionMoveProgress = 0;
    _directionMoveStep = 1;
    _speedProgress.Set(0);
    _aimAngle = 0;
    BaseAimControl& control = _slingshotRoot->ActiveRoot();
    control.SwitchState(true);
    control.SwitchGlow(HasFocus());
    control.SetAimYRotation(0, _directionAngle);
    control.UpdateArrowVisualForAngle(0, SnapAngle());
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

    if (_enableSwipe && WasFlick() && _pointerID != INVALID_POINTER_ID) {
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

    const bool isFlick = WasFlick();
    if (_controlType == ControlType::Swipe) {
        _ball->ShowBall();
        if (!isFlick) return ResetBall();
        _slingshotRoot->ActiveRoot().SwitchState(true);
        _slingshotRoot->ActiveRoot().SwitchGlow(HasFocus());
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
    HelpHand->SetupPosition(OnScreen(_ball->Host().Position()));
}

void SlingshotModule::SetBallScale(float scale) { _ball->RotatedRoot().SetLocalScale(scale); }

/// The queue holds the run of long steps up the screen, and the moment before them.
void SlingshotModule::NoteTouch(Vector3 point) {
    const TouchInfo info{Time::Now(), _checkCamera->WorldToScreenPoint(point), _speedProgress.Value()};
    if (!_touchQueue.empty()) {
        const Vector3 step = info.Position - _lastInfo.Position;
        const bool isUpwards = Dot(step.Normalized(), Vector3::Up()) > FlickSteepness;
        if (!isUpwards || step.SquaredLength() < _minFlickDistance * _minFlickDistance) _touchQueue.clear();
    }
    _touchQueue.push_back(info);
    _lastInfo = info;
}

// ---- Aiming

void SlingshotModule::Update() {
    switch (_mode.Value()) {
        case SlingshotMode::Aim:
            UpdateProgress();
            UpdateFieldOfView();
            ShowHeldBall();
            SwingAim();
            break;
        case SlingshotMode::Swing:
            if (!IsCarriedByBowler()) MoveBallBack();
            break;
        case SlingshotMode::Toss:
            MoveBallInToss(Time::FrameSeconds());
            break;
        default:
            break;
    }
}

void SlingshotModule::UpdateProgress() {
    const Ref<GameParameters>& tuning = GameParameters::Default();
    const float pulled = (_slingshotRoot->Host().Position() - _transformPosition).Length();
    const float share =
        (pulled - Constants::AIM_START_Z_OFFSET) / (Constants::AIM_MAX_Z_OFFSET - Constants::AIM_START_Z_OFFSET);
    const float progress =
        MapValue(share, {0, tuning->AimProgressToOverpower, 1}, {0, 1, tuning->AimOverpowerMaxMultiplier});
    _slingshotRoot->ActiveRoot().SwitchMaxLoft(progress >= 1);
    _speedProgress.Set(progress);
    _slingshotRoot->AimFlow->SetSpeedProgress(progress);
}

void SlingshotModule::UpdateFieldOfView() {
    if (!ControlHolder->IsPlayerTurn() || !_aimCamera) return;
    const float most = GameParameters::Default()->AimOverpowerMaxMultiplier;
    _aimCamera->FieldOfView = _initialFOV + MapValue(_speedProgress.Value(), 0, most, 0, OverpowerZoom);
}

void SlingshotModule::SwingAim() {
    ShowAimAngle();
    _directionMoveProgress += _directionMoveStep * AimSpeed() * Time::FrameSeconds() / SwingDivisor() * 2;
    if (_directionMoveProgress >= 1) {
        _directionMoveProgress = 2 - _directionMoveProgress;
        _directionMoveStep = -1;
    }
    if (_directionMoveProgress <= 0) {
        _directionMoveProgress = -_directionMoveProgress;
        _directionMoveStep = 1;
    }
}

void SlingshotModule::ShowAimAngle() {
    const float range = SwingRange();
    _aimAngle = 2 * range * _directionMoveProgress - range;
    _slingshotRoot->ActiveRoot().SetAimYRotation(_aimAngle, _directionAngle);
    _slingshotRoot->ActiveRoot().UpdateArrowVisualForAngle(_aimAngle, SnapAngle());
}

float SlingshotModule::SwingRange() const {
    if (_controlType == ControlType::Swipe) return SwipeRange;
    if (_controlType == ControlType::SlingshotWithoutAim || HasFocus()) return 0;
    return GameParameters::Default()->AimThrowDirectionChangeAngle;
}

float SlingshotModule::SwingDivisor() const {
    if (_controlType == ControlType::Swipe) return SwipeDivisor;
    const float range = SwingRange();
    return range > 0 ? range : 1;
}

float SlingshotModule::AimSpeed() const {
    const Ref<GameParameters>& tuning = GameParameters::Default();
    const float speed =
        MapValue(_speedProgress.Value(), {0, 1, tuning->AimOverpowerMaxMultiplier},
                 {tuning->AimMinAngleSpeed, tuning->AimMaxNormalAngleSpeed, tuning->AimMaxOverpowerAngleSpeed});
    return speed * _accuracyMultiplier * _aimSpeedMultiplier * _playerAccuracyMultiplier;
}

float SlingshotModule::SnapAngle() const {
    const Ref<GameParameters>& tuning = GameParameters::Default();
    const bool isOverpower = _speedProgress.Value() > 1;
    return (isOverpower ? tuning->AimOverpowerSpeedSnapAngle : tuning->AimNormalSpeedSnapAngle) * _snapAngleMultiplier;
}

bool SlingshotModule::HasFocus() const {
    return _extraEffectHelper && _extraEffectHelper->EffectType().Get() == ExtraEffectHelper::ExtraEffectType::Focus;
}

bool SlingshotModule::ShowsAimFlow() const {
    return _controlType != ControlType::Swipe && _controlType != ControlType::SlingshotWithoutAim;
}

Vector3 SlingshotModule::AimDirection() const {
    return Quaternion::AngleAxis(_directionAngle, Vector3::Up()) * Vector3::Forward();
}

/// Near the middle of the swing the ball goes where it was aimed; farther out it goes astray.
Vector3 SlingshotModule::ThrowForce() const {
    Vector3 direction = AimDirection();
    if (std::abs(_aimAngle) >= SnapAngle()) {
        const Ref<GameParameters>& tuning = GameParameters::Default();
        const float range = tuning->AimThrowDirectionChangeAngle, astray = tuning->ThrowMappedDirectionAngle;
        direction =
            Quaternion::AngleAxis(MapValue(_aimAngle, -range, range, -astray, astray), Vector3::Up()) * direction;
    }
    return direction * _speedProgress.Value();
}

// ---- The pads

void SlingshotModule::OnDirectionPadMoved(float progress) {
    if (!_isAimDeviationEnabled) return;
    Send(ReplayCommandType::ChangeAimDirection, ReplayCommandState::Execute, {-progress});
    ApplyDirection(-progress);
}

void SlingshotModule::ApplyDirection(float progress) {
    _directionAngle = progress * Constants::AIM_CLAMP_ANGLE_DEGREE;
    if (_slingshotRoot) _slingshotRoot->ActiveRoot().SetRootYRotation(_directionAngle);
    if (_ballFollow) _ballFollow->ApplyYRotation(_directionAngle);
    OnAimDirectionChanged.Raise(_directionAngle);
}

void SlingshotModule::OnTwistPadMoved(float progress) {
    Send(ReplayCommandType::ChangeAimTwist, ReplayCommandState::Execute, {progress});
    ApplyTwist(progress);
}

void SlingshotModule::ApplyTwist(float progress) {
    if (_playerData) _playerData->BallModel.Spin.Set(ToWhole<std::int32_t>(progress * 100));
}

void SlingshotModule::OnMaxSpinChanged(std::int32_t maxSpin) {
    ControlHolder->SetTwistProgress(_playerData->BallModel.Spin.Value() / 100.0f, maxSpin / 100.0f);
}

void SlingshotModule::OnPadTouchStarted() {
    HideHelpHand();
    OnAnyControlTouchStarted.Raise();
}

void SlingshotModule::OnPadTouchEnded() {
    TryStartHelpTimer();
    OnAllControlTouchEnded.Raise();
}

// ---- Commands

void SlingshotModule::Send(ReplayCommandType type, ReplayCommandState state, List<float> parameters) {
    const auto command = Make<Replayer::ReplayCommand>(ReplayCommandSource::AimBallWindow);
    command->Type = type;
    command->State = state;
    command->Parameters = std::move(parameters);
    OnCommandSended.Raise(command);
}

void SlingshotModule::ApplyCommand(const Ref<Replayer::ReplayCommand>& command) {
    if (command->Source != ReplayCommandSource::AimBallWindow) return;
    const std::vector<float>& parameters = command->Parameters.OrEmpty();
    if (command->Type == ReplayCommandType::AimBall) {
        switch (command->State) {
            case ReplayCommandState::Start:
                if (parameters.size() >= 4) _controlSens = parameters[3];
                StartTouch(PointOf(command->Parameters));
                break;
            case ReplayCommandState::Execute:
                MoveTouch(PointOf(command->Parameters));
                break;
            case ReplayCommandState::Stop:
                if (!parameters.empty() && parameters[0] > 0) {    // a flick there may be none on this screen
                    while (_touchQueue.size() < 2) _touchQueue.emplace_back();
                    _mode.Set(SlingshotMode::Aim);
                }
                if (parameters.size() >= 2) {
                    _directionMoveProgress = parameters[1];
                    ShowAimAngle();
                }
                EndTouch();
                break;
            default:
                break;
        }
        return;
    }

    if (parameters.empty()) return;    // damaged
    if (command->Type == ReplayCommandType::ChangeAimDirection) ApplyDirection(parameters[0]);
    if (command->Type == ReplayCommandType::ChangeAimTwist) ApplyTwist(parameters[0]);
    if (command->Type == ReplayCommandType::SetThrowVisual)
        _throwVisual = static_cast<ThrowVisualVariant>(ToWhole<std::int32_t>(parameters[0]));
}

// ---- For developers

void SlingshotModule::AddConsoleCommands() {
    using namespace Console;
    const auto add = [this](const Ref<ConsoleCommandBase>& command, std::function<std::string()> value) {
        command->SetLiveValue(this, std::move(value));
        _consoleCommands.push_back(command);
        Director::Instance().Console().AddCommand(command);
    };
    add(Make<ConsoleCommand>("SlingshotProgress", "Slingshot progress (only show)"),
        [this] { return std::to_string(_speedProgress.Value()); });
    add(Make<ConsoleCommandWithArgument<float>>("ControlSens", "",
                                                Bind(this, [this](float value) { _controlSens = value; })),
        [this] { return std::to_string(_controlSens); });
    add(Make<ConsoleCommand>("SwipeSwitch", "Enable/Disable swipe",
                             Bind(this, [this] { _enableSwipe = !_enableSwipe; })),
        [this] { return _enableSwipe ? "True" : "False"; });
    add(Make<ConsoleCommandWithArgument<float>>("SwipeSens", "Change sensitivity for swipe trigger",
                                                Bind(this, [this](float value) { _minFlickDistance = value; })),
        [this] { return std::to_string(_minFlickDistance); });
}

void SlingshotModule::RemoveConsoleCommands() {
    for (const auto& command : _consoleCommands) Director::Instance().Console().RemoveCommand(command);
    _consoleCommands.clear();
}

}    // namespace Game
