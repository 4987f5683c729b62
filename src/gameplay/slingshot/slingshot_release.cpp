// How the ball is shown from the pull until physics takes it over: held back by the power, swung forward
// along its way, and tossed up a short arc.

#include <algorithm>
#include <cmath>

#include "common/constants.h"
#include "common/game_parameters.h"
#include "engine/animation/camera_rig.h"
#include "engine/math/random.h"
#include "engine/scene/time.h"
#include "foundation/scheduling/director.h"
#include "foundation/sound/sound_behaviour.h"
#include "foundation/util/math_extensions.h"
#include "gameplay/ball/ball.h"
#include "gameplay/ball/ball_render.h"
#include "gameplay/cameras/game_animations_state_controller.h"
#include "gameplay/looks/unit_animator.h"
#include "gameplay/slingshot/slingshot_help_hand.h"
#include "gameplay/slingshot/slingshot_module.h"
#include "gameplay/slingshot/slingshot_object.h"
#include "gameplay/slingshot/slingshot_throw_result.h"

using namespace Engine;

namespace Game {
namespace {

using Core::SlingshotMode;
using Core::SlingshotThrowStatus;
using MathExtensions::MathExtensionMethods::MapValue;

// With overpower the held ball trembles now and then.
constexpr float TrembleFrom = 0.7f, Tremble = 0.005f;

// The same 1.2 that SlingshotObject::TakeBall gives the ball lying in the slingshot; the two have
// to change together.
constexpr float ShownBallScale = 1.2f;
constexpr float BowlerAside = 0.08535f;    // from the ball in his hand

}    // namespace

// Share of the whole way back that belongs to a power. Power 0 gives 0, power 1 gives
// AimProgressToOverpower, and the largest overpower gives 1, so overpower has the last stretch of
// the way to itself.
float SlingshotModule::PullFraction(float power) const {
    const Ref<GameParameters>& tuning = GameParameters::Default();
    return MapValue(power, {0, 1, tuning->AimOverpowerMaxMultiplier}, {0, tuning->AimProgressToOverpower, 1});
}

// Power 0 already lies AIM_START_Z_OFFSET behind the slingshot and power 1 lies at
// MaxBallZPosition; overpower goes on beyond that. MoveBallBack works this formula backwards, so a
// change here is needed there too.
float SlingshotModule::ShownPull(float power) const {
    return power * (MaxBallZPosition - Constants::AIM_START_Z_OFFSET) + Constants::AIM_START_Z_OFFSET;
}

void SlingshotModule::ShowHeldBall() {
    const float power = _speedProgress.Value();
    const float overpower = MapValue(power, 1, GameParameters::Default()->AimOverpowerMaxMultiplier, 0, 1);
    Vector2 tremble;
    // Drawn anew at each call; at or below the threshold the ball lies exactly in its place. The
    // square keeps the trembling faint at first: half of the overpower gives a quarter of the full
    // strength.
    if (Random::Share() > TrembleFrom)
        tremble =
            Vector2{Random::Between(-Tremble, Tremble), Random::Between(-Tremble, Tremble)} * (overpower * overpower);

    const float pull = ShownPull(power), fraction = PullFraction(power);
    // Keeps the ball on the aim's line through the slingshot. At 45 degrees it would go as far
    // aside as it goes back.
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
    // Closes the touch before the release begins, so that the turn no longer counts as ready for a
    // finger while the ball is on its way.
    _isTouchEnabled = false;

    const float power = _speedProgress.Value(), snap = _swing.SnapAngle(power);
    const SlingshotThrowStatus status = _swing.Grade(power);
    // The true has the status told even when it equals the last one, as two perfect throws in a
    // row must both be heard.
    _throwStatus.Set(status, true);
    // With a range of 20, a snap of 5 and an angle of -10, the needle goes to -0.5 and the perfect
    // zone takes 0.25 of the scale. With a range of 0 the snap becomes the range, and the zone
    // fills the scale.
    const float range = std::max(_swing.Range(), snap);    // without a swing all is perfect
    ThrowResultDisplay->ShowResult({status, _swing.Angle() / range, snap / range});
    StartRelease();
}

void SlingshotModule::StartRelease() {
    const Vector3 slingshot = _slingshotRoot->Host().Position();
    // Stays frozen until EndToss, since the ball is placed by hand up to then and physics would
    // pull against it.
    _ball->SwitchFreeze(true);
    if (IsCarriedByBowler()) {
        _slingshotRoot->ActiveRoot().SwitchState(false);
        _slingshotRoot->Host().SetActive(false);
        SetBallScale(1);
        _slingshotRoot->OjbSlingShotBall->SetLocalScale(ShownBallScale);
        if (_ballFollow) _ballFollow->SwitchState(true);
        BallFollow& carried = *_slingshotRoot->ObjSlingshotBallForGirlAnimation;
        // Pins the carried ball to the x at which the ball lay in the slingshot, so that it does
        // not jump aside when the bowler takes it.
        carried.XPosition = _slingshotRoot->OjbSlingShotBall->Position().X;
        carried.FreezeXPosition = true;
        _unitAnimator->BallTransform = &_ball->Host();
        _unitAnimator->MoveToSide(slingshot.X - BowlerAside);
        // Attached before the animation starts, so that its throw cannot be missed. HandOverToToss
        // detaches the same binding; otherwise the next throw would be answered twice.
        _unitAnimator->OnAnimatedThrow.Attach(Bind<&SlingshotModule::OnAnimatedThrow>(this));
        _unitAnimator->StartThrowAnimation(_throwVisual);
    } else {
        const float power = _speedProgress.Value();
        // The loft is divided by 100, so 35 becomes 0.35, and is 0 without player data. Height is
        // only the rise that the pull adds, so it is 0 at power 0.
        _release.Start(
            {.Held = _transformPosition,
             .Slingshot = {slingshot.X, Constants::BallPosition.Y + SimpleThrowEndAdditionalHeight, slingshot.Z},
             .Direction = ThrowForce(),
             .Power = power,
             .Loft = _playerData ? _playerData->PlayerIngameModel.Loft.Value() / 100.0f : 0,
             .Height = BallHeight(PullFraction(power)) - BallHeight(0)});
    }
    if (_cameraController) _cameraController->OnStartMove(_throwVisual, _speedProgress.Value());
    if (ThrowSound) ThrowSound->Play(SoundTypes::ThrowBall, false);
}

// Without an animator even a throw meant to be animated takes the plain path, in which the module
// moves the ball itself.
bool SlingshotModule::IsCarriedByBowler() const {
    return _throwVisual == ThrowVisualVariant::WithAnimation && _unitAnimator;
}

/// From where it was held back to the slingshot.
void SlingshotModule::MoveBallBack() {
    const std::optional<float> way = _release.GoBack(_ball->Host().Position(), Time::FrameSeconds());
    // No value means that the way back is over.
    if (!way) {
        _slingshotRoot->ActiveRoot().SwitchState(false);
        _slingshotRoot->Host().SetActive(false);
        _slingshotRoot->AimFlow->SwitchState(false);
        if (_ballFollow) _ballFollow->SwitchState(true);
        HandOverToToss();
        MoveBallInToss(0);    // in this very frame, or the ball would halt for one
        return;
    }

    const Vector3 end = _release.Slingshot();
    // Runs from the full pull at way 0 to the slingshot's line at way 1. It is the negative of the
    // pull in ShowHeldBall, so the ball starts from the place where it was held.
    const float z = -ShownPull(_speedProgress.Value()) * (1 - *way);
    // Turns the distance back into a power, the reverse of ShownPull. Nearer than
    // AIM_START_Z_OFFSET that power falls below 0, hence the clamp on the scale below.
    const float fraction = PullFraction((std::abs(z) - Constants::AIM_START_Z_OFFSET) /
                                        (MaxBallZPosition - Constants::AIM_START_Z_OFFSET));
    const float height = Constants::BallPosition.Y + BallHeight(fraction);
    // The height blends from that of the pull to the end height of the release, so that the arc
    // begins without a step.
    _ball->Host().SetPosition(
        {end.X + z * std::tan(_directionAngle * DegreesToRadians), height + Clamp01(*way) * (end.Y - height), z});
    SetBallScale(Clamp01(fraction) * ScaleProgressMultiplier + 1);
}

void SlingshotModule::HandOverToToss() {
    SetBallScale(1);
    _slingshotRoot->OjbSlingShotBall->SetLocalScale(ShownBallScale);
    if (_unitAnimator) {
        _unitAnimator->BallTransform = nullptr;
        _unitAnimator->OnAnimatedThrow.Detach(Bind<&SlingshotModule::OnAnimatedThrow>(this));
    }
    // The arc has to exist before the mode says Toss, because MoveBallInToss only moves the ball
    // along it.
    _release.StartArc();
    _mode.Set(SlingshotMode::Toss);
}

void SlingshotModule::MoveBallInToss(float seconds) {
    const float share = PullFraction(_speedProgress.Value());
    _ball->Host().SetPosition(_release.GoUp(_ball->Host().Position(), share, seconds));
    if (_release.IsAtEnd()) EndToss();
}

void SlingshotModule::EndToss() {
    _mode.Set(SlingshotMode::None);
    _ball->SwitchFreeze(false);
    _ball->SwitchForAim(false);
    _ball->RenderRotator->SetUpdated(true);
    // Order matters from here on: the power is put back first, then the throw is sent and raised
    // with it, and only then is it cleared. Clearing it sooner would leave ThrowForce without its
    // length.
    _speedProgress.Set(_flick.PowerBefore());    // a flick does not lessen it
    Send(Shared::Messages::ReplayCommandType::ThrowBall, Shared::Messages::ReplayCommandState::Execute,
         List<float>::Empty());
    OnBallThrow.Raise(ThrowForce());
    _speedProgress.Set(0);
    if (_aimCamera) _aimCamera->FieldOfView = _initialFOV;
}

float SlingshotModule::AnimatedThrowSpeed() const {
    const float seconds = Time::FrameSeconds();    // none while the game stands still
    // Measured over the last frame alone: 0.2 of way in 0.02 seconds gives 10. The check also
    // avoids dividing by zero.
    return seconds > 0 ? (_ball->Host().Position() - _release.PreviousPlace()).Length() / seconds : 0;
}

}    // namespace Game
