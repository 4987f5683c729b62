#pragma once

#include <coroutine>
#include <exception>
#include <functional>
#include <utility>

#include "engine/core/object.h"

namespace Engine {

class Component;
struct RoutineRun;

/// A piece of work that stretches over frames, written as a coroutine and started on a component:
///
///     Routine Card::Reveal() {
///         co_await Seconds(0.25f);
///         PlaySound();
///         co_await NextFrame();
///     }
///     StartRoutine(Reveal());
///
/// Arguments are taken by value: references may be gone after the first wait.
class Routine {
public:
    struct promise_type {
        Routine get_return_object() { return Routine(std::coroutine_handle<promise_type>::from_promise(*this)); }
        std::suspend_always initial_suspend() noexcept { return {}; }
        auto final_suspend() noexcept {
            struct BackToOuter {
                bool await_ready() const noexcept { return false; }
                std::coroutine_handle<> await_suspend(std::coroutine_handle<promise_type> frame) noexcept {
                    return frame.promise().Outer;
                }
                void await_resume() const noexcept {}
            };
            return BackToOuter{};
        }
        void return_void() {}
        void unhandled_exception() { Failure = std::current_exception(); }

        RoutineRun* Run = nullptr;
        std::coroutine_handle<> Outer = std::noop_coroutine();    // the routine that awaits this one
        std::exception_ptr Failure;
    };

    Routine(Routine&& other) noexcept : _frame(std::exchange(other._frame, nullptr)) {}
    Routine& operator=(Routine&& other) noexcept {
        std::swap(_frame, other._frame);
        return *this;
    }
    ~Routine() {
        if (_frame) _frame.destroy();
    }

    /// A lambda keeps what it captured only while it lives, so it is handed over whole:
    /// Routine::Of([=]() -> Routine { … })
    template <class Lambda>
    static Routine Of(Lambda lambda) {
        co_await lambda();
    }

    // co_await another routine: runs it to its end inside this one.
    class Inner;
    Inner operator co_await() &&;

private:
    friend struct RoutineRun;
    explicit Routine(std::coroutine_handle<promise_type> frame) : _frame(frame) {}

    std::coroutine_handle<promise_type> _frame;
};

/// Names a running routine, to stop it or to ask whether it still runs.
class RoutineHandle {
public:
    RoutineHandle() = default;
    explicit RoutineHandle(RoutineRun* run);

    bool IsRunning() const;
    /// A routine may stop itself: the step that is running goes on to its next wait.
    void Stop();
    explicit operator bool() const { return _run.Identity() != nullptr; }    // was it started at all?

private:
    Handle<Object> _run;
};

/// What a routine can wait for. No wait is over in the frame that began it, except EndOfFrame.
struct RoutineWait {
    enum class Kind { NextFrame, EndOfFrame, Seconds, Until };
    Kind For = Kind::NextFrame;
    float Length = 0;
    std::function<bool()> IsOver;

    bool await_ready() const noexcept { return false; }
    void await_suspend(std::coroutine_handle<Routine::promise_type> frame);
    void await_resume() const noexcept {}
};

inline RoutineWait NextFrame() { return {}; }
inline RoutineWait EndOfFrame() { return {RoutineWait::Kind::EndOfFrame}; }                    // after drawing
inline RoutineWait Seconds(float seconds) { return {RoutineWait::Kind::Seconds, seconds}; }    // of game time
/// Asks once a frame, from the next frame on.
template <class Condition>
RoutineWait Until(Condition&& isOver) {
    static_assert(std::is_lvalue_reference_v<Condition> || std::is_trivially_destructible_v<Condition>,
                  "g++ 12 destroys a lambda written inside co_await twice: give it a name in the line before");
    return {RoutineWait::Kind::Until, 0, std::forward<Condition>(isOver)};
}

class Routine::Inner {
public:
    explicit Inner(Routine routine) : _routine(std::move(routine)) {}

    bool await_ready() const noexcept { return !_routine._frame; }
    std::coroutine_handle<> await_suspend(std::coroutine_handle<promise_type> outer);
    void await_resume() const;    // passes on what the inner routine threw

private:
    Routine _routine;
};

inline Routine::Inner Routine::operator co_await() && { return Inner(std::move(*this)); }

}    // namespace Engine

using Engine::EndOfFrame;
using Engine::NextFrame;
using Engine::Routine;
using Engine::RoutineHandle;
using Engine::Seconds;
using Engine::Until;
