#include "gameplay/slingshot/release_path.h"

#include "engine/animation/ease.h"
#include "engine/math/quaternion.h"
#include "foundation/util/math_extensions.h"

using namespace Engine;

namespace Game {
namespace {

// Least and most, by the thrower's loft.
constexpr Vector2 ArcSeconds{0.03f, 0.08f}, ArcDegrees{20, 60}, ArcRadius{0.3f, 0.6f};
constexpr float ReturnSeconds = 0.25f;

}    // namespace

void ReleasePath::Start(const Release& release) {
    const auto byLoft = [&](Vector2 range) {
        return MathExtensions::MathExtensionMethods::MapValue(release.Loft, 0, 1, range.X, range.Y);
    };
    _previousPlace = release.Held;
    _slingshot = release.Slingshot;
    _seconds = 0;
    _duration = _arcSeconds + ReturnSeconds;    // with the arc of the throw before
    _arcSeconds = byLoft(ArcSeconds) * release.Power;

    const float radius = byLoft(ArcRadius);
    _center = _slingshot + Vector3::Up() * radius;
    _arm = _slingshot - _center;
    _axis = Cross(release.Direction, Vector3::Up()).Normalized();
    _degrees = byLoft(ArcDegrees);
    _arcLength = radius * _degrees * DegreesToRadians;
    _wayLength = release.Height + _arcLength;
    _returnShare = release.Height / _wayLength;
    _stepSeconds = 0;
    _speed = _wayLength / _duration;    // until it is known from a step
}

std::optional<float> ReleasePath::GoBack(Vector3 ball, float seconds) {
    if (_stepSeconds > 0) _speed = (ball - _previousPlace).Length() / _stepSeconds;
    _stepSeconds = seconds;
    _seconds += seconds;
    const float share = Eased(Ease::InCirc, Clamp01(_seconds / _duration));
    if (share >= _returnShare) {
        _overshoot = share - _returnShare;
        return std::nullopt;
    }
    _previousPlace = ball;
    return share / _returnShare;
}

void ReleasePath::StartArc() { _progress = _overshoot / (_arcLength / _wayLength); }

Vector3 ReleasePath::GoUp(Vector3 ball, float share, float seconds) {
    if (!(_speed > 0)) return ball;    // it would never get anywhere

    const float step = _speed * seconds / _arcLength;
    _progress += step;
    if (1 - _progress < step / 2) _progress = 1;    // a last short step would look like a halt
    _previousPlace = ball;
    return _center + Quaternion::AngleAxis(Clamp01(_progress) * _degrees * share, _axis) * _arm;
}

}    // namespace Game
