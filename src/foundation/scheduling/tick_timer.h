#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/describe.h"

/// Named stopwatches on the wall clock. Each gives its result once, after it has been stopped.
class TickTimer {
public:
    ENUM_MEMBER(TimerType, std::int32_t, TurnDuration = 1, ThrowAimDuration = 2, MMLoading = 3, MatchLoading = 4,
                BundleLoading = 5, NetworkRequest = 6, MatchDuration = 7)

    /// A running one starts again from zero only with `force`.
    void StartTimer(std::string_view identifier, bool force);
    void PauseTimer(std::string_view identifier) { StopTimer(identifier); }
    void ResumeTimer(std::string_view identifier);
    void StopTimer(std::string_view identifier);
    /// Whole milliseconds without the pauses, or -1: while it runs, when it was read already, when
    /// there is none.
    std::int64_t GetTimeMs(std::string_view identifier);

    // The types stand for stopwatches of their names.
    void StartTimer(TimerType type, bool force) { StartTimer(EnumName(type), force); }
    void PauseTimer(TimerType type) { PauseTimer(EnumName(type)); }
    void ResumeTimer(TimerType type) { ResumeTimer(EnumName(type)); }
    void StopTimer(TimerType type) { StopTimer(EnumName(type)); }
    std::int64_t GetTimeMs(TimerType type) { return GetTimeMs(EnumName(type)); }
    float GetTimeSec(TimerType type) { return static_cast<float>(GetTimeMs(type)) / 1000; }

private:
    struct InternalTimer {
        bool IsActive = false;
        DateTime StartTime;                 // of the present or latest run
        std::vector<TimeSpan> Intervals;    // finished runs since the start, until they are read
    };
    InternalTimer* Find(std::string_view identifier);

    std::map<std::string, InternalTimer, std::less<>> _timers;
};
