#include "foundation/util/format.h"

#include <gtest/gtest.h>

#include <limits>

namespace {

TEST(Format, Numbers) {
    const struct {
        double Value;
        const char* Pattern;
        const char* Text;
    } cases[] = {
        {0, "", "0"},
        {-0.0, "", "0"},
        {1234567.5, "", "1234567.5"},
        {0.1, "", "0.1"},
        {1234567890123456789.0, "", "1.2345678901234568e+18"},
        {7, "00", "07"},
        {123, "00", "123"},
        {0.5, "0", "1"},
        {-0.4, "0", "0"},
        {2.5, "0", "3"},
        {12.3, "0.00", "12.30"},
        {9.995, "0.00", "10.00"},
        {0.04, "0.0", "0.0"},
        {12.34, "0.#", "12.3"},
        {12.04, "0.#", "12"},
        {1234567, "#,0", "1,234,567"},
        {123, "#,0", "123"},
        {0, "##.#", ""},
        {0.25, "##.#", ".3"},
        {0.123, "0.0%", "12.3%"},
        {1e20, "0", "100000000000000000000"},
        {99.96, "0.#", "100"},
        {0.001, "0.#", "0"},
        {-1500, "#,0", "-1,500"},
    };
    for (const auto& c : cases) EXPECT_EQ(FormatNumber(c.Value, c.Pattern), c.Text) << c.Value << " " << c.Pattern;
    EXPECT_EQ(FormatNumber(0.1f), "0.1");
    EXPECT_EQ(FormatNumber(std::numeric_limits<std::uint64_t>::max()), "18446744073709551615");
    EXPECT_EQ(FormatNumber(std::numeric_limits<std::int64_t>::min(), "#,0"), "-9,223,372,036,854,775,808");
}

TEST(Format, Placeholders) {
    EXPECT_EQ(Format("{1}h : {0:00}m", 5, std::string("2")), "2h : 05m");
    EXPECT_EQ(Format("{0} {1} {x} {", true), "True {1} {x} {");    // what has no value stays
    EXPECT_EQ(Format("{{0}} {0:0.00}%", 0.5f), "{0} 0.50%");
}

}    // namespace
