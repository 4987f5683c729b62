/*
 * Answers which offer, tier or player segment fits a given key or number. Plain keys go through
 * FindRow, while amounts and scores are matched against rows sorted from the highest bound down.
 * New items are the exception: GetItem reads an index that BuildIndex must have filled from
 * NewItems.
 */
#include "model/economy/special_offers.h"

#include "model/configs/find.h"

namespace Shared::Messages::SpecialOffer::Config {

using Configs::FindRow;
using Configs::SortedBy;

// Searches this group only; the same tier number may occur in other groups.
Ref<SpecialOfferConfig> SpecialOfferGroupTemplate::GetTierConfig(int32_t tier) const {
    return FindRow(SpecialOffers, &SpecialOfferConfig::Tier, tier);
}

Ref<SpecialOfferGroupTemplate> SpecialOfferGroupConfig::Get(const Text& id) const {
    return FindRow(GroupTemplate, &SpecialOfferGroupTemplate::Id, id);
}

// Several groups may share a type, so all matches are returned in config order; the result is
// empty when there are none.
std::vector<Ref<SpecialOfferGroupTemplate>> SpecialOfferGroupConfig::OfType(SpecialOfferGroupType type) const {
    std::vector<Ref<SpecialOfferGroupTemplate>> found;
    for (const auto& group : GroupTemplate.OrEmpty())
        if (group->Type == type) found.push_back(group);
    return found;
}

Ref<SpecialOfferPurchaseable> SpecialOfferTiersConfig::OfTier(int32_t tier) const {
    return FindRow(InAppTiers, &SpecialOfferPurchaseable::Tier, tier);
}

std::vector<Text> OfferIdsOf(const List<Ref<OfferIdWrapper>>& offers) {
    std::vector<Text> ids;
    for (const auto& offer : offers.OrEmpty()) ids.push_back(offer->Id);
    return ids;
}

// Min is inclusive and Max exclusive: with ranges 0 to 5 and 5 to 10, an amount of 5 falls in the
// second. Where ranges overlap, the one with the higher Min wins. An amount in a gap gives null.
Ref<OfferTierRange> AfterBuyOneTimeOfferConfig::GetOfferTier(float amount) const {
    for (const auto& range : SortedBy(TierRange, &OfferTierRange::Min, std::greater<>()))
        if (range->Min <= amount && amount < range->Max) return range;
    return nullptr;
}

Ref<LifetimeOffer> LifetimeSpecialOfferConfig::GetLifetimeOffers(int32_t lifetime) const {
    return FindRow(LifetimeOffers, &LifetimeOffer::LT, lifetime);
}

// Run this again after NewItems changes, since GetItem does not look at the list. Clearing first
// keeps a second run from doubling the rows.
void SpecialOfferNewItemsConfig::BuildIndex() {
    _itemsById.clear();
    for (const auto& item : NewItems.OrEmpty()) _itemsById[item->Id].push_back(item);
}

Ref<SpecialOfferNewItem> SpecialOfferNewItemsConfig::GetItem(const Text& id,
                                                             SpecialOfferNewItem::SpecialOfferNewItemScenario scenario,
                                                             int32_t offerTier, int32_t roomId) const {
    const auto rows = _itemsById.find(id);
    if (rows == _itemsById.end()) return nullptr;

    // One id can have several rows, so tier, room and scenario must all match. The first match in
    // config order wins.
    for (const auto& item : rows->second)
        if (item->OfferTier == offerTier && item->RoomId == roomId && item->Scenario == scenario) return item;
    return nullptr;
}

// Finds the highest threshold that the value reaches. With thresholds 10, 5 and 1, a value of 7
// passes over 10 and stops at 5. A value of 0 reaches none and keeps the last candidate, the
// lowest segment. The result is null only when there are no segments.
Ref<RFMSegmentValue> RFMSegmentValues::FindSegment(float value) const {
    Ref<RFMSegmentValue> candidate;
    for (const auto& segment : SortedBy(Segments, &RFMSegmentValue::Threshold, std::greater<>())) {
        candidate = segment;
        if (value >= segment->Threshold) break;
    }
    return candidate;
}

// Scores the three measures separately and joins their letters. Each measure needs at least one
// segment, because the letters are read through the segments found.
RFMConfig::Place RFMConfig::GetRFM(int32_t recency, float frequency, uint64_t monetize) const {
    Place place{Recency->FindSegment(static_cast<float>(recency)), Frequency->FindSegment(frequency),
                Monetize->FindSegment(static_cast<float>(static_cast<double>(monetize))), ""};
    place.Letters =
        place.Recency->Letter.OrEmpty() + place.Frequency->Letter.OrEmpty() + place.Monetize->Letter.OrEmpty();
    return place;
}

// UserSegments is dereferenced and must be set.
Ref<UserSegmentValue> RFMConfig::GetPlayerUserIndex(const Text& rfmIndex) const {
    return FindRow(UserSegments->Segments, &UserSegmentValue::FRMIndex, rfmIndex);
}

}    // namespace Shared::Messages::SpecialOffer::Config

using namespace Shared::Messages::SpecialOffer::Config;
RECORDS((SpecialOfferConfig), (SpecialOfferGroupTemplate), (SpecialOfferGroupConfig, BaseConfig),
        (SpecialOfferPurchaseable), (SpecialOfferTiersConfig, BaseConfig), (OfferIdWrapper), (OfferTierRange),
        (AfterBuyOneTimeOfferConfig, BaseConfig), (LifetimeOffer), (LifetimeSpecialOfferConfig, BaseConfig),
        (SpecialOfferNewItem), (SpecialOfferNewItemsConfig, BaseConfig), (ERImproverFallbackConfig, BaseConfig),
        (RFMSegmentValue), (RFMSegmentValues), (UserSegmentValue), (UserSegmentValues), (RFMConfig, BaseConfig))
