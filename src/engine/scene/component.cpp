#include "engine/scene/component.h"

#include "engine/scene/guard.h"
#include "engine/scene/runtime_state.h"

namespace Engine {

SceneObject& Component::Host() const {
    if (!_host) ThrowAbsent("the object of a component");
    return *_host;
}

void Component::SetEnabled(bool isEnabled) {
    if (_isEnabled == isEnabled) return;
    _isEnabled = isEnabled;
    if (!_host || !_host->IsActive()) return;    // it follows when the object wakes up

    if (isEnabled)
        BecomeLive();
    else
        StopBeingLive();
}

void Component::BecomeCreated() {
    if (_isCreated) return;
    _isCreated = true;
    Guard(*this, "OnCreated", [this] { OnCreated(); });
}

void Component::BecomeLive() {
    if (_isLive || !_isEnabled || !_host || !_host->IsActive()) return;
    _isLive = true;
    Runtime::State::Current().Lists.Add(*this);
    Guard(*this, "OnActivated", [this] { OnActivated(); });
}

void Component::StopBeingLive() {
    if (!_isLive) return;
    _isLive = false;
    Runtime::State::Current().Lists.Remove(*this);
    StopAllRoutines();
    Guard(*this, "OnDeactivated", [this] { OnDeactivated(); });
}

void Component::TellDestroyed() {
    if (!_isCreated || _isOver) return;
    _isOver = true;
    Guard(*this, "OnDestroy", [this] { OnDestroy(); });
}

void Component::Retire() {
    _host = nullptr;
    RetireHandles();
    Runtime::State::Current().Parted.push_back(this);
}

RoutineHandle Component::StartRoutine(Routine routine) {
    if (!_isLive) {
        LogWarning("scene", TypeName(typeid(*this)), " is not live, so its routine does not start");
        return {};
    }
    return Runtime::State::Current().Running.Start(*this, std::move(routine));
}

void Component::StopAllRoutines() {
    if (_routines > 0) Runtime::State::Current().Running.StopAllOf(*this);
}

void Component::DestroyNow() {
    if (!_host) return;
    const Ref<Component> self = this;
    StopBeingLive();
    TellDestroyed();
    if (!_host) return;    // its object went in one of these hooks

    std::erase(_host->_components, self);
    Retire();
}

}    // namespace Engine
