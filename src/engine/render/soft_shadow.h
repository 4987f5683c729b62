#pragma once

#include "engine/render/drawn.h"

namespace Engine {

/// The soft shadow that something round and upright, such as a pin, casts on the floor at height 0,
/// however it stands or lies. It widens and fades as the thing rises.
class SoftShadow : public Drawn {
public:
    SoftShadow();

    float Radius = 0.1f;    // of the thing
    float Height = 0;       // along its own up direction, from its origin
    float Strength = 0.75f;
    float Reach = 0.8f;    // metres above the floor at which it is gone

    const Mesh* MeshFor(const View& view) override;

private:
    Mesh _mesh{"shadow"};
    Vector3 _foot, _up;    // for which it was made
};

}    // namespace Engine

using Engine::SoftShadow;
