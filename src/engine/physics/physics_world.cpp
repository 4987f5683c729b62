#include "engine/physics/physics_world.h"

#include <algorithm>
#include <cmath>

#include "engine/physics/bullet.h"
#include "engine/physics/layers.h"
#include "engine/physics/physics_material.h"

namespace Engine {
namespace {

/// The solver's share of a step. How pins fall depends on it; a power of two divides without a rest.
constexpr int SubSteps = 4;

/// Slower contacts keep the library's own treatment.
constexpr float BounceSpeed = 0.5f;

/// Of the rolling friction; it slows what turns on the spot, which else would go on for seconds.
constexpr float SpinningShare = 0.3f;

/// A body falls asleep after standing still for this long, in seconds.
constexpr float SleepDelay = 0.5f;

PhysicsBody* BodyOf(const void* object) {
    return static_cast<PhysicsBody*>(static_cast<const btCollisionObject*>(object)->getUserPointer());
}

const BodyPart* FindPart(const PhysicsBody& body, int part) {
    const auto& parts = body.Parts();
    const std::size_t index = part < 0 ? 0 : static_cast<std::size_t>(part);
    return index < parts.size() ? &parts[index] : nullptr;
}

const PhysicsMaterial& Surface(const PhysicsBody& body, int part) {
    static const Ref<PhysicsMaterial> plain = Make<PhysicsMaterial>(0.6f, 0.0f);
    const BodyPart* found = FindPart(body, part);
    return found && found->Material ? *found->Material : *plain;
}

/// 0 for what has edges.
float RadiusOf(const PhysicsBody& body, int part) {
    const BodyPart* found = FindPart(body, part);
    if (!found) return 0;
    if (const auto* ball = std::get_if<BallShape>(&found->Shape)) return ball->Radius;
    const auto* turned = std::get_if<TurnedShape>(&found->Shape);
    return turned ? std::ranges::max(turned->Rings, {}, &TurnedShape::Ring::Radius).Radius : 0;
}

}    // namespace

struct PhysicsWorld::Touch {
    PhysicsBody* A;
    PhysicsBody* B;
    int LastStep;
    bool IsToldToA, IsToldToB;
    Vector3 Point, Normal, RelativeVelocity;    // as A sees them

    bool IsBetween(const PhysicsBody& a, const PhysicsBody& b) const {
        return (A == &a && B == &b) || (A == &b && B == &a);
    }
};

/// The library's callbacks are global. They run for each contact point before each sub-step.
struct PhysicsWorld::Watcher {
    /// What a round body has met, so many seconds after the start of the sub-step; before it, if negative.
    struct Hit {
        btRigidBody* Body;
        btVector3 SpeedBefore;
        float Moment;
    };

    static inline PhysicsWorld* World = nullptr;
    static inline float SubStep = 0;
    static inline std::vector<Hit> Hits;

    static void Install() {
        gDeactivationTime = SleepDelay;
        gContactProcessedCallback = &OnContact;
    }

    static bool OnContact(btManifoldPoint& point, void* first, void* second) {
        if (!World) return true;

        PhysicsBody& a = *BodyOf(first);
        PhysicsBody& b = *BodyOf(second);
        const PhysicsMaterial& surfaceA = Surface(a, point.m_index0);
        const PhysicsMaterial& surfaceB = Surface(b, point.m_index1);
        point.m_combinedFriction = surfaceA.Friction * surfaceB.Friction;
        point.m_combinedRestitution = surfaceA.Bounciness * surfaceB.Bounciness;
        point.m_combinedRollingFriction =
            surfaceA.RollingFriction * surfaceB.Friction + surfaceB.RollingFriction * surfaceA.Friction;
        point.m_combinedSpinningFriction = SpinningShare * point.m_combinedRollingFriction;

        btRigidBody& bodyA = a._simulated->Body;
        btRigidBody& bodyB = b._simulated->Body;
        const btVector3 speedA =
            bodyA.getVelocityInLocalPoint(point.m_positionWorldOnA - bodyA.getCenterOfMassPosition());
        const btVector3 speedB =
            bodyB.getVelocityInLocalPoint(point.m_positionWorldOnB - bodyB.getCenterOfMassPosition());
        const float approach = -(speedA - speedB).dot(point.m_normalWorldOnB);
        const float gap = point.getDistance();
        const bool isHit = gap <= 0 || approach * SubStep > gap;

        if (approach > BounceSpeed && isHit) {
            MeetInTime(point, bodyA, RadiusOf(a, point.m_index0), bodyB, RadiusOf(b, point.m_index1));
            if (gap > 0) point.setDistance(0);    // it would eat most of the bounce
        } else if (approach > BounceSpeed) {
            point.m_combinedRestitution = 0;    // contacts begin a little early
        }

        if (a.ContactBegan.HasHandlers() || b.ContactBegan.HasHandlers()) NoteTouch(a, b, point, isHit);
        return true;
    }

