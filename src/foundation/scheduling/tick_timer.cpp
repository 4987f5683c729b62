#include "foundation/scheduling/tick_timer.h"

TickTimer::InternalTimer* TickTimer::Find(std::string_view identifier) {
    const auto found = _timers.find(identifier);
    return found == _timers.end() ? nullptr : &found->second;
}

void TickTimer::StartTimer(std::string_view identifier, bool force) {
    if (identifier.empty()) return;
    InternalTimer& timer = _timers[std::string(identifier)];
    if (timer.IsActive && !force) return;
    timer = {true, DateTime::UtcNow(), {}};
}

void TickTimer::ResumeTimer(std::string_view identifier) {
    InternalTimer* timer = Find(identifier);
    if (!timer || timer->IsActive || timer->Intervals.empty()) return;
    timer->StartTime = DateTime::UtcNow();
    timer->IsActive = true;
}

void TickTimer::StopTimer(std::string_view identifier) {
    InternalTimer* timer = Find(identifier);
    if (!timer || !timer->IsActive) return;
    timer->Intervals.push_back(DateTime::UtcNow() - timer->StartTime);
    timer->IsActive = false;
}

std::int64_t TickTimer::GetTimeMs(std::string_view identifier) {
    InternalTimer* timer = Find(identifier);
    if (!timer || timer->IsActive || timer->Intervals.empty()) return -1;

    TimeSpan sum;
    for (const TimeSpan interval : timer->Intervals) sum = sum + interval;
    timer->Intervals.clear();
    return sum.Ticks / TimeSpan::TicksPerMillisecond;
}
