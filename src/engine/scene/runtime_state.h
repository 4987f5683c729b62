#pragma once

#include <deque>
#include <unordered_map>
#include <vector>

#include "engine/scene/frame_lists.h"
#include "engine/scene/runtime.h"
#include "engine/scene/scene.h"

namespace Engine {

class SceneBuilder;

struct Clocks {
    double Now = 0, RealNow = 0;
    float FrameSeconds = 0, RealFrameSeconds = 0;
    float Scale = 1;
    float PhysicsStep = 0.02f;
    double PhysicsLead = 0;    // seconds by which the physics are ahead of Now
    bool IsInPhysicsStep = false;
    int FrameCount = 0;
};

/// A routine on its way.
struct RoutineRun : Object {
    RoutineRun(Component& host, Routine routine);

    void Step();    // up to the next wait
    void Stop();
    bool IsOver() const { return !Whole._frame; }

    Handle<Component> Host;
    Routine Whole;
    std::coroutine_handle<> Next;    // the innermost one that waits
    RoutineWait Wait;
    double DueTime = 0;
    int WaitingSince = 0;    // frame, or end of frame, in which the wait began
    bool IsStepping = false;
    bool IsStopped = false;

private:
    void End();
};

class Routines {
public:
    RoutineHandle Start(Component& host, Routine routine);
    void StopAllOf(const Component& host);
    void StopAll();
    void RunDue();
    void RunEndOfFrame();
    int EndsOfFrame() const { return _endsOfFrame; }

private:
    template <class IsDue>
    void Run(IsDue isDue);

    std::vector<Ref<RoutineRun>> _runs;
    int _endsOfFrame = 0;
};

/// Loads and unloads; what the functions in Scenes work on.
struct SceneKeeper {
    SceneKeeper();

    void AdvanceLoads();    // once a frame
    void Begin(Ref<SceneLoad> load);
    void Unload(Scene& scene);
    void UnloadAll();    // the end of the game

    std::vector<Ref<Scene>> Loaded;    // the persistent one first
    Ref<Scene> Active;
    Ref<Scene> BeingBuilt;    // new objects without a parent go here
    std::deque<Ref<SceneLoad>> Loads;
    Event<const Ref<Scene>&, LoadMode> OnLoaded;
    Event<const Ref<Scene>&> OnUnloaded;

private:
    void Finish(SceneLoad& load);
    void Fill(Scene& scene, const SceneBuilder& builder);
};

struct Runtime::State {
    Clocks Clock;
    FrameLists Lists;
    Routines Running;
    SceneKeeper Scenes;
    Event<> Stages[static_cast<int>(FrameStage::FrameEnd) + 1];
    std::unordered_map<std::type_index, Ref<Object>> Parts;
    std::vector<Ref<Object>> Parted;            // destroyed, but perhaps still inside one of their own calls
    std::vector<Ref<SceneObject>> ToDestroy;    // at the end of the frame
    int LastNumber = 0;
    int TargetFrameRate = 60;
    bool IsQuitting = false;
    std::string WhyGivenUp;
    bool IsPaused = false;

    static State& Current();
    void DestroyMarked();
};

}    // namespace Engine
