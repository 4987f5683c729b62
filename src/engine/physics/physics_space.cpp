#include "engine/physics/physics_space.h"

#include "engine/physics/body.h"
#include "engine/scene/runtime.h"
#include "engine/scene/time.h"

namespace Engine {
namespace {

/// Moves the main space on in its stage of the frame.
struct MainSpace : Object {
    Ref<PhysicsSpace> Space = Make<PhysicsSpace>();

    MainSpace() { Runtime::Current().At(FrameStage::PhysicsStep).Attach(Bind<&MainSpace::Step>(this)); }
    void Step() { Space->Simulate(Time::PhysicsStep()); }
};

}    // namespace

PhysicsSpace& PhysicsSpace::Main() { return *Runtime::Current().Part<MainSpace>().Space; }

void PhysicsSpace::TakeObjects() {
    for (Body* body : _bodies) body->TakeObject();
}

void PhysicsSpace::Simulate(float seconds) {
    TakeObjects();
    _world.Advance(seconds);
    for (Body* body : _bodies) body->MoveObject();
    _world.TellContacts();
}

std::optional<RayHit> PhysicsSpace::CastRay(Vector3 origin, Vector3 direction, float distance, unsigned layers) {
    TakeObjects();
    return _world.CastRay(origin, direction, distance, layers);
}

}    // namespace Engine
