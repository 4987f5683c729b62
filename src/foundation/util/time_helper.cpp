#include "foundation/util/time_helper.h"

#include <algorithm>
#include <atomic>
#include <limits>

namespace TimeHelper {
namespace {

constexpr TimeSpan OneDay = TimeSpan::FromDays(1);
constexpr TimeSpan OneSecond = TimeSpan::FromSeconds(1);

std::atomic<std::int64_t> g_ticksAhead = 0;    // the server's clock, of the device's

}    // namespace

DateTime Now() { return DateTime::UtcNow() + TimeSpan{g_ticksAhead}; }
std::int32_t UnixNow() { return ToUnixTimestamp(Now()); }

void FollowServer(DateTime told) {
    constexpr TimeSpan Journey{TimeSpan::TicksPerSecond * 3 / 2};    // and the part of a second that is not told
    const TimeSpan late = DateTime::UtcNow() - told;
    const bool isRight = late >= TimeSpan{} && late < Journey;
    g_ticksAhead = isRight ? 0 : -late.Ticks;    // never ahead: the server would refuse what the game shows as ready
}

std::int32_t ToUnixTimestamp(DateTime time) {
    using Limits = std::numeric_limits<std::int32_t>;
    const std::int64_t seconds = (time - Engine::UnixEpoch).Ticks / TimeSpan::TicksPerSecond;
    return static_cast<std::int32_t>(std::clamp<std::int64_t>(seconds, Limits::min(), Limits::max()));
}

DateTime FromUnixTimestamp(std::int32_t timestamp) { return Engine::UnixEpoch + TimeSpan::FromSeconds(timestamp); }

int NowDaysFrom(std::int32_t timestamp) {
    const TimeSpan between = Now().Date() - FromUnixTimestamp(timestamp).Date();
    return static_cast<int>(between.Ticks / OneDay.Ticks);
}

std::int32_t FirstSecondOfDay(DateTime pivot) { return ToUnixTimestamp(pivot.Date() + OneSecond); }
std::int32_t FirstSecondOfDay(std::int32_t timestamp) { return FirstSecondOfDay(FromUnixTimestamp(timestamp)); }

std::int32_t LastSecondOfDay(DateTime pivot) { return ToUnixTimestamp(pivot.Date() + (OneDay - OneSecond)); }
std::int32_t LastSecondOfDay(std::int32_t timestamp) { return LastSecondOfDay(FromUnixTimestamp(timestamp)); }

std::int32_t FirstSecondOfWeek(DateTime pivot) {
    const int daysSinceMonday = (pivot.DayOfWeek() + 6) % 7;
    return FirstSecondOfDay(pivot - TimeSpan::FromDays(daysSinceMonday));
}
std::int32_t FirstSecondOfWeek(std::int32_t timestamp) { return FirstSecondOfWeek(FromUnixTimestamp(timestamp)); }

std::int32_t LastSecondOfWeekEnd(DateTime pivot) {
    return LastSecondOfDay(pivot + TimeSpan::FromDays(7 - pivot.DayOfWeek()));
}
std::int32_t LastSecondOfWeekEnd(std::int32_t timestamp) { return LastSecondOfWeekEnd(FromUnixTimestamp(timestamp)); }

std::pair<std::int32_t, std::int32_t> GetPreivousDayTimestampRange(std::int32_t) {
    const std::int32_t endOfYesterday = FirstSecondOfDay(UnixNow()) - 2;
    return {FirstSecondOfDay(endOfYesterday), endOfYesterday};
}

}    // namespace TimeHelper
