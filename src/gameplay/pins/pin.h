#pragma once

#include <vector>

#include "engine/physics/body.h"
#include "engine/render/drawn.h"
#include "gameplay/replay/replay_object_provider.h"

namespace Game {

/// One pin. It is in play while its object is active.
class Pin : public Component {
public:
    // Set by the scene.
    Handle<Engine::Body> Body;    // another one after each reset
    Handle<Engine::Drawn> Renderer;
    std::vector<Handle<Collider>> Colliders;
    Vector3 StartCenterOfMass{0, 0.24f, 0};
    Vector3 InertiaTensor{0.01393415f, 0.001914853f, 0.01393415f};

    void ResetToPosition(Vector3 localPosition);    // upright, at rest, in play
    void ResetState();
    void CalmDown();    // until the next reset
    void Sleep();       // out of play
    bool IsSleeping() const { return !Host().IsActive(); }

    bool IsUp() const;
    /// A standing pin counts as moving until its body has fallen asleep.
    bool IsMoving() const;

    /// Pushes it for one physics step. The force stands in for an acceleration: mass plays no part in it.
    void TossPin(Vector3 force) { Body->Accelerate(force); }
    void SwitchTrigger(bool isTrigger);
    void SwitchKinematic(bool isKinematic) { Body->SetKinematic(isKinematic); }

    float Mass() const { return Body->Mass(); }
    void SetMass(float kilograms) { Body->SetMass(kilograms); }
    Vector3 CenterOfMass() const { return Body->CenterOfMass(); }
    void SetCenterOfMass(Vector3 center) { Body->SetCenterOfMass(center); }
    Ref<Engine::Drawn> GetRenderer() const { return Renderer.Lock(); }

    Replayer::ReplayObject ToReplayObject(Replayer::ReplayObjectType type);
};

}    // namespace Game
