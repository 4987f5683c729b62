// An evening of play, told in data: what the player sees, buys, opens and takes along.

#include <gtest/gtest.h>

#include "match_rules/records/match_meta_data.h"
#include "model/configs/match/fame_levels.h"
#include "model/configs/match/pve_levels.h"
#include "model/configs/meta/chest_rewards.h"
#include "model/configs/meta/leagues.h"
#include "model/configs/meta/player_start.h"
#include "model/configs/meta/store.h"
#include "model/configs/template_configs.h"
#include "model/economy/win_chest_templates.h"
#include "model/entities/consumables.h"
#include "model/entities/equip_templates.h"
#include "model/entities/items.h"
#include "model/entities/presets.h"
#include "model/progression/league_version.h"
#include "protocol/envelope/base_message.h"
#include "protocol/serializer/serializer.h"
#include "starter_content.h"

using namespace Shared::Messages;
using namespace Shared::Messages::Configs;
using namespace Shared::Messages::Entities;
using namespace Shared::Messages::Entities::Templates;

namespace {

struct Player : IArsenalValidator {
    uint64_t Silver = 1000;
    std::vector<Ref<BaseEntity>> Arsenal;

    Ref<BaseEntity> GetArsenalItem(const Text& id) const override {
        for (const auto& item : Arsenal)
            if (item->TemplateId == id) return item;
        return nullptr;
    }
};

class Evening : public testing::Test {
protected:
    Evening() {
        std::vector<const IEntityTemplateList*> lists;
        for (const auto& config : StarterConfigs().All())
            if (const auto* list = dynamic_cast<const IEntityTemplateList*>(config.Get())) lists.push_back(list);
        Templates.BuildIndex(lists);
        for (const auto& item : Get<PlayerStartupSettings>().Inventory) Give(item->TemplateId);
    }

    /// The config as the client has it: read back from the bytes that it keeps.
    template <class Config>
    static Config& Get() {
        static const Ref<Config> kept = [] {
            const auto serializer = ISerializer::Create();
            const Ref<BaseConfig> delivered = &StarterConfigs().GetConfig<Config>();
            return serializer->Decompress<BaseConfig>(serializer->Compress(delivered)).template As<Config>();
        }();
        return *kept;
    }

    void Give(const Text& id) { Me.Arsenal.push_back(Templates.GetTemplate(id)->CreateEntity()); }

    EquipTemplates Templates;
    Player Me;
};

}    // namespace

TEST_F(Evening, RacksOfARoomStandInTheirOrder) {
    const auto room = Get<RoomsConfig>().GetRoomData(3);
    const auto racks =
        RandomPinLayoutGenerator::GeneratePinLayouts(*room->GetPinLayoutSequence("mixed"), Get<PinLayoutConfig>());
    ASSERT_EQ(racks.size(), 5u);
    EXPECT_EQ(racks[1]->Id, "Wings");
    EXPECT_EQ(racks[1]->Layout, "44,33,35,22,26,11,12,16,17,24");

    EXPECT_FALSE(Get<RoomsConfig>().GetRoomData(99));
    EXPECT_EQ(Get<RoomsConfig>().GetRoomDataOfFirst(99)->RoomId, 1);
    EXPECT_THROW(room->GetPinLayoutSequence("none"), Error);
}

TEST_F(Evening, ABallIsBoughtUpgradedAndTakenAlong) {
    const auto offer = Get<ShopItemsConfig>().Shop[3];    // the cheapest ball
    ASSERT_GE(Me.Silver, offer->SilverCost);
    Me.Silver -= offer->SilverCost;
    Give(offer->TemplateId);

    const auto ball = Me.GetArsenalItem(offer->TemplateId).As<BallItem>();
    const auto ballTemplate = Templates.GetTemplate(ball->TemplateId).As<BallTemplate>();
    EXPECT_EQ(ball->Type, EntityType::Ball);
    EXPECT_EQ(ball->IsEnoughCardsForUpgrade(ballTemplate), ErrorType::NotEnoughUpgradeCards);
    ball->CardsCount = ballTemplate->GetLevelParam(2)->UpgradeCards;
    EXPECT_EQ(ball->IsEnoughCardsForUpgrade(ballTemplate), ErrorType::Ok);
    const auto before = ball->GetParams(ballTemplate).As<BallLevelParam>();
    EXPECT_GT(ball->GetNextLevelParams(ballTemplate).As<BallLevelParam>()->Weight, before->Weight);
    ball->Level = ballTemplate->GetMaxLevel();
    EXPECT_EQ(ball->IsEnoughCardsForUpgrade(ballTemplate), ErrorType::FullyUpgraded);
    EXPECT_FALSE(ball->GetNextLevelParams(ballTemplate));
    EXPECT_EQ(ball->GetMaxParams(ballTemplate)->Level, 10);

    for (const char* id : {"power_1", "spin_1", "trajectory_1"}) Give(id);
    const struct {
        const char* Name;
        List<Text> Rack;
        bool IsValid;
    } racks[] = {
        {"empty", List<Text>::Empty(), true},
        {"six balls", {"newbie_1", "newbie_2", "newbie_3", "newbie_6", "power_1", "spin_1"}, true},
        {"a seventh", {"newbie_1", "newbie_2", "newbie_3", "newbie_6", "power_1", "spin_1", "trajectory_1"}, false},
        {"one twice", {"newbie_1", "newbie_1"}, false},
        {"not owned", {"newbie_1", "spin_6"}, false},
        {"shoes", {"newbie_1", "shoes_1"}, false},
        {"unknown", {"no_such_ball"}, false},
    };
    for (const auto& c : racks) {
        const auto rack = Make<RackspotPreset>();
        rack->Entities = c.Rack;
        EXPECT_EQ(rack->Validate(Templates, Me), c.IsValid) << c.Name;
        EXPECT_EQ(rack->Clone()->Validate(Templates, Me), c.IsValid) << c.Name;
    }
    const auto worn = Make<ArsenalPreset>();
    worn->Entities = {"character_1", "shoes_1", "gloves_1"};
    EXPECT_TRUE(worn->Validate(Templates, Me));
    Give("shoes_2");
    worn->Entities.Add("shoes_2");
    EXPECT_FALSE(worn->Validate(Templates, Me)) << "two pairs of shoes";
}

