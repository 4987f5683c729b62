#pragma once

#include <memory>
#include <optional>
#include <vector>

#include "engine/core/event.h"
#include "engine/math/quaternion.h"
#include "engine/physics/body_part.h"

namespace Engine {

class PhysicsBody;
class PhysicsWorld;

struct Pose {
    Vector3 Position;
    Quaternion Rotation;

    bool operator==(const Pose&) const = default;
};

/// A contact that has just begun, as one of the two bodies sees it.
struct Contact {
    PhysicsBody* Other = nullptr;
    Vector3 Point;
    Vector3 Normal;              // away from the other body
    Vector3 RelativeVelocity;    // of the two centres just before the hit; spin plays no part
};

/// A rigid body. Its values can be set at any time and hold from the next step on; what the step has
/// made of them can be read right after it.
class PhysicsBody {
public:
    enum class Motion {
        Fixed,        // never moves: lanes, walls
        Kinematic,    // stands where it is put; others bounce off
        Dynamic,
    };

    explicit PhysicsBody(Motion motion = Motion::Dynamic);
    virtual ~PhysicsBody();
    PhysicsBody(const PhysicsBody&) = delete;
    PhysicsBody& operator=(const PhysicsBody&) = delete;

    /// Heard by whoever wants to know what this body runs into. Runs after the step, once for each
    /// touched body until the two have parted.
    Event<const Contact&> ContactBegan;

    void SetParts(std::vector<BodyPart> parts);
    const std::vector<BodyPart>& Parts() const { return _parts; }
    void SetLayer(int layer);
    int Layer() const { return _layer; }

    /// A body that stops being kinematic starts from rest.
    void SetMotion(Motion motion);
    Motion MotionKind() const { return _motion; }
    bool IsKinematic() const { return _motion == Motion::Kinematic; }
    void SetKinematic(bool isKinematic) { SetMotion(isKinematic ? Motion::Kinematic : Motion::Dynamic); }

    const Pose& GetPose() const { return _pose; }
    /// Puts the body somewhere else at once. Its speed stays.
    void SetPose(const Pose& pose);
    /// Takes the body there during the next step, whatever is in the way and without pushing it. A
    /// dynamic body still reports what it touches on the way.
    void LeadTo(const Pose& pose);

    Vector3 Velocity() const { return _velocity; }
    void SetVelocity(Vector3 metresPerSecond);
    Vector3 AngularVelocity() const { return _angularVelocity; }
    void SetAngularVelocity(Vector3 radiansPerSecond);
    /// Pushes with this acceleration during the next step only. Until then frames may pass: the body is awake at once.
    void Accelerate(Vector3 acceleration) {
        _acceleration += acceleration;
        _isAsleep = false;
    }
    void AddImpulse(Vector3 impulse) { SetVelocity(_velocity + impulse / _mass); }

    float Mass() const { return _mass; }
    void SetMass(float kilograms);
    /// From the body's origin, along its axes.
    Vector3 CenterOfMass() const { return _centerOfMass; }
    void SetCenterOfMass(Vector3 center);
    Vector3 WorldCenterOfMass() const { return _pose.Position + _pose.Rotation * _centerOfMass; }
    /// About the body's axes through the centre of mass. Until it is set, it follows shape and mass.
    std::optional<Vector3> InertiaTensor() const { return _inertia; }
    void SetInertiaTensor(std::optional<Vector3> inertia);

    /// The share of its speed that the body loses in a second. From 1 / step length on it hangs still.
    float LinearDrag() const { return _linearDrag; }
    void SetLinearDrag(float perSecond);
    float AngularDrag() const { return _angularDrag; }
    void SetAngularDrag(float perSecond);
    bool HasGravity() const { return _hasGravity; }
    void SetGravity(bool hasGravity);

    /// What physics does not move is asleep. A dynamic body falls asleep once it has stood still for half a second …
    bool IsAsleep() const { return _isAsleep || _motion != Motion::Dynamic || !_world; }
    /// … unless it is told not to.
    void SetMaySleep(bool maySleep);

    PhysicsWorld* World() const { return _world; }

private:
    friend class PhysicsWorld;
    struct Simulated;    // the library's side; there while the body is in a world

    void Build();
    void BeforeStep(float seconds, Vector3 gravity);
    void WriteProperties(Vector3 gravity);
    Vector3 DragBy(float seconds, Vector3 gravity) const;    // an acceleration
    void BeginLead(float seconds);
    void AfterStep();
    void Write(const Pose& pose);
    void Renew();    // the world makes the library's side anew before the next step

    std::vector<BodyPart> _parts;
    int _layer = 0;
    Motion _motion;
    Pose _pose;
    std::optional<Pose> _lead;
    Vector3 _velocity, _angularVelocity, _acceleration;
    float _mass = 1;
    Vector3 _centerOfMass;
    std::optional<Vector3> _inertia;
    float _linearDrag = 0, _angularDrag = 0;
    bool _hasGravity = true, _maySleep = true, _isAsleep = false;

    bool _isMoved = false;         // the pose was set since the last step
    bool _isPushed = false;        // a velocity was set since the last step
    bool _isChanged = false;       // mass, drag and the like were set since the last step
    bool _hasFallenOut = false;    // below the world's bottom, and no longer simulated
    bool _isOutOfDate = true;      // the library's side must be made anew

    PhysicsWorld* _world = nullptr;
    long long _order = 0;
    std::unique_ptr<Simulated> _simulated;
};

}    // namespace Engine

using Engine::Contact;
using Engine::PhysicsBody;
using Engine::Pose;
