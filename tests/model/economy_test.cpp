#include <gtest/gtest.h>

#include <limits>

#include "foundation/util/time_helper.h"
#include "model/economy/placements.h"
#include "model/economy/season_pass.h"
#include "model/economy/special_offers.h"
#include "model/economy/wheel_of_fortune.h"

namespace {

using namespace Shared::Messages;

TEST(Placement, AnEmptiedCounterRefillsAfterItsCooldown) {
    Placements::Configs::PlacementTemplate design;
    design.MaxShows = 2;
    design.CooldownInHours = 1.5f;

    const Ref<Placements::Placement> counter = Placements::Placement::Create(design);
    counter->ConsumeShow(1000, design);
    EXPECT_TRUE(counter->HasShowsLeft());
    counter->ConsumeShow(1000, design);
    EXPECT_FALSE(counter->HasShowsLeft());
    EXPECT_EQ(counter->NextCooldown, 6400);

    counter->RecalculateShowsLeft(6399, design);
    EXPECT_EQ(counter->ShowsLeft, 0);
    counter->RecalculateShowsLeft(6400, design);
    EXPECT_EQ(counter->ShowsLeft, 2);
    counter->ConsumeShow(7000, design);
    counter->RecalculateShowsLeft(7001, design);
    EXPECT_EQ(counter->ShowsLeft, 1);    // not before it is empty
    EXPECT_EQ(counter->NextCooldown, 6400);

    design.AutoCooldown = false;    // such a counter never refills
    const Ref<Placements::Placement> once = Placements::Placement::Create(design);
    for (int i = 0; i < 3; ++i) once->ConsumeShow(1000, design);
    once->RecalculateShowsLeft(std::numeric_limits<int32_t>::max(), design);
    EXPECT_EQ(once->ShowsLeft, 0);
    EXPECT_EQ(once->NextCooldown, 0);
}

template <class T, class... Members>
Ref<T> Row(Members... members) {
    Ref<T> row = Make<T>();
    (members(*row), ...);
    return row;
}

TEST(SpecialOffers, ThresholdsAndRangesPickTheHighestThatFits) {
    using namespace SpecialOffer::Config;

    RFMSegmentValues axis;
    const auto segment = [&](const char* letter, float threshold) {
        axis.Segments.Add(Row<RFMSegmentValue>([&](auto& row) {
            row.Letter = letter;
            row.Threshold = threshold;
        }));
    };
    EXPECT_FALSE(axis.FindSegment(1));
    segment("C", 0);
    segment("A", 10);
    segment("B", 5);
    const struct {
        float Value;
        const char* Letter;
    } segments[] = {{10, "A"}, {7, "B"}, {0, "C"}, {-3, "C"}, {std::numeric_limits<float>::quiet_NaN(), "C"}};
    for (const auto& c : segments) EXPECT_EQ(axis.FindSegment(c.Value)->Letter, c.Letter) << c.Value;

    AfterBuyOneTimeOfferConfig offers;
    const auto range = [&](float min, float max, int tier) {
        offers.TierRange.Add(Row<OfferTierRange>([&](auto& row) {
            row.Min = min;
            row.Max = max;
            row.Tier = tier;
        }));
    };
    range(0, 100, 1);
    range(50, 60, 2);
    EXPECT_EQ(offers.GetOfferTier(55)->Tier, 2);
    EXPECT_EQ(offers.GetOfferTier(70)->Tier, 1);
    EXPECT_FALSE(offers.GetOfferTier(100));
}

TEST(SpecialOffers, NewItemsAreFoundOnceTheirIndexIsBuilt) {
    using namespace SpecialOffer::Config;
    using Scenario = SpecialOfferNewItem::SpecialOfferNewItemScenario;

    SpecialOfferNewItemsConfig config;
    for (int count : {3, 5})
        config.NewItems.Add(Row<SpecialOfferNewItem>([&](auto& row) {
            row.Id = "ball_a";
            row.OfferTier = 1;
            row.RoomId = 2;
            row.Count = count;
        }));
    EXPECT_FALSE(config.GetItem("ball_a", Scenario::NewItem, 1, 2));
    config.BuildIndex();
    config.BuildIndex();
    EXPECT_EQ(config.GetItem("ball_a", Scenario::NewItem, 1, 2)->Count, 3);
    EXPECT_FALSE(config.GetItem("ball_a", Scenario::ExistingItem, 1, 2));
}

TEST(WheelOfFortune, EachRoomHasItsOwnRewards) {
    using namespace WheelOfFortune;

    SpinnerTemplate spinner;
    spinner.ItemsDropTable.Add(Row<SpinnerTemplate::RoomSpinnerDropTable>([](auto& row) { row.Room = 1; }));
    spinner.ItemsDropTable.Add(Row<SpinnerTemplate::RoomSpinnerDropTable>([](auto& row) {
        row.Room = 2;
        row.ItemsDropTable = nullptr;
    }));
    EXPECT_EQ(spinner.GetDropTableByRoom(1).Count(), 0u);
    for (const int room : {2, 7}) EXPECT_THROW(spinner.GetDropTableByRoom(room), Error) << room;
}

TEST(SeasonPass, ANewLevelWaitsToBeReached) {
    using namespace RewardLine;

    Template::RewardLineItemTemplate design;
    design.RewardLevel = 4;
    design.PaidRewardSlot->RewardEnitityId = "chest_gold";

    const Ref<RewardLineItem> item = RewardLineItem::Create(design);
    EXPECT_EQ(item->RewardLevel, 4);
    EXPECT_EQ(item->PaidRewardSlot->RewardEnitityId, "chest_gold");
    EXPECT_EQ(item->FreeRewardSlot->Status, RewardStatus::NotOpened);
}

}    // namespace
