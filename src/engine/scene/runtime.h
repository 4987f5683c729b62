#pragma once

#include <memory>
#include <typeindex>

#include "engine/core/event.h"

namespace Engine {

/// Where other parts of the engine hook into a frame, in its order:
enum class FrameStage {
    Input,          // pointers and keys; work posted to the main thread has run just before
    PhysicsStep,    // once a step, after all FixedUpdates: the world advances and contacts are told
                    // Updates and routines run here
    Animation,      // tweens, animators, cameras
                    // AfterUpdates run here
    Layout,         // rectangles settle
    Drawing,        // the picture is made
    FrameEnd,       // routines that waited for the end of the frame have run
};

/// The running game: its scenes, objects, clocks and frames. A program or a test makes one first and
/// everything ends with it. One at a time.
class Runtime {
public:
    Runtime();
    ~Runtime();
    Runtime(const Runtime&) = delete;

    static Runtime& Current();    // throws when there is none
    static bool IsRunning();

    /// One frame that took so many real seconds. The physics make up for all of it, so a program's loop
    /// passes on no more than a third of a second after a hitch.
    void RunFrame(float seconds = 1.0f / 60);
    /// Frames of equal length for at least so long.
    void RunFor(float seconds, float frameSeconds = 1.0f / 60);
    /// Frames until the condition holds; false when it did not within the time.
    template <class Condition>
    bool RunUntil(Condition isMet, float atMostSeconds, float frameSeconds = 1.0f / 60) {
        for (float passed = 0; !isMet(); passed += frameSeconds) {
            if (passed >= atMostSeconds) return false;
            RunFrame(frameSeconds);
        }
        return true;
    }

    /// Raised in every frame at its place. Handlers end with their targets.
    Event<>& At(FrameStage stage);

    /// The one T of this runtime, made when first asked for and gone with it: the physics world, the
    /// pointers, the tweens. T is an Object and hooks itself into the stages that it needs.
    template <class T>
    T& Part() {
        Ref<Object>& part = PartOf(typeid(T));
        if (!part) part = Make<T>();
        return static_cast<T&>(*part);
    }

    // Told to all components.
    void SetPaused(bool isPaused);    // the game goes to the background or returns
    bool IsPaused() const;
    void SetFocused(bool isFocused);
    void RequestQuit();
    bool IsQuitting() const;
    /// Quits for a reason that whoever started the game can mend, such as a slip of the pen in its content.
    void GiveUp(std::string reason);
    const std::string& WhyGivenUp() const;    // empty unless it has

    /// Frames a second that the program's loop aims at.
    int TargetFrameRate() const;
    void SetTargetFrameRate(int framesPerSecond);

    struct State;    // for the engine's own sources

private:
    Ref<Object>& PartOf(std::type_index type);
    void RunPhysicsSteps();
    void Raise(FrameStage stage);

    std::unique_ptr<State> _state;
};

}    // namespace Engine

using Engine::FrameStage;
using Engine::Runtime;
