/*
 * A starting point and a direction; At measures true distance only while the direction has length
 * 1.
 */
#pragma once

#include "engine/math/vector.h"

namespace Engine {

struct Ray {
    Vector3 Origin;
    Vector3 Direction = Vector3::Forward();    // of length 1

    constexpr Vector3 At(float distance) const { return Origin + Direction * distance; }
};

}    // namespace Engine

using Engine::Ray;
