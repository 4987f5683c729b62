#pragma once

#include <unordered_map>

#include "engine/core/start_empty.h"
#include "model/configs/base_config.h"

/// Special offers: timed bundles with one variant for each price tier, and the tables by which the
/// server picks them. Look-ups give none when nothing matches; of equal rows the first counts.
namespace Shared::Messages::SpecialOffer::Config {

using Configs::BaseConfig;

/// Mostly the event that starts an offer group.
ENUM(SpecialOfferGroupType, int32_t, StartOffer, NewRoomUnlocked, FameLevelUp, NewSeasonStart, MegaDeal, NewEventStart,
     OneTimeOffer)

/// One tier of a group: the bundle and its discount.
struct SpecialOfferConfig : Record {
    FIELDS((Tier, int32_t), (SpecialOfferItemId, Text), (DiscountPercent, int32_t))
    SpecialOfferConfig() { StartEmpty(SpecialOfferItemId); }
};

struct SpecialOfferGroupTemplate : Record {
    FIELDS((Id, Text), (VisualConfig, Text), (Type, SpecialOfferGroupType), (TypeArgument, Text),
           (DurationHrs, int64_t), (SpecialOffers, List<Ref<SpecialOfferConfig>>))
    SpecialOfferGroupTemplate() {
        Type = SpecialOfferGroupType::MegaDeal;
        StartEmpty(TypeArgument, SpecialOffers);
        DurationHrs = 1;
    }

    Ref<SpecialOfferConfig> GetTierConfig(int32_t tier) const;
};

struct SpecialOfferGroupConfig : BaseConfig {
    FIELDS((GroupTemplate, List<Ref<SpecialOfferGroupTemplate>>), (MegaDealDaysWithoutOffers, int32_t),
           (MaxRunningOffers, int32_t))
    SpecialOfferGroupConfig() {
        StartEmpty(GroupTemplate);
        MegaDealDaysWithoutOffers = 1;
        MaxRunningOffers = 1;
    }

    Ref<SpecialOfferGroupTemplate> Get(const Text& id) const;
    std::vector<Ref<SpecialOfferGroupTemplate>> OfType(SpecialOfferGroupType type) const;
};

/// The store product of one price tier.
struct SpecialOfferPurchaseable : Record {
    FIELDS((Tier, int32_t), (AppStoreId, Text))
    SpecialOfferPurchaseable() { StartEmpty(AppStoreId); }
};

struct SpecialOfferTiersConfig : BaseConfig {
    FIELDS((InAppTiers, List<Ref<SpecialOfferPurchaseable>>))
    SpecialOfferTiersConfig() { StartEmpty(InAppTiers); }

    Ref<SpecialOfferPurchaseable> OfTier(int32_t tier) const;
};

// ---- Offers after a purchase, by lifetime and for single items ----

/// The id of an offer group.
struct OfferIdWrapper : Record {
    FIELDS((Id, Text))
    OfferIdWrapper() { StartEmpty(Id); }
};
std::vector<Text> OfferIdsOf(const List<Ref<OfferIdWrapper>>& offers);

/// What to offer after a payment of Min up to, but not including, Max.
struct OfferTierRange : Record {
    FIELDS((Id, Text), (Min, float), (Max, float), (Tier, int32_t), (OfferIds, List<Ref<OfferIdWrapper>>))
    OfferTierRange() { StartEmpty(OfferIds); }

    std::vector<Text> GetOfferIds() const { return OfferIdsOf(OfferIds); }
};

struct AfterBuyOneTimeOfferConfig : BaseConfig {
    FIELDS((TierRange, List<Ref<OfferTierRange>>))
    AfterBuyOneTimeOfferConfig() { StartEmpty(TierRange); }

