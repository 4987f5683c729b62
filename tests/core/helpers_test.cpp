#include <gtest/gtest.h>

#include "engine/core/error.h"
#include "foundation/util/list_extensions.h"
#include "foundation/util/math_extensions.h"
#include "foundation/util/ui_utils.h"

namespace {

using namespace MathExtensions::MathExtensionMethods;

TEST(UIUtils, ShortNumbers) {
    const struct {
        float Number;
        const char* Text;
    } cases[] = {{9999, "9999"},    {12345, "12.3K"},  {10000, "10K"},         {123456, "123K"},
                 {1234567, "1.2M"}, {12345678, "12M"}, {123456789.0f, "123M"}, {2.5f, "2.5"}};
    for (const auto& c : cases) EXPECT_EQ(UIUtils::KiloFormatWithoutSpace(c.Number), c.Text);
    EXPECT_EQ(UIUtils::KiloFormat(1500000), "1.5 M");
    EXPECT_EQ(UIUtils::CurrencyFormat(std::uint64_t(1234567)), "1 234 567");
    EXPECT_EQ(UIUtils::CurrencyFormat(0.0f), "0");
    EXPECT_EQ(UIUtils::GetEscapeURL("a b+\n&é"), "a%20b%2B%0A%26%C3%A9");
    EXPECT_EQ(UIUtils::GetStringWithUpperLetter("pin"), "Pin");
    EXPECT_FALSE(UIUtils::GetStringWithUpperLetter(nullptr).Has());
}

TEST(MathExtensions, MapsValues) {
    EXPECT_EQ(MapValue(5, 0, 10, 0, 100), 50);
    EXPECT_EQ(MapValue(-3, 0, 10, 0, 100), 0);
    EXPECT_EQ(MapValue(30, 0, 10, 0, 100), 100);

    const List<float> sources{0, 10, 20}, target{0, 1, 3};
    EXPECT_EQ(MapValue(15, sources, target), 2);
    EXPECT_EQ(MapValue(-5, sources, target), 0);
    EXPECT_EQ(MapValue(99, sources, target), 3);
    EXPECT_EQ(MapValue(15, sources, {1, 2}), 15);
    EXPECT_EQ(MapValue(15, sources, nullptr), 15);
}

TEST(MathExtensions, ReadsVectorsAndColors) {
    EXPECT_EQ(ToVector3("(1, 2.5, -3)"), (Vector3{1, 2.5f, -3}));
    EXPECT_EQ(ToVector2(" ( 4,5 ) "), (Vector2{4, 5}));
    EXPECT_EQ(ColorExtensions::ParseColor("1,0.5,0"), (Color{1, 0.5f, 0, 1}));
    for (const char* wrong : {"", "(1,2)", "(1,x,3)"}) EXPECT_THROW(ToVector3(wrong), Error) << wrong;
    EXPECT_THROW(ColorExtensions::ParseColor("1,1,1,1,1"), Error);
}

TEST(ListExtensions, ShufflesLikeTheServer) {
    const struct {
        int Seed;
        int Raw[3];
        List<int> Order;
    } cases[] = {{0, {1559595546, 1755192844, 1649316166}, {0, 4, 5, 8, 2, 1, 3, 6, 9, 7}},
                 {42, {1434747710, 302596119, 269548474}, {9, 0, 4, 2, 5, 7, 3, 8, 1, 6}}};
    for (const auto& c : cases) {
        SeededRandom random(c.Seed);
        for (const int raw : c.Raw) EXPECT_EQ(random.NextRaw(), raw);
        List<int> list{0, 1, 2, 3, 4, 5, 6, 7, 8, 9};
        EXPECT_EQ(ListExtensions::Shuffle(list, c.Seed), c.Order);
    }
}

}    // namespace
