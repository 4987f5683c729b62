#include <gtest/gtest.h>

#include <cmath>
#include <set>

#include "engine/core/json.h"
#include "foundation/util/time_helper.h"
#include "model/configs/match/pve_levels.h"
#include "model/configs/match/replay_selection.h"
#include "model/configs/meta/ad_placements.h"
#include "model/configs/meta/chest_rewards.h"
#include "model/configs/meta/leagues.h"
#include "model/configs/meta/player_groups.h"
#include "model/configs/meta/quest_configs.h"
#include "model/configs/meta/seasons.h"
#include "model/configs/meta/store.h"
#include "model/configs/parse.h"
#include "model/configs/template_configs.h"
#include "model/economy/placement_templates.h"
#include "model/economy/win_chest_templates.h"
#include "model/entities/chest_templates.h"
#include "model/entities/consumables.h"
#include "model/entities/equip_templates.h"
#include "model/entities/fallback_profiles.h"
#include "model/entities/item_templates.h"

using namespace Shared::Messages::Configs;
using namespace Shared::Messages::Entities;
using namespace Shared::Messages::Entities::Templates;

namespace {

/// The text with which the action throws, or "" when it does not.
template <class Action>
std::string ErrorOf(Action action) {
    try {
        action();
    } catch (const std::exception& error) {
        return error.what();
    }
    return "";
}

}    // namespace

TEST(Segments, TheNarrowestGroupThatEndsFirstCounts) {
    const auto groups = FromJson<ABGroupingConfig>(R"({"Groups": [{"Min": 0, "Max": 100, "Letter": "X"},
        {"Min": 0, "Max": 50, "Letter": "Y"}, {"Min": 10, "Max": 50, "Letter": "Z"}, {"Min": 200, "Max": 200}]})");
    const std::pair<int, const char*> cases[] = {{10, "Y"}, {49, "Y"}, {50, "X"}, {99, "X"}};
    for (const auto& [number, letter] : cases) EXPECT_EQ(groups->GetGroup(number)->Letter, letter) << number;
    for (const int number : {-1, 100, 200}) EXPECT_FALSE(groups->GetGroup(number)) << number;
}

TEST(Segments, ReplaysAreChosenBySegmentRoomAndWinRate) {
    const auto options = FromJson<ReplayControlOptions>(R"({"SegmentedControls": [
        {"RFMSegment": "A", "RoomOptions": []},
        {"RFMSegment": "DEFAULT", "RoomOptions": [{"RoomId": 1, "ControlIntervals": [
            {"Order": 2, "WinRateMin": 0, "WinRateMax": 100}, {"Order": 1, "WinRateMin": 40, "WinRateMax": 60}]}]}]})");
    EXPECT_EQ(options->Get(1, 60, "B")->Order, 1);
    EXPECT_EQ(options->Get(1, 60.5f, "B")->Order, 2);
    EXPECT_FALSE(options->Get(1, NAN, "B"));
    EXPECT_FALSE(options->Get(2, 50, "B"));
    EXPECT_FALSE(options->Get(1, 50, "A")) << "the player's own segment has no such room";
    EXPECT_EQ(options->ConfigTarget, ConfigTarget::ServerOnly);
}

TEST(Bands, RatingsAndProfilesHoldAtTheirEdges) {
    const auto leagues = FromJson<LeagueRatingsConfig>(R"({"RatingRanges": [
        {"LeagueId": "b", "Min": 1000, "Max": 1999}, {"LeagueId": "a", "Min": 0, "Max": 1500}]})");
    EXPECT_EQ(leagues->GetRangeByRating(1200)->LeagueId, "a");
    EXPECT_EQ(leagues->GetRangeByRating(1999)->LeagueId, "b");
    EXPECT_FALSE(leagues->GetRangeByRating(2000));

    const auto profiles = FromJson<ProfileDataFallbackConfig>(R"({"PlayerDataFallbacks": [
        {"RatingRange": {"Min": 0, "Max": 999}}, {"RatingRange": {"Min": 1000, "Max": 1999}},
        {"RatingRange": {"Min": 500, "Max": 1500}}]})");
    const std::pair<int, int> cases[] = {{1200, 2}, {1700, 1}, {2500, 0}, {-5, 0}};
    for (const auto& [rating, row] : cases)
        EXPECT_EQ(profiles->GetFallbackByRating(rating), profiles->PlayerDataFallbacks[row]) << rating;
}

