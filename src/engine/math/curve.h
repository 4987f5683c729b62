#pragma once

#include <initializer_list>
#include <vector>

#include "engine/math/color.h"

namespace Engine {

/// A value over time through keys with slopes. Before the first and after the last key it holds.
class Curve {
public:
    struct Key {
        float Time = 0, Value = 0;
        float InSlope = 0, OutSlope = 0;
    };

    Curve() = default;
    explicit Curve(std::vector<Key> keys);    // sorted by time

    static Curve Linear(float fromTime, float fromValue, float toTime, float toValue);
    static Curve Smooth(std::initializer_list<Vector2> points);      // slopes follow the neighbours
    static Curve Straight(std::initializer_list<Vector2> points);    // corners at the points

    float At(float time) const;    // 0 without keys
    const std::vector<Key>& Keys() const { return _keys; }

private:
    std::vector<Key> _keys;
};

/// Colours and opacities along 0…1, each with keys of its own.
struct Gradient {
    struct ColorKey {
        float Time = 0;
        Color Value;
    };
    struct AlphaKey {
        float Time = 0, Alpha = 1;
    };
    std::vector<ColorKey> Colors;
    std::vector<AlphaKey> Alphas;

    static Gradient Between(Color from, Color to);

    Color At(float share) const;
};

}    // namespace Engine

using Engine::Curve;
using Engine::Gradient;
