#include "engine/scene/routine.h"

#include "engine/core/log.h"
#include "engine/scene/runtime_state.h"
#include "engine/scene/time.h"

namespace Engine {

RoutineHandle::RoutineHandle(RoutineRun* run) : _run(run) {}

bool RoutineHandle::IsRunning() const {
    const auto* run = static_cast<const RoutineRun*>(_run.Get());
    return run && !run->IsStopped && !run->IsOver();
}

void RoutineHandle::Stop() {
    if (const Ref<Object> run = _run.Lock()) static_cast<RoutineRun&>(*run).Stop();
}

void RoutineWait::await_suspend(std::coroutine_handle<Routine::promise_type> frame) {
    RoutineRun& run = *frame.promise().Run;
    run.Next = frame;
    run.Wait = *this;
    run.DueTime = Time::Now() + Length;
    run.WaitingSince = For == Kind::EndOfFrame ? Runtime::State::Current().Running.EndsOfFrame() : Time::FrameCount();
}

std::coroutine_handle<> Routine::Inner::await_suspend(std::coroutine_handle<promise_type> outer) {
    promise_type& inner = _routine._frame.promise();
    inner.Run = outer.promise().Run;
    inner.Outer = outer;
    return _routine._frame;
}

void Routine::Inner::await_resume() const {
    if (_routine._frame && _routine._frame.promise().Failure) std::rethrow_exception(_routine._frame.promise().Failure);
}

RoutineRun::RoutineRun(Component& host, Routine routine) : Host(&host), Whole(std::move(routine)), Next(Whole._frame) {
    Whole._frame.promise().Run = this;
    ++host._routines;
}

void RoutineRun::Step() {
    const Ref<RoutineRun> self = this;
    IsStepping = true;
    Next.resume();
    IsStepping = false;
    if (Whole._frame.done()) {
        if (const std::exception_ptr failure = Whole._frame.promise().Failure) {
            try {
                std::rethrow_exception(failure);
            } catch (const std::exception& error) {
                LogError("scene", "a routine failed and has ended: ", error.what());
            }
        }
        End();
    } else if (IsStopped) {
        End();
    }
}

void RoutineRun::Stop() {
    IsStopped = true;
    if (!IsStepping && !IsOver()) End();
}

void RoutineRun::End() {
    if (Component* host = Host.Get()) --host->_routines;
    const Routine ended = std::move(Whole);    // what it held may stop it again
}

RoutineHandle Routines::Start(Component& host, Routine routine) {
    const auto run = Make<RoutineRun>(host, std::move(routine));
    _runs.push_back(run);
    run->Step();
    return RoutineHandle(run.Get());
}

void Routines::StopAllOf(const Component& host) {
    const auto runs = _runs;
    for (const Ref<RoutineRun>& run : runs)
        if (run->Host == &host) run->Stop();
}

void Routines::StopAll() {
    for (const Ref<RoutineRun>& run : std::exchange(_runs, {})) run->Stop();
}

template <class IsDue>
void Routines::Run(IsDue isDue) {
    const std::size_t count = _runs.size();    // those who start meanwhile have begun in this frame
    for (std::size_t i = 0; i < count && i < _runs.size(); ++i) {
        const Ref<RoutineRun> run = _runs[i];
        if (run->IsOver() || run->IsStepping || !isDue(*run)) continue;
        if (!run->IsOver()) run->Step();    // what it waited for may have ended it
    }
    std::erase_if(_runs, [](const Ref<RoutineRun>& run) { return run->IsOver(); });
}

void Routines::RunDue() {
    if (_runs.empty()) return;
    Run([now = Time::Now(), frame = Time::FrameCount()](RoutineRun& run) {
        if (run.Wait.For == RoutineWait::Kind::EndOfFrame || run.WaitingSince == frame) return false;
        if (run.Wait.For == RoutineWait::Kind::Seconds) return now >= run.DueTime;
        if (run.Wait.For == RoutineWait::Kind::NextFrame) return true;
        try {
            return run.Wait.IsOver();
        } catch (const std::exception& error) {
            LogError("scene", "a routine could not tell whether its wait is over, and has ended: ", error.what());
            run.Stop();
            return false;
        }
    });
}

void Routines::RunEndOfFrame() {
    ++_endsOfFrame;
    if (_runs.empty()) return;
    Run([this](RoutineRun& run) {
        return run.Wait.For == RoutineWait::Kind::EndOfFrame && run.WaitingSince < _endsOfFrame;
    });
}

}    // namespace Engine
