#include <gtest/gtest.h>

#include "model/entities/chest_templates.h"
#include "model/entities/item_templates.h"
#include "model/entities/items.h"

using namespace Shared::Messages::Entities;
using namespace Shared::Messages::Entities::Templates;

namespace {

std::string KeysOf(const Engine::RecordTable& table) {
    std::string keys;
    for (const Engine::Field& field : table.Fields()) keys += (keys.empty() ? "" : " ") + std::string(field.Key);
    return keys;
}

}    // namespace

// These records take members from several bases, and the server reads them in exactly this order.
TEST(RecordKeys, KeepTheServersOrderAcrossBases) {
    const std::string common = "Id Name Icon SortOrder Type Rarity";
    const std::string levels = "StartLevel CardRoomTypeId UnlockCondition FameLevel LevelParams " + common;
    const std::string rarities = "RarityCards RarityChances RarityUniques RarityDropTable " + common;
    const struct {
        const Engine::RecordTable& Table;
        std::string Keys;
    } cases[] = {
        {Engine::TableOf<WorkoutItem>(), "Level CardsCount TemplateId Icon SortOrder Type"},
        {Engine::TableOf<ShoesTemplate>(), levels},
        {Engine::TableOf<BallTemplate>(), "Category " + levels},
        {Engine::TableOf<ConsumableTemplate>(), "UseType UseTypeQuantity LevelParams " + common},
        {Engine::TableOf<ChestTemplate>(), "MinGold MaxGold MinSilver MaxSilver GiveAdCard NewCardChance " + rarities},
        {Engine::TableOf<CardPackTemplate>(), rarities},
        {Engine::TableOf<EquipLevelParam>(), "Level Accuracy Speed Loft Stamina Concentration"},
        {Engine::TableOf<EquipLevelUpgradeableParam>(),
         "UpgradeCards UpgradeGold UpgradeSilver EquipRate Charisma Level Accuracy Speed Loft Stamina Concentration"},
        {Engine::TableOf<BallLevelParam>(),
         "Weight Trajectory Spin Critical Level UpgradeCards UpgradeSilver UpgradeGold EquipRate Charisma"},
    };
    for (const auto& c : cases) EXPECT_EQ(KeysOf(c.Table), c.Keys) << ShortTypeName(*c.Table.Type);
}
