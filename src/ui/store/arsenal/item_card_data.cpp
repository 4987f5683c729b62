#include "ui/store/arsenal/item_card_data.h"

#include <algorithm>

#include "common/vocabulary.h"
#include "engine/core/log.h"
#include "foundation/util/ui_utils.h"
#include "model/entities/chest_templates.h"
#include "model/entities/item_templates.h"
#include "model/entities/items.h"
#include "network/data/entity_templates_holder.h"

using namespace Shared::Messages::Entities;
using namespace Shared::Messages::Entities::Templates;
using Client::EntityTemplatesHolder;

namespace UISystem {

ItemCardData::ItemCardData(Ref<BaseEntityTemplate> itemTemplate, Ref<BaseEntity> entity, const Text& iconName,
                           bool isEquipped, bool isNew, Ref<BuyData> buyData)
    : Template(std::move(itemTemplate)),
      Entity(std::move(entity)),
      IsEquipped(isEquipped),
      IsNew(isNew),
      ItemBuyData(std::move(buyData)) {
    if (Template) FillData(iconName);
}

Ref<ItemCardData> ItemCardData::CloneWith(const Ref<BaseEntity>& newEntity) const {
    const auto clone = Make<ItemCardData>(Template, newEntity, "", IsEquipped, IsNew, ItemBuyData);
    clone->Name = Name;
    clone->Description = Description;
    clone->IconPath = IconPath;
    clone->UnlockLevel = UnlockLevel;
    clone->CardIdForUpgrade = CardIdForUpgrade;
    clone->IsPreview = IsPreview;
    return clone;
}

void ItemCardData::FillData(const Text& iconName) {
    if (Template.As<ChestTemplate>() || Template.As<ChestGroupTemplate>()) {
        IconPath = EntityTemplatesHolder::GetPathToChestIcon(iconName);
    } else if (Template.As<GoldPackTemplate>() || Template.As<SilverPackTemplate>()) {
        IconPath = EntityTemplatesHolder::GetPathToCurrencyIcon(iconName);
    } else if (Template.As<IUpgradeableEntityTemplate>()) {
        const auto ball = Template.As<BallTemplate>();
        IconPath = ball ? EntityTemplatesHolder::GetPathToBallIcon(iconName)
                        : EntityTemplatesHolder::GetPathToEquipIcon(iconName);
        if (ball && ball->Category != BallCategory::Newbie)
            StatLabel = UIUtils::GetUpperString(Game::Vocabulary::GetBallTypeName(ball->Category));
        IsItemOwned = bool(Entity);
        if (const auto item = Entity.As<BaseUpgradeableEntity>())
            TakeLevel(*item);
        else if (Entity)
            return LogError("arsenal", "!!!!!!!!!! ", Template->Id);
        FillLevels(CurrentLevel);
    }
}

void ItemCardData::TakeLevel(const BaseUpgradeableEntity& item) {
    CurrentLevel = item.Level;
    CardCount = item.CardsCount;
}

/// The row of a level says what it costs to reach it.
void ItemCardData::FillLevels(std::int32_t level) {
    const auto levels = Template.As<IUpgradeableEntityTemplate>();
    MaxLevel = levels->GetMaxLevel();
    UnlockLevel = levels->CardRoomTypeId;
    UnlockedFameLvl = levels->FameLevel;
    UnlockCondition = levels->UnlockCondition;
    const auto now = levels->GetLevelParam(std::max(level, 1));
    const auto next = levels->GetLevelParam(std::min(level + 1, MaxLevel));
    const auto top = levels->GetLevelParam(MaxLevel);
    CardToUpgrade = next->UpgradeCards;
    SilverToUpgrade = next->UpgradeSilver;
    EquipRate = now->EquipRate;
    UpdateEquipRate = next->EquipRate - EquipRate;
    MaxLvlEquipRate = top->EquipRate;
    Charisma = next->Charisma;
}

}    // namespace UISystem
