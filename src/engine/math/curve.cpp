/*
 * Evaluates curves through keys and colour gradients. A Curve sorts its keys once when built, and
 * At relies on that order to find the two keys around a time and blend them by a cubic with their
 * slopes. Straight works out slopes from points, and Smooth starts from its result. Gradient keys
 * are not sorted here, so they have to be stored in rising order.
 */
#include "engine/math/curve.h"

#include <algorithm>

namespace Engine {
namespace {

// Two points at the same time give slope 0 instead of a division by 0.
float SlopeBetween(Vector2 a, Vector2 b) { return b.X > a.X ? (b.Y - a.Y) / (b.X - a.X) : 0; }

}    // namespace

Curve::Curve(std::vector<Key> keys) : _keys(std::move(keys)) {
    // Stable, so keys at the same time keep their given order and can form a jump.
    std::stable_sort(_keys.begin(), _keys.end(), [](const Key& a, const Key& b) { return a.Time < b.Time; });
}

Curve Curve::Linear(float fromTime, float fromValue, float toTime, float toValue) {
    return Straight({{fromTime, fromValue}, {toTime, toValue}});
}

Curve Curve::Straight(std::initializer_list<Vector2> points) {
    const std::vector<Vector2> p = points;
    std::vector<Key> keys;
    for (std::size_t i = 0; i < p.size(); ++i) {
        const float in = i > 0 ? SlopeBetween(p[i - 1], p[i]) : 0;
        const float out = i + 1 < p.size() ? SlopeBetween(p[i], p[i + 1]) : in;
        // An end point has one neighbour and uses its slope on both sides. Points (0, 0), (1, 2),
        // (2, 2) get the slopes 2 and 2, 2 and 0, 0 and 0.
        keys.push_back({p[i].X, p[i].Y, i > 0 ? in : out, out});
    }
    return Curve(std::move(keys));
}

Curve Curve::Smooth(std::initializer_list<Vector2> points) {
    Curve curve = Straight(points);
    // The middle point of that example gets (2 + 0) / 2 = 1 on both sides, which rounds off the
    // corner.
    for (Key& key : curve._keys) key.InSlope = key.OutSlope = (key.InSlope + key.OutSlope) / 2;
    return curve;
}

float Curve::At(float time) const {
    if (_keys.empty()) return 0;
    if (time <= _keys.front().Time) return _keys.front().Value;
    if (time >= _keys.back().Time) return _keys.back().Value;

    // The returns above leave a time strictly inside the keys, so there is a key on either side
    // and the span is above 0.
    const auto next =
        std::upper_bound(_keys.begin(), _keys.end(), time, [](float t, const Key& key) { return t < key.Time; });
    const Key& a = *(next - 1);
    const Key& b = *next;
    const float span = b.Time - a.Time;
    const float t = (time - a.Time) / span, t2 = t * t, t3 = t2 * t;
    // Slopes are per unit of time, so they are multiplied by the span to fit t, which runs from 0
    // to 1.
    return (2 * t3 - 3 * t2 + 1) * a.Value + (t3 - 2 * t2 + t) * span * a.OutSlope + (3 * t2 - 2 * t3) * b.Value +
           (t3 - t2) * span * b.InSlope;
}

Gradient Gradient::Between(Color from, Color to) { return {{{0, from}, {1, to}}, {{0, from.A}, {1, to.A}}}; }

namespace {

/// The two keys around a place and how far it is from the first to the second.
template <class Key, class Mix>
auto Between(const std::vector<Key>& keys, float at, Mix mix) {
    const auto next = std::find_if(keys.begin(), keys.end(), [at](const Key& key) { return key.Time > at; });
    if (next == keys.begin()) return mix(*next, *next, 0.0f);
    const Key& a = *(next - 1);
    if (next == keys.end()) return mix(a, a, 0.0f);
    return mix(a, *next, (at - a.Time) / (next->Time - a.Time));
}

}    // namespace

Color Gradient::At(float share) const {
    Color color;
    if (!Colors.empty())
        color = Engine::Between(
            Colors, share, [](const ColorKey& a, const ColorKey& b, float t) { return Lerp(a.Value, b.Value, t); });
    // Opacity keys replace the opacity that came with the colour keys; without them that one
    // stays.
    if (!Alphas.empty())
        color.A = Engine::Between(
            Alphas, share, [](const AlphaKey& a, const AlphaKey& b, float t) { return Lerp(a.Alpha, b.Alpha, t); });
    return color;
}

}    // namespace Engine
