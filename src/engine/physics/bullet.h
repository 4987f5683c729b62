#pragma once

// The library's side of worlds and bodies. Only this folder's .cpp files include it.

#include <btBulletDynamicsCommon.h>

#include <memory>
#include <vector>

#include "engine/math/quaternion.h"
#include "engine/physics/physics_body.h"
#include "engine/physics/physics_world.h"

namespace Engine {

inline btVector3 ToBullet(Vector3 v) { return {v.X, v.Y, v.Z}; }
inline btQuaternion ToBullet(const Quaternion& q) { return {q.X, q.Y, q.Z, q.W}; }
inline Vector3 FromBullet(const btVector3& v) { return {v.x(), v.y(), v.z()}; }
inline Quaternion FromBullet(const btQuaternion& q) { return {q.x(), q.y(), q.z(), q.w()}; }

/// The shapes of a body in the frame of its centre of mass.
class ShapeSet {
public:
    ShapeSet(const std::vector<BodyPart>& parts, Vector3 centerOfMass);

    btCollisionShape* Whole() const { return _whole; }

private:
    std::vector<std::unique_ptr<btCollisionShape>> _pieces;
    std::unique_ptr<btCompoundShape> _compound;
    btCollisionShape* _whole = nullptr;
};

struct PhysicsBody::Simulated {
    ShapeSet Shapes;
    btRigidBody Body;

    Simulated(const std::vector<BodyPart>& parts, Vector3 centerOfMass, btScalar mass)
        : Shapes(parts, centerOfMass), Body(mass, nullptr, Shapes.Whole()) {}
};

struct PhysicsWorld::Simulation {
    Simulation();

    /// The library clears its room for contacts when a simulation starts; by itself it takes megabytes.
    static btDefaultCollisionConstructionInfo RoomForContacts() {
        btDefaultCollisionConstructionInfo room;
        room.m_defaultMaxPersistentManifoldPoolSize = room.m_defaultMaxCollisionAlgorithmPoolSize = 256;
        return room;
    }

    btDefaultCollisionConfiguration Config{RoomForContacts()};
    btCollisionDispatcher Dispatcher{&Config};
    btSimpleBroadphase Broadphase{256};
    btSequentialImpulseConstraintSolver Solver;
    btDiscreteDynamicsWorld World{&Dispatcher, &Broadphase, &Solver, &Config};
};

}    // namespace Engine
