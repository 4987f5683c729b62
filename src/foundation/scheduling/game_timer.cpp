#include "foundation/scheduling/game_timer.h"

#include <algorithm>
#include <cmath>

#include "engine/scene/time.h"
#include "foundation/util/time_helper.h"

namespace {

void Break(float wholeSeconds, int& days, int& hours, int& minutes, int& seconds) {
    const auto all = static_cast<long long>(wholeSeconds);
    // Rounded down, also below zero, so that a passed target reads as a running minute before it.
    const auto down = [](long long a, long long b) { return a / b - (a % b < 0 ? 1 : 0); };
    const long long allMinutes = down(all, 60), allHours = down(allMinutes, 60), allDays = down(allHours, 24);
    days = static_cast<int>(allDays);
    hours = static_cast<int>(allHours - 24 * allDays);
    minutes = static_cast<int>(allMinutes - 60 * allHours);
    seconds = static_cast<int>(all - 60 * allMinutes);
}

void OneSecondUp(int& days, int& hours, int& minutes, int& seconds) {
    if (++seconds < 60) return;
    seconds = 0;
    if (++minutes < 60) return;
    minutes = 0;
    if (++hours < 24) return;
    hours = 0;
    ++days;
}

void OneSecondDown(int& days, int& hours, int& minutes, int& seconds) {
    if (--seconds >= 0) return;
    seconds = 59;
    if (--minutes >= 0) return;
    minutes = 59;
    if (--hours >= 0) return;
    hours = 23;
    --days;
}

}    // namespace

void GameTimerExtention::Setup(float seconds, float targetSeconds) {
    _seconds = seconds;
    _targetSeconds = targetSeconds;
    _toNextSecond = std::floor(seconds) - seconds + 1;
    Break(std::floor(seconds), DaysTo, HoursTo, MinutesTo, SecondsTo);
    Break(std::ceil(targetSeconds - seconds), DaysLeft, HoursLeft, MinutesLeft, SecondsLeft);
}

void GameTimerExtention::UpdateSeconds(float seconds) {
    _toNextSecond -= seconds - _seconds;
    _seconds = seconds;
    if (_toNextSecond > 0) return;

    OneSecondUp(DaysTo, HoursTo, MinutesTo, SecondsTo);
    OneSecondDown(DaysLeft, HoursLeft, MinutesLeft, SecondsLeft);
    _toNextSecond += 1;    // what ran over counts for the next second
    OnTick.Raise();
}

void GameTimerExtention::Clear() {
    _targetSeconds = _seconds = _toNextSecond = 0;
    DaysTo = HoursTo = MinutesTo = SecondsTo = 0;
    DaysLeft = HoursLeft = MinutesLeft = SecondsLeft = 0;
}

void GameTimer::Start(float targetTime) {
    if (_isRunning || _isPaused) return;
    const Ref<GameTimer> kept = this;    // whoever hears of the end may let go of the timer
    _time = 0;
    _targetTime = targetTime;
    _end.reset();
    Extention.Setup(0, targetTime);
    ScheduleAdvance();    // advances once at once, before the timer counts as running
    _isRunning = true;
}

void GameTimer::StartUntil(std::int32_t end) {
    if (_isRunning || _isPaused) return;
    Start(float(std::max(1, end - TimeHelper::UnixNow())));
    _end = end;
}

void GameTimer::CatchUp(std::int32_t end) {
    constexpr float Noticed = 10;    // seconds
    const auto left = float(std::max(1, end - TimeHelper::UnixNow()));
    if (_targetTime - _time < left + Noticed) return;
    _time = 0;
    _targetTime = left;
    Extention.Setup(0, left);
}

void GameTimer::Stop() {
    if (!_isRunning) return;
    Unschedule();
    _isRunning = _isPaused = false;
}

void GameTimer::Pause() {
    if (!_isRunning || _isPaused) return;
    Unschedule();
    _isPaused = true;
}

void GameTimer::Resume() {
    if (!_isRunning || !_isPaused) return;
    const Ref<GameTimer> kept = this;
    ScheduleAdvance();
    _isPaused = false;
}

void GameTimer::Reset() {
    Unschedule();
    _isRunning = _isPaused = false;
    _time = 0;
    ClearTrackedTimerPercentages();
    Extention.Clear();
}

void GameTimer::AddTime(float time) {
    const Ref<GameTimer> kept = this;
    _time += time;
    ChangeTime(_time);
}

void GameTimer::TrackTimerPercentage(float percentage) {
    _trackedTimePercentages.push_back(percentage);
    std::sort(_trackedTimePercentages.begin(), _trackedTimePercentages.end());
}

void GameTimer::Advance() {
    if (_end) CatchUp(*_end);
    AddTime(Time::FrameSeconds());
}

void GameTimer::ChangeTime(float time) {
    OnTimeChanged.Raise(time);
    Extention.UpdateSeconds(time);
    if (!_trackedTimePercentages.empty() && _trackedTimePercentages.front() <= time / _targetTime) {
        const float mark = _trackedTimePercentages.front();
        _trackedTimePercentages.erase(_trackedTimePercentages.begin());
        TimerPercentageReached.Raise(mark);
    }
    if (_targetTime > 0 && time >= _targetTime) {
        Stop();
        OnTimerEnded.Raise();
    }
}

void GameTimer::ScheduleAdvance() { _scheduler->ScheduleUpdate(Bind<&GameTimer::Advance>(this), 0); }
void GameTimer::Unschedule() {
    if (_scheduler) _scheduler->UnscheduleAllByTarget(this);
}
