#include "gameplay/physics/physic_helper.h"

#include "engine/scene/scene_object.h"

using namespace Engine;

namespace Game {

Ref<Body> PhysicHelper::ResetRigidbody(const Ref<Body>& body) {
    if (!body) return body;
    SceneObject& host = body->Host();
    body->DestroyNow();
    return host.Add<Body>([&body](Body& fresh) {
        fresh.SetMass(body->Mass());
        fresh.SetGravity(body->HasGravity());
        fresh.SetLinearDrag(body->LinearDrag());
        fresh.SetAngularDrag(body->AngularDrag());
        fresh.SetCenterOfMass(body->CenterOfMass());
        fresh.SetInertiaTensor(body->InertiaTensor());
    });
}

}    // namespace Game
