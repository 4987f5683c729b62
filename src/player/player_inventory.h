#pragma once

#include <vector>

#include "engine/core/event.h"
#include "engine/core/list.h"
#include "engine/core/text.h"
#include "foundation/config/inventory_new_item_helper.h"
#include "match_rules/records/player_components.h"
#include "model/entities/base_entity.h"
#include "model/entities/entity_template.h"

namespace Client {

class EntityTemplatesHolder;

/// What the player owns of an item, and what all copies of it share.
template <class T, class P>
struct PlayerInventoryItem : Object {
    PlayerInventoryItem(Ref<T> entity, Ref<P> entityTemplate)
        : Entity(std::move(entity)), EntityTemplate(std::move(entityTemplate)) {}

    Ref<T> Entity;
    Ref<P> EntityTemplate;
};
using PlayerInventoryBaseItem = PlayerInventoryItem<Shared::Messages::Entities::BaseEntity,
                                                    Shared::Messages::Entities::Templates::BaseEntityTemplate>;

/// The items that the player owns, what is equipped, and which of them are new or can be upgraded.
class PlayerInventory final : public Object {
public:
    using BaseEntity = Shared::Messages::Entities::BaseEntity;
    using EntityType = Shared::Messages::Entities::EntityType;
    using ArsenalPreset = Shared::Messages::Entities::ArsenalPreset;
    using RackspotPreset = Shared::Messages::Entities::RackspotPreset;
    using Component = Shared::Messages::Models::PlayerSharedInventory;

    explicit PlayerInventory(const Ref<EntityTemplatesHolder>& templates);

    Event<> OnInventoryUpdated;          // items, presets or levels
    Event<const Text&> OnItemWatched;    // a new item has been looked at

    // Those that have levels.
    std::uint16_t OwnedBalls = 0;
    std::uint16_t OwnedGears = 0;

    // Of the server's component; none before the login.
    const Ref<Component>& InventoryModel() const { return _component; }
    Ref<RackspotPreset> Rackspot() const { return _component ? _component->Rackspot : nullptr; }
    Ref<ArsenalPreset> ActivePreset() const;
    List<Ref<BaseEntity>> Arsenal() const { return _component ? _component->Arsenal : List<Ref<BaseEntity>>(); }

    bool IsEntityOwned(const Text& id) const { return static_cast<bool>(GetInventoryItem(id)); }
    Ref<BaseEntity> GetEntity(const Text& id) const;    // by its template's id, or none
    template <class T>
    Ref<T> GetCastedEntity(const Text& id) const {
        return GetEntity(id).template As<T>();
    }
    std::vector<Ref<BaseEntity>> GetEntities() const;
    std::vector<Ref<BaseEntity>> GetEntitiesForType(EntityType type) const;
    template <class T>    // all of that type must be of this class
    std::vector<Ref<T>> GetCastedEntitiesForType(EntityType type) const {
        std::vector<Ref<T>> found;
        for (const auto& entity : GetEntitiesForType(type)) found.push_back(Cast<T>(entity));
        return found;
    }

    Ref<PlayerInventoryBaseItem> GetInventoryItem(const Text& id) const;
    std::vector<Ref<PlayerInventoryBaseItem>> GetInventoryItemsForType(EntityType type) const;
    template <class T, class P>    // throws when the item is of another class
    Ref<PlayerInventoryItem<T, P>> GetCastedInventoryItem(const Text& id) const {
        const auto item = GetInventoryItem(id);
        return item ? CastItem<T, P>(*item) : nullptr;
    }
    template <class T, class P>
    std::vector<Ref<PlayerInventoryItem<T, P>>> GetCastedInvetoryItemsForType(EntityType type) const {
        std::vector<Ref<PlayerInventoryItem<T, P>>> found;
        for (const auto& item : GetInventoryItemsForType(type)) found.push_back(CastItem<T, P>(*item));
        return found;
    }

    bool IsItemNew(const Text& id) const;    // owned, and never looked at
    bool IsAnyBallNew() const;
    bool IsAnyGearNew() const;
    void AddWatchedItem(const Text& id);
    // By the cards that the player holds, whatever the silver.
    bool IsAnyBallReadyForUpgrade() const;
    bool IsAnyGearReadyForUpgrade() const;

    // For PlayerData only.
    void SetInventory(const Ref<Component>& component);
    void UpdateArsenalPresets(std::int32_t activePreset, const List<Ref<ArsenalPreset>>& presets);
    void UpdateRackspotPreset(const Ref<RackspotPreset>& preset);
    void UpgradeEntity(const Ref<BaseEntity>& upgradedEntity);

private:
    template <class T, class U>
    static Ref<T> Cast(const Ref<U>& object) {
        const Ref<T> casted = object.template As<T>();
        if (object && !casted) throw Error("an owned item is not of the kind that its type says");
        return casted;
    }
    template <class T, class P>
    static Ref<PlayerInventoryItem<T, P>> CastItem(const PlayerInventoryBaseItem& item) {
        return Make<PlayerInventoryItem<T, P>>(Cast<T>(item.Entity), Cast<P>(item.EntityTemplate));
    }

    void InitInventoryItems();    // also whenever new templates have come
    void MarkKnownAsSeen(const Shared::Messages::Entities::Templates::BaseEntityTemplate& entityTemplate);
    void HandleChange();
    template <class Test>
    bool IsAnyOf(bool areBalls, Test test) const;

    const Ref<EntityTemplatesHolder> _templates;
    Ref<Component> _component;
    std::vector<Ref<PlayerInventoryBaseItem>> _items;
    InventoryNewItemHelper _newItems;
};
using IPlayerInventory = PlayerInventory;

}    // namespace Client
