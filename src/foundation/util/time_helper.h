#pragma once

#include <cstdint>
#include <utility>

#include "engine/core/date_time.h"

/// Times that the client exchanges with the server or keeps are Unix seconds in 32 bits, in UTC.
/// The server follows the same day and week rules. Days begin one second after midnight, and weeks
/// run from Monday to Sunday.
namespace TimeHelper {

/// The server's time as far as the game knows it, whatever the device's clock says; the device's until it has been
/// told.
DateTime Now();
std::int32_t UnixNow();
void FollowServer(DateTime told);    // just now, in whole seconds

std::int32_t ToUnixTimestamp(DateTime time);    // whole seconds; what does not fit stops at the nearest limit
DateTime FromUnixTimestamp(std::int32_t timestamp);

/// Calendar days from the date of the timestamp to today: yesterday 1, tomorrow -1.
int NowDaysFrom(std::int32_t timestamp);

std::int32_t FirstSecondOfDay(DateTime pivot);    // 00:00:01
std::int32_t FirstSecondOfDay(std::int32_t timestamp);
std::int32_t LastSecondOfDay(DateTime pivot);    // 23:59:59
std::int32_t LastSecondOfDay(std::int32_t timestamp);
std::int32_t FirstSecondOfWeek(DateTime pivot);
std::int32_t FirstSecondOfWeek(std::int32_t timestamp);
/// The end of the coming Sunday; on a Sunday that of the next one, as on the server.
std::int32_t LastSecondOfWeekEnd(DateTime pivot);
std::int32_t LastSecondOfWeekEnd(std::int32_t timestamp);
/// First and last second of yesterday, whatever the argument.
std::pair<std::int32_t, std::int32_t> GetPreivousDayTimestampRange(std::int32_t time);

constexpr std::int32_t HoursToUnixSeconds(std::int32_t hours) { return hours * 3600; }
constexpr float HoursToUnixSeconds(float hours) { return hours * 3600; }
constexpr std::int64_t HoursToUnixSeconds(std::int64_t hours) { return hours * 3600; }
constexpr std::int32_t DaysToUnixSeconds(std::int32_t days) { return days * 86400; }

constexpr TimeSpan Max(TimeSpan a, TimeSpan b) { return a > b ? a : b; }

}    // namespace TimeHelper
