#include <gtest/gtest.h>

#include <set>

#include "match_rules/pcg_random.h"
#include "match_rules/pin_layout_generator.h"
#include "match_rules/records/match_module_helper.h"
#include "match_rules/stats_conversion_helper.h"

namespace {

using namespace Kesh::Match::MatchModuleHelper;
using namespace Shared::Messages;

/// Pins are numbered from 1 here, as bowlers do.
Pins Standing(const std::vector<int>& numbers) {
    auto pins = Pins::Empty();
    for (const int number : numbers) pins.Add(number - 1);
    return pins;
}

TEST(ThrowRules, FirstBallsHaveAClassAndSplitsAName) {
    const struct {
        std::vector<int> Standing;
        const char* Layout;
        ThrowResult Result;
        Text SplitName;
    } cases[] = {
        {{}, "", ThrowResult::Strike, {}},
        {{1, 2, 3, 4, 5, 6, 7, 8, 9, 10}, "", ThrowResult::Miss, {}},
        {{10}, "", ThrowResult::AnyPin, {}},
        {{1, 3}, "", ThrowResult::AnyPin, {}},
        {{10, 7}, "", ThrowResult::Split, "Snake Eyes"},
        {{2, 7}, "", ThrowResult::Split, "Baby Split"},
        {{8, 10}, "", ThrowResult::Split, ""},                                                       // has no name
        {{4, 6}, "44,33,35,22,24,23,11,13,15,17", ThrowResult::AnyPin, ""},                          // neighbours here
        {{7, 8}, "44,33,35,22,24,26,11,11,15,17", ThrowResult::Split, "Side-by-Side"},               // in one cell
        {{1, 2, 3, 4, 5, 6, 8, 9, 10}, "44,33,35,22,24,26,11,13,15,17", ThrowResult::AnyPin, {}},    // pin 7 is down
    };
    for (const auto& c : cases) {
        const Pins pins = Standing(c.Standing);
        EXPECT_EQ(GetResultForFirstThrowInFrame(pins, c.Layout), c.Result) << testing::PrintToString(c.Standing);
        EXPECT_EQ(GetSplitName(pins), c.SplitName) << testing::PrintToString(c.Standing);
    }
    EXPECT_EQ(GetResultForFirstThrowInFrame(nullptr, ""), ThrowResult::None);
    EXPECT_THROW(IsSplit({0, 1}, "44"), Error);    // a layout from outside that lacks a pin
    EXPECT_THROW(IsSplit({0, 1}, "44,head"), Error);
}

TEST(ThrowRules, SecondBallsGoOnWithTheRack) {
    const struct {
        ThrowResult First;
        std::vector<int> Start, End;
        ThrowResult Result;
    } cases[] = {
        {ThrowResult::AnyPin, {1, 2}, {}, ThrowResult::Spare},
        {ThrowResult::Split, {7, 10}, {}, ThrowResult::SpareAfterSplit},
        {ThrowResult::Split, {7, 10}, {10}, ThrowResult::Open},
        {ThrowResult::Split, {7, 10}, {7, 10}, ThrowResult::OpenMiss},
        {ThrowResult::Strike, {}, {}, ThrowResult::None},
    };
    for (const auto& c : cases)
        EXPECT_EQ(GetResultForSecondThrowInFrame(Standing(c.Start), Standing(c.End), c.First), c.Result) << c.First;
}

TEST(ThrowRules, APinStandsUprightOnTheDeck) {
    const struct {
        Vector3 Position, Rotation;
        bool IsUp;
    } cases[] = {
        {{3, 0.049f, 18}, {359, 270, 4.9f}, true},
        {{0, 0.05f, 0}, {}, false},
        {{0, -0.001f, 0}, {}, false},
        {{}, {5, 0, 0}, false},
        {{}, {0, 0, 355}, false},
    };
    for (const auto& c : cases) EXPECT_EQ(IsPinUp(c.Position, c.Rotation), c.IsUp) << c.Position << c.Rotation;
}

TEST(StatsConversion, FollowsTheServersCurves) {
    using namespace Kesh::Match::StatsConversionHelper;
    StatConversionConfig config;
    config.Speed = {{0, 1}, {100, 3}};
    config.SpinToRotation = {{0, 0}, {100, 90}};
    config.Luck = {{10, 0.1f}, {20, 0.2f}};
    config.Focus.Edit();
    EXPECT_FLOAT_EQ(SpeedStatToSpeed(50, config), 2);
    EXPECT_FLOAT_EQ(SpeedStatToSpeed(150, config), 3);
    EXPECT_FLOAT_EQ(SpinStatToRotation(-40, config), -36);
    EXPECT_FLOAT_EQ(ConcentrationStatToFocusChance(50, config), 0);
    EXPECT_THROW(StaminaStatToLuckChance(5, config), Error);
}

TEST(PcgRandom, StaysInRange) {
    Kesh::Pylk::Common::Misc::PcgRandom random(0, 0);
    // The first state is 1, which gives 0; the next is the multiplier plus 1.
    EXPECT_EQ(random.GetUInt32(), 0u);
    EXPECT_EQ(random.GetUInt32(), 3'837'872'008u);
    std::set<int> seen;
    for (int i = 0; i < 100; ++i) {
        seen.insert(random.GetInt32(5, 3));
        const double share = random.GetDouble();
        EXPECT_TRUE(share > 0 && share < 1);
    }
    EXPECT_EQ(seen, (std::set<int>{3, 4, 5}));
}

TEST(PinLayouts, LightRacksAreBalancedByHeavyOnes) {
    using namespace Shared::Messages::Configs;
    PinLayoutConfig config;
    List<Ref<RoomPinLayout>> candidates = List<Ref<RoomPinLayout>>::Empty();
    const auto offer = [&](const char* id, float weight) {
        auto layout = Make<PinLayout>();
        layout->Id = id;
        layout->Pattern = std::string("pattern of ") + id;
        config.Layouts.Add(layout);
        auto candidate = Make<RoomPinLayout>();
        candidate->LayoutID = id;
        candidate->Weight = weight;
        candidates.Add(candidate);
    };
    using Kesh::Pylk::Common::Misc::PinLayoutGenerator::GeneratePinLayouts;
    EXPECT_THROW(GeneratePinLayouts(candidates, config, nullptr), Error);

    offer("light", 10);
    offer("heavy", 90);
    for (int i = 0; i < 20; ++i) {
        const auto layouts = GeneratePinLayouts(candidates, config, nullptr);
        ASSERT_EQ(layouts.Count(), 5u);
        EXPECT_NE(layouts[0]->Id, layouts[1]->Id);
        EXPECT_EQ(layouts[1]->Layout, "pattern of " + *layouts[1]->Id);
    }
}

}    // namespace