    /// Where ranges overlap, the one that begins higher counts.
    Ref<OfferTierRange> GetOfferTier(float amount) const;
};

struct LifetimeOffer : Record {
    FIELDS((Id, Text), (LT, int32_t), (OfferIds, List<Ref<OfferIdWrapper>>))
    LifetimeOffer() { StartEmpty(OfferIds); }

    std::vector<Text> GetOfferIds() const { return OfferIdsOf(OfferIds); }
};

struct LifetimeSpecialOfferConfig : BaseConfig {
    FIELDS((LifetimeOffers, List<Ref<LifetimeOffer>>))
    LifetimeSpecialOfferConfig() { StartEmpty(LifetimeOffers); }

    Ref<LifetimeOffer> GetLifetimeOffers(int32_t lifetime) const;
};

/// How many of an item a bundle gives.
struct SpecialOfferNewItem : Record {
    ENUM_MEMBER(SpecialOfferNewItemScenario, int32_t, NewItem, ExistingItem)

    FIELDS((Id, Text), (Scenario, SpecialOfferNewItemScenario), (OfferTier, int32_t), (RoomId, int32_t),
           (Count, int32_t))
    SpecialOfferNewItem() { StartEmpty(Id); }
};

struct SpecialOfferNewItemsConfig : BaseConfig {
    FIELDS((NewItems, List<Ref<SpecialOfferNewItem>>))
    SpecialOfferNewItemsConfig() { StartEmpty(NewItems); }

    /// GetItem finds nothing before this has run on the present rows.
    void BuildIndex();
    Ref<SpecialOfferNewItem> GetItem(const Text& id, SpecialOfferNewItem::SpecialOfferNewItemScenario scenario,
                                     int32_t offerTier, int32_t roomId) const;

private:
    std::unordered_map<Text, std::vector<Ref<SpecialOfferNewItem>>> _itemsById;
};

struct ERImproverFallbackConfig : BaseConfig {
    FIELDS((EntityId, Text), (Count, uint32_t))
};

// ---- Player segments ----

struct RFMSegmentValue : Record {
    FIELDS((Letter, Text), (Threshold, float))
    RFMSegmentValue() {
        Letter = "A";
        Threshold = 1;
    }
};

/// One axis of the segmentation: a letter from each threshold upwards.
struct RFMSegmentValues : Record {
    FIELDS((Segments, List<Ref<RFMSegmentValue>>))
    RFMSegmentValues() { StartEmpty(Segments); }

    /// The highest threshold that the value reaches, else the lowest one; none without thresholds.
    Ref<RFMSegmentValue> FindSegment(float value) const;
};

struct UserSegmentValue : Record {
    FIELDS((FRMIndex, Text), (Segment, int32_t))
    UserSegmentValue() { FRMIndex = "A"; }
};

struct UserSegmentValues : Record {
    FIELDS((Segments, List<Ref<UserSegmentValue>>))
    UserSegmentValues() { StartEmpty(Segments); }
};

/// Players by how recently, how often and how much they pay.
struct RFMConfig : BaseConfig {
    FIELDS((Recency, Ref<RFMSegmentValues>), (Frequency, Ref<RFMSegmentValues>), (Monetize, Ref<RFMSegmentValues>),
           (UserSegments, Ref<UserSegmentValues>))
    RFMConfig() {
        Recency = Make<RFMSegmentValues>();
        Frequency = Make<RFMSegmentValues>();
        Monetize = Make<RFMSegmentValues>();
        UserSegments = Make<UserSegmentValues>();
        ConfigTarget = Configs::ConfigTarget::ServerOnly;
    }

    struct Place {
        Ref<RFMSegmentValue> Recency, Frequency, Monetize;
        std::string Letters;    // of the three, in this order
    };
    /// Throws AbsentError when an axis has no thresholds.
    Place GetRFM(int32_t recency, float frequency, uint64_t monetize) const;
    Ref<UserSegmentValue> GetPlayerUserIndex(const Text& rfmIndex) const;
};

}    // namespace Shared::Messages::SpecialOffer::Config
