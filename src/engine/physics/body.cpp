/*
 * Keeps a scene object and its rigid body in agreement. TakeObject carries the object's place,
 * scale and layer to the body, MoveObject carries the body's place back, and ShowOnWay and
 * ShowArrived shift the object between the last two places and return it. All of them compare with
 * _shown: an object standing elsewhere was moved by somebody else. ShowArrived has to run before
 * the next MoveObject or ShowOnWay, or the place on the way would pass for a real one.
 */
#include "engine/physics/body.h"

#include <cmath>

#include "engine/physics/physics_space.h"
#include "engine/scene/scene_object.h"

namespace Engine {
namespace {

/// The colliders that belong to the body of this object; objects below with bodies of their own keep theirs.
void Collect(const SceneObject& object, std::vector<Ref<Collider>>& colliders) {
    for (const Ref<Collider>& collider : object.FindAll<Collider>())
        if (collider->IsEnabled() && !collider->IsTrigger()) colliders.push_back(collider);
    for (const Ref<SceneObject>& child : object.Children())
        if (child->IsActiveSelf() && !child->Find<Body>()) Collect(*child, colliders);
}

// W and −W mean the same rotation; the limit allows about 0.16 degrees.
bool IsUnturned(const Quaternion& rotation) { return std::abs(rotation.W) > 0.999999f; }

}    // namespace

void Body::OnActivated() {
    const Ref<SeparateSpace> separate = Host().FindAbove<SeparateSpace>();
    _space = separate ? &separate->Space() : &PhysicsSpace::Main();
    // Both places start alike, so nothing slides in from where the body was before.
    SetPose(_before = _shown = ObjectPose());
    SetLayer(Host().Layer());
    _isShapeKnown = false;
    _space->_bodies.push_back(this);
    _space->World().Add(*this, Host().Number());
}

void Body::OnDeactivated() {
    if (!_space) return;
    _space->World().Remove(*this);
    std::erase(_space->_bodies, this);
    _space = nullptr;
}

void Body::CollectParts() {
    std::vector<Ref<Collider>> colliders;
    Collect(Host(), colliders);

    std::vector<BodyPart> parts;
    const Quaternion unturn = Host().Rotation().Inverse();
    for (const Ref<Collider>& collider : colliders) {
        const SceneObject& object = collider->Host();
        if (!IsUnturned(unturn * object.Rotation())) throw Error("colliders do not turn against their body");
        BodyPart part = Scaled({collider->Shape, collider->Center, collider->Material}, object.Scale());
        // Offsets are in the body's own axes: with the body turned 90 degrees about up, (2, 0, 0)
        // in the scene becomes (0, 0, 2).
        part.Center += unturn * (object.Position() - Host().Position());
        parts.push_back(std::move(part));
    }
    _shownScale = Host().Scale();
    // Set after the loop, so an Error there makes the next TakeObject gather the parts again.
    _isShapeKnown = true;
    SetParts(std::move(parts));
}

void Body::TakeObject() {
    const Pose now = ObjectPose();
    // A move from outside is a jump: _before follows, so ShowOnWay does not draw a path to it.
    if (now != _shown) SetPose(_before = _shown = now);
    if (!_isShapeKnown || Host().Scale() != _shownScale) CollectParts();
    SetLayer(Host().Layer());
}

void Body::MoveObject() {
    _before = _shown;
    if (MotionKind() != Motion::Fixed && GetPose() != _shown) Place(GetPose());
}

void Body::ShowOnWay(float share) {
    if (MotionKind() != Motion::Dynamic || _before == _shown || ObjectPose() != _shown) return;
    // Saved first, because Place overwrites _shown.
    _arrived = _shown;
    Place({Lerp(_before.Position, _shown.Position, share),
           IsTurnSmooth ? Slerp(_before.Rotation, _shown.Rotation, share) : _shown.Rotation});
}

void Body::ShowArrived() {
    // If somebody moved the object meanwhile, that place stands and TakeObject picks it up.
    if (_arrived && ObjectPose() == _shown) Place(*_arrived);
    _arrived.reset();
}

Pose Body::ObjectPose() const { return {Host().Position(), Host().Rotation()}; }

void Body::Place(const Pose& pose) {
    Host().SetPosition(pose.Position);
    Host().SetRotation(pose.Rotation);
    // Read back from the object, so that later exact comparisons hold even if it rounds what it
    // was given.
    _shown = ObjectPose();
}

void Collider::OnActivated() {
    if (const Ref<Body> body = Host().FindAbove<Body>())
        body->OnShapeChanged();
    else
        Host().Add<Body>([](Body& added) { added.SetMotion(PhysicsBody::Motion::Fixed); });
}

void Collider::OnDeactivated() {
    if (const Ref<Body> body = Host().FindAbove<Body>()) body->OnShapeChanged();
}

void Collider::SetTrigger(bool isTrigger) {
    if (_isTrigger == isTrigger) return;
    _isTrigger = isTrigger;
    // A collider that is not live reports itself in OnActivated later.
    if (!IsLive()) return;
    if (const Ref<Body> body = Host().FindAbove<Body>()) body->OnShapeChanged();
}

}    // namespace Engine