    /// In a sub-step a ball rolls on by three centimetres and a pin flies by six. Parted as they lie when that is
    /// noticed, round bodies would fly off in wrong directions, and strikes would come and go with the ball's speed.
    static void MeetInTime(btManifoldPoint& point, btRigidBody& a, float radiusA, btRigidBody& b, float radiusB) {
        if (radiusA == 0 || radiusB == 0) return;

        // Two middles on straight ways: |apart + speed * moment| = reach.
        const float reach = radiusA + radiusB;
        const btVector3 noticed = point.m_normalWorldOnB;
        const btVector3 apart = noticed * (reach + point.getDistance());
        const btVector3 speed = a.getLinearVelocity() - b.getLinearVelocity();
        const float nearing = -speed.dot(apart);
        const float root = nearing * nearing - speed.length2() * (apart.length2() - reach * reach);
        if (nearing <= 0 || root < 0) return;
        const float moment = (nearing - std::sqrt(root)) / speed.length2();

        const btVector3 normal = (apart + speed * moment) / reach;
        point.m_positionWorldOnA += (noticed - normal) * radiusA;
        point.m_positionWorldOnB -= (noticed - normal) * radiusB;
        point.m_normalWorldOnB = normal;
        NoteHit(a, moment);
        NoteHit(b, moment);
    }

    static void NoteHit(btRigidBody& body, float moment) {
        const auto known = std::ranges::find(Hits, &body, &Hit::Body);
        if (known == Hits.end())
            Hits.push_back({&body, body.getLinearVelocity(), moment});
        else
            known->Moment = moment;
    }

    /// The library has moved the bodies as if they had met at the start of the sub-step.
    static void AfterSubStep(btDynamicsWorld*, btScalar) {
        for (const Hit& hit : Hits) hit.Body->translate((hit.SpeedBefore - hit.Body->getLinearVelocity()) * hit.Moment);
        Hits.clear();
    }

