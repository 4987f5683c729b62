/*
 * Keeps the running offers, the order in which they take turns, and price tiers that differ from
 * the player's own. SetSpecialOffers merges each new set into the turn order, whose front is the
 * active offer. SetupOverridedTiers reads the offers stored by then, so it has to run after
 * SetSpecialOffers to cover the new ones.
 */
#include "player/special_offers_data.h"

#include <algorithm>

#include "match_rules/records/player_components.h"
#include "model/configs/meta/player_groups.h"
#include "model/economy/special_offers.h"
#include "model/entities/offers.h"
#include "network/data/config_system.h"

using namespace Shared::Messages::Configs;
using namespace Shared::Messages::SpecialOffer::Config;

namespace Client {
namespace {

/// The segment that the players of this test group are treated as; -1 when they have none.
std::int32_t SegmentOfTestGroup(std::int32_t abTestGroup) {
    const auto test = ConfigLocator::GetTypedConfig<RfmAbTestConfig>();
    if (!test || !test->Enabled) return -1;
    const auto grouping = ConfigLocator::GetTypedConfig<ABGroupingConfig>();
    const auto group = grouping ? grouping->GetGroup(abTestGroup) : nullptr;
    // The path is test group, letter, RFM key, segment; a link missing anywhere ends in -1, which
    // the caller takes as no override.
    const auto key = group ? test->GetRFM(group->Letter) : nullptr;
    if (!key) return -1;
    const auto segments = ConfigLocator::GetTypedConfig<RFMConfig>();
    const auto segment = segments ? segments->GetPlayerUserIndex(key->RFM) : nullptr;
    return segment ? segment->Segment : -1;
}

}    // namespace

bool SpecialOffersData::HasAnyOfferToShow() const { return SpecialOffers && !SpecialOffers->Running.IsBlank(); }

Text SpecialOffersData::GetActiveOfferId() const { return _rotation.empty() ? Text("") : _rotation.front(); }

void SpecialOffersData::RotateOffers() {
    // A, B, C becomes B, C, A. The size check also keeps begin() + 1 within an empty list.
    if (_rotation.size() > 1) std::rotate(_rotation.begin(), _rotation.begin() + 1, _rotation.end());
}

bool SpecialOffersData::IsOfferWasShowed(const Text& id) const {
    return std::ranges::find(_shownIds, id) != _shownIds.end();
}

void SpecialOffersData::MarkOfferAsSeen(const Text& id) {
    if (!IsOfferWasShowed(id)) _shownIds.push_back(id);
}

std::int32_t SpecialOffersData::GetPlayerTierForGroup(const Text& groupId) const {
    const auto found = _tierByGroup.find(groupId.OrEmpty());
    if (found != _tierByGroup.end()) return found->second;
    return SpecialOffers ? SpecialOffers->PlayerTier : 0;
}

void SpecialOffersData::SetSpecialOffers(const Ref<Component>& offers) {
    if (!offers) return;
    std::vector<Text> running;
    for (const auto& offer : offers->Running.OrEmpty())
        if (offer) running.push_back(offer->Id);

    // Offers that still run keep their turn and new ones queue at the end: B, C, A with A, C, D
    // running becomes C, A, D.
    std::erase_if(_rotation, [&](const Text& id) { return std::ranges::find(running, id) == running.end(); });
    for (const Text& id : running)
        if (std::ranges::find(_rotation, id) == _rotation.end()) _rotation.push_back(id);

    SpecialOffers = offers;
    OnSpecialOffersUpdated.Raise(offers);
}

void SpecialOffersData::SetupOverridedTiers(std::int32_t abTestGroup, std::uint64_t paymentCount) {
    // Cleared before the checks, so a player who has paid since the last call loses the earlier
    // overrides.
    _tierByGroup.clear();
    if (paymentCount != 0 || !SpecialOffers) return;
    const std::int32_t segment = SegmentOfTestGroup(abTestGroup);
    if (segment < 0) return;

    const auto groups = ConfigLocator::GetTypedConfig<SpecialOfferGroupConfig>();
    if (!groups) return;
    for (const auto& offer : SpecialOffers->Running.OrEmpty()) {
        const auto group = offer ? groups->Get(offer->Id) : nullptr;
        // The key is the offer's id, so GetPlayerTierForGroup finds the override only under that
        // id; other offers keep the player's tier.
        if (group && group->Type == SpecialOfferGroupType::StartOffer) _tierByGroup[offer->Id.OrEmpty()] = segment;
    }
}

// None is accepted too and withdraws the offer; listeners are told either way.
void OneTimeOfferData::SetOneTimeOffer(const Ref<Shared::Messages::Entities::OneTimeOffer>& offer) {
    Offer = offer;
    OnOneTimeOfferUpdated.Raise();
}

}    // namespace Client
