#include "engine/core/date_time.h"

#include <chrono>
#include <cstdio>
#include <ctime>
#include <memory>
#include <mutex>
#include <ostream>

namespace Engine {
namespace {

using Days = std::chrono::sys_days;

constexpr const char* WebDate = "%a, %d %b %Y %H:%M:%S GMT";

std::mutex g_mutex;
std::shared_ptr<const std::function<DateTime()>> g_wallClock;

DateTime DeviceClock() {
    using Ticks = std::chrono::duration<std::int64_t, std::ratio<1, TimeSpan::TicksPerSecond>>;
    const auto sinceEpoch = std::chrono::system_clock::now().time_since_epoch();
    return UnixEpoch + TimeSpan{std::chrono::duration_cast<Ticks>(sinceEpoch).count()};
}

std::chrono::year_month_day CalendarDay(DateTime time) {
    const std::int64_t days = (time.Date() - UnixEpoch).Ticks / TimeSpan::FromDays(1).Ticks;
    return Days(std::chrono::days(days));
}

}    // namespace

DateTime DateTime::At(int year, int month, int day, int hour, int minute, int second) {
    const Days date = std::chrono::year(year) / month / day;
    return UnixEpoch + TimeSpan::FromDays(date.time_since_epoch().count()) +
           TimeSpan::FromSeconds(hour * 3600 + minute * 60 + second);
}

DateTime DateTime::UtcNow() {
    std::shared_ptr<const std::function<DateTime()>> clock;
    {
        std::lock_guard lock(g_mutex);
        clock = g_wallClock;
    }
    return clock ? (*clock)() : DeviceClock();
}

int DateTime::Year() const { return static_cast<int>(CalendarDay(*this).year()); }
int DateTime::Month() const { return static_cast<int>(static_cast<unsigned>(CalendarDay(*this).month())); }
int DateTime::Day() const { return static_cast<int>(static_cast<unsigned>(CalendarDay(*this).day())); }
int DateTime::DayOfWeek() const {
    const std::int64_t days = Ticks / TimeSpan::FromDays(1).Ticks;
    return static_cast<int>((days + 1) % 7);    // the first day of the year 1 was a Monday
}

std::string ToWebDate(DateTime time) {
    const auto seconds = static_cast<std::time_t>((time - UnixEpoch).Ticks / TimeSpan::TicksPerSecond);
    std::tm parts{};
    gmtime_r(&seconds, &parts);
    char text[64];
    return {text, std::strftime(text, sizeof text, WebDate, &parts)};    // the program keeps the "C" locale
}

std::optional<DateTime> FromWebDate(std::string_view text) {
    std::tm parts{};
    const std::string whole(text);
    const char* end = strptime(whole.c_str(), WebDate, &parts);
    if (!end || *end) return std::nullopt;
    return UnixEpoch + TimeSpan::FromSeconds(timegm(&parts));
}

void SetWallClock(std::function<DateTime()> clock) {
    std::lock_guard lock(g_mutex);
    g_wallClock = clock ? std::make_shared<const std::function<DateTime()>>(std::move(clock)) : nullptr;
}

std::ostream& operator<<(std::ostream& out, TimeSpan span) {
    const bool isNegative = span.Ticks < 0;
    const std::uint64_t ticks = isNegative ? 0 - static_cast<std::uint64_t>(span.Ticks) : span.Ticks;
    const std::uint64_t seconds = ticks / TimeSpan::TicksPerSecond, fraction = ticks % TimeSpan::TicksPerSecond;
    if (isNegative) out << '-';
    if (seconds >= 86400) out << seconds / 86400 << '.';

    char text[32];
    std::snprintf(text, sizeof text, fraction ? "%02d:%02d:%02d.%07d" : "%02d:%02d:%02d", int(seconds / 3600 % 24),
                  int(seconds / 60 % 60), int(seconds % 60), int(fraction));
    return out << text;
}

}    // namespace Engine