TEST(Bands, SilverHasItsPriceInGold) {
    const auto prices = FromJson<BuySilverForGoldConfig>(
        R"({"Rates": [{"Min": 0, "Max": 999, "Rate": 100}, {"Min": 500, "Max": 5000, "Rate": 50}]})");
    const std::pair<uint64_t, uint32_t> rates[] = {{700, 100}, {999, 100}, {1000, 50}, {5000, 50}, {5001, 0}};
    for (const auto& [silver, rate] : rates) EXPECT_EQ(prices->GetRateForSilver(silver), rate) << silver;
    EXPECT_EQ(prices->GetGoldForSilver(100, 1050), 10u);
    EXPECT_EQ(prices->GetGoldForSilver(100, 0), 1u);
    EXPECT_EQ(prices->GetGoldForSilver(1, UINT64_MAX), UINT64_MAX);
    EXPECT_THROW(prices->GetGoldForSilver(0, 5001), Error);
    EXPECT_THROW(Make<BuyInReturnConfig>()->GetBuyInReturn(1), Error);
}

TEST(TemplateIndex, CountsWhatCanBeCollected) {
    const auto balls = FromJson<BallTemplateConfig>(R"({"Ball": [
        {"Id": "comet", "Rarity": "Epic", "CardRoomTypeId": 2, "LevelParams": [{"Level": 2}, {"Level": 1}]},
        {"Id": "marble", "LevelParams": [{"Level": 1}]}]})");
    const auto shoes = FromJson<ShoesTemplateConfig>(R"({"Shoes": [{"Id": "clogs", "LevelParams": [{"Level": 5}]}]})");
    EquipTemplates index;
    index.BuildIndex({balls.Get(), shoes.Get()});
    EXPECT_EQ(index.TotalBall, 1) << "a marble has no second level";
    EXPECT_EQ(index.TotalGear, 1);
    EXPECT_EQ(index.TotalCards, 2);
    EXPECT_EQ(index.GetRarityCount(EntityRarity::Epic), 1u);
    EXPECT_EQ(index.OfType(EntityType::Ball).size(), 2u);
    ASSERT_EQ(index.GetRoomUnlockTemplates(2).size(), 1u);
    EXPECT_EQ(index.GetRoomUnlockTemplates(2)[0]->Id, "comet");

    EXPECT_THROW(index.BuildIndex({balls.Get(), balls.Get()}), Error);
    EXPECT_TRUE(index.GetTemplate("clogs")) << "the earlier index stays";
    EXPECT_EQ(index.TotalCards, 2);
}

TEST(Consumables, LastByGamesOrUntilTheirHour) {
    DateTime now = DateTime::At(2024, 3, 10, 20);
    Engine::SetWallClock([&] { return now; });

    const auto drink = FromJson<ConsumableTemplate>(R"({"UseType": "ByDurationHrs", "UseTypeQuantity": 24})");
    const auto day = drink->CreateEntity().As<ConsumableItem>();
    now = DateTime::At(2024, 3, 11, 19, 59, 59);
    EXPECT_TRUE(day->IsValid(drink)) << "midnight does not end it";
    now = DateTime::At(2024, 3, 11, 20);
    EXPECT_FALSE(day->IsValid(drink));
    Engine::SetWallClock({});

    const auto gum = FromJson<ConsumableTemplate>(R"({"UseTypeQuantity": 1})");
    const auto game = gum->CreateEntity().As<ConsumableItem>();
    EXPECT_TRUE(game->IsValid(gum));
    game->UseTypeRemain = 0;
    EXPECT_FALSE(game->IsValid(gum));

    EXPECT_EQ(ErrorOf([&] { game->IsValid(Make<BallTemplate>()); }), "Type 'Ball' is not consumable template");
    gum->UseType = ConsumableTemplate::ConsumableType(2);
    EXPECT_EQ(ErrorOf([&] { game->IsValid(gum); }), "Consumable type '2' is not handled");
}

TEST(Profiles, AreMadeUpWithinTheirRanges) {
    const auto range = FromJson<ProfailMinMaxPair>(R"({"Min": 5, "Max": 4})");    // passes, as on the server
    EXPECT_TRUE(range->Validate("Pins"));
    EXPECT_EQ(range->GetRandValue(), 5);
    range->Min = 6;
    EXPECT_EQ(ErrorOf([&] { range->Validate("Pins"); }), "Min 6 > Max 4 Pins");

    const auto row = Make<PlayerDataFallback>();
    for (int i = 0; i < 9; ++i) {
        const auto ball = Make<BallInfo>();
        ball->TemplateID = "ball_" + std::to_string(i % 8);
        row->Balls.Add(ball);
    }
    const auto rack = row->GetRandomBalls(row->Balls);
    std::set<std::string> ids;
    for (const auto& ball : rack) ids.insert(*ball->TemplateID);
    EXPECT_EQ(rack.Count(), 6u);
    EXPECT_EQ(ids.size(), 6u);
    EXPECT_EQ(row->GetRandomBalls(nullptr).Count(), 0u);
}

