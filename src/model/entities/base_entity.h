#pragma once

#include "model/entities/kinds.h"

namespace Shared::Messages {
enum class ErrorType : int32_t;
}

namespace Shared::Messages::Entities {

namespace Templates {
struct IBaseParam;
struct IEntityLevelParam;
struct IEntityTemplate;
struct IUpgradeableEntityTemplate;
}    // namespace Templates

/// An item that a player owns. Its template holds what all copies share; the entity holds only what
/// is particular to this copy.
struct BaseEntity : Record {
    FIELDS((TemplateId, Text), (Icon, Text), (SortOrder, int32_t), (Type, EntityType))
};

/// An item whose template describes it by level.
struct BaseParametrizedEntity : BaseEntity {
    /// The stats that the item has now. Throws for kinds without levels.
    virtual Ref<Templates::IBaseParam> GetParams(const Ref<Templates::IEntityTemplate>& entityTemplate) const;
    virtual Ref<Templates::IBaseParam> GetNextLevelParams(const Ref<Templates::IEntityTemplate>& entityTemplate) const;
};

/// An item that cards lift from level to level. The look-ups give none for a level that the template lacks.
struct BaseUpgradeableEntity : BaseParametrizedEntity {
    FIELDS((Level, int32_t), (CardsCount, uint32_t))    // CardsCount: held towards the next upgrade

    Ref<Templates::IBaseParam> GetParams(const Ref<Templates::IEntityTemplate>& entityTemplate) const override;
    Ref<Templates::IBaseParam> GetNextLevelParams(const Ref<Templates::IEntityTemplate>& entityTemplate) const override;
    virtual Ref<Templates::IEntityLevelParam> GetMaxParams(const Ref<Templates::IEntityTemplate>& entityTemplate) const;

    /// Ok, FullyUpgraded or NotEnoughUpgradeCards. Looks at cards only, not at silver.
    ErrorType IsEnoughCardsForUpgrade(const Ref<Templates::IUpgradeableEntityTemplate>& entityTemplate) const;
};

}    // namespace Shared::Messages::Entities
