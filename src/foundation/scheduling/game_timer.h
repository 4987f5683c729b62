#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "engine/core/event.h"
#include "foundation/scheduling/scheduler.h"

/// A timer's elapsed and remaining time in days, hours, minutes and seconds. Moves one second at a
/// time, so after a long frame it catches up over the next ones.
class GameTimerExtention {
public:
    int DaysTo = 0, HoursTo = 0, MinutesTo = 0, SecondsTo = 0;            // elapsed
    int DaysLeft = 0, HoursLeft = 0, MinutesLeft = 0, SecondsLeft = 0;    // remaining
    Event<> OnTick;                                                       // each whole second

    void Setup(float seconds, float targetSeconds);
    void UpdateSeconds(float seconds);
    void Clear();    // OnTick stays

private:
    float _targetSeconds = 0;
    float _seconds = 0;
    float _toNextSecond = 0;
};

/// Counts game time up to a target. On the state scheduler it stands still for good once the core
/// loop switches state, without Stop being called: call Reset before a new Start.
class GameTimer : public Object {
public:
    explicit GameTimer(Scheduler& scheduler) : _scheduler(&scheduler) {}

    Event<> OnTimerEnded;
    Event<float> OnTimeChanged;             // in each frame
    Event<float> TimerPercentageReached;    // one mark a frame at most, the smallest first
    GameTimerExtention Extention;

    float Time() const { return _time; }
    float TargetTime() const { return _targetTime; }    // 0 or less: it never ends by itself
    bool IsRunning() const { return _isRunning; }
    bool IsPaused() const { return _isPaused; }

    void Start(float targetTime);    // nothing while it runs or is paused
    /// Up to that second of the server's clock. Game time stands still while the device sleeps: then it catches up.
    void StartUntil(std::int32_t end);
    void Stop();
    void Pause();
    void Resume();
    void Reset();
    void AddTime(float time);

    /// Marks are shares of the target time. They outlast Start and Stop.
    void TrackTimerPercentage(float percentage);
    void ClearTrackedTimerPercentages() { _trackedTimePercentages.clear(); }

private:
    void Advance();
    void ChangeTime(float time);
    void CatchUp(std::int32_t end);
    void ScheduleAdvance();
    void Unschedule();

    Handle<Scheduler> _scheduler;
    float _time = 0;
    float _targetTime = 0;
    std::optional<std::int32_t> _end;    // by the clock
    bool _isRunning = false;
    bool _isPaused = false;
    std::vector<float> _trackedTimePercentages;    // ascending
};
