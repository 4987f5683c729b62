/*
 * Keeps scene objects and their bodies together around each physics step. Before a step or a query
 * the bodies take over where their objects are; after a step the objects follow their bodies.
 * MainSpace ties the game's own space to the stages of the frame, while other spaces move only
 * when Simulate is called.
 */
#include "engine/physics/physics_space.h"

#include "engine/physics/body.h"
#include "engine/scene/runtime.h"
#include "engine/scene/scene_object.h"
#include "engine/scene/time.h"

namespace Engine {
namespace {

/// Moves the main space on in its stage of the frame.
struct MainSpace : Object {
    Ref<PhysicsSpace> Space = Make<PhysicsSpace>();

    MainSpace() {
        Runtime::Current().At(FrameStage::PhysicsStep).Attach(Bind<&MainSpace::Step>(this));
        Runtime::Current().At(FrameStage::Animation).Attach(Bind<&MainSpace::ShowOnWay>(this));
        Runtime::Current().At(FrameStage::FrameEnd).Attach(Bind<&MainSpace::ShowArrived>(this));
    }
    void Step() { Space->Simulate(Time::PhysicsStep()); }
    void ShowOnWay() { Space->ShowOnWay(Time::PhysicsStepShare()); }
    void ShowArrived() { Space->ShowArrived(); }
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
    // Told last, so that listeners find every object where its body has come to.
    _world.TellContacts();
}

void PhysicsSpace::ShowOnWay(float share) {
    for (Body* body : _bodies) body->ShowOnWay(share);
}

void PhysicsSpace::ShowArrived() {
    for (Body* body : _bodies) body->ShowArrived();
}

std::optional<RayHit> PhysicsSpace::CastRay(Vector3 origin, Vector3 direction, float distance, unsigned layers) {
    // Objects may have been moved since the last step, and the ray should meet them where they are
    // now.
    TakeObjects();
    return _world.CastRay(origin, direction, distance, layers);
}

std::vector<Body*> PhysicsSpace::FindTouched(const Collider& collider) {
    TakeObjects();
    const SceneObject& object = collider.Host();
    // The place passed on below has only position and rotation, so the object's scale must go into
    // the part itself.
    const BodyPart part = Scaled({collider.Shape, collider.Center, collider.Material}, object.Scale());
    std::vector<Body*> bodies;
    for (PhysicsBody* touched : _world.FindTouched(part, {object.Position(), object.Rotation()}, ~0u)) {
        auto* body = static_cast<Body*>(touched);    // the space holds no others
        // A collider lies within its own body and would otherwise report it.
        if (body != object.FindAbove<Body>().Get()) bodies.push_back(body);
    }
    return bodies;
}

}    // namespace Engine
