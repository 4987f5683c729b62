#include "engine/animation/ease.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace Engine {
namespace {

// Each family is one curve that starts slowly; the others are that curve turned round.
using Start = float (*)(float);

float Sine(float t) { return 1 - std::cos(t * std::numbers::pi_v<float> / 2); }
float Quad(float t) { return t * t; }
float Cubic(float t) { return t * t * t; }
float Quart(float t) { return t * t * t * t; }
float Expo(float t) { return t <= 0 ? 0 : std::pow(2.0f, 10 * (t - 1)); }
float Circ(float t) { return 1 - std::sqrt(std::max(0.0f, 1 - t * t)); }

// The first draws back by a tenth of the way, the second by as much of the whole in half the time.
float Back(float t) { return t * t * (2.70158f * t - 1.70158f); }
float StrongBack(float t) { return t * t * (3.5949095f * t - 2.5949095f); }

/// The ball falls from 1 and hops lower and lower; seen backwards.
float Bounce(float t) {
    const float time = (1 - t) * 2.75f;
    const auto hop = [time](float middle, float height) {
        const float away = time - middle;
        return height - away * away;    // each hop is a piece of the same parabola
    };
    if (time < 1) return 1 - time * time;
    if (time < 2) return hop(1.5f, 0.25f);
    if (time < 2.5f) return hop(2.25f, 0.0625f);
    return hop(2.625f, 0.015625f);
}

}    // namespace

float Eased(Ease ease, float t) {
    if (ease == Ease::Linear) return t;
    if (ease == Ease::ThereAndBack) return 1 - Quad(1 - 2 * std::min(t, 1 - t));

    static constexpr Start Families[] = {Sine, Quad, Cubic, Quart, Expo, Circ, Back, Bounce};
    const int place = static_cast<int>(ease) - static_cast<int>(Ease::InSine);
    const Start in = Families[place / 3];
    if (place % 3 == 0) return in(t);
    if (place % 3 == 1) return 1 - in(1 - t);

    const Start half = in == Back ? StrongBack : in;
    return t < 0.5f ? half(2 * t) / 2 : 1 - half(2 - 2 * t) / 2;
}

Easing::Easing(Curve curve) : _function([curve = std::move(curve)](float share) { return curve.At(share); }) {}

float Easing::At(float share) const { return _function ? _function(share) : Eased(_ease, share); }

}    // namespace Engine
