// How the ball is shown from the pull until physics takes it over: held back by the power, swung forward
// along its way, and tossed up a short arc.

#include <cmath>

#include "core_loop/presentation/unit_animator.h"
#include "engine/animation/camera_rig.h"
#include "engine/animation/ease.h"
#include "engine/math/random.h"
#include "engine/scene/time.h"
#include "foundation/scheduling/director.h"
#include "foundation/sound/sound_behaviour.h"
#include "foundation/util/math_extensions.h"
#include "gameplay/physics/ball.h"
#include "gameplay/physics/ball_render.h"
#include "gameplay/physics/game_parameters.h"
#include "gameplay/slingshot/slingshot_help_hand.h"
#include "gameplay/slingshot/slingshot_module.h"
#include "gameplay/slingshot/slingshot_object.h"
#include "gameplay/slingshot/slingshot_throw_result.h"
#include "match_flow/constants.h"
#include "match_flow/presentation/game_animations_state_controller.h"

using namespace Engine;

namespace Game {
namespace {

using Core::SlingshotMode;
using Core::SlingshotThrowStatus;
using MathExtensions::MathExtensionMethods::MapValue;

// Least and most, by the thrower's loft.
constexpr Vector2 TossSeconds{0.03f, 0.08f}, TossDegrees{20, 60}, TossRadius{0.3f, 0.6f};
constexpr float SIMPLE_THROW_AIM_DURATION = 0.25f;

// With overpower the held ball trembles now and then.
constexpr float TrembleFrom = 0.7f, Tremble = 0.005f;

constexpr float ShownBallScale = 1.2f;
constexpr float BowlerAside = 0.08535f;    // from the ball in his hand

}    // namespace

float SlingshotModule::PullFraction(float power) const {
    const Ref<GameParameters>& tuning = GameParameters::Default();
    return MapValue(power, {0, 1, tuning->AimOverpowerMaxMultiplier}, {0, tuning->AimProgressToOverpower, 1});
}

float SlingshotModule::ShownPull(float power) const {
    return power * (MaxBallZPosition - Constants::AIM_START_Z_OFFSET) + Constants::AIM_START_Z_OFFSET;
}

void SlingshotModule::ShowHeldBall() {
    const float power = _speedProgress.Value();
    const float overpower = MapValue(power, 1, GameParameters::Default()->AimOverpowerMaxMultiplier, 0, 1);
    Vector2 tremble;
    if (Random::Share() > TrembleFrom)
        tremble =
            Vector2{Random::Between(-Tremble, Tremble), Random::Between(-Tremble, Tremble)} * (overpower * overpower);

    const float pull = ShownPull(power), fraction = PullFraction(power);
    const float aside = pull * std::tan(_directionAngle * DegreesToRadians);
    _ball->Host().SetPosition({tremble.X + _slingshotRoot->Host().Position().X - aside,
                               Constants::BallPosition.Y + BallHeight(fraction), tremble.Y - pull});
    SetBallScale(fraction * ScaleProgressMultiplier + 1);
}

void SlingshotModule::ThrowBall() {
    HelpHand->StopTimer();
    HelpHand->HideHand();
    Director::Instance().SimpleTimer().StopTimer(TickTimer::TimerType::TurnDuration);
    Director::Instance().SimpleTimer().StopTimer(TickTimer::TimerType::ThrowAimDuration);
    OnAimEnded.Raise();
    _isTouchEnabled = false;

    const float deviation = std::abs(_aimAngle);
    const SlingshotThrowStatus status = deviation <= SnapAngle() ? SlingshotThrowStatus::Perfect
                                        : deviation <= GameParameters::Default()->ThrowNiceStatusClampAngle
                                            ? SlingshotThrowStatus::Nice
                                            : SlingshotThrowStatus::Good;
    _throwStatus.Set(status, true);
    ThrowResultDisplay->ShowResult(status);
    StartRelease();
}

void SlingshotModule::StartRelease() {
    _ballPositionOnThrow = _slingshotRoot->Host().Position();
    _ball->SwitchFreeze(true);
    if (_throwVisual == ThrowVisualVariant::WithoutAnimation || !_unitAnimator) {
        StartSimpleRelease();
    } else {
        _slingshotRoot->ActiveRoot().SwitchState(false);
        _slingshotRoot->Host().SetActive(false);
        SetBallScale(1);
        _slingshotRoot->OjbSlingShotBall->SetLocalScale(ShownBallScale);
        if (_ballFollow) _ballFollow->SwitchState(true);
        BallFollow& carried = *_slingshotRoot->ObjSlingshotBallForGirlAnimation;
        carried.XPosition = _slingshotRoot->OjbSlingShotBall->Position().X;
        carried.FreezeXPosition = true;
        _unitAnimator->BallTransform = &_ball->Host();
        _unitAnimator->MoveToSide(_ballPositionOnThrow.X - BowlerAside);
        _unitAnimator->OnAnimatedThrow.Attach(Bind<&SlingshotModule::OnAnimatedThrow>(this));
        _unitAnimator->StartThrowAnimation(_throwVisual);
    }
    if (_cameraController) _cameraController->OnStartMove(_throwVisual, _speedProgress.Value());
    if (ThrowSound) ThrowSound->Play(SoundTypes::ThrowBall, false);
}

void SlingshotModule::StartSimpleRelease() {
    _previousThrowPosition = _transformPosition;
    _simpleThrowEndPosition = _ballPositionOnThrow;
    _simpleThrowEndPosition.Y = Constants::BallPosition.Y + SimpleThrowEndAdditionalHeight;
    _simpleThrowDuration = _tossDuration + SIMPLE_THROW_AIM_DURATION;    // of the toss before
    _simpleThrowTime = 0;
    PrepareToss();

    const float returnLength = BallHeight(PullFraction(_speedProgress.Value())) - BallHeight(0);
    _useSimpleThrow = true;
    _fullThrowArcLength = returnLength + _tossArcLength;
    _simpleThrowLengthPercent = returnLength / _fullThrowArcLength;
}

void SlingshotModule::PrepareToss() {
    const float loft = _playerData ? _playerData->PlayerIngameModel.Loft.Value() / 100.0f : 0;
    const auto byLoft = [loft](Vector2 range) { return MapValue(loft, 0, 1, range.X, range.Y); };
    const float radius = byLoft(TossRadius);
    _tossRotationAngle = byLoft(TossDegrees);
    _rootPosition = _simpleThrowEndPosition + Vector3::Up() * radius;
    _initialNormalizedVector = (_simpleThrowEndPosition - _rootPosition).Normalized();
    _initialMagnitude = (_simpleThrowEndPosition - _rootPosition).Length();
    _tossDuration = byLoft(TossSeconds) * _speedProgress.Value();
    _rotationVector = Cross(ThrowForce(), Vector3::Up()).Normalized();
    _tossArcLength = radius * _tossRotationAngle * DegreesToRadians;
}

/// From where it was held back to the slingshot.
void SlingshotModule::MoveBallBack() {
    _simpleThrowTime += Time::FrameSeconds();
    const float share = Eased(Ease::InCirc, Clamp01(_simpleThrowTime / _simpleThrowDuration));
    if (share >= _simpleThrowLengthPercent) {
        _simpleThrowOverPercent = share - _simpleThrowLengthPercent;
        _simpleThrowLastStepDistance = (_ball->Host().Position() - _previousThrowPosition).Length();
        _slingshotRoot->ActiveRoot().SwitchState(false);
        _slingshotRoot->Host().SetActive(false);
        _slingshotRoot->AimFlow->SwitchState(false);
        _useSimpleThrow = false;
        if (_ballFollow) _ballFollow->SwitchState(true);
        HandOverToToss();
        return;
    }

    const float way = share / _simpleThrowLengthPercent;
    const float z = -ShownPull(_speedProgress.Value()) * (1 - way);
    const float fraction = PullFraction((std::abs(z) - Constants::AIM_START_Z_OFFSET) /
                                        (MaxBallZPosition - Constants::AIM_START_Z_OFFSET));
    const float height = Constants::BallPosition.Y + BallHeight(fraction);
    _previousThrowPosition = _ball->Host().Position();
    _ball->Host().SetPosition({_ballPositionOnThrow.X + z * std::tan(_directionAngle * DegreesToRadians),
                               height + Clamp01(way) * (_simpleThrowEndPosition.Y - height), z});
    SetBallScale(Clamp01(fraction) * ScaleProgressMultiplier + 1);
}

/// The toss goes on with the speed and from the point that the ball has reached.
void SlingshotModule::HandOverToToss() {
    SetBallScale(1);
    _slingshotRoot->OjbSlingShotBall->SetLocalScale(ShownBallScale);
    if (_unitAnimator) {
        _unitAnimator->BallTransform = nullptr;
        _unitAnimator->OnAnimatedThrow.Detach(Bind<&SlingshotModule::OnAnimatedThrow>(this));
    }
    _tossProgress = _simpleThrowOverPercent / (_tossArcLength / _fullThrowArcLength);
    _tossProgressStep = _simpleThrowLastStepDistance / _tossArcLength;
    _mode.Set(SlingshotMode::Toss);
}

void SlingshotModule::MoveBallInToss() {
    if (!(_tossProgressStep > 0)) return EndToss();    // it would never get anywhere

    const float angle = Clamp01(_tossProgress) * _tossRotationAngle * PullFraction(_speedProgress.Value());
    _previousThrowPosition = _ball->Host().Position();
    _ball->Host().SetPosition(_rootPosition + Quaternion::AngleAxis(angle, _rotationVector) * _initialNormalizedVector *
                                                  _initialMagnitude);
    const bool isOver = _tossProgress >= 1;
    _tossProgress += _tossProgressStep;
    if (isOver) EndToss();
}

void SlingshotModule::EndToss() {
    _mode.Set(SlingshotMode::None);
    _ball->SwitchFreeze(false);
    _ball->SwitchForAim(false);
    _ball->RenderRotator->SetUpdated(true);
    if (!_touchQueue.empty()) _speedProgress.Set(_touchQueue.front().Progress);    // a flick does not lessen it
    Send(Shared::Messages::ReplayCommandType::ThrowBall, Shared::Messages::ReplayCommandState::Execute,
         List<float>::Empty());
    OnBallThrow.Raise(ThrowForce());
    _speedProgress.Set(0);
    if (_aimCamera) _aimCamera->FieldOfView = _initialFOV;
}

float SlingshotModule::AnimatedThrowSpeed() const {
    return (_ball->Host().Position() - _previousThrowPosition).Length() / Time::FrameSeconds();
}

}    // namespace Game
