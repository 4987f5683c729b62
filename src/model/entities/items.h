/*
 * Declares the items that a player can own and that are made from templates. Balls, gear and the
 * character derive from BaseUpgradeableEntity and carry a level; cards and packs derive from
 * BaseEntity and add one member each. The static CreateNew functions are the way from a template
 * to an item, and most take and return base types so that they look alike for all kinds.
 */
#pragma once

#include "model/entities/base_entity.h"

namespace Shared::Messages::Entities {

namespace Templates {
// Declarations are enough here, since the signatures below only hold these types in a Ref. Code
// that looks inside them includes their own headers.
struct BallLevelParam;
struct BallTemplate;
struct CharacterTemplate;
}    // namespace Templates

// Each CreateNew makes a fresh item from its template; the templates' CreateEntity calls it.

struct BallItem : BaseUpgradeableEntity {
    static Ref<BaseEntity> CreateNew(const Text& templateId, const Ref<Templates::IEntityTemplate>& entity);

    using BaseUpgradeableEntity::GetMaxParams;
    // An overload declared here hides those of the base, so the using line above is needed to keep
    // both callable. This one returns the ball's own row type and spares the caller a cast.
    Ref<Templates::BallLevelParam> GetMaxParams(const Ref<Templates::BallTemplate>& entityTemplate) const;
};

// Not a kind of gear by type, though its template has the same level rows as gear.
struct Character : BaseUpgradeableEntity {
    static Ref<Character> CreateNew(const Text& templateId, const Ref<Templates::CharacterTemplate>& entity);
};

struct AccessoryItem : BaseUpgradeableEntity {
    static Ref<BaseEntity> CreateNew(const Text& templateId, const Ref<Templates::IEntityTemplate>& entity);
};

struct GlassesItem : BaseUpgradeableEntity {
    static Ref<BaseEntity> CreateNew(const Text& templateId, const Ref<Templates::IEntityTemplate>& entity);
};

struct GlovesItem : BaseUpgradeableEntity {
    static Ref<BaseEntity> CreateNew(const Text& templateId, const Ref<Templates::IEntityTemplate>& entity);
};

struct ShoesItem : BaseUpgradeableEntity {
    static Ref<BaseEntity> CreateNew(const Text& templateId, const Ref<Templates::IEntityTemplate>& entity);
};

// Adds no members; it is a step in the hierarchy between BaseUpgradeableEntity and WorkoutItem.
struct UpgradeableInventoryItem : BaseUpgradeableEntity {};

struct WorkoutItem : UpgradeableInventoryItem {
    static Ref<BaseEntity> CreateNew(const Text& templateId, const Ref<Templates::IEntityTemplate>& entity);
};

/// A card that pays for the upgrades of one item.
struct CardItem : BaseEntity {
    FIELDS((CardForItem, Text))    // the item's template id

    static Ref<BaseEntity> CreateNew(const Text& templateId, const Text& forItem,
                                     const Ref<Templates::IEntityTemplate>& entity);
};

struct GoldPackItem : BaseEntity {
    // Set from the template by CreateNew.
    FIELDS((GoldAmount, uint32_t))

    static Ref<BaseEntity> CreateNew(const Text& templateId, const Ref<Templates::IEntityTemplate>& entity);
};

struct SilverPackItem : BaseEntity {
    FIELDS((SilverAmount, uint32_t))

    static Ref<BaseEntity> CreateNew(const Text& templateId, const Ref<Templates::IEntityTemplate>& entity);
};

}    // namespace Shared::Messages::Entities
