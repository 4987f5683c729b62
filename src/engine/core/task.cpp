#include "engine/core/task.h"

#include <algorithm>

#include "engine/core/log.h"

namespace Engine {
namespace {

/// Frames go on from the main thread's queue, never inside the call that ended their wait.
void ResumeLater(std::coroutine_handle<> frame) {
    MainThread::Post([frame] { frame.resume(); });
}

bool IsCancellation(const std::exception_ptr& failure) {
    try {
        std::rethrow_exception(failure);
    } catch (const CancelledError&) {
        return true;
    } catch (...) {
        return false;
    }
}

std::string Describe(const std::exception_ptr& failure) {
    try {
        std::rethrow_exception(failure);
    } catch (const std::exception& error) {
        return error.what();
    } catch (...) {
        return "something that is no exception";
    }
}

}    // namespace

TaskCore::~TaskCore() {
    if (_failure && !_isFailureSeen && !IsCancellation(_failure))
        LogError("tasks", "a task failed and nobody awaited it: ", Describe(_failure));
}

void TaskCore::Cancel() {
    if (_isDone || _isCancelled) return;
    _isCancelled = true;

    if (_onCancel) {
        const Ref<TaskCore> self = this;
        std::exchange(_onCancel, nullptr)();
        TaskSteps::FinishLater(*this, std::make_exception_ptr(CancelledError()));
        return;
    }
    if (!_awaited) return;    // it is running; its next wait throws

    const Ref<TaskCore> awaited = std::exchange(_awaited, nullptr);
    auto& waiters = awaited->_waiters;
    const auto own = std::find_if(waiters.begin(), waiters.end(), [this](const Waiter& w) { return w.Task == this; });
    if (own == waiters.end()) return;    // the wait is over already and the frame about to go on

    ResumeLater(own->Frame);
    waiters.erase(own);
    if (waiters.empty()) awaited->Cancel();
}

bool TaskSteps::Wait(TaskCore& awaited, TaskCore& waiting, std::coroutine_handle<> frame) {
    if (MustEnd(waiting)) return false;
    awaited._waiters.push_back({frame, &waiting});
    waiting._awaited = &awaited;
    return true;
}

void TaskSteps::EndWait(TaskCore& waiting) {
    waiting._awaited = nullptr;
    if (MustEnd(waiting)) throw CancelledError();
}

void TaskSteps::FinishLater(TaskCore& task, std::exception_ptr failure) {
    for (const auto& waiter : MarkDone(task, std::move(failure))) ResumeLater(waiter.Frame);
}

std::coroutine_handle<> TaskSteps::Finish(TaskCore& task, std::exception_ptr failure) {
    const auto waiters = MarkDone(task, std::move(failure));
    if (waiters.empty()) return std::noop_coroutine();
    std::for_each(waiters.begin() + 1, waiters.end(), [](const auto& waiter) { ResumeLater(waiter.Frame); });
    return waiters.front().Frame;
}

std::vector<TaskCore::Waiter> TaskSteps::MarkDone(TaskCore& task, std::exception_ptr failure) {
    if (task._isDone) return {};
    task._isDone = true;
    task._failure = std::move(failure);
    task._onCancel = nullptr;

    return std::exchange(task._waiters, {});
}

}    // namespace Engine
