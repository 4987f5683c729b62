/*
 * Declares the templates from which items are made. The constructor of each template sets Type, by
 * which EquipTemplates sorts templates into views and totals, and CreateEntity makes the item that
 * goes with it. The gear kinds share one kind of level row and differ just in those two points,
 * balls have rows of their own, and cards, packs and offers have no levels. A new kind needs its
 * Type, its CreateEntity and an entry in the tables of the source file.
 */
#pragma once

#include "engine/core/start_empty.h"
#include "model/entities/entity_template.h"

namespace Shared::Messages::Entities::Templates {

using GearTemplate = UpgradeableEntityTemplate<EquipLevelUpgradeableParam>;

struct CharacterTemplate : GearTemplate {
    // Type has to agree with the class: the totals read it to decide what is gear, and the new
    // item copies it.
    CharacterTemplate() { Type = EntityType::Character; }
    Ref<BaseEntity> CreateEntity() override;
};

struct ShoesTemplate : GearTemplate {
    ShoesTemplate() { Type = EntityType::Shoes; }
    Ref<BaseEntity> CreateEntity() override;
};

struct GlovesTemplate : GearTemplate {
    GlovesTemplate() { Type = EntityType::Gloves; }
    Ref<BaseEntity> CreateEntity() override;
};

struct GlassesTemplate : GearTemplate {
    GlassesTemplate() { Type = EntityType::Glasses; }
    Ref<BaseEntity> CreateEntity() override;
};

/// Medallions, as the player knows them.
struct AccessoryTemplate : GearTemplate {
    AccessoryTemplate() { Type = EntityType::Accessory; }
    Ref<BaseEntity> CreateEntity() override;
};

struct WorkoutTemplate : GearTemplate {
    WorkoutTemplate() { Type = EntityType::Workout; }
    Ref<BaseEntity> CreateEntity() override;
};

// Its rows are BallLevelParam, the type to which BallItem::GetMaxParams casts the top row.
struct BallTemplate : UpgradeableEntityTemplate<BallLevelParam> {
    FIELDS((Category, BallCategory))
    BallTemplate() { Type = EntityType::Ball; }
    Ref<BaseEntity> CreateEntity() override;
};

struct CardTemplate : BaseEntityTemplate {
    FIELDS((For, Text))    // the template id of the item that the card upgrades
    CardTemplate() {
        StartEmpty(For);
        Type = EntityType::Card;
    }
    Ref<BaseEntity> CreateEntity() override;
};

struct GoldPackTemplate : BaseEntityTemplate {
    // Copied into the item when it is made, so a later change here does not reach packs that
    // already exist.
    FIELDS((GoldAmount, uint32_t))
    GoldPackTemplate() { Type = EntityType::GoldPack; }
    Ref<BaseEntity> CreateEntity() override;
};

struct SilverPackTemplate : BaseEntityTemplate {
    FIELDS((SilverAmount, uint32_t))
    SilverPackTemplate() { Type = EntityType::SilverPack; }
    Ref<BaseEntity> CreateEntity() override;
};

/// Lasts UseTypeQuantity games, or as many hours from the moment the item is made.
struct ConsumableTemplate : ParametrizedEntityTemplate<EquipLevelParam> {
    // Sets the unit of UseTypeQuantity: a quantity of 3 means three games with ByGamesCount and
    // three hours with ByDurationHrs.
    ENUM_MEMBER(ConsumableType, int32_t, ByGamesCount, ByDurationHrs)

    FIELDS((UseType, ConsumableType), (UseTypeQuantity, int32_t))
    ConsumableTemplate() { Type = EntityType::Consumable; }
    Ref<BaseEntity> CreateEntity() override;
};

/// So many of one item.
struct ItemWithCount : Record {
    FIELDS((EntityId, Text), (Count, uint32_t))
    ItemWithCount() {
        StartEmpty(EntityId);
        // An entry that sets just EntityId stands for one item, not for none.
        Count = 1;
    }
};

/// One price tier of a special offer.
struct SpecialOfferItemTemplate : BaseEntityTemplate {
    // SpecialOfferItem::CreateNew copies Silver and Gold to the item but takes over neither
    // Generate, ERImproverVisual nor Items.
    FIELDS((Silver, uint32_t), (Gold, uint32_t), (Generate, ItemsGeneration),
           (ERImproverVisual, Text),    // a look that replaces the group's own
           (Items, List<Ref<ItemWithCount>>))
    SpecialOfferItemTemplate() {
        StartEmpty(Items);
        Type = EntityType::SpecialOfferItem;
    }
    Ref<BaseEntity> CreateEntity() override;
};

}    // namespace Shared::Messages::Entities::Templates
