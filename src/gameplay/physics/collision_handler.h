#pragma once

#include <vector>

#include "engine/core/event.h"
#include "engine/physics/body.h"

/// Tells what comes into its collider, a trigger, and what leaves it. The object above it does not count.
class CollisionHandler : public Component {
public:
    // Set by the scene.
    Handle<Collider> GOCollider;
    bool DebugMode = false;    // writes each contact to the log

    // This object, and the other one.
    Event<SceneObject&, SceneObject&> OnCollisionEnterEvent;
    Event<SceneObject&, SceneObject&> OnCollisionExitEvent;

    void ActivateCollider() { GOCollider->SetEnabled(true); }
    void DeactivateCollider() { GOCollider->SetEnabled(false); }

    void FixedUpdate() override;

private:
    std::vector<Handle<SceneObject>> FindInside() const;
    void Tell(Event<SceneObject&, SceneObject&>& event, const char* words, SceneObject& other);

    std::vector<Handle<SceneObject>> _inside;
};
