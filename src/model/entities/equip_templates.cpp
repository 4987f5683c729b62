/*
 * Keeps the templates of the configs in memory and answers lookups by id, kind, room and rarity.
 * BuildIndex walks the config lists once and fills a vector in config order, a hash map by id and
 * the public totals, and the other methods read what it left. Before the first build the lookups
 * find nothing and the totals are zero. The views by kind and by room scan the whole vector at
 * each call and return a new one, so a caller that needs a view often should keep it.
 */
#include "model/entities/equip_templates.h"

#include <map>

#include "engine/core/log.h"
#include "model/configs/template_configs.h"

namespace Shared::Messages::Entities::Templates {

namespace {

// Relies on the order of EntityType, where Character, Shoes, Gloves, Glasses, Accessory, Workout
// and Ball stand together. A kind inserted between Character and Ball would be counted too;
// Consumable is the first one past the range.
bool IsBallOrGear(EntityType type) { return EntityType::Character <= type && type <= EntityType::Ball; }

template <class Kind>
std::vector<Ref<Kind>> OfKind(const std::vector<Ref<IEntityTemplate>>& templates, EntityType type) {
    std::vector<Ref<Kind>> selected;
    for (const auto& entry : templates) {
        if (entry->Type == type) selected.push_back(entry.As<Kind>());
    }
    return selected;
}

}    // namespace

void EquipTemplates::BuildIndex(const std::vector<const Configs::IEntityTemplateList*>& configs) {
    std::vector<Ref<IEntityTemplate>> templates;
    std::unordered_map<std::string, Ref<IEntityTemplate>> indexes;
    for (const auto* config : configs) {
        for (const auto& [id, entityTemplate] : config->AsEnumerable()) {
            if (!indexes.emplace(*id, entityTemplate).second) throw Error(Join("template '", id, "' comes twice"));
            templates.push_back(entityTemplate);
        }
    }
    // The members are replaced only after each id has proved unique, which is why the work above
    // is done on locals.
    _templates = std::move(templates);
    _indexes = std::move(indexes);

    int32_t balls = 0;
    int32_t gear = 0;
    std::map<EntityRarity, int32_t> rarities;
    for (const auto& entityTemplate : _templates) {
        if (!IsBallOrGear(entityTemplate->Type)) continue;
        // A template that cannot rise above level 1 has nothing to collect and stays out of all
        // the totals.
        if (TemplateAs<IUpgradeableEntityTemplate>(entityTemplate)->GetMaxLevel() <= 1) continue;
        ++rarities[entityTemplate->Rarity];
        // The conditional yields the counter itself, not a copy, so the increment reaches it. The
        // character counts as gear.
        ++(entityTemplate->Type == EntityType::Ball ? balls : gear);
    }
    // A rarity that no counted template has reads as zero, because operator[] inserts a zero for a
    // missing key.
    TotalCommons = rarities[EntityRarity::Common];
    TotalEpics = rarities[EntityRarity::Epic];
    TotalRares = rarities[EntityRarity::Rare];
    // With 3 commons, 1 epic and 2 rares this is 6.
    TotalCards = TotalCommons + TotalEpics + TotalRares;
    TotalBall = balls;
    TotalGear = gear;
}

Ref<IEntityTemplate> EquipTemplates::GetTemplate(const Text& key) const {
    const auto found = _indexes.find(*key);
    // An unknown id is no error here: the caller gets null and must check for it.
    return found == _indexes.end() ? nullptr : found->second;
}

std::vector<Ref<IUpgradeableEntityTemplate>> EquipTemplates::GetRoomUnlockTemplates(int32_t roomId) const {
    std::vector<Ref<IUpgradeableEntityTemplate>> unlocked;
    for (const auto& entityTemplate : _templates) {
        // The cast doubles as the filter: packs, cards and other templates without upgrades come
        // out null and are skipped.
        const auto upgradeable = entityTemplate.As<IUpgradeableEntityTemplate>();
        if (upgradeable && upgradeable->CardRoomTypeId == roomId) unlocked.push_back(upgradeable);
    }
    return unlocked;
}

uint64_t EquipTemplates::GetRarityCount(EntityRarity targetRarity) const {
    switch (targetRarity) {
        case EntityRarity::Common:
            return TotalCommons;
        case EntityRarity::Rare:
            return TotalRares;
        case EntityRarity::Epic:
            return TotalEpics;
    }
    // Reached by a value outside the three named rarities.
    return 0;
}

std::vector<Ref<IEntityTemplate>> EquipTemplates::OfType(EntityType type) const {
    return OfKind<IEntityTemplate>(_templates, type);
}
std::vector<Ref<GoldPackTemplate>> EquipTemplates::GoldPacks() const {
    return OfKind<GoldPackTemplate>(_templates, EntityType::GoldPack);
}
std::vector<Ref<SilverPackTemplate>> EquipTemplates::SilverPacks() const {
    return OfKind<SilverPackTemplate>(_templates, EntityType::SilverPack);
}
std::vector<Ref<CardTemplate>> EquipTemplates::Cards() const {
    return OfKind<CardTemplate>(_templates, EntityType::Card);
}
std::vector<Ref<ChestTemplate>> EquipTemplates::Chests() const {
    return OfKind<ChestTemplate>(_templates, EntityType::Chest);
}

}    // namespace Shared::Messages::Entities::Templates
