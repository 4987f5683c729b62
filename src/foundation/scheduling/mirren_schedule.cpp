#include "foundation/scheduling/mirren_schedule.h"

#include <algorithm>
#include <atomic>

#include "engine/core/log.h"
#include "engine/core/main_thread.h"
#include "engine/scene/scene.h"
#include "engine/scene/time.h"
#include "foundation/util/time_helper.h"

namespace Misc::Synchronization {
namespace {

std::atomic<int> g_awake = 0;
Handle<MirrenSchedule> g_instance;

template <class Call>
void Guarded(Call call) {
    try {
        call();
    } catch (const std::exception& error) {
        Engine::WriteLog({Engine::LogKind::Exception, "dispatcher", error.what(), {}});
    }
}

}    // namespace

MirrenSchedule* MirrenSchedule::Instance() {
    if (!g_instance) g_instance = Scenes::FindFirst<MirrenSchedule>();
    return g_instance.Get();
}
bool MirrenSchedule::Exists() { return g_awake > 0; }
bool MirrenSchedule::IsMainClientThread() { return MainThread::IsCurrent(); }

void MirrenSchedule::ExecuteInMainThread(std::function<void()> action) {
    if (Exists()) MainThread::Post(std::move(action));
}
void MirrenSchedule::DisposeInMainThread(std::shared_ptr<void> disposable) {
    if (Exists()) MainThread::Post([kept = std::move(disposable)] {});
}

void MirrenSchedule::ScheduleNextFrameUnique(const Callback<>& action) {
    if (std::find(_currentFrameActions.begin(), _currentFrameActions.end(), action) == _currentFrameActions.end())
        ScheduleNextFrame(action);
}
void MirrenSchedule::UnscheduleNextFrame(const Callback<>& action) {
    const auto found = std::find(_currentFrameActions.begin(), _currentFrameActions.end(), action);
    if (found != _currentFrameActions.end()) _currentFrameActions.erase(found);
}
void MirrenSchedule::ClearAllSchedules() {
    _currentFrameActions.clear();
    RealTimeSchedule.Clear();
    GameTimeSchedule.Clear();
    OnUpdate.Clear();
    OnPause.Clear();
}

void MirrenSchedule::OnCreated() {
    Host().Persist();
    ++g_awake;
    if (!g_instance) g_instance = this;
}
void MirrenSchedule::OnDestroy() { --g_awake; }

void MirrenSchedule::Update() {
    RealTimeSchedule.FillCurrentActions(_currentFrameActions, Time::Now());
    GameTimeSchedule.FillCurrentActions(_currentFrameActions, TimeHelper::UnixNow());

    std::vector<Callback<>> running;    // what is queued from here on waits for the next frame
    running.swap(_currentFrameActions);
    for (const Callback<>& action : running) Guarded(action);
    Guarded([this] { OnUpdate.Raise(); });
}

Ref<Timer> Timer::SetTimeout(const Callback<>& callback, std::int32_t duration) {
    Ref<Timer> timer = Make<Timer>();
    timer->_callback = callback;
    timer->SetInterval(duration, 1);
    return timer;
}
Ref<Timer> Timer::SetInterval(const Callback<>& callback, std::int32_t duration) {
    Ref<Timer> timer = SetTimeout(callback, duration);
    timer->SetInterval(duration, -1);
    return timer;
}

void Timer::SetInterval(std::int32_t duration, int count) {
    Stop();
    _duration = duration;
    _count = count;
    ScheduleStep();
}

void Timer::Stop() {
    MirrenSchedule* schedule = MirrenSchedule::Instance();
    if (_count != 0 && schedule) schedule->GameTimeSchedule.Unschedule(Bind<&Timer::Step>(this));
    _count = 0;
}

void Timer::Step() {
    if (_count > 0) --_count;
    if (_count != 0) ScheduleStep();
    _callback();
}

void Timer::ScheduleStep() {
    if (MirrenSchedule* schedule = MirrenSchedule::Instance())
        schedule->GameTimeSchedule.Schedule(Bind<&Timer::Step>(this), TimeHelper::UnixNow() + _duration);
}

}    // namespace Misc::Synchronization
