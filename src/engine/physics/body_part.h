#pragma once

#include <variant>
#include <vector>

#include "engine/math/vector.h"
#include "engine/physics/physics_material.h"

namespace Engine {

struct BallShape {
    float Radius = 0.5f;
};
struct BoxShape {
    Vector3 Size = Vector3::One();
};
/// A square post with one edge ahead, one behind and one to each side. It stands on these four points. Under a round
/// foot the library finds other points for every body, and whoever pushes it sees it go aside.
struct PostShape {
    float Reach = 0.5f, Height = 1;    // from its axis to an edge
};
/// Balls on an upright axis with a skin stretched around them: bottles, pins.
struct TurnedShape {
    struct Ring {
        float Height, Radius;
    };
    std::vector<Ring> Rings;
};
using SolidShape = std::variant<BallShape, BoxShape, PostShape, TurnedShape>;

/// One solid piece of a body, with a surface of its own.
struct BodyPart {
    SolidShape Shape;
    Vector3 Center;    // from the body's origin
    Ref<PhysicsMaterial> Material;
};

/// The part of a body that is `scale` times as large.
BodyPart Scaled(const BodyPart& part, Vector3 scale);

}    // namespace Engine

using Engine::BallShape;
using Engine::BodyPart;
using Engine::BoxShape;
using Engine::PostShape;
using Engine::SolidShape;
using Engine::TurnedShape;
