// While the ball is held back: the power of the pull, the swing from side to side, and where a throw would go.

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

}    // namespace

void SlingshotModule::Update() {
    switch (_mode.Value()) {
        case SlingshotMode::Aim:
            UpdateProgress();
            UpdateFieldOfView();
            ShowHeldBall();
            _swing.Advance(_speedProgress.Value(), Time::FrameSeconds());
            ShowAimAngle();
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

void SlingshotModule::ShowAimAngle() {
    _swing.HasFocus =
        _extraEffectHelper && _extraEffectHelper->EffectType().Get() == ExtraEffectHelper::ExtraEffectType::Focus;
    _slingshotRoot->ActiveRoot().SetAimYRotation(_swing.Angle(), _directionAngle);
    _slingshotRoot->ActiveRoot().UpdateArrowVisualForAngle(_swing.Angle(), _swing.SnapAngle(_speedProgress.Value()));
}

bool SlingshotModule::ShowsAimFlow() const {
    return _swing.Control != ControlType::Swipe && _swing.Control != ControlType::SlingshotWithoutAim;
}

Vector3 SlingshotModule::AimDirection() const {
    return Quaternion::AngleAxis(_directionAngle, Vector3::Up()) * Vector3::Forward();
}

Vector3 SlingshotModule::ThrowForce() const {
    const float power = _speedProgress.Value();
    return Quaternion::AngleAxis(_directionAngle + _swing.Astray(power), Vector3::Up()) * Vector3::Forward() * power;
}

}    // namespace Game
