// While the ball is held back: the power of the pull, the swing from side to side, and where a throw would go.

#include <cmath>

#include "common/constants.h"
#include "common/game_parameters.h"
#include "engine/animation/camera_rig.h"
#include "engine/scene/time.h"
#include "foundation/util/math_extensions.h"
#include "gameplay/ball/ball.h"
#include "gameplay/slingshot/slingshot_control_holder.h"
#include "gameplay/slingshot/slingshot_help_hand.h"
#include "gameplay/slingshot/slingshot_module.h"
#include "gameplay/slingshot/slingshot_object.h"
#include "gameplay/turn/extra_effect_helper.h"

using namespace Engine;

namespace Game {
namespace {

using Core::SlingshotMode;
using MathExtensions::MathExtensionMethods::MapValue;

constexpr float OverpowerZoom = 3;    // degrees
constexpr float SwipeRange = 90, SwipeDivisor = 25;

}    // namespace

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
            if (_isTouchEnabled && _ball) HelpHand->SetupPosition(OnScreen(_ball->Host().Position()));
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

}    // namespace Game
