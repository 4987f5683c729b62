#pragma once

#include "engine/core/event.h"
#include "engine/scene/component.h"
#include "foundation/scheduling/scheduler.h"
#include "foundation/scheduling/tick_timer.h"

class AsyncLoader;
namespace Console {
class Console;
}

/// What the Director's scene object passes the engine's calls on to.
class IDirectorHelperOwner {
public:
    virtual void Update() = 0;
    virtual void FixedUpdate() = 0;
    virtual void OnDestroy() = 0;
    virtual void OnApplicationFocus(bool focusStatus) = 0;

protected:
    ~IDirectorHelperOwner() = default;
};

class DirectorHelperBehaviour;

/// Drives all timed work of the game. It lives as long as the running game and is made at first use.
class Director final : public Object, IDirectorHelperOwner {
public:
    static Director& Instance();

    Scheduler& GlobalScheduler() { return *_globalScheduler; }    // for the whole run
    Scheduler& StateScheduler() { return *_stateScheduler; }      // emptied when the core loop switches state
    TickTimer& SimpleTimer() { return _simpleTimer; }
    ::AsyncLoader& AsyncLoader();
    ::Console::Console& Console();

    /// Runs on the Director's scene object; starts nothing once that is gone.
    RoutineHandle StartRoutine(Routine routine);
    void StopRoutine(RoutineHandle routine) { routine.Stop(); }

    /// A new console, without the commands of the old one. With `isDebug` it can be opened on screen.
    void SetupConsole(bool isDebug);

    Event<bool> OnApplicationFocusChanged;

    Director();
    ~Director() override;

private:
    void Update() override;
    void FixedUpdate() override;
    void OnDestroy() override;
    void OnApplicationFocus(bool focusStatus) override { OnApplicationFocusChanged.Raise(focusStatus); }

    Ref<Scheduler> _globalScheduler = Make<Scheduler>();
    Ref<Scheduler> _stateScheduler = Make<Scheduler>();
    TickTimer _simpleTimer;
    Ref<::AsyncLoader> _asyncLoader;
    Ref<::Console::Console> _console;
    Handle<DirectorHelperBehaviour> _helper;
};

/// Sits on the Director's scene object.
class DirectorHelperBehaviour : public Component {
public:
    static constexpr int FrameOrder = -200;    // before everything else in a frame

    IDirectorHelperOwner* Owner = nullptr;    // cleared by the owner's end

    void Update() override {
        if (Owner) Owner->Update();
    }
    void FixedUpdate() override {
        if (Owner) Owner->FixedUpdate();
    }
    void OnDestroy() override {
        if (Owner) Owner->OnDestroy();
    }
    void OnApplicationFocus(bool focusStatus) override {
        if (Owner) Owner->OnApplicationFocus(focusStatus);
    }
    void OnApplicationPause(bool isPaused) override;
    void OnApplicationQuit() override;
};
