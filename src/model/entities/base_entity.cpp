/*
 * Tells the stats of an owned item at its present, next and highest level, and whether its cards
 * suffice for an upgrade. The item keeps only its level and cards, so the caller passes in the
 * template that holds the rows. The versions for parametrized items throw, and kinds that have
 * stats override them.
 */
#include "model/entities/base_entity.h"

#include "model/entities/consumables.h"
#include "model/entities/entity_template.h"
#include "model/entities/items.h"
#include "model/entities/offers.h"
#include "protocol/envelope/base_message.h"

namespace Shared::Messages::Entities {

using namespace Templates;

Ref<IBaseParam> BaseParametrizedEntity::GetParams(const Ref<IEntityTemplate>&) const { throw Error("GetParams"); }
Ref<IBaseParam> BaseParametrizedEntity::GetNextLevelParams(const Ref<IEntityTemplate>&) const {
    throw Error("GetParams");
}

Ref<IBaseParam> BaseUpgradeableEntity::GetParams(const Ref<IEntityTemplate>& entityTemplate) const {
    return TemplateAs<IUpgradeableEntityTemplate>(entityTemplate)->GetLevelParam(Level);
}

Ref<IBaseParam> BaseUpgradeableEntity::GetNextLevelParams(const Ref<IEntityTemplate>& entityTemplate) const {
    // At the highest level there is no such row: with levels 1 to 5, an item at 5 asks for 6 and
    // gets none.
    return TemplateAs<IUpgradeableEntityTemplate>(entityTemplate)->GetLevelParam(Level + 1);
}

Ref<IEntityLevelParam> BaseUpgradeableEntity::GetMaxParams(const Ref<IEntityTemplate>& entityTemplate) const {
    const auto upgradeable = TemplateAs<IUpgradeableEntityTemplate>(entityTemplate);
    // Without rows the highest level is 0.
    return upgradeable->GetLevelParam(upgradeable->GetMaxLevel());
}

ErrorType BaseUpgradeableEntity::IsEnoughCardsForUpgrade(const Ref<IUpgradeableEntityTemplate>& entityTemplate) const {
    // Has to come before the look-up, since the top level has no next row to read a price from.
    if (Level >= entityTemplate->GetMaxLevel()) return ErrorType::FullyUpgraded;

    const Ref<IEntityLevelParam> next = entityTemplate->GetLevelParam(Level + 1);    // holds the price of reaching it
    // The exact number is enough: of 10 needed cards, 9 fall short and 10 pass.
    return CardsCount < next->UpgradeCards ? ErrorType::NotEnoughUpgradeCards : ErrorType::Ok;
}

}    // namespace Shared::Messages::Entities

using namespace Shared::Messages::Entities;

RECORDS((BaseEntity), (BaseParametrizedEntity, BaseEntity), (BaseUpgradeableEntity, BaseParametrizedEntity))
UNION(BaseEntity, (0, BaseEntity), (1, BaseParametrizedEntity), (2, BaseUpgradeableEntity), (3, BallItem),
      (4, UpgradeableInventoryItem), (5, Character), (6, CardItem), (7, ConsumableItem), (8, ChestItem),
      (9, GoldPackItem), (10, SilverPackItem), (11, AccessoryItem), (12, GlassesItem), (13, GlovesItem),
      (14, ShoesItem), (15, WorkoutItem), (16, SpecialOfferItem), (17, CardPack))
