#include "engine/scene/runtime.h"

#include <stdexcept>

#include "engine/core/main_thread.h"
#include "engine/scene/guard.h"
#include "engine/scene/runtime_state.h"

namespace Engine {
namespace {

Runtime* g_current = nullptr;

template <class Tell>
void TellAll(const std::vector<Ref<Scene>>& scenes, const char* hook, Tell tell) {
    std::vector<Ref<Component>> live;
    for (const Ref<Scene>& scene : scenes)
        for (const Ref<SceneObject>& root : scene->Roots())
            for (const Ref<Component>& component : root->FindAllBelow<Component>())
                if (component->IsLive()) live.push_back(component);
    for (const Ref<Component>& component : live) Guard(*component, hook, [&] { tell(*component); });
}

}    // namespace

Runtime::Runtime() {
    if (g_current) throw std::logic_error("there is a running game already");
    MainThread::Adopt();
    g_current = this;
    _state = std::make_unique<State>();
}

Runtime::~Runtime() {
    _state->Scenes.UnloadAll();
    _state->Running.StopAll();
    _state->DestroyMarked();
    while (!_state->Parts.empty()) std::exchange(_state->Parts, {}).clear();    // one may still ask for another
    // Tasks that still waited for something of this game end now.
    while (MainThread::RunPosted()) _state->DestroyMarked();
    _state->DestroyMarked();
    g_current = nullptr;
}

Runtime& Runtime::Current() {
    if (!g_current) throw std::logic_error("there is no running game");
    return *g_current;
}
bool Runtime::IsRunning() { return g_current != nullptr; }

Runtime::State& Runtime::State::Current() { return *Runtime::Current()._state; }

void Runtime::RunFrame(float seconds) {
    State& state = *_state;
    Clocks& clock = state.Clock;
    ++clock.FrameCount;
    clock.RealFrameSeconds = seconds;
    clock.RealNow += seconds;
    clock.FrameSeconds = seconds * clock.Scale;
    clock.Now += clock.FrameSeconds;

    MainThread::RunPosted();
    state.Scenes.AdvanceLoads();
    state.Lists.BeginFrame();
    Raise(FrameStage::Input);

    RunPhysicsSteps();
    state.Lists.RunUpdates();
    state.Running.RunDue();
    Raise(FrameStage::Animation);
    state.Lists.RunAfterUpdates();

    Raise(FrameStage::Layout);
    Raise(FrameStage::Drawing);
    state.Running.RunEndOfFrame();
    Raise(FrameStage::FrameEnd);
    state.DestroyMarked();
}

void Runtime::RunPhysicsSteps() {
    Clocks& clock = _state->Clock;
    clock.PhysicsLead -= clock.FrameSeconds;
    clock.IsInPhysicsStep = true;
    // To be late by a hair is to be in time, or equal frames would now and then have a step too many.
    while (clock.PhysicsLead < -1e-6) {
        clock.PhysicsLead += clock.PhysicsStep;
        _state->Lists.BeginPhysicsStep();
        _state->Lists.RunFixedUpdates();
        Raise(FrameStage::PhysicsStep);
    }
    clock.IsInPhysicsStep = false;
}

void Runtime::RunFor(float seconds, float frameSeconds) {
    for (double passed = 0; passed < seconds - 1e-6; passed += frameSeconds) RunFrame(frameSeconds);
}

void Runtime::Raise(FrameStage stage) {
    try {
        At(stage).Raise();
    } catch (const std::exception& error) {
        LogError("frame", "stage ", static_cast<int>(stage), " was left early: ", error.what());
    }
}

Event<>& Runtime::At(FrameStage stage) { return _state->Stages[static_cast<int>(stage)]; }

Ref<Object>& Runtime::PartOf(std::type_index type) { return _state->Parts[type]; }

void Runtime::State::DestroyMarked() {
    for (std::size_t i = 0; i < ToDestroy.size(); ++i) {    // hooks may mark more
        const Ref<SceneObject> marked = ToDestroy[i];
        marked->DestroyNow();
    }
    ToDestroy.clear();
    while (!Parted.empty()) std::exchange(Parted, {}).clear();
}

void Runtime::SetPaused(bool isPaused) {
    _state->IsPaused = isPaused;
    TellAll(_state->Scenes.Loaded, "OnApplicationPause", [=](Component& c) { c.OnApplicationPause(isPaused); });
}
bool Runtime::IsPaused() const { return _state->IsPaused; }
void Runtime::SetFocused(bool isFocused) {
    TellAll(_state->Scenes.Loaded, "OnApplicationFocus", [=](Component& c) { c.OnApplicationFocus(isFocused); });
}
void Runtime::RequestQuit() {
    if (std::exchange(_state->IsQuitting, true)) return;
    TellAll(_state->Scenes.Loaded, "OnApplicationQuit", [](Component& c) { c.OnApplicationQuit(); });
}
bool Runtime::IsQuitting() const { return _state->IsQuitting; }
void Runtime::GiveUp(std::string reason) {
    if (_state->WhyGivenUp.empty()) _state->WhyGivenUp = std::move(reason);
    RequestQuit();
}
const std::string& Runtime::WhyGivenUp() const { return _state->WhyGivenUp; }

int Runtime::TargetFrameRate() const { return _state->TargetFrameRate; }
void Runtime::SetTargetFrameRate(int framesPerSecond) { _state->TargetFrameRate = framesPerSecond; }

}    // namespace Engine
