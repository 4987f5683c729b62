#pragma once

#include <vector>

#include "engine/core/event.h"
#include "engine/render/particles.h"
#include "engine/scene/scene_object.h"

namespace Utilities {

/// Rewards that fly from one place to another: all of them start at once, and the counter that they fly
/// to goes up as they arrive.
class CoinFlow : public Component {
public:
    static constexpr float PARTICLE_LIFETIME_THRESHOLD = 0.4f;

    std::vector<Handle<Particles>> Systems;
    Handle<SceneObject> PathEnd;

    Event<> OnFlowEnded;
    Event<> OnFlowReachThreshold;                    // each frame in which all are well on their way
    Event<float> OnFlowCompletionProgressUpdated;    // share of those that have arrived

    void SetStartPosition(Vector3 position) { Host().SetPosition(position); }
    void SetEndPosition(Vector3 position) { PathEnd->SetPosition(position); }
    void SetMaterial(const Ref<Material>& material);
    void SetTextureSheetSetup(bool shouldUseTextureSheet, int textureSheetCycles);

    void Play();

    void OnDeactivated() override;

private:
    Routine EndAfter(float seconds);
    void TrackParticlesProgress();
    void StopTracking();
    bool HaveAllPassedThreshold() const;

    RoutineHandle _ending;
    int _totalParticles = 0;
    int _maxLiveParticles = 0;
};

/// Switches its object off when its sparks are out.
class ParticleSystemDisabler : public Component {
public:
    std::vector<Handle<Particles>> ParticleSystems;

    void OnActivated() override;

private:
    Routine DisableWhenOver();
};

}    // namespace Utilities
