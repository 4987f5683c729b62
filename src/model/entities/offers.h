#pragma once

#include <optional>

#include "engine/core/start_empty.h"
#include "model/entities/base_entity.h"

namespace Shared::Messages::Entities {

namespace Templates {
struct SpecialOfferItemTemplate;
}

/// One line of a store list. The gold price counts when it is not 0, else the silver price.
struct ShopItem : Record {
    FIELDS((TemplateId, Text), (SilverCost, uint64_t), (GoldCost, uint64_t), (Order, uint32_t))
    ShopItem() { StartEmpty(TemplateId); }
};

/// The bundle that a special offer grants.
struct SpecialOfferItem : BaseEntity {
    FIELDS((Silver, uint32_t), (Gold, uint32_t), (Items, Map<Ref<BaseEntity>, uint32_t>))

    /// With the template's currency, and no items yet.
    static Ref<BaseEntity> CreateNew(const Ref<Templates::SpecialOfferItemTemplate>& entityTemplate);
};

/// An offer that runs for this player.
struct SpecialOfferGroupEntity : Record {
    FIELDS((Id, Text),                    // of the offer group
           (ExpireTimestamp, int32_t),    // Unix seconds
           (DurationHrs, int64_t), (SeasonNumber, int32_t),
           (Rewards, Map<int32_t, Ref<Templates::SpecialOfferItemTemplate>>))    // by price tier
};

struct OneTimeOffer : Record {
    FIELDS((OfferEntity, Ref<SpecialOfferGroupEntity>), (SuggestedTier, std::optional<int32_t>))
};

}    // namespace Shared::Messages::Entities
