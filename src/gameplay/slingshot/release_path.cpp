/*
 * Moves the ball by hand from the held place to the point where physics takes over. ShowHeld sets
 * it behind the foul line during the aim; Start plans the way forward and the arc as one length,
 * GoForward covers the first part, StartArc and GoUp the second. The overshoot and the speed of
 * the last step pass from one part to the other, so that the ball goes on evenly. StartInHand
 * takes the place of Start and the way forward when the bowler's animation carries the ball.
 */
#include "gameplay/slingshot/release_path.h"

#include <cmath>
#include <utility>

#include "common/constants.h"
#include "common/game_parameters.h"
#include "engine/animation/ease.h"
#include "engine/math/curve.h"
#include "engine/math/random.h"
#include "engine/scene/time.h"
#include "foundation/util/math_extensions.h"
#include "gameplay/ball/ball.h"
#include "gameplay/looks/unit_animator.h"
#include "gameplay/slingshot/slingshot_object.h"

using namespace Engine;

namespace Game {
namespace {

using MathExtensions::MathExtensionMethods::MapValue;

constexpr float ShownAtFullPower = 1.05f;    // metres behind the foul line
constexpr float Growth = 0.1f;               // of a ball that is pulled back all the way
constexpr float AboveSlingshot = 0.05f;
constexpr float BowlerAside = 0.08535f;    // from the ball in his hand

// With overpower the held ball trembles now and then.
constexpr float TrembleFrom = 0.7f, Tremble = 0.005f;

// Least and most, by the thrower's loft.
constexpr Vector2 ArcSeconds{0.03f, 0.08f}, ArcDegrees{20, 60}, ArcRadius{0.3f, 0.6f};
constexpr float ForwardSeconds = 0.25f;

/// How far back a ball is shown, and the share of the whole pull that this is.
float ShownPull(float power) {
    // Power 0 is shown at AIM_START_Z_OFFSET and power 1 at 1.05 m; overpower goes on beyond that.
    return power * (ShownAtFullPower - Constants::AIM_START_Z_OFFSET) + Constants::AIM_START_Z_OFFSET;
}
float ShareOfPull(float power) {
    // Undoes the mapping in BallPull::Power: power 1 gives AimProgressToOverpower, the overpower
    // maximum gives 1.
    const GameParameters& tuning = *GameParameters::Default();
    return MapValue(power, {0, 1, tuning.AimOverpowerMaxMultiplier}, {0, tuning.AimProgressToOverpower, 1});
}

/// Low, so that the band is seen.
float HeightOf(float shareOfPull) {
    static const Curve heights = Curve::Smooth({{0, 0}, {0.5f, 0.07f}, {1, 0.2f}});
    return heights.At(shareOfPull) * 0.6f;
}

}    // namespace

void ReleasePath::ShowHeld(float power, float aimDegrees) {
    const float overpower = MapValue(power, 1, GameParameters::Default()->AimOverpowerMaxMultiplier, 0, 1);
    Vector2 tremble;
    // Squared, the tremble sets in gently: halfway through overpower it reaches a quarter of 5 mm,
    // about 1.3 mm each way.
    if (Random::Share() > TrembleFrom)
        tremble =
            Vector2{Random::Between(-Tremble, Tremble), Random::Between(-Tremble, Tremble)} * (overpower * overpower);

    const float pull = ShownPull(power), share = ShareOfPull(power);
    const float aside = pull * std::tan(aimDegrees * DegreesToRadians);
    _lane.Ball->Host().SetPosition({tremble.X + _lane.Slingshot->Host().Position().X - aside,
                                    Constants::BallPosition.Y + HeightOf(share), tremble.Y - pull});
    _lane.Ball->RotatedRoot().SetLocalScale(share * Growth + 1);
}

// ---- Forward

void ReleasePath::Start(const Release& release) {
    const auto byLoft = [&](Vector2 range) { return MapValue(release.Loft, 0, 1, range.X, range.Y); };
    const Vector3 slingshot = _lane.Slingshot->Host().Position();
    _power = release.Power;
    _aimDegrees = release.AimDegrees;
    _previousPlace = release.Held;
    _slingshot = {slingshot.X, Constants::BallPosition.Y + AboveSlingshot, slingshot.Z};
    _seconds = 0;
    // Has to precede the next line, which replaces _arcSeconds. At the first throw that is still
    // 0, and the duration is 0.25 s.
    _duration = _arcSeconds + ForwardSeconds;    // with the arc of the throw before
    _arcSeconds = byLoft(ArcSeconds) * _power;

    const float radius = byLoft(ArcRadius);
    // The center lies straight above the slingshot, so the arc starts level and bends upwards.
    // Without loft, 0.3 m and 20 degrees make it 0.10 m long; with full loft, 0.6 m and 60 degrees
    // make it 0.63 m.
    _center = _slingshot + Vector3::Up() * radius;
    _arm = _slingshot - _center;
    _axis = Cross(release.Direction, Vector3::Up()).Normalized();
    _degrees = byLoft(ArcDegrees);
    _arcLength = radius * _degrees * DegreesToRadians;
    const float wayDown = HeightOf(ShareOfPull(_power)) - HeightOf(0);
    _wayLength = wayDown + _arcLength;
    // A drop of 0.12 m before an arc of 0.12 m makes this 0.5. Without power it is 0, and
    // GoForward then ends at once, before it would divide by it.
    _forwardShare = wayDown / _wayLength;
    _stepSeconds = 0;
    _speed = _wayLength / _duration;    // until it is known from a step
}

// The bowler must be there. The callback is kept because it tells GoForward to wait, and because
// StartArc has to detach the same one again.
void ReleasePath::StartInHand(float power, const Callback<>& onOpened) {
    _power = power;
    _onHandOpened = onOpened;
    HideSlingshot();
    _lane.Ball->RotatedRoot().SetLocalScale(1);
    const Vector3 ball = _lane.Slingshot->OjbSlingShotBall->Position();
    BallFollow& carried = *_lane.Slingshot->ObjSlingshotBallForGirlAnimation;
    carried.XPosition = ball.X;
    carried.FreezeXPosition = true;
    UnitAnimator& bowler = *_lane.Bowler;
    bowler.BallTransform = &_lane.Ball->Host();
    bowler.MoveToSide(_lane.Slingshot->Host().Position().X - BowlerAside);
    bowler.OnAnimatedThrow.Attach(onOpened);
    bowler.StartThrowAnimation(ThrowVisualVariant::WithAnimation);
}

void ReleasePath::HideSlingshot() {
    _lane.Slingshot->ActiveRoot().SwitchState(false);
    _lane.Slingshot->Host().SetActive(false);
    if (_lane.BallFollow) _lane.BallFollow->SwitchState(true);
}

bool ReleasePath::GoForward(float seconds) {
    if (_onHandOpened && _lane.Bowler) return true;

    const Vector3 ball = _lane.Ball->Host().Position();
    // The ball's place now shows the step of the call before, so it is divided by that call's
    // seconds; the first call has none and keeps the estimate from Start.
    if (_stepSeconds > 0) _speed = (ball - _previousPlace).Length() / _stepSeconds;
    _stepSeconds = seconds;
    _seconds += seconds;
    const float share = Eased(Ease::InCirc, Clamp01(_seconds / _duration));
    if (share >= _forwardShare) {
        _overshoot = share - _forwardShare;
        HideSlingshot();
        _lane.Slingshot->AimFlow->SwitchState(false);
        return false;
    }

    const float way = share / _forwardShare;
    const float z = -ShownPull(_power) * (1 - way);
    // ShownPull the other way round: the depth gives back a power, and that the share of the pull.
    // Nearer than AIM_START_Z_OFFSET it turns negative, hence the clamp for the size below.
    const float pull =
        ShareOfPull((std::abs(z) - Constants::AIM_START_Z_OFFSET) / (ShownAtFullPower - Constants::AIM_START_Z_OFFSET));
    const float height = Constants::BallPosition.Y + HeightOf(pull);
    _previousPlace = ball;
    _lane.Ball->Host().SetPosition({_slingshot.X + z * std::tan(_aimDegrees * DegreesToRadians),
                                    height + Clamp01(way) * (_slingshot.Y - height), z});
    _lane.Ball->RotatedRoot().SetLocalScale(Clamp01(pull) * Growth + 1);
    return true;
}

// ---- Up

/// With the speed and from the point that the ball has reached.
void ReleasePath::StartArc() {
    _lane.Ball->RotatedRoot().SetLocalScale(1);
    if (const Callback<> opened = std::exchange(_onHandOpened, {}); opened && _lane.Bowler) {
        _lane.Bowler->BallTransform = nullptr;
        _lane.Bowler->OnAnimatedThrow.Detach(opened);
    }
    // Turns a share of the whole way into one of the arc: 0.1 too far, with the arc half of the
    // way, begins at 0.2.
    _progress = _overshoot / (_arcLength / _wayLength);
}

bool ReleasePath::GoUp(float seconds) {
    // Written as a negation, the test also stops on NaN.
    if (!(_speed > 0)) return false;    // it would never get anywhere

    const float step = _speed * seconds / _arcLength;
    _progress += step;
    // With 0.05 left and a step of 0.12, it goes to the end at once.
    if (1 - _progress < step / 2) _progress = 1;    // a last short step would look like a halt
    _previousPlace = _lane.Ball->Host().Position();
    // A weaker pull swings through less of the angle.
    const float degrees = Clamp01(_progress) * _degrees * ShareOfPull(_power);
    _lane.Ball->Host().SetPosition(_center + Quaternion::AngleAxis(degrees, _axis) * _arm);
    return _progress < 1;
}

float ReleasePath::Speed() const {
    const float seconds = Time::FrameSeconds();    // none while the game stands still
    return seconds > 0 ? (_lane.Ball->Host().Position() - _previousPlace).Length() / seconds : 0;
}

}    // namespace Game
