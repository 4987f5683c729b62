#include "gameplay/physics/collision_handler.h"

#include <algorithm>

#include "engine/core/log.h"
#include "engine/physics/physics_space.h"
#include "engine/scene/scene_object.h"

std::vector<Handle<SceneObject>> CollisionHandler::FindInside() const {
    std::vector<Handle<SceneObject>> inside;
    if (!GOCollider || !GOCollider->IsLive()) return inside;
    for (Body* body : PhysicsSpace::Main().FindTouched(*GOCollider))
        if (&body->Host() != Host().Parent()) inside.emplace_back(&body->Host());
    return inside;
}

void CollisionHandler::FixedUpdate() {
    const auto before = std::exchange(_inside, FindInside());
    const auto now = _inside;    // a listener may take things away
    const auto isIn = [](const auto& objects, const Handle<SceneObject>& object) {
        return std::ranges::find(objects, object) != objects.end();
    };
    for (const auto& object : now)
        if (object && !isIn(before, object)) Tell(OnCollisionEnterEvent, "Collision between ", *object);
    for (const auto& object : before)
        if (object && !isIn(now, object)) Tell(OnCollisionExitEvent, "Collision ended between ", *object);
}

void CollisionHandler::Tell(Event<SceneObject&, SceneObject&>& event, const char* words, SceneObject& other) {
    if (DebugMode) LogInfo("physics", words, Host().Name(), " and ", other.Name());
    event.Raise(Host(), other);
}
