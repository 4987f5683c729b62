#pragma once

#include <vector>

#include "engine/physics/physics_world.h"
#include "engine/scene/component.h"

namespace Engine {

class Body;
class Collider;

/// Scene objects with bodies, and the world in which these meet. An object that has been moved takes its
/// body along into the next step; after the step it stands where its body has come to.
class PhysicsSpace : public Object {
public:
    /// The running game's own, moved on in every physics step.
    static PhysicsSpace& Main();

    void Simulate(float seconds);

    /// For a picture between two steps: shows what moves at this share of its way, and again where it has come to.
    void ShowOnWay(float share);
    void ShowArrived();

    std::optional<RayHit> CastRay(Vector3 origin, Vector3 direction, float distance, unsigned layers);

    /// The bodies that the collider touches, though it be a trigger. Its own is not among them.
    std::vector<Body*> FindTouched(const Collider& collider);

    PhysicsWorld& World() { return _world; }

private:
    friend class Body;
    void TakeObjects();

    PhysicsWorld _world;
    std::vector<Body*> _bodies;
};

/// Whatever stands below this component has a space to itself, which moves only when it is told to.
class SeparateSpace : public Component {
public:
    PhysicsSpace& Space() { return *_space; }

private:
    Ref<PhysicsSpace> _space = Make<PhysicsSpace>();
};

}    // namespace Engine

using Engine::PhysicsSpace;
using Engine::SeparateSpace;