TEST_F(Evening, AChestIsBoughtAndOpened) {
    const auto group = Get<WinChestsConfig>().ChestTemplates[1]->ChestGroupId;
    const Text id = ChestGroupTemplateConfig::GetChestNormalizedTemplate(group, 2, Templates);
    EXPECT_EQ(id, "win_common_chest_room_2");
    EXPECT_EQ(ChestGroupTemplateConfig::GetChestNormalizedTemplate(id, 2, Templates), id);
    EXPECT_THROW(ChestGroupTemplateConfig::GetChestNormalizedTemplate(group, 77, Templates), Error);
    Text none;
    EXPECT_FALSE(ChestGroupTemplateConfig::TryGetChestNormalizedTemplate(id, 2, Templates, none));

    const auto chestTemplate = Templates.GetTemplate(id).As<ChestTemplate>();
    EXPECT_EQ(chestTemplate->GetTotalCardCount(), 11u);
    EXPECT_EQ(chestTemplate->GetCardsCountByRarity(EntityRarity::Rare), 1u);
    EXPECT_EQ(chestTemplate->GetTotalEntitiesInside(), 6u) << "four kinds of cards, gold and silver";
    EXPECT_FLOAT_EQ(chestTemplate->GetNewCardChance(), 0.35f);
    EXPECT_THROW(chestTemplate->CreateEntity(), Error);

    const auto chest = ChestItem::CreateNew(chestTemplate, 1, 120, {{"newbie_2", 8}, {"power_2", 1}}, {"power_2"});
    EXPECT_TRUE(chest->IsValid(chestTemplate));
    chest->Consume();
    EXPECT_FALSE(chest->IsValid(chestTemplate));
}

TEST_F(Evening, FameOpensTowers) {
    const auto& fame = Get<FameLevelConfig>();
    EXPECT_EQ(fame.GetFameLevel(99)->Id, 0);
    const auto level = fame.GetFameLevel(499);
    EXPECT_EQ(level->Id, 1);
    EXPECT_EQ(level->GetFameStep(499)->FameStepId, "step_1");
    EXPECT_EQ(level->GetNextFameStep(499)->FameStepId, "step_2");
    EXPECT_FALSE(level->GetNextFameStep(500));
    EXPECT_EQ(fame.GetNextFameLevel(level)->Id, 2);
    const auto last = fame.FameLevels.Items().back();
    EXPECT_EQ(fame.GetNextFameLevel(last)->Id, last->Id);
    EXPECT_EQ(level->GetAvailableSponsors().Count(), 3u);
    EXPECT_EQ(fame.GetFameLevelById(2)->GetQuestRange(), std::pair(1, 2));

    const auto tower = Get<PVELevelConfig>().GetPveLevel(level->GetFameStep(499)->GetLvlIDByOrder(2));
    EXPECT_EQ(tower->PVELevelId, "tower_2");
    EXPECT_EQ(level->GetFameStep(499)->GetLvlIDByOrder(9), "tower_1") << "an unknown place leads to the first tower";
    EXPECT_EQ(tower->Frames.Count(), 2u);
}

TEST_F(Evening, TheLeagueSeasonTurnsAtTheWeeksEnd) {
    const auto& leagues = Get<LeaguesConfig>();
    const auto sunday = leagues.GetCurrentLeagueInfo(DateTime::At(2024, 3, 10, 23, 59, 59));
    const auto monday = leagues.GetCurrentLeagueInfo(DateTime::At(2024, 3, 11));
    EXPECT_EQ(monday->Version, sunday->Version + 1);
    EXPECT_EQ(monday->Timestamp, sunday->ExpireTimestamp + 1);
    EXPECT_EQ(leagues.GetCurrentLeagueInfo(DateTime::At(2024, 3, 13))->Version, monday->Version)
        << "midnight is not enough";
    EXPECT_EQ(leagues.GetCurrentLeagueInfo(DateTime::At(2024, 1, 1))->Version, 1);

    const auto early = leagues.GetCurrentLeagueInfo(DateTime::At(2023, 12, 31, 23, 59, 59));
    EXPECT_EQ(early->Version, 0);
    EXPECT_EQ(early->ExpireTimestamp, leagues.GetCurrentLeagueInfo(DateTime::At(2024, 1, 1))->Timestamp - 1);

    EXPECT_EQ(leagues.GetNext("league_1")->Id, "league_2");
    EXPECT_EQ(leagues.GetNext("league_4")->Id, "league_4");
    EXPECT_EQ(leagues.GetPrevious("league_1")->Id, "league_1");
    EXPECT_THROW(leagues.GetNext("league_9"), Error);
    EXPECT_EQ(leagues.GetById("league_1")->GetRewardId(3), "league_1_silver");
    EXPECT_FALSE(leagues.GetById("league_1")->GetRewardId(11).Has());
}
