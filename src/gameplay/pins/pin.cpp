#include "gameplay/pins/pin.h"

#include "common/constants.h"
#include "engine/scene/scene_object.h"
#include "gameplay/physics/physic_helper.h"
#include "match_rules/records/match_module_helper.h"

using namespace Engine;

namespace Game {

void Pin::ResetToPosition(Vector3 localPosition) {
    Host().SetActive(true);
    ResetState();
    Host().SetRotation(Quaternion::Identity());
    Host().SetLocalPosition(localPosition);
}

void Pin::ResetState() {
    constexpr float Drag = 0.1f;
    Body = PhysicHelper::ResetRigidbody(Body.Lock());
    Body->SetAngularDrag(Drag);
    Body->SetCenterOfMass(StartCenterOfMass);
    Body->SetInertiaTensor(InertiaTensor);
    SwitchTrigger(false);
}

void Pin::CalmDown() {
    constexpr float Drag = 4;
    if (Body->AngularDrag() < Drag) Body->SetAngularDrag(Drag);
}

void Pin::Sleep() { Host().SetActive(false); }

bool Pin::IsUp() const {
    return !IsSleeping() && Kesh::Match::MatchModuleHelper::IsPinUp(Host().Position(), Host().Angles());
}

bool Pin::IsMoving() const {
    if (Body->IsAsleep() || Body->WorldCenterOfMass().Y <= 0) return false;
    return Body->Velocity().SquaredLength() >= Constants::PIN_SLEEP_VELOCITY || Host().Up().Z < 0.98f;
}

void Pin::SwitchTrigger(bool isTrigger) {
    for (const Handle<Collider>& collider : Colliders) collider->SetTrigger(isTrigger);
}

Replayer::ReplayObject Pin::ToReplayObject(Replayer::ReplayObjectType type) { return {type, &Host(), &Body->Host()}; }

}    // namespace Game