TEST(SelfChecks, SayWhatIsWrong) {
    std::string message;
    const auto towers = FromJson<PVELevelConfig>(R"({"PVELevels": [{"Frames": [{"PinLayout": [
        {"Positions": "11,,13,15,"}, {"PinType": "BigPin", "Positions": "15,17"}]}, {"PinLayout": [{"Positions": "15"}]}]}]})");
    EXPECT_FALSE(towers->IsValid(nullptr, message));
    EXPECT_EQ(message, "Pin 15 is not unique in PveFramePins position. Remove from all except one. \n");

    const auto chests = FromJson<WinChestsConfig>(R"({"ChestTemplates": [{"Grade": "Nooby"}, {"Grade": "Common"}]})");
    EXPECT_FALSE(chests->IsValid(nullptr, message));
    EXPECT_EQ(message, "Add grades to ChestTemplates: Rare");
    chests->ChestTemplates.Add(
        FromJson<Shared::Messages::WinChests::Template::WinChestTemplate>(R"({"Grade": "Rare", "Weight": 5})"));
    EXPECT_FALSE(chests->IsValid(nullptr, message));
    EXPECT_EQ(message, "Add weights to grades in ChestTemplates: Common");

    const auto rooms = FromJson<RoomsConfig>(
        R"({"RoomsGame": [{"RoomId": 2, "Sequences": [{"Id": "A", "Layouts": [{}, {}]}, {"Id": "B"}]}]})");
    EXPECT_FALSE(rooms->IsValid(nullptr, message));
    EXPECT_EQ(message, "Fix pin layout sequences: Room_2_Sequence_A, Room_2_Sequence_B");

    const auto pack = FromJson<CardPackTemplate>(
        R"({"Id": "p", "RarityCards": [{"Rarity": "Common", "Value": 0}, {"Rarity": "Epic", "Value": 1}]})");
    EXPECT_FALSE(pack->IsValid(nullptr, message));
    EXPECT_EQ(message.substr(0, 34), "Rarity cards contains rarity Epic ");

    const auto news = FromJson<JournalFakeEventsConfig>(R"({"Events": [{"Id": "a"}, {"Id": "b"}, {"Id": "a"}]})");
    EXPECT_FALSE(news->Validate());
}

TEST(Indexes, GoOnAfterARepeatedEntry) {
    const auto ads = FromJson<AdPlacementsConfig>(R"({"PlacementTemplates": [{"Id": "ShopSoft"}, {"Id": "ShopSoft"}],
        "PlacementMappings": [{"PlacementId": "Practice", "Platform": "Android", "ServiceAdId": "a"},
                              {"PlacementId": "Practice", "Platform": "Android", "ServiceAdId": "b"}]})");
    using Shared::Messages::Placements::Configs::PlacementId;
    EXPECT_EQ(ads->GetServiceAdByIDandPlatform(PlacementId::Practice, PlacementPlatform::Android), "b");
    EXPECT_EQ(ads->GetServiceAdByIDandPlatform(PlacementId::Practice, PlacementPlatform::Ios), "");
    EXPECT_EQ(ads->GetPlacementIdByServiceID("c"), PlacementId::Undefined);
    EXPECT_EQ(ads->GetInterstitialIdForPlatform(PlacementPlatform::Android), "") << "the list is absent";
    EXPECT_THROW(ads->GetPlacementsMap(), Error);
    EXPECT_EQ(ads->GetPlacementsMap().size(), 1u);

    const auto advice = FromJson<RecommendationConfig>(
        R"({"Entities": [{"EntityId": "a", "Quantity": 1}, {"EntityId": "a", "Quantity": 2}]})");
    EXPECT_FALSE(advice->GetRecommendationByEnityTemplateId("a"));
    EXPECT_THROW(advice->BuildCache(), Error);
    EXPECT_EQ(advice->GetRecommendationByEnityTemplateId("a")->Quantity, 1);
}

TEST(Dates, AreReadAsUtcUnlessTheySayOtherwise) {
    const DateTime evening = DateTime::At(2026, 5, 31, 18, 30);
    for (const char* text : {"2026-05-31 18:30:00", "05/31/2026 18:30", "2026-05-31T18:30:00Z",
                             " 2026-05-31 20:30 +02:00 ", "2026-05-31T13:00:00.000-0530", "2026/05/31 18:30:00",
                             "5/31/2026 6:30 PM", "31 May 2026 18:30", "May 31, 2026 6:30:00 pm"})
        EXPECT_EQ(ParseDateTime(text), evening) << text;
    EXPECT_EQ(ParseDateTime("2026-05-31"), DateTime::At(2026, 5, 31));
    for (const char* text :
         {"soon", "2026-02-30", "2026-13-01", "2026-05-31 25:00", "", "31 Ma 2026", "5/31/2026 13:00 PM"})
        EXPECT_THROW(ParseDateTime(text), Error) << text;
}