    static void NoteTouch(PhysicsBody& a, PhysicsBody& b, const btManifoldPoint& point, bool isHit) {
        for (Touch& touch : World->_touches) {
            if (!touch.IsBetween(a, b)) continue;
            touch.LastStep = World->_stepNumber;
            return;
        }
        if (!isHit) return;

        const btVector3 speed = a._simulated->Body.getLinearVelocity() - b._simulated->Body.getLinearVelocity();
        World->_touches.push_back({&a, &b, World->_stepNumber, false, false, FromBullet(point.getPositionWorldOnB()),
                                   FromBullet(point.m_normalWorldOnB), FromBullet(speed)});
    }
};

PhysicsWorld::Simulation::Simulation() {
    World.getDispatchInfo().m_deterministicOverlappingPairs = true;
    World.getSolverInfo().m_splitImpulsePenetrationThreshold = 0;    // parting bodies gain no speed
    World.setInternalTickCallback(&Watcher::AfterSubStep);
}

PhysicsWorld::PhysicsWorld() { Watcher::Install(); }

PhysicsWorld::~PhysicsWorld() {
    for (PhysicsBody* body : _bodies) body->_world = nullptr;
    _simulation.reset();
    for (PhysicsBody* body : _bodies) body->_simulated.reset();
}

void PhysicsWorld::Add(PhysicsBody& body, long long order) {
    if (body._world) body._world->Remove(body);
    body._world = this;
    body._order = order;
    body.Renew();
    const auto place =
        std::upper_bound(_bodies.begin(), _bodies.end(), order,
                         [](long long value, const PhysicsBody* other) { return value < other->_order; });
    _bodies.insert(place, &body);
}

void PhysicsWorld::TakeOut(PhysicsBody& body) {
    if (body._simulated && body._simulated->Body.isInWorld())
        _simulation->World.removeRigidBody(&body._simulated->Body);
}

void PhysicsWorld::Remove(PhysicsBody& body) {
    if (body._world != this) return;
    TakeOut(body);
    body._simulated.reset();
    std::erase(_bodies, &body);
    std::erase_if(_touches, [&body](const Touch& touch) { return touch.A == &body || touch.B == &body; });
    body._world = nullptr;
    _isOutOfDate = true;
}

/// A world that has been changed remembers the change in the order of its lists and pools. Starting it
/// afresh costs a fifth of a millisecond and makes every rack repeat exactly.
void PhysicsWorld::Rebuild() {
    for (PhysicsBody* body : _bodies) TakeOut(*body);
    _simulation = std::make_unique<Simulation>();

    for (PhysicsBody* body : _bodies) {
        if (body->_isOutOfDate) body->Build();
        if (!body->_hasFallenOut)
            _simulation->World.addRigidBody(&body->_simulated->Body, static_cast<int>(Layers::Mask(body->_layer)),
                                            static_cast<int>(Layers::MeetingMask(body->_layer)));
    }
    _isOutOfDate = false;
}

void PhysicsWorld::Advance(float seconds) {
    if (!(seconds > 0)) return;
    if (_isOutOfDate) Rebuild();

    ++_stepNumber;
    for (PhysicsBody* body : _bodies)
        if (!body->_hasFallenOut) body->BeforeStep(seconds, _gravity);

    Watcher::World = this;
    Watcher::SubStep = seconds / SubSteps;
    _simulation->World.stepSimulation(seconds, SubSteps, seconds / SubSteps);
    Watcher::World = nullptr;

    for (PhysicsBody* body : _bodies) {
        if (body->_hasFallenOut) continue;
        body->AfterStep();
        if (body->_hasFallenOut) TakeOut(*body);
    }
    std::erase_if(_touches, [this](const Touch& touch) { return touch.LastStep < _stepNumber; });
}

void PhysicsWorld::TellContacts() {
    // A listener may take bodies away, and their touches with them.
    const auto take = [this](bool Touch::*isTold) -> std::optional<Touch> {
        const auto next = std::find_if(_touches.begin(), _touches.end(), [&](const Touch& t) { return !(t.*isTold); });
        if (next == _touches.end()) return std::nullopt;
        (*next).*isTold = true;
        return *next;
    };
    while (const auto touch = take(&Touch::IsToldToA))
        touch->A->ContactBegan.Raise({touch->B, touch->Point, touch->Normal, touch->RelativeVelocity});
    while (const auto touch = take(&Touch::IsToldToB))
        touch->B->ContactBegan.Raise({touch->A, touch->Point, -touch->Normal, -touch->RelativeVelocity});
}

void PhysicsWorld::CatchUp() {
    if (_isOutOfDate) Rebuild();
    for (PhysicsBody* body : _bodies)
        if (body->_isMoved && !body->_hasFallenOut) body->Write(body->_pose);
    _simulation->World.updateAabbs();
}

std::vector<PhysicsBody*> PhysicsWorld::FindTouched(const BodyPart& part, const Pose& place, unsigned layers) {
    CatchUp();
    struct Touched : btCollisionWorld::ContactResultCallback {
        std::vector<PhysicsBody*> Bodies;

        btScalar addSingleResult(btManifoldPoint& point, const btCollisionObjectWrapper* first, int, int,
                                 const btCollisionObjectWrapper* second, int, int) override {
            PhysicsBody* body = BodyOf(first->getCollisionObject());
            if (!body) body = BodyOf(second->getCollisionObject());    // the first was the probe
            if (point.getDistance() <= 0 && std::ranges::find(Bodies, body) == Bodies.end()) Bodies.push_back(body);
            return 0;
        }
        bool needsCollision(btBroadphaseProxy* proxy) const override {
            return (proxy->m_collisionFilterGroup & m_collisionFilterMask) != 0;
        }
    } touched;
    touched.m_collisionFilterMask = static_cast<int>(layers);

    const ShapeSet shape({part}, part.Center);
    btCollisionObject probe;
    probe.setCollisionShape(shape.Whole());
    const Vector3 middle = place.Position + place.Rotation * part.Center;
    probe.setWorldTransform(btTransform(ToBullet(place.Rotation), ToBullet(middle)));
    _simulation->World.contactTest(&probe, touched);
    return touched.Bodies;
}

std::optional<RayHit> PhysicsWorld::CastRay(Vector3 origin, Vector3 direction, float distance, unsigned layers) {
    CatchUp();
    struct Closest : btCollisionWorld::ClosestRayResultCallback {
        unsigned Layers;

        Closest(btVector3 from, btVector3 to, unsigned layers) : ClosestRayResultCallback(from, to), Layers(layers) {}
        bool needsCollision(btBroadphaseProxy* proxy) const override {    // whatever the layer meets
            return (static_cast<unsigned>(proxy->m_collisionFilterGroup) & Layers) != 0;
        }
    };
    const btVector3 from = ToBullet(origin), to = ToBullet(origin + direction.Normalized() * distance);
    Closest closest(from, to, layers);
    _simulation->World.rayTest(from, to, closest);
    if (!closest.hasHit()) return std::nullopt;
    return RayHit{BodyOf(closest.m_collisionObject), FromBullet(closest.m_hitPointWorld),
                  FromBullet(closest.m_hitNormalWorld), closest.m_closestHitFraction * distance};
}

}    // namespace Engine
