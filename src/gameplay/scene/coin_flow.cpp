/*
 * Runs a burst of particle systems and reports how far it has come. Play restarts the systems,
 * then sets going a routine that ends the flow after a fixed time and a check in each frame that
 * raises the progress and threshold events from counts which Play resets. A second component waits
 * until its systems have died out and switches its object off.
 */
#include "gameplay/scene/coin_flow.h"

#include <algorithm>

#include "engine/scene/scene_object.h"
#include "foundation/scheduling/director.h"

namespace Utilities {
namespace {

float LongestDuration(const std::vector<Handle<Particles>>& systems) {
    float longest = 0;
    for (const Handle<Particles>& system : systems) longest = std::max(longest, system->Duration);
    return longest;
}

}    // namespace

// ---- CoinFlow

void CoinFlow::SetMaterial(const Ref<Material>& material) {
    for (const Handle<Particles>& system : Systems) system->Materials = {material};
}

void CoinFlow::SetTextureSheetSetup(bool shouldUseTextureSheet, int textureSheetCycles) {
    for (const Handle<Particles>& system : Systems) {
        system->UsesFrames = shouldUseTextureSheet;
        // A count of 0 or less leaves FrameCycles as it was.
        if (shouldUseTextureSheet && textureSheetCycles > 0) system->FrameCycles = textureSheetCycles;
    }
}

void CoinFlow::Play() {
    _totalParticles = 0;
    for (const Handle<Particles>& system : Systems) {
        system->Stop();
        system->Clear();
        system->Play();
        _totalParticles += system->MaxParticles;
    }
    // Left running, the old routine would stop the tracking and raise OnFlowEnded in the middle of
    // the new flow.
    _ending.Stop();    // of the flow that this one replaces
    _ending = StartRoutine(EndAfter(LongestDuration(Systems) + 0.5f));
    _maxLiveParticles = 0;
    Director::Instance().StateScheduler().ScheduleUpdate(Bind<&CoinFlow::TrackParticlesProgress>(this), 0);
}

Routine CoinFlow::EndAfter(float seconds) {
    co_await Seconds(seconds);
    StopTracking();
    OnFlowEnded.Raise();
}

void CoinFlow::OnDeactivated() { StopTracking(); }

void CoinFlow::StopTracking() {
    Director::Instance().StateScheduler().Unschedule(Bind<&CoinFlow::TrackParticlesProgress>(this));
}

void CoinFlow::TrackParticlesProgress() {
    int live = 0;
    for (const Handle<Particles>& system : Systems) live += system->Count();
    if (HaveAllPassedThreshold()) OnFlowReachThreshold.Raise();

    float progress = 0;
    // Progress stays 0 until as many particles as the systems may hold have been alive at once;
    // otherwise those not yet emitted would count as arrived. From the next frame on it is the
    // share that is gone: of 20 with 5 alive, 1 - 5 / 20 = 0.75.
    if (_maxLiveParticles < _totalParticles)
        _maxLiveParticles = std::max(_maxLiveParticles, live);
    else if (_totalParticles > 0)
        progress = 1 - static_cast<float>(live) / static_cast<float>(_totalParticles);
    OnFlowCompletionProgressUpdated.Raise(progress);
}

bool CoinFlow::HaveAllPassedThreshold() const {
    return std::all_of(Systems.begin(), Systems.end(), [](const Handle<Particles>& system) {
        const auto& particles = system->All();
        // A system that is not full fails, so the answer is no both before its last particle has
        // started and after its first has gone.
        return static_cast<int>(particles.size()) >= system->MaxParticles &&
               std::all_of(particles.begin(), particles.end(), [](const Engine::Particle& particle) {
                   return particle.StartLifetime > 0 && particle.Age() >= PARTICLE_LIFETIME_THRESHOLD;
               });
    });
}

// ---- ParticleSystemDisabler

void ParticleSystemDisabler::OnActivated() {
    if (!ParticleSystems.empty()) StartRoutine(DisableWhenOver());
}

Routine ParticleSystemDisabler::DisableWhenOver() {
    // Particles can outlive the time in which they are emitted, hence the further checks each
    // quarter of a second.
    co_await Seconds(LongestDuration(ParticleSystems));
    while (std::any_of(ParticleSystems.begin(), ParticleSystems.end(), [](const auto& s) { return s->IsAlive(); }))
        co_await Seconds(0.25f);
    Host().SetActive(false);
}

}    // namespace Utilities
