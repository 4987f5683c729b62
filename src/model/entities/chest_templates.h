#pragma once

#include "engine/core/start_empty.h"
#include "model/configs/base_config.h"
#include "model/entities/entity_template.h"

namespace Shared::Messages::Entities {

/// An item that may drop, with its weight in the draw.
struct DropItemInfo : Record {
    FIELDS((Rarity, EntityRarity), (EntityId, Text), (Weight, uint32_t))
    DropItemInfo() { StartEmpty(EntityId); }
};

}    // namespace Shared::Messages::Entities

namespace Shared::Messages::Configs {

struct RarityParametrizedUint : Record {
    FIELDS((Rarity, Entities::EntityRarity), (Value, uint32_t))
};

struct RarityParametrizedFloat : Record {
    FIELDS((Rarity, Entities::EntityRarity), (Value, float))
};

/// What the chest and the card-pack configs share.
struct ICommonChancesHolder : BaseConfig {
    FIELDS((RarityMinCards, List<Ref<RarityParametrizedUint>>), (MultiplyChance, uint32_t))
    ICommonChancesHolder() {
        StartEmpty(RarityMinCards);
        MultiplyChance = 1;
    }
};

}    // namespace Shared::Messages::Configs

namespace Shared::Messages::Entities::Templates {

/// What a chest or a card pack holds, told by rarity. The sums are 32-bit and wrap.
struct IRandomRarityPack : BaseEntityTemplate, Configs::IValidableConfig {
    FIELDS((RarityCards, List<Ref<Configs::RarityParametrizedUint>>),    // cards; the rows of one rarity add up
           (RarityChances, List<Ref<Configs::RarityParametrizedFloat>>),
           (RarityUniques, List<Ref<Configs::RarityParametrizedUint>>),    // distinct items
           (RarityDropTable, List<Ref<DropItemInfo>>))
    IRandomRarityPack() { StartEmpty(RarityCards, RarityChances, RarityUniques, RarityDropTable); }

    uint32_t GetTotalCardCount() const;
    uint32_t GetCardsCountByRarity(EntityRarity entityRarity) const;
    virtual uint32_t GetTotalEntitiesInside() const;
    float GetNewCardChance() const;    // the highest chance; throws when there is none

    /// False, with a text, when cards are promised of a rarity that nothing in the drop table has.
    bool IsValid(const IConfigProvider* configProvider, std::string& errorMessage) const override;
};

struct ChestTemplate : IRandomRarityPack {
    FIELDS((MinGold, uint32_t), (MaxGold, uint32_t), (MinSilver, uint32_t), (MaxSilver, uint32_t),
           (GiveAdCard, bool),    // an extra card for watching an advertisement
           (NewCardChance, float))
    ChestTemplate() { Type = EntityType::Chest; }

    uint32_t GetTotalEntitiesInside() const override;    // gold and silver count as one each
    Ref<BaseEntity> CreateEntity() override;
};

struct CardPackTemplate : IRandomRarityPack {
    CardPackTemplate() { Type = EntityType::CardPack; }
    Ref<BaseEntity> CreateEntity() override;
};

struct ChestsInRoom : Record {
    FIELDS((RoomId, uint32_t), (ChestId, Text))
    ChestsInRoom() { StartEmpty(ChestId); }
};

struct CardPacksInRoom : Record {
    FIELDS((RoomId, uint32_t), (CardPackId, Text))
    CardPacksInRoom() { StartEmpty(CardPackId); }
};

/// Stands for one chest per room: which it is depends on the last room that the player has unlocked.
struct ChestGroupTemplate : BaseEntityTemplate {
    FIELDS((ChestsInRooms, List<Ref<ChestsInRoom>>))
    ChestGroupTemplate() {
        StartEmpty(ChestsInRooms);
        Type = EntityType::ChestGroup;
    }

    /// Throws when the group has no row for the room; none when the row names no chest.
    Ref<ChestTemplate> GetChestTemplate(int32_t lastUnlockedRoomId, const IEquipTemplates& templates) const;
    Ref<BaseEntity> CreateEntity() override;
};

/// The same for card packs.
struct CardPackGroupTemplate : BaseEntityTemplate {
    FIELDS((CardPacksInRooms, List<Ref<CardPacksInRoom>>))
    CardPackGroupTemplate() {
        StartEmpty(CardPacksInRooms);
        Type = EntityType::CardPackGroup;
    }

    Ref<CardPackTemplate> GetCardPackTemplate(int32_t lastUnlockedRoomId, const IEquipTemplates& templates) const;
    Ref<BaseEntity> CreateEntity() override;
};

/// How screens show a chest.
struct ChestVisualTemplate : Record {
    ENUM_MEMBER(ChestSize, int32_t, small, medium, big, pve)    // pve: with the sponsor's icon on the box

    FIELDS((ChestId, Text), (Name, Text), (Icon, Text), (NewCardChanceDisplay, bool), (RoomNumberDisplay, bool),
           (Size, ChestSize), (MainTexture, Text), (NewCardDropChance, float))
};

struct ChestVisualConfig : Configs::BaseConfig {
    FIELDS((VisualTemplates, List<Ref<ChestVisualTemplate>>))
    ChestVisualConfig() { StartEmpty(VisualTemplates); }
};

}    // namespace Shared::Messages::Entities::Templates
