#pragma once

#include <algorithm>

#include "engine/core/log.h"
#include "engine/core/start_empty.h"
#include "engine/core/type_name.h"
#include "model/entities/kinds.h"
#include "model/entities/level_params.h"

namespace Shared::Messages::Entities {
struct BaseEntity;
}

namespace Shared::Messages::Entities::Templates {

/// What makes an upgradeable item available: a fame level or a room.
ENUM(UnlockCondition, int32_t, Fame, Room)

/// With BallAndGear the first item of an offer is shown on a card of its own.
ENUM(ItemsGeneration, int32_t, None, BallAndGear)

// Templates write the members of their kind first, then LevelParams, then those that all kinds have.

/// The fixed definition of an item. Ids are unique across all kinds.
struct IEntityTemplate : Record {
    FIELDS_LAST((Id, Text), (Name, Text), (Icon, Text), (SortOrder, int32_t), (Type, EntityType),
                (Rarity, EntityRarity))
    IEntityTemplate() { StartEmpty(Id, Name, Icon); }

    /// A new item of this kind. Chests, packs and groups throw: their contents are drawn elsewhere.
    virtual Ref<BaseEntity> CreateEntity() = 0;
};
using BaseEntityTemplate = IEntityTemplate;    // as the kinds without levels call their base

struct IParametrizedEntityTemplate : IEntityTemplate {
    virtual Ref<IBaseParam> GetLevelParam() const = 0;    // the first row, or none
    virtual int32_t GetMaxLevel() const = 0;
};

/// A template with one set of stats, however many rows it has.
template <class Param>
struct ParametrizedEntityTemplate : IParametrizedEntityTemplate {
    FIELDS_LAST((LevelParams, List<Ref<Param>>))
    ParametrizedEntityTemplate() { StartEmpty(LevelParams); }

    Ref<IBaseParam> GetLevelParam() const override { return LevelParams.IsBlank() ? nullptr : LevelParams[0]; }
    int32_t GetMaxLevel() const override { return 1; }
};

/// A template whose items rise from level to level.
struct IUpgradeableEntityTemplate : IParametrizedEntityTemplate {
    FIELDS((StartLevel, int32_t), (CardRoomTypeId, int32_t),                       // the room that unlocks the item …
           (UnlockCondition, Templates::UnlockCondition), (FameLevel, int32_t))    // … or the fame level
    IUpgradeableEntityTemplate() { UnlockCondition = UnlockCondition::Room; }

    using IParametrizedEntityTemplate::GetLevelParam;
    /// The first row of exactly that level, or none.
    virtual Ref<IEntityLevelParam> GetLevelParam(int32_t level) const = 0;
};

template <class Param>
struct UpgradeableEntityTemplate : IUpgradeableEntityTemplate {
    FIELDS_LAST((LevelParams, List<Ref<Param>>))
    UpgradeableEntityTemplate() { StartEmpty(LevelParams); }

    Ref<IBaseParam> GetLevelParam() const override { return LevelParams.IsBlank() ? nullptr : LevelParams[0]; }
    Ref<IEntityLevelParam> GetLevelParam(int32_t level) const override {
        for (const Ref<Param>& row : LevelParams.OrEmpty()) {
            if (row->Level == level) return row;
        }
        return nullptr;
    }
    int32_t GetMaxLevel() const override {    // 0 without rows
        const auto& rows = LevelParams.OrEmpty();
        const auto highest = std::max_element(rows.begin(), rows.end(),
                                              [](const auto& a, const auto& b) { return a->Level < b->Level; });
        return highest == rows.end() ? 0 : (*highest)->Level;
    }
};

/// Finds a template by its id.
struct IEquipTemplates {
    virtual Ref<IEntityTemplate> GetTemplate(const Text& key) const = 0;    // or none

protected:
    ~IEquipTemplates() = default;
};

/// The template as the kind that the caller needs; throws when it is of another kind.
template <class Kind>
Ref<Kind> TemplateAs(const Ref<IEntityTemplate>& entityTemplate) {
    Ref<Kind> typed = entityTemplate.As<Kind>();
    if (!typed) throw Error(Join("template '", entityTemplate->Id, "' is no ", TypeName<Kind>()));
    return typed;
}

}    // namespace Shared::Messages::Entities::Templates
