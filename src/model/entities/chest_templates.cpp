/*
 * Answers questions about the contents of chests and card packs, checks that their promised cards
 * can be drawn, and picks the chest or pack of a room. The counts come from the rarity rows of the
 * template alone; nothing is drawn here. Groups hold only ids by room, which they resolve through
 * the template look-up that the caller hands in.
 */
#include "model/entities/chest_templates.h"

#include <algorithm>

#include "engine/core/log.h"

namespace Shared::Messages::Entities::Templates {

namespace {

uint32_t Sum(const List<Ref<Configs::RarityParametrizedUint>>& rows) {
    uint32_t sum = 0;
    for (const auto& row : rows) sum += row->Value;
    return sum;
}

/// The first row of the room. Rooms are unsigned on the wire, so a negative id matches none.
template <class Row>
const Row* RowOfRoom(const List<Ref<Row>>& rows, int32_t roomId) {
    for (const auto& row : rows) {
        // A plain == would convert -1 to 4294967295 and match a row of that number; cmp_equal
        // compares the true values.
        if (std::cmp_equal(row->RoomId, roomId)) return row.Get();
    }
    return nullptr;
}

}    // namespace

uint32_t IRandomRarityPack::GetTotalCardCount() const { return Sum(RarityCards); }

uint32_t IRandomRarityPack::GetCardsCountByRarity(EntityRarity entityRarity) const {
    uint32_t sum = 0;
    for (const auto& row : RarityCards) {
        if (row->Rarity == entityRarity) sum += row->Value;
    }
    return sum;
}

uint32_t IRandomRarityPack::GetTotalEntitiesInside() const { return Sum(RarityUniques); }

float IRandomRarityPack::GetNewCardChance() const {
    // The search below starts from the first row, so there must be one.
    if (RarityChances.Count() == 0) throw Error(Join("template '", Id, "' has no card chances"));
    float highest = RarityChances[0]->Value;
    for (const auto& row : RarityChances) highest = std::max(highest, row->Value);
    return highest;
}

bool IRandomRarityPack::IsValid(const IConfigProvider*, std::string& errorMessage) const {
    // Clears what an earlier check may have left, so that success comes with an empty text.
    errorMessage.clear();
    for (const auto& cards : RarityCards) {
        // A row of no cards promises nothing and needs no drop.
        if (cards->Value == 0) continue;
        const auto& drops = RarityDropTable.Items();
        // One drop of the rarity is enough; its weight is not looked at.
        if (std::any_of(drops.begin(), drops.end(), [&](const auto& drop) { return drop->Rarity == cards->Rarity; }))
            continue;
        const std::string newLine = "\n" + std::string(38, ' ');
        errorMessage = Join("Rarity cards contains rarity ", cards->Rarity, " ", newLine, "with cards count ",
                            cards->Value, ", but RarityDropTable does not contains", newLine, "any items with ",
                            cards->Rarity, " rarity!", newLine, "Template id: ", Id);
        // Stops at the first rarity without drops, so the text names one problem at a time.
        return false;
    }
    return true;
}

uint32_t ChestTemplate::GetTotalEntitiesInside() const {
    // Either bound is enough: with 2 distinct items, gold from 0 to 50 and no silver, the total is
    // 2 + 1 + 0 = 3.
    const bool givesGold = MinGold != 0 || MaxGold != 0;
    const bool givesSilver = MinSilver != 0 || MaxSilver != 0;
    // The qualified name reaches the base version; without it the method would call itself without
    // end.
    return IRandomRarityPack::GetTotalEntitiesInside() + (givesGold ? 1 : 0) + (givesSilver ? 1 : 0);
}

// This signature has no room for contents, while ChestItem::CreateNew needs gold, silver and items
// that are already drawn.
Ref<BaseEntity> ChestTemplate::CreateEntity() { throw Error("Chest can't be created directly!"); }
Ref<BaseEntity> CardPackTemplate::CreateEntity() { throw Error("Card pack can't be created directly!"); }
Ref<BaseEntity> ChestGroupTemplate::CreateEntity() { throw Error("ChestGroup can't be created directly!"); }
Ref<BaseEntity> CardPackGroupTemplate::CreateEntity() { throw Error("CardPackGroup can't be created directly!"); }

Ref<ChestTemplate> ChestGroupTemplate::GetChestTemplate(int32_t lastUnlockedRoomId,
                                                        const IEquipTemplates& templates) const {
    // The room must match exactly, with no fall-back to a lower one: rows for rooms 1 and 2 do not
    // serve room 3.
    const ChestsInRoom* row = RowOfRoom(ChestsInRooms, lastUnlockedRoomId);
    if (!row) throw Error(Join("Can't find chest template ", Id, " config for room ", lastUnlockedRoomId));
    // Unlike a missing row, an id of another kind of template does not throw but gives none, so
    // callers have to check the result.
    return templates.GetTemplate(row->ChestId).As<ChestTemplate>();
}

Ref<CardPackTemplate> CardPackGroupTemplate::GetCardPackTemplate(int32_t lastUnlockedRoomId,
                                                                 const IEquipTemplates& templates) const {
    const CardPacksInRoom* row = RowOfRoom(CardPacksInRooms, lastUnlockedRoomId);
    if (!row) throw Error(Join("Can't find card pack template ", Id, " config for room ", lastUnlockedRoomId));
    return templates.GetTemplate(row->CardPackId).As<CardPackTemplate>();
}

}    // namespace Shared::Messages::Entities::Templates

using namespace Shared::Messages::Configs;
using namespace Shared::Messages::Entities;
using namespace Shared::Messages::Entities::Templates;

// IEntityTemplate stands as the base here because BaseEntityTemplate is only another name for it.
RECORDS((DropItemInfo), (RarityParametrizedUint), (RarityParametrizedFloat), (ICommonChancesHolder, BaseConfig),
        (IRandomRarityPack, IEntityTemplate), (ChestTemplate, IRandomRarityPack), (CardPackTemplate, IRandomRarityPack),
        (ChestsInRoom), (CardPacksInRoom), (ChestGroupTemplate, IEntityTemplate),
        (CardPackGroupTemplate, IEntityTemplate), (ChestVisualTemplate), (ChestVisualConfig, BaseConfig))
