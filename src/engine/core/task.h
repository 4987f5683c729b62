#pragma once

#include <atomic>
#include <coroutine>
#include <exception>
#include <functional>
#include <memory>
#include <optional>
#include <type_traits>
#include <utility>
#include <variant>
#include <vector>

#include "engine/core/error.h"
#include "engine/core/main_thread.h"
#include "engine/core/object.h"

namespace Engine {

/// What a cancelled task throws at its wait, and what awaiting it gives.
class CancelledError : public Error {
public:
    CancelledError() : Error("the task was cancelled") {}
};

/// What all tasks share whatever they give. Main thread only.
class TaskCore : public Object {
public:
    bool IsDone() const { return _isDone; }
    bool IsCancelled() const { return _isCancelled; }
    std::exception_ptr Failure() {    // whoever asks has taken notice of it
        _isFailureSeen = true;
        return _failure;
    }
    void Cancel();
    ~TaskCore() override;

protected:
    friend struct TaskSteps;

    struct Waiter {
        std::coroutine_handle<> Frame;
        TaskCore* Task;    // kept alive by its frame
    };

    bool _isDone = false;
    bool _isCancelled = false;
    bool _isFailureSeen = false;
    std::exception_ptr _failure;
    std::vector<Waiter> _waiters;
    Ref<TaskCore> _awaited;             // what its coroutine waits for just now
    Handle<Object> _owner;              // whose method it is
    std::function<void()> _onCancel;    // set for tasks without a coroutine
};

/// The steps of tasks that need no template.
struct TaskSteps {
    static void SetOwner(TaskCore& task, Object* owner) { task._owner = owner; }
    static void SetOnCancel(TaskCore& task, std::function<void()> stop) { task._onCancel = std::move(stop); }
    static bool MustEnd(const TaskCore& task) { return task._isCancelled || task._owner.IsLost(); }
    /// False when the waiting task has been cancelled and must not wait at all.
    static bool Wait(TaskCore& awaited, TaskCore& waiting, std::coroutine_handle<> frame);
    static void EndWait(TaskCore& waiting);    // throws when the waiting task must end
    /// Marks the task as done and gives the frame to go on with at once, which may do nothing; others
    /// that waited follow later.
    static std::coroutine_handle<> Finish(TaskCore& task, std::exception_ptr failure);
    static void FinishLater(TaskCore& task, std::exception_ptr failure);    // waiting frames go on later

private:
    static std::vector<TaskCore::Waiter> MarkDone(TaskCore& task, std::exception_ptr failure);
};

template <class T>
using TaskValue = std::conditional_t<std::is_void_v<T>, std::monostate, T>;

template <class T>
struct TaskState : TaskCore {
    std::optional<TaskValue<T>> Value;
};

template <class T>
class TaskPromise;

/// Work that goes on over time and gives a value or an error in the end. It starts at once and runs
/// on the main thread:
///
///     Task<Profile> Menu::LoadProfile(int id) {
///         auto answer = Send(ProfileRequest(id));
///         co_return (co_await answer).Profile;
///     }
///
/// Start first and await in the next line: g++ 12 destroys a struct or lambda written inside a
/// co_await expression twice, so a task without a name cannot be awaited. A task keeps the object whose method it is,
/// and ends at its next wait when that object is destroyed. An error that nobody awaits is logged. Arguments are taken
/// by value.
template <class T = void>
class Task {
public:
    using promise_type = TaskPromise<T>;

    Task() = default;    // none
    explicit Task(Ref<TaskState<T>> state) : _state(std::move(state)) {}

    /// A lambda keeps what it captured only while it lives, so it is handed over whole:
    /// Task<int>::Of([=]() -> Task<int> { … })
    template <class Lambda>
    static Task Of(Lambda lambda) {
        auto task = lambda();
        co_return co_await task;
    }
    static Task Done(TaskValue<T> value = {}) {
        Task task(Make<TaskState<T>>());
        task._state->Value = std::move(value);
        TaskSteps::Finish(*task._state, nullptr);
        return task;
    }

    explicit operator bool() const { return static_cast<bool>(_state); }
    bool IsDone() const { return _state->IsDone(); }
    bool HasFailed() const { return IsDone() && !_state->Value; }
    /// The value, or throws the error; only when done.
    const TaskValue<T>& Value() const {
        if (std::exception_ptr failure = _state->Failure()) std::rethrow_exception(failure);
        if (!_state->Value) ThrowAbsent("the value of a task that is not done");
        return *_state->Value;
    }
    /// Ends the task at its present wait, and what it waits for unless others wait for that too.
    void Cancel() const {
        if (_state) _state->Cancel();
    }

    class Awaiter;
    Awaiter operator co_await() const& { return Awaiter(_state); }
    Awaiter operator co_await() const&& = delete;

private:
    Ref<TaskState<T>> _state;
};

template <class T>
class Task<T>::Awaiter {
public:
    explicit Awaiter(Ref<TaskState<T>> awaited) : _awaited(std::move(awaited)) {}

