#pragma once

#include <memory>
#include <optional>
#include <vector>

#include "engine/physics/physics_body.h"

namespace Engine {

struct RayHit {
    PhysicsBody* Body = nullptr;
    Vector3 Point;
    Vector3 Normal;
    float Distance = 0;
};

/// Bodies that move and meet. Nothing happens between steps. The same bodies in the same places give
/// the same result bit for bit, however often they have been put back.
class PhysicsWorld {
public:
    PhysicsWorld();
    ~PhysicsWorld();
    PhysicsWorld(const PhysicsWorld&) = delete;
    PhysicsWorld& operator=(const PhysicsWorld&) = delete;

    /// Bodies are worked through by rising order, those of one order as they were added.
    void Add(PhysicsBody& body, long long order = 0);
    void Remove(PhysicsBody& body);

    /// Moves everything on by this time. The pin action is tuned for the game's fixed step.
    void Advance(float seconds);
    /// Tells the listeners what has begun to touch since the last time.
    void TellContacts();
    void Step(float seconds) {
        Advance(seconds);
        TellContacts();
    }

    std::optional<RayHit> CastRay(Vector3 origin, Vector3 direction, float distance, unsigned layers);

    /// The bodies of these layers that a solid thing at this place touches.
    std::vector<PhysicsBody*> FindTouched(const BodyPart& part, const Pose& place, unsigned layers);

    Vector3 Gravity() const { return _gravity; }

private:
    friend class PhysicsBody;
    struct Simulation;    // the library's side
    struct Touch;         // two bodies that are in contact
    struct Watcher;       // what the library reports during a step

    void Rebuild();
    void CatchUp();                     // with what has been put somewhere else since the last step
    void TakeOut(PhysicsBody& body);    // of the library's world

    Vector3 _gravity{0, -9.81f, 0};
    std::vector<PhysicsBody*> _bodies;
    std::unique_ptr<Simulation> _simulation;
    std::vector<Touch> _touches;
    int _stepNumber = 0;
    bool _isOutOfDate = true;    // bodies came, went or changed their make
};

}    // namespace Engine

using Engine::PhysicsWorld;
using Engine::RayHit;
