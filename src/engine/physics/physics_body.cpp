/*
 * Carries a body's values into the physics library before a step and reads the results back after
 * it. The setters only store values and raise flags; BeforeStep hands over what the flags name and
 * lowers them, AfterStep refreshes pose and speed. What the library cannot change in place goes
 * through Renew, upon which the world calls Build before it steps again. Poses here belong to the
 * body's origin, the library's to the centre of mass, and Write and AfterStep convert between the
 * two.
 */
#include "engine/physics/physics_body.h"

#include <algorithm>
#include <cmath>

#include "engine/core/error.h"
#include "engine/physics/bullet.h"

namespace Engine {
namespace {

/// Speeds below which a body may fall asleep, in metres and radians a second.
constexpr float SleepSpeed = 0.05f, SleepTurnSpeed = 1.0f;

/// Whatever falls below this height is out of play and would only cost time.
constexpr float BottomHeight = -6;

bool IsFinite(const Pose& pose) {
    // One sum is enough: a NaN or an infinity in any component leaves it not finite.
    const Vector3 p = pose.Position;
    const Quaternion q = pose.Rotation;
    return std::isfinite(p.X + p.Y + p.Z) && std::isfinite(q.X + q.Y + q.Z + q.W);
}

/// The turning speed that leads from one rotation to the other, the shorter way round.
Vector3 TurningSpeed(const Quaternion& from, const Quaternion& to, float seconds) {
    Quaternion turn = to * from.Inverse();
    // A quaternion and its negative are the same rotation, but W below 0 stands for more than half
    // a turn. For 270 degrees W is -0.71; negated, it gives 90 degrees the other way.
    if (turn.W < 0) turn = {-turn.X, -turn.Y, -turn.Z, -turn.W};
    const Vector3 axis{turn.X, turn.Y, turn.Z};
    const float angle = 2 * std::atan2(axis.Length(), turn.W);
    return axis.Normalized() * (angle / seconds);
}

}    // namespace

PhysicsBody::PhysicsBody(Motion motion) : _motion(motion) {}

PhysicsBody::~PhysicsBody() {
    // The world holds a bare pointer to the body. A world that ends first has cleared _world, so
    // nothing is left to do then.
    if (_world) _world->Remove(*this);
}

void PhysicsBody::SetParts(std::vector<BodyPart> parts) {
    _parts = std::move(parts);
    Renew();
}

void PhysicsBody::SetLayer(int layer) {
    if (_layer == layer) return;
    // The library is told the layer's masks only when the body is added to it, hence the renewal.
    _layer = layer;
    Renew();
}

void PhysicsBody::SetMotion(Motion motion) {
    if (_motion == motion) return;
    _motion = motion;
    _velocity = _angularVelocity = _acceleration = Vector3::Zero();
    Renew();
}

void PhysicsBody::SetPose(const Pose& pose) {
    if (!IsFinite(pose)) throw Error("a body cannot be put nowhere");
    _pose = pose;
    _isMoved = true;
    // A fallen body is no longer in the library's world; only a rebuild puts it back.
    if (_hasFallenOut) Renew();
}

void PhysicsBody::LeadTo(const Pose& pose) {
    if (!IsFinite(pose)) throw Error("a body cannot be led nowhere");
    _lead = pose;
    if (_hasFallenOut) Renew();
}

void PhysicsBody::SetVelocity(Vector3 metresPerSecond) {
    _velocity = metresPerSecond;
    _isPushed = true;
}

void PhysicsBody::SetAngularVelocity(Vector3 radiansPerSecond) {
    _angularVelocity = radiansPerSecond;
    _isPushed = true;
}

void PhysicsBody::SetMass(float kilograms) {
    // Written this way round, the test refuses NaN as well.
    if (!(kilograms > 0)) throw Error("a body needs a mass above 0");
    _mass = kilograms;
    _isChanged = true;
}

void PhysicsBody::SetCenterOfMass(Vector3 center) {
    if (_centerOfMass == center) return;
    _centerOfMass = center;
    // The shapes are laid out about this centre, so they have to be made again.
    Renew();
}

void PhysicsBody::SetInertiaTensor(std::optional<Vector3> inertia) {
    _inertia = inertia;
    _isChanged = true;
}

void PhysicsBody::SetLinearDrag(float perSecond) {
    _linearDrag = perSecond;
    _isChanged = true;
}

void PhysicsBody::SetAngularDrag(float perSecond) {
    _angularDrag = perSecond;
    _isChanged = true;
}

void PhysicsBody::SetGravity(bool hasGravity) {
    _hasGravity = hasGravity;
    _isChanged = true;
}

void PhysicsBody::SetMaySleep(bool maySleep) {
    _maySleep = maySleep;
    _isChanged = true;
}

void PhysicsBody::Renew() {
    _isOutOfDate = true;
    _hasFallenOut = false;
    if (_world) _world->_isOutOfDate = true;
}

void PhysicsBody::Build() {
    const bool isDynamic = _motion == Motion::Dynamic;
    // A mass of 0 tells the library that forces do not move the body.
    _simulated = std::make_unique<Simulated>(_parts, _centerOfMass, isDynamic ? _mass : 0);

    btRigidBody& body = _simulated->Body;
    body.setUserPointer(this);
    body.setFlags(BT_DISABLE_WORLD_GRAVITY);    // set by each body itself
    body.setSleepingThresholds(SleepSpeed, SleepTurnSpeed);
    if (_motion == Motion::Kinematic) body.setCollisionFlags(btCollisionObject::CF_KINEMATIC_OBJECT);

    Write(_pose);
    _isOutOfDate = _isMoved = _isAsleep = false;
    // The new library body knows neither speed nor drag nor inertia, so the next BeforeStep must
    // write them all. The pose has just been written.
    _isPushed = _isChanged = true;
}

void PhysicsBody::Write(const Pose& pose) {
    btRigidBody& body = _simulated->Body;
    // With the centre of mass 0.1 above the origin, an upright body at height 0 lies at 0.1 for
    // the library.
    const btTransform transform(ToBullet(pose.Rotation), ToBullet(pose.Position + pose.Rotation * _centerOfMass));
    body.setWorldTransform(transform);
    // With both transforms alike, the library works out no speed for a kinematic body from the
    // jump.
    body.setInterpolationWorldTransform(transform);
    if (_motion == Motion::Dynamic) body.updateInertiaTensor();
}

void PhysicsBody::BeforeStep(float seconds, Vector3 gravity) {
    btRigidBody& body = _simulated->Body;
    if (_isMoved) Write(_pose);
    if (_motion == Motion::Dynamic) {
        // The library does not move a sleeping body, so a new speed or force would be lost on it.
        if (_isMoved || _isPushed || _lead || _acceleration != Vector3::Zero()) body.activate(true);
        if (_isChanged) WriteProperties(gravity);
        if (_isPushed) {
            body.setLinearVelocity(ToBullet(_velocity));
            body.setAngularVelocity(ToBullet(_angularVelocity));
        }
        // With drag, DragBy brings the gravity along, and WriteProperties has turned off the
        // library's own.
        const Vector3 push = _linearDrag > 0 ? _acceleration + DragBy(seconds, gravity) : _acceleration;
        if (push != Vector3::Zero()) body.applyCentralForce(ToBullet(push * _mass));
        // Comes last, because it overrides the speed, forces, gravity and damping written above.
        if (_lead) BeginLead(seconds);
    }
    _acceleration = Vector3::Zero();
    _isMoved = _isPushed = _isChanged = false;
}

void PhysicsBody::WriteProperties(Vector3 gravity) {
    btRigidBody& body = _simulated->Body;
    btVector3 inertia;
    if (_inertia)
        inertia = ToBullet(*_inertia);
    else
        body.getCollisionShape()->calculateLocalInertia(_mass, inertia);
    body.setMassProps(_mass, inertia);
    body.updateInertiaTensor();
    body.setGravity(_hasGravity && _linearDrag == 0 ? ToBullet(gravity) : btVector3(0, 0, 0));
    body.setDamping(0, _angularDrag);
    // Forced both ways: the library's plain setter does not leave DISABLE_DEACTIVATION again.
    if (!_maySleep)
        body.forceActivationState(DISABLE_DEACTIVATION);
    else if (body.getActivationState() == DISABLE_DEACTIVATION)
        body.forceActivationState(ACTIVE_TAG);
}

/// With the gravity: the library's own damping lets a held ball sink.
Vector3 PhysicsBody::DragBy(float seconds, Vector3 gravity) const {
    const Vector3 falling = _velocity + (_hasGravity ? gravity * seconds : Vector3::Zero());
    // At 10 m/s with a drag of 2, no gravity and a step of 0.02 s, 9.6 m/s are to remain, which
    // takes -20 m/s². The lower limit of 0 keeps a strong drag from turning the body back.
    return (falling * std::max(0.0f, 1 - _linearDrag * seconds) - _velocity) / seconds;
}

/// For one step it goes straight to where it is led, through everything.
void PhysicsBody::BeginLead(float seconds) {
    btRigidBody& body = _simulated->Body;
    // Measured between centres of mass, since the library's speed is that of the centre. A way of
    // 2 m in 0.02 s makes 100 m/s.
    const Vector3 way = _lead->Position + _lead->Rotation * _centerOfMass - WorldCenterOfMass();
    // Any force, gravity or damping would make it miss the goal, so even the push just applied is
    // dropped.
    body.clearForces();
    body.setGravity(btVector3(0, 0, 0));
    body.setDamping(0, 0);
    body.setLinearVelocity(ToBullet(way / seconds));
    body.setAngularVelocity(ToBullet(TurningSpeed(_pose.Rotation, _lead->Rotation, seconds)));
    // Contacts are still found, but they push neither side.
    body.setCollisionFlags(body.getCollisionFlags() | btCollisionObject::CF_NO_CONTACT_RESPONSE);
}

void PhysicsBody::AfterStep() {
    btRigidBody& body = _simulated->Body;
    if (_lead) {    // arrived, with the speed it had before
        // Set exactly, so no rounding from the ride remains. A body that is not dynamic had no
        // ride and is simply put there now.
        _pose = *_lead;
        _lead.reset();
        Write(_pose);
        body.setCollisionFlags(body.getCollisionFlags() & ~btCollisionObject::CF_NO_CONTACT_RESPONSE);
        // BeginLead has overwritten speed, gravity and damping in the library. _velocity was left
        // alone, and the flags make the next step write everything back.
        _isPushed = _isChanged = true;
        return;
    }
    if (_motion != Motion::Dynamic) return;

    const bool wasAsleep = _isAsleep;
    _isAsleep = !body.isActive();
    // The step in which it falls asleep is still read, so the resting pose is not missed.
    if (wasAsleep && _isAsleep) return;

    const btTransform& transform = body.getWorldTransform();
    _pose.Rotation = FromBullet(transform.getRotation());
    // Takes off the offset that Write has added, which needs the new rotation first.
    _pose.Position = FromBullet(transform.getOrigin()) - _pose.Rotation * _centerOfMass;
    _velocity = FromBullet(body.getLinearVelocity());
    _angularVelocity = FromBullet(body.getAngularVelocity());
    if (_pose.Position.Y < BottomHeight) {
        // Only marked here; the world takes it out of the library once AfterStep returns.
        _hasFallenOut = _isAsleep = true;
        _velocity = _angularVelocity = Vector3::Zero();
    }
}

}    // namespace Engine
