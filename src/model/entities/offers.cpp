/*
 * Makes the item for one price tier of a special offer, copying the template's common members and
 * its prices.
 */
#include "model/entities/offers.h"

#include "model/entities/item_templates.h"

namespace Shared::Messages::Entities {

Ref<BaseEntity> SpecialOfferItem::CreateNew(const Ref<Templates::SpecialOfferItemTemplate>& entityTemplate) {
    auto item = Make<SpecialOfferItem>();
    item->TemplateId = entityTemplate->Id;
    item->Icon = entityTemplate->Icon;
    item->SortOrder = entityTemplate->SortOrder;
    item->Type = entityTemplate->Type;
    item->Silver = entityTemplate->Silver;
    item->Gold = entityTemplate->Gold;
    // The item's list is not filled from the template's Items; code that wants those must read the
    // template.
    StartEmpty(item->Items);
    return item;
}

}    // namespace Shared::Messages::Entities

using namespace Shared::Messages::Entities;

RECORDS((ShopItem), (SpecialOfferItem, BaseEntity), (SpecialOfferGroupEntity), (OneTimeOffer))
