#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <vector>

#include "engine/core/event.h"
#include "engine/scene/component.h"

namespace Misc::Synchronization {

/// Brings work of other threads onto the main thread, and runs actions in the next frame or at a time.
/// Sits on one object of the first scene, which it makes outlast scene changes. The network waits for
/// it: what is handed over before it is there is dropped.
class MirrenSchedule : public Component {
public:
    static constexpr int FrameOrder = -100;    // after the Director, before all others

    /// Actions by time; the latest added runs first among those of the same time.
    template <class T>
    class SortedListOfCallbacks {
    public:
        void Schedule(const Callback<>& action, T value) {
            _schedule.emplace_hint(_schedule.lower_bound(value), value, action);
        }
        void Unschedule(const Callback<>& action) {    // the latest equal one
            for (auto entry = _schedule.end(); entry != _schedule.begin();)
                if ((--entry)->second == action) return void(_schedule.erase(entry));
        }
        /// Moves out everything due before `now`, the earliest first.
        void FillCurrentActions(std::vector<Callback<>>& list, T now) {
            while (!_schedule.empty() && _schedule.begin()->first < now) {
                list.push_back(_schedule.begin()->second);
                _schedule.erase(_schedule.begin());
            }
        }
        void Clear() { _schedule.clear(); }

    private:
        std::multimap<T, Callback<>> _schedule;
    };

    /// The dispatcher, or none. Main thread; other threads ask Exists and use the static operations.
    static MirrenSchedule* Instance();
    static bool Exists();
    static bool IsMainClientThread();

    // From any thread; run in the order posted.
    static void ExecuteInMainThread(std::function<void()> action);
    /// Lets go of something that must end on the main thread.
    static void DisposeInMainThread(std::shared_ptr<void> disposable);

    void ScheduleNextFrame(const Callback<>& action) { _currentFrameActions.push_back(action); }
    void ScheduleNextFrameUnique(const Callback<>& action);
    void UnscheduleNextFrame(const Callback<>& action);
    void ClearAllSchedules();    // and all subscribers

    SortedListOfCallbacks<double> RealTimeSchedule;          // by the game clock
    SortedListOfCallbacks<std::int32_t> GameTimeSchedule;    // by Unix seconds
    Event<> OnUpdate;                                        // after each frame's actions
    Event<bool> OnPause;                                     // true also when the game quits

    void OnCreated() override;
    void OnDestroy() override;
    void Update() override;
    void OnApplicationPause(bool isPaused) override { OnPause.Raise(isPaused); }
    void OnApplicationQuit() override { OnPause.Raise(true); }

private:
    std::vector<Callback<>> _currentFrameActions;
};

/// Calls back after so many seconds of the wall clock, once or again and again.
class Timer : public Object {
public:
    static Ref<Timer> SetTimeout(const Callback<>& callback, std::int32_t duration);
    static Ref<Timer> SetInterval(const Callback<>& callback, std::int32_t duration);

    void SetInterval(std::int32_t duration, int count);    // -1: for ever
    void Stop();
    bool IsCompleted() const { return _count == 0; }

private:
    void Step();
    void ScheduleStep();

    Callback<> _callback;
    std::int32_t _duration = 0;
    int _count = 0;
};

}    // namespace Misc::Synchronization
