#pragma once

#include "engine/core/object.h"

namespace Engine {

/// How a surface grips, bounces and rolls. Shared by everything made of it; a change is felt from the
/// next step on, also where bodies touch already. Where two surfaces meet, their values multiply.
class PhysicsMaterial : public Object {
public:
    PhysicsMaterial(float friction, float bounciness, float rollingFriction = 0)
        : Friction(friction), Bounciness(bounciness), RollingFriction(rollingFriction) {}

    float Friction;
    float Bounciness;
    float RollingFriction;    // slows a body that rolls on its round side
};

}    // namespace Engine

using Engine::PhysicsMaterial;
