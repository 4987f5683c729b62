/*
 * Joins the server's inventory component with the item templates into one list of owned items and
 * answers questions from that list. It is built once both the component and the templates are
 * there, whichever comes second, and rebuilt when either comes anew. Later presets, racks and
 * upgrades are written into the held component, and HandleChange then recounts and tells the
 * listeners. Which items count as new is kept apart in _newItems, so a rebuild does not forget
 * what was looked at.
 */
#include "player/player_inventory.h"

#include <algorithm>

#include "engine/core/log.h"
#include "network/data/entity_templates_holder.h"
#include "protocol/envelope/base_message.h"

using namespace Shared::Messages::Entities;
using namespace Shared::Messages::Entities::Templates;

namespace Client {
namespace {

// Rests on the order of the enum: whatever is declared before Ball counts as gear.
bool IsGear(EntityType type) { return type < EntityType::Ball; }

bool HasLevels(const BaseEntityTemplate& entityTemplate) {
    const auto* upgradeable = dynamic_cast<const IUpgradeableEntityTemplate*>(&entityTemplate);
    return upgradeable && upgradeable->GetMaxLevel() >= 2;
}
// True when the class allows levels but the maximum is below 2; a template of another class is
// false here and in HasLevels alike.
bool HasOneLevelOnly(const BaseEntityTemplate& entityTemplate) {
    return dynamic_cast<const IUpgradeableEntityTemplate*>(&entityTemplate) && !HasLevels(entityTemplate);
}

}    // namespace

PlayerInventory::PlayerInventory(const Ref<EntityTemplatesHolder>& templates) : _templates(templates) {
    if (_templates) _templates->OnInited.Attach(Bind<&PlayerInventory::InitInventoryItems>(this));
}

Ref<ArsenalPreset> PlayerInventory::ActivePreset() const {
    if (!_component) return nullptr;
    const auto& presets = _component->Presets.OrEmpty();
    // A negative index turns into a huge one here, so the single bounds check below catches -1 as
    // well as an index past the end.
    const auto index = static_cast<std::size_t>(_component->ActivePreset);
    return index < presets.size() ? presets[index] : nullptr;
}

void PlayerInventory::SetInventory(const Ref<Component>& component) {
    _component = component;
    // Emptied even while the templates are still awaited, so that no item of the former component
    // is found meanwhile.
    _items.clear();
    if (_templates && _templates->IsInited) InitInventoryItems();
}

void PlayerInventory::InitInventoryItems() {
    if (!_component) return;    // the templates came before the player
    _items.clear();
    for (const Ref<BaseEntity>& entity : _component->Arsenal.OrEmpty()) {
        const auto entityTemplate = entity ? _templates->GetTemplateById(entity->TemplateId) : nullptr;
        // Only entities with a template get in, so the loops over _items can use Entity and
        // EntityTemplate without a null check.
        if (!entityTemplate) {
            LogWarning("player", "an owned item is unknown here and left out: ", entity ? entity->TemplateId : "");
            continue;
        }
        _items.push_back(Make<PlayerInventoryBaseItem>(entity, entityTemplate));
        MarkKnownAsSeen(*entityTemplate);
    }
    HandleChange();
}

/// What the player starts with or wears is no news.
void PlayerInventory::MarkKnownAsSeen(const BaseEntityTemplate& entityTemplate) {
    const Ref<Preset> preset = entityTemplate.Type == EntityType::Ball ? Ref<Preset>(Rackspot()) : ActivePreset();
    const bool isEquipped = preset && preset->Entities.Contains(entityTemplate.Id);
    // Marks through the helper and not through this class's own AddWatchedItem, so OnItemWatched
    // is not raised for these items.
    if (isEquipped || HasOneLevelOnly(entityTemplate)) _newItems.AddWatchedItem(entityTemplate.Id.OrEmpty());
}

void PlayerInventory::HandleChange() {
    OwnedBalls = OwnedGears = 0;
    for (const auto& item : _items) {
        if (!HasLevels(*item->EntityTemplate)) continue;
        if (item->Entity->Type == EntityType::Ball) ++OwnedBalls;
        if (IsGear(item->Entity->Type)) ++OwnedGears;
    }
    OnInventoryUpdated.Raise();
}

void PlayerInventory::UpdateArsenalPresets(std::int32_t activePreset, const List<Ref<ArsenalPreset>>& presets) {
    if (!_component) return;
    // Presets and index are both in place before HandleChange, so a listener that asks for
    // ActivePreset gets the new one.
    _component->Presets = presets;
    _component->ActivePreset = activePreset;
    HandleChange();
}

void PlayerInventory::UpdateRackspotPreset(const Ref<RackspotPreset>& preset) {
    if (!_component) return;
    _component->Rackspot = preset;
    HandleChange();
}

void PlayerInventory::UpgradeEntity(const Ref<BaseEntity>& upgradedEntity) {
    if (!_component || !upgradedEntity) return;
    // The list item stays the same object and only its entity is swapped, so whoever holds the
    // item sees the new level.
    if (const auto item = GetInventoryItem(upgradedEntity->TemplateId)) item->Entity = upgradedEntity;
    auto& arsenal = _component->Arsenal.Edit();
    // The old entity goes before the new one is appended, so an upgraded item moves to the end of
    // the arsenal.
    std::erase(arsenal, _component->GetArsenalItem(upgradedEntity->TemplateId));
    arsenal.push_back(upgradedEntity);
    HandleChange();
}

Ref<BaseEntity> PlayerInventory::GetEntity(const Text& id) const {
    const auto item = GetInventoryItem(id);
    return item ? item->Entity : nullptr;
}

std::vector<Ref<BaseEntity>> PlayerInventory::GetEntities() const {
    std::vector<Ref<BaseEntity>> found;
    for (const auto& item : _items) found.push_back(item->Entity);
    return found;
}

std::vector<Ref<BaseEntity>> PlayerInventory::GetEntitiesForType(EntityType type) const {
    std::vector<Ref<BaseEntity>> found;
    for (const auto& item : GetInventoryItemsForType(type)) found.push_back(item->Entity);
    return found;
}

Ref<PlayerInventoryBaseItem> PlayerInventory::GetInventoryItem(const Text& id) const {
    const auto found = std::ranges::find_if(_items, [&](const auto& item) { return item->Entity->TemplateId == id; });
    return found == _items.end() ? nullptr : *found;
}

std::vector<Ref<PlayerInventoryBaseItem>> PlayerInventory::GetInventoryItemsForType(EntityType type) const {
    std::vector<Ref<PlayerInventoryBaseItem>> found;
    std::ranges::copy_if(_items, std::back_inserter(found),
                         [&](const auto& item) { return item->Entity->Type == type; });
    return found;
}

template <class Test>
bool PlayerInventory::IsAnyOf(bool areBalls, Test test) const {
    // Items that are neither ball nor gear match neither value of areBalls and never reach the
    // test.
    return std::ranges::any_of(_items, [&](const auto& item) {
        const EntityType type = item->Entity->Type;
        return (areBalls ? type == EntityType::Ball : IsGear(type)) && test(*item);
    });
}

// Ownership is asked first, so an item that the player lacks is not new, whatever the helper says
// of its id.
bool PlayerInventory::IsItemNew(const Text& id) const { return IsEntityOwned(id) && _newItems.IsItemNew(id.OrEmpty()); }

void PlayerInventory::AddWatchedItem(const Text& id) {
    if (_newItems.AddWatchedItem(id.OrEmpty())) OnItemWatched.Raise(id);
}

bool PlayerInventory::IsAnyBallNew() const {
    return IsAnyOf(true, [this](const auto& item) { return _newItems.IsItemNew(item.Entity->TemplateId.OrEmpty()); });
}
bool PlayerInventory::IsAnyGearNew() const {
    return IsAnyOf(false, [this](const auto& item) { return _newItems.IsItemNew(item.Entity->TemplateId.OrEmpty()); });
}

// An item or template without upgrades fails its cast and counts as not ready.
static bool IsReadyForUpgrade(const PlayerInventoryBaseItem& item) {
    const auto entity = item.Entity.As<BaseUpgradeableEntity>();
    const auto entityTemplate = item.EntityTemplate.As<IUpgradeableEntityTemplate>();
    return entity && entityTemplate &&
           entity->IsEnoughCardsForUpgrade(entityTemplate) == Shared::Messages::ErrorType::Ok;
}
bool PlayerInventory::IsAnyBallReadyForUpgrade() const { return IsAnyOf(true, IsReadyForUpgrade); }
bool PlayerInventory::IsAnyGearReadyForUpgrade() const { return IsAnyOf(false, IsReadyForUpgrade); }

}    // namespace Client