    bool await_ready() const { return _awaited->IsDone(); }
    template <class U>
    bool await_suspend(std::coroutine_handle<TaskPromise<U>> frame) {
        _waiting = frame.promise().State().Get();
        return TaskSteps::Wait(*_awaited, *_waiting, frame);
    }
    T await_resume() const {
        if (_waiting) TaskSteps::EndWait(*_waiting);
        if (std::exception_ptr failure = _awaited->Failure()) std::rethrow_exception(failure);
        if constexpr (!std::is_void_v<T>) {
            if constexpr (std::is_copy_constructible_v<T>)
                return *_awaited->Value;
            else
                return std::move(*_awaited->Value);
        }
    }

private:
    Ref<TaskState<T>> _awaited;
    TaskCore* _waiting = nullptr;
};

template <class T>
class TaskPromiseBase {
public:
    TaskPromiseBase() = default;
    /// The coroutine's object or arguments; an Object in front is its owner.
    template <class First, class... Rest>
    explicit TaskPromiseBase(First& first, Rest&...) {
        if constexpr (std::is_base_of_v<Object, std::remove_const_t<First>>) {
            _owner = Ref<Object>(const_cast<std::remove_const_t<First>*>(&first));
            TaskSteps::SetOwner(*_state, _owner.Get());
        }
    }

    Task<T> get_return_object() { return Task<T>(_state); }
    std::suspend_never initial_suspend() noexcept { return {}; }
    auto final_suspend() noexcept {
        struct GoOn {
            bool await_ready() const noexcept { return false; }
            std::coroutine_handle<> await_suspend(std::coroutine_handle<TaskPromise<T>> frame) noexcept {
                const Ref<TaskState<T>> state = frame.promise().State();
                std::exception_ptr failure = frame.promise()._failure;
                frame.destroy();    // this awaiter goes with it
                return TaskSteps::Finish(*state, std::move(failure));
            }
            void await_resume() const noexcept {}
        };
        return GoOn{};
    }
    void unhandled_exception() { _failure = std::current_exception(); }

    const Ref<TaskState<T>>& State() const { return _state; }

protected:
    Ref<TaskState<T>> _state = Make<TaskState<T>>();
    Ref<Object> _owner;
    std::exception_ptr _failure;
};

template <class T>
class TaskPromise : public TaskPromiseBase<T> {
public:
    using TaskPromiseBase<T>::TaskPromiseBase;
    template <class U>
    void return_value(U&& value) {
        this->_state->Value.emplace(std::forward<U>(value));
    }
};
template <>
class TaskPromise<void> : public TaskPromiseBase<void> {
public:
    using TaskPromiseBase<void>::TaskPromiseBase;
    void return_void() { _state->Value.emplace(); }
};

/// The giving end of a task, for work that ends in a callback or on another thread. Made on the main
/// thread; then any thread may copy and use it. Only the first result counts. When the last copy goes
/// without a result, the task is cancelled.
template <class T = void>
class Completion {
public:
    Completion() : _end(std::make_shared<End>()) {
        // Weak: the task must not keep its own giving end.
        TaskSteps::SetOnCancel(*_end->State, [end = std::weak_ptr<End>(_end)] {
            const auto kept = end.lock();
            if (!kept) return;
            kept->IsCancelled = true;
            if (kept->Stop) kept->Stop();
        });
    }

    /// The task that the result goes to. Main thread.
    Task<T> Result() const { return Task<T>(_end->State); }

    void Give(TaskValue<T> value = {}) const {
        if (_end->IsGiven.exchange(true)) return;
        End::Deliver(_end, std::make_shared<TaskValue<T>>(std::move(value)), nullptr);
    }
    void Fail(std::exception_ptr error) const {
        if (_end->IsGiven.exchange(true)) return;
        End::Deliver(_end, nullptr, std::move(error));
    }
    template <class E>
    requires std::is_base_of_v<std::exception, E>
    void Fail(E error) const { Fail(std::make_exception_ptr(std::move(error))); }

    bool IsCancelled() const { return _end->IsCancelled; }
    /// Called on the main thread when the task is cancelled before it has a result. Set before others
    /// know the completion.
    void OnCancel(std::function<void()> stop) const { _end->Stop = std::move(stop); }

private:
    struct End {
        Ref<TaskState<T>> State = Make<TaskState<T>>();
        std::atomic<bool> IsGiven = false;
        std::atomic<bool> IsCancelled = false;
        std::function<void()> Stop;

        ~End() {
            if (IsGiven) {
                ReleaseOnMainThread();
                return;
            }
            if (MainThread::IsCurrent()) {
                TaskSteps::FinishLater(*State, std::make_exception_ptr(CancelledError()));
                return;
            }
            MainThread::Post([task = State.Detach()] {
                const auto state = Ref<TaskState<T>>::Adopt(task);
                TaskSteps::FinishLater(*state, std::make_exception_ptr(CancelledError()));
            });
        }
        void ReleaseOnMainThread() {
            if (State && !MainThread::IsCurrent()) MainThread::Post([task = State.Detach()] { task->Release(); });
        }

        static void Deliver(std::shared_ptr<End> end, std::shared_ptr<TaskValue<T>> value, std::exception_ptr error) {
            if (MainThread::IsCurrent()) {
                if (!end->State->IsDone() && value) end->State->Value = std::move(*value);
                TaskSteps::FinishLater(*end->State, std::move(error));
                return;
            }
            MainThread::Post([end = std::move(end), value = std::move(value), error = std::move(error)] {
                if (!end->State->IsDone() && value) end->State->Value = std::move(*value);
                TaskSteps::Finish(*end->State, error).resume();
            });
        }
    };

    std::shared_ptr<End> _end;
};

}    // namespace Engine

using Engine::CancelledError;
using Engine::Completion;
using Engine::Task;
