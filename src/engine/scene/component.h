#pragma once

#include <concepts>
#include <cstdint>

#include "engine/core/object.h"
#include "engine/scene/routine.h"

namespace Engine {

class SceneObject;

/// Which frame hooks a component type has of its own, so that the frame loop calls no empty ones.
struct FrameHooks {
    bool HasFirstFrame = false;
    bool HasUpdate = false;
    bool HasFixedUpdate = false;
    bool HasAfterUpdate = false;
    int Order = 0;    // lower ones run first; equal ones in the order they became active
};

/// One ability of a scene object. Made with SceneObject::Add<T>(); keep it by Handle, or two
/// components that hold each other never go. It is live while it is enabled and its object and all
/// parents are active.
///
/// A type that must run before or after the others in a frame says `static constexpr int FrameOrder`.
class Component : public Object {
public:
    Component() = default;
    Component(const Component&) = delete;
    /// Takes over what a derived class declares; the place in the scene stays.
    Component& operator=(const Component&) { return *this; }

    /// Once, inside the call that first makes its object active, whether or not it is enabled.
    virtual void OnCreated() {}
    /// Each time it becomes live or stops being so, inside the call that changes it.
    virtual void OnActivated() {}
    virtual void OnDeactivated() {}
    /// Once, before its first FixedUpdate or Update.
    virtual void OnFirstFrame() {}
    /// Each frame; for the first time in the frame after the one that made it live.
    virtual void Update() {}
    /// Each physics step, before the bodies move.
    virtual void FixedUpdate() {}
    /// Each frame after all Updates, routines and tweens.
    virtual void AfterUpdate() {}
    /// Once, if it was ever created; OnDeactivated has run before.
    virtual void OnDestroy() {}
    /// This object or one above it got another parent.
    virtual void OnParentChanged() {}
    virtual void OnApplicationPause(bool) {}    // true: the game goes to the background
    virtual void OnApplicationFocus(bool) {}
    virtual void OnApplicationQuit() {}

    /// The scene object it sits on; throws once it is destroyed.
    SceneObject& Host() const;
    bool HasHost() const { return _host != nullptr; }

    bool IsEnabled() const { return _isEnabled; }    // its own switch
    void SetEnabled(bool isEnabled);
    bool IsLive() const { return _isLive; }

    /// Runs the routine up to its first wait and goes on with it frame by frame. It ends with this
    /// component's live time. A component that is not live starts none.
    RoutineHandle StartRoutine(Routine routine);
    void StopAllRoutines();

    void DestroyNow();    // handles read as none when this returns

private:
    friend class SceneObject;
    friend class FrameLists;
    friend struct RoutineRun;

    void BecomeCreated();
    void BecomeLive();
    void StopBeingLive();
    void TellDestroyed();
    void Retire();

    SceneObject* _host = nullptr;
    FrameHooks _hooks;
    std::int32_t _places[4] = {-1, -1, -1, -1};    // in the frame loop's lists
    int _routines = 0;                             // how many run on it
    bool _isEnabled = true;
    bool _isCreated = false;
    bool _isLive = false;
    bool _hasStarted = false;
    bool _isOver = false;    // OnDestroy has been called
};

namespace Detail {
template <class T>
concept InheritsOnFirstFrame = requires {
    { &T::OnFirstFrame } -> std::same_as<void (Component::*)()>;
};
template <class T>
concept InheritsUpdate = requires {
    { &T::Update } -> std::same_as<void (Component::*)()>;
};
template <class T>
concept InheritsFixedUpdate = requires {
    { &T::FixedUpdate } -> std::same_as<void (Component::*)()>;
};
template <class T>
concept InheritsAfterUpdate = requires {
    { &T::AfterUpdate } -> std::same_as<void (Component::*)()>;
};
}    // namespace Detail

/// Also right for hooks that a type declares as private: they cannot be named here, so they count as its own.
template <class T>
constexpr FrameHooks FrameHooksOf() {
    FrameHooks hooks{!Detail::InheritsOnFirstFrame<T>, !Detail::InheritsUpdate<T>, !Detail::InheritsFixedUpdate<T>,
                     !Detail::InheritsAfterUpdate<T>};
    if constexpr (requires { T::FrameOrder; }) hooks.Order = T::FrameOrder;
    return hooks;
}

}    // namespace Engine

using Engine::Component;
using Engine::SceneObject;
