#pragma once

#include <functional>

#include "engine/math/curve.h"

namespace Engine {

/// How a movement gathers and loses speed. In starts slowly, Out ends slowly, InOut does both.
/// Back goes beyond the ends and returns; ThereAndBack is at the value halfway and ends at the start.
enum class Ease {
    Linear,
    ThereAndBack,
    // Always in these threes.
    InSine,
    OutSine,
    InOutSine,
    InQuad,
    OutQuad,
    InOutQuad,
    InCubic,
    OutCubic,
    InOutCubic,
    InQuart,
    OutQuart,
    InOutQuart,
    InExpo,
    OutExpo,
    InOutExpo,
    InCirc,
    OutCirc,
    InOutCirc,
    InBack,
    OutBack,
    InOutBack,
    InBounce,
    OutBounce,
    InOutBounce,
};

/// The eased share for a share of the time, 0…1.
float Eased(Ease ease, float share);

/// An ease by name, by curve, or by any function of the share.
class Easing {
public:
    Easing(Ease ease = Ease::OutQuad) : _ease(ease) {}
    Easing(Curve curve);
    Easing(std::function<float(float)> function) : _function(std::move(function)) {}

    float At(float share) const;

private:
    Ease _ease = Ease::Linear;
    std::function<float(float)> _function;    // instead, when there is one
};

}    // namespace Engine

using Engine::Ease;
using Engine::Easing;
