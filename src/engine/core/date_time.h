#pragma once

#include <compare>
#include <cstdint>
#include <functional>
#include <iosfwd>
#include <optional>
#include <string>
#include <string_view>

namespace Engine {

/// A signed duration in steps of 100 nanoseconds.
struct TimeSpan {
    static constexpr std::int64_t TicksPerMillisecond = 10'000;
    static constexpr std::int64_t TicksPerSecond = 10'000'000;

    std::int64_t Ticks = 0;

    static constexpr TimeSpan FromSeconds(std::int64_t seconds) { return {seconds * TicksPerSecond}; }
    static constexpr TimeSpan FromDays(std::int64_t days) { return FromSeconds(days * 86400); }
    constexpr double TotalSeconds() const { return static_cast<double>(Ticks) / TicksPerSecond; }

    friend constexpr auto operator<=>(const TimeSpan&, const TimeSpan&) = default;
    friend constexpr TimeSpan operator+(TimeSpan a, TimeSpan b) { return {a.Ticks + b.Ticks}; }
    friend constexpr TimeSpan operator-(TimeSpan a, TimeSpan b) { return {a.Ticks - b.Ticks}; }
};

/// "1.02:03:04.5000000": days and fractions only when there are any.
std::ostream& operator<<(std::ostream& out, TimeSpan span);

/// A calendar date and time of day in UTC. An unset one is the first moment of the year 1.
struct DateTime {
    std::int64_t Ticks = 0;    // of 100 ns since 0001-01-01 00:00:00

    static DateTime At(int year, int month, int day, int hour = 0, int minute = 0, int second = 0);
    static DateTime UtcNow();

    int Year() const;
    int Month() const;        // from 1
    int Day() const;          // from 1
    int DayOfWeek() const;    // Sunday 0 to Saturday 6
    constexpr DateTime Date() const { return {Ticks - Ticks % TimeSpan::FromDays(1).Ticks}; }    // its midnight
    constexpr TimeSpan TimeOfDay() const { return {Ticks % TimeSpan::FromDays(1).Ticks}; }

    friend constexpr auto operator<=>(const DateTime&, const DateTime&) = default;
    friend constexpr DateTime operator+(DateTime a, TimeSpan b) { return {a.Ticks + b.Ticks}; }
    friend constexpr DateTime operator-(DateTime a, TimeSpan b) { return {a.Ticks - b.Ticks}; }
    friend constexpr TimeSpan operator-(DateTime a, DateTime b) { return {a.Ticks - b.Ticks}; }
};

inline constexpr DateTime UnixEpoch{621'355'968'000'000'000};

/// As web servers tell it, in whole seconds: "Thu, 24 Dec 2026 03:59:18 GMT".
std::string ToWebDate(DateTime time);
std::optional<DateTime> FromWebDate(std::string_view text);

/// What DateTime::UtcNow() reads. A headless run sets its own clock; an empty one brings the device's back.
void SetWallClock(std::function<DateTime()> clock);

}    // namespace Engine

using Engine::DateTime;
using Engine::TimeSpan;
