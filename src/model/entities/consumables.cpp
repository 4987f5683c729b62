/*
 * Makes owned consumables, chests and card packs from their templates, and tells whether a
 * consumable can still be used. A consumable keeps a single number whose meaning depends on the
 * template's UseType; CreateNew writes it and IsValid reads it by the same rule, so the two must
 * change together. Chests and packs take their contents from the caller.
 */
#include "model/entities/consumables.h"

#include "engine/core/log.h"
#include "foundation/util/time_helper.h"
#include "model/entities/chest_templates.h"
#include "model/entities/item_templates.h"

namespace Shared::Messages::Entities {

using namespace Templates;

Ref<BaseEntity> ConsumableItem::CreateNew(const Ref<ConsumableTemplate>& entityTemplate) {
    auto item = Make<ConsumableItem>();
    item->TemplateId = entityTemplate->Id;
    item->Icon = entityTemplate->Icon;
    item->SortOrder = entityTemplate->SortOrder;
    item->Type = entityTemplate->Type;
    const int32_t quantity = entityTemplate->UseTypeQuantity;
    // Games are stored as they are, while hours become a moment of expiry: 24 hours end 86400
    // seconds from now. The 64-bit factor keeps the product from overflowing, which 32 bits would
    // do from 596524 hours.
    if (entityTemplate->UseType == ConsumableTemplate::ConsumableType::ByGamesCount)
        item->UseTypeRemain = quantity;
    else
        item->UseTypeRemain =
            TimeHelper::ToUnixTimestamp(DateTime::UtcNow() + TimeSpan::FromSeconds(3600LL * quantity));
    return item;
}

Ref<IBaseParam> ConsumableItem::GetParams(const Ref<IEntityTemplate>& entityTemplate) const {
    // There is one set of stats and so no level to pass. GetNextLevelParams is not overridden and
    // still throws.
    return TemplateAs<ConsumableTemplate>(entityTemplate)->GetLevelParam();
}

bool ConsumableItem::IsValid(const Ref<IEntityTemplate>& entityTemplate) const {
    const auto consumable = entityTemplate.As<ConsumableTemplate>();
    if (!consumable) throw Error(Join("Type '", entityTemplate->Type, "' is not consumable template"));

    switch (consumable->UseType) {
        case ConsumableTemplate::ConsumableType::ByGamesCount:
            return UseTypeRemain > 0;
        case ConsumableTemplate::ConsumableType::ByDurationHrs:
            // The second of expiry no longer counts: an item that ends at 1000 is valid at 999 but
            // not at 1000.
            return UseTypeRemain > TimeHelper::UnixNow();
    }
    // Reached only when UseType holds a value that neither case names.
    throw Error(Join("Consumable type '", consumable->UseType, "' is not handled"));
}

Ref<ChestItem> ChestItem::CreateNew(const Ref<ChestTemplate>& entityTemplate, uint32_t gold, uint32_t silver,
                                    Map<Text, uint32_t> items, List<Text> newItems) {
    auto chest = Make<ChestItem>();    // the server leaves the type of chests and packs unset as well
    chest->TemplateId = entityTemplate->Id;
    chest->Icon = entityTemplate->Icon;
    chest->SortOrder = entityTemplate->SortOrder;
    chest->Gold = gold;
    chest->Silver = silver;
    chest->Items = std::move(items);
    chest->NewItems = std::move(newItems);
    return chest;
}

// Like a chest but without gold and silver. CardPack does not derive from IConsumable, so code
// that works through that interface cannot take it.
Ref<CardPack> CardPack::CreateNew(const Ref<CardPackTemplate>& entityTemplate, Map<Text, uint32_t> items,
                                  List<Text> newItems) {
    auto pack = Make<CardPack>();
    pack->TemplateId = entityTemplate->Id;
    pack->Icon = entityTemplate->Icon;
    pack->SortOrder = entityTemplate->SortOrder;
    pack->Items = std::move(items);
    pack->NewItems = std::move(newItems);
    return pack;
}

}    // namespace Shared::Messages::Entities

using namespace Shared::Messages::Entities;

RECORDS((ConsumableItem, BaseParametrizedEntity), (ChestItem, BaseEntity), (CardPack, BaseEntity))
