#pragma once

#include "engine/core/text.h"
#include "model/entities/entity_template.h"

namespace Shared::Messages::Entities {
struct BaseUpgradeableEntity;
}

namespace UISystem {

ENUM(CurrencyType, std::int32_t, Silver, Gold, Real, None)

/// What screens show of an item: a ball, gear, a chest or a pack, owned or not. Made anew when the owned item changes.
struct ItemCardData : Object {
    using BaseEntity = Shared::Messages::Entities::BaseEntity;
    using BaseEntityTemplate = Shared::Messages::Entities::Templates::BaseEntityTemplate;

    /// The terms on which it is sold.
    struct BuyData : Object {
        UISystem::CurrencyType CurrencyType = UISystem::CurrencyType::Silver;          // of the price
        UISystem::CurrencyType RewardCurrencyType = UISystem::CurrencyType::Silver;    // that it gives, if any
        float Price = 0;
        std::int32_t Count = 1;    // how many there are, or what a pack holds
    };

    ItemCardData(Ref<BaseEntityTemplate> itemTemplate, Ref<BaseEntity> entity, const Text& iconName = "",
                 bool isEquipped = false, bool isNew = false, Ref<BuyData> buyData = nullptr);
    Ref<ItemCardData> CloneWith(const Ref<BaseEntity>& newEntity) const;

    // Set by whoever shows it.
    Text Name = "", Description = "";
    Text CardIdForUpgrade = "";    // the card that upgrades it
    std::int32_t AppearanceRoomId = -1;
    bool IsPreview = false;    // neither to be equipped nor upgraded
    bool HasFame = false;      // the player, as much as it takes
    Ref<BaseEntityTemplate> Template;
    Ref<BaseEntity> Entity;    // none: not owned
    bool IsEquipped = false, IsNew = false;
    Ref<BuyData> ItemBuyData;

    // What follows from the template and the level.
    bool IsItemOwned = false;
    std::int32_t UnlockLevel = 0, UnlockedFameLvl = 0;
    Shared::Messages::Entities::Templates::UnlockCondition UnlockCondition{};
    std::int32_t MaxLevel = 1, CurrentLevel = 1;
    std::uint32_t CardCount = 0, CardToUpgrade = 0;
    std::uint64_t SilverToUpgrade = 0;
    std::string StatLabel, IconPath;
    std::uint64_t EquipRate = 0, UpdateEquipRate = 0, MaxLvlEquipRate = 0;    // now, more at the next level, at the top
    double Charisma = 0;                                                      // at the next level

    Text Id() const { return Template ? Template->Id : Text(); }
    bool IsBall() const { return Template && Template->Type == Shared::Messages::Entities::EntityType::Ball; }
    bool IsBeginnerItem() const { return MaxLevel == 1; }
    bool IsMaxLevel() const { return CurrentLevel >= MaxLevel; }
    bool HasCardsToUpgrade() const { return CurrentLevel < MaxLevel && CardCount >= CardToUpgrade; }

private:
    void FillData(const Text& iconName);
    void FillLevels(std::int32_t level);
    void TakeLevel(const Shared::Messages::Entities::BaseUpgradeableEntity& item);
};

}    // namespace UISystem
