/*
 * Checks the conversion of dates to 32-bit Unix seconds, the bounds of days and weeks reckoned
 * from them, and the text forms of time spans and Guids. The tests are independent of each other,
 * except that one of them sets the wall clock for the whole process and has to give it back.
 */
#include "foundation/util/time_helper.h"

#include <gtest/gtest.h>

#include <sstream>

#include "engine/core/guid.h"

namespace {

int At(int month, int day, int hour = 0, int minute = 0, int second = 0) {
    return TimeHelper::ToUnixTimestamp(DateTime::At(2024, month, day, hour, minute, second));
}

TEST(TimeHelper, UnixSeconds) {
    EXPECT_EQ(TimeHelper::ToUnixTimestamp(DateTime::At(1970, 1, 2)), 86400);
    // A span counts ten million to the second, so this is 0.9 seconds, and the fraction is cut off
    // rather than rounded up.
    EXPECT_EQ(TimeHelper::ToUnixTimestamp(DateTime::At(1970, 1, 1) + TimeSpan{9'000'000}), 0);
    EXPECT_EQ(At(3, 5), 0x65e66080);
    // Dates outside the range of an int stop at its ends instead of wrapping round: 2040 gives the
    // largest value, the empty date the smallest.
    EXPECT_EQ(TimeHelper::ToUnixTimestamp(DateTime::At(2040, 1, 1)), 2147483647);
    EXPECT_EQ(TimeHelper::ToUnixTimestamp(DateTime{}), -2147483647 - 1);
}

TEST(TimeHelper, DaysAndWeeks) {
    const struct {
        const char* Name;
        // A week starts one second after Monday's midnight. A pivot on Sunday 10 March still
        // belongs to Monday the 4th, but its week end is already the Sunday after, the 17th.
        int Pivot, Monday, WeekEnd;
    } cases[] = {
        {"Monday", At(3, 4), At(3, 4, 0, 0, 1), At(3, 10, 23, 59, 59)},
        {"Wednesday", At(3, 6, 15), At(3, 4, 0, 0, 1), At(3, 10, 23, 59, 59)},
        {"Sunday", At(3, 10, 23, 59, 59), At(3, 4, 0, 0, 1), At(3, 17, 23, 59, 59)},
    };
    for (const auto& c : cases) {
        EXPECT_EQ(TimeHelper::FirstSecondOfWeek(c.Pivot), c.Monday) << c.Name;
        EXPECT_EQ(TimeHelper::LastSecondOfWeekEnd(c.Pivot), c.WeekEnd) << c.Name;
    }
}

TEST(TimeHelper, RelativeToToday) {
    Engine::SetWallClock([] { return DateTime::At(2024, 3, 1, 12); });
    EXPECT_EQ(TimeHelper::NowDaysFrom(At(3, 1, 1)), 0);
    // Calendar days count, not spans of 24 hours: the clock stands at noon on 1 March, and the
    // last second of 29 February, twelve hours back, is one day away.
    EXPECT_EQ(TimeHelper::NowDaysFrom(At(2, 29, 23, 59, 59)), 1);
    EXPECT_EQ(TimeHelper::NowDaysFrom(At(3, 2)), -1);
    EXPECT_EQ(TimeHelper::GetPreivousDayTimestampRange(0), std::pair(At(2, 29, 0, 0, 1), At(2, 29, 23, 59, 59)));
    Engine::SetWallClock({});
}

TEST(TimeSpan, ReadsLikeAClock) {
    const struct {
        // 7384 seconds are 2 hours, 3 minutes and 4 seconds. Days are written only when there are
        // some, and a fraction only when it is not zero, then with seven digits.
        TimeSpan Span;
        const char* Text;
    } cases[] = {{{}, "00:00:00"},
                 {{15'000'000}, "00:00:01.5000000"},
                 {TimeSpan::FromDays(1) + TimeSpan::FromSeconds(7384), "1.02:03:04"},
                 {{-10'000'000}, "-00:00:01"}};
    for (const auto& c : cases) {
        std::ostringstream out;
        out << c.Span;
        EXPECT_EQ(out.str(), c.Text);
    }
}

TEST(Guid, TextBothWays) {
    const Guid guid = Guid::New();
    EXPECT_EQ(Guid::Parse(guid.ToText()), guid);
    EXPECT_NE(guid, Guid::New());
    EXPECT_EQ(Guid::Parse("0F8FAD5B-d9cb-469f-a165-70867728950e")->ToText(), "0f8fad5b-d9cb-469f-a165-70867728950e");
    // In turn: nothing at all, one digit too few, a digit in the place of the first hyphen, and a
    // letter that is no hexadecimal digit.
    for (const char* wrong : {"", "0f8fad5b-d9cb-469f-a165-70867728950", "0f8fad5b0d9cb-469f-a165-70867728950e",
                              "0f8fad5b-d9cb-469f-a165-70867728950g"})
        EXPECT_FALSE(Guid::Parse(wrong)) << wrong;
}

}    // namespace
