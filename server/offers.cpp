#include "server/offers.h"

#include <algorithm>
#include <cstdlib>

#include "match_rules/records/player_components.h"
#include "match_rules/records/player_shared_fame_info.h"
#include "model/configs/meta/seasons.h"
#include "model/economy/economy_cheats.h"
#include "model/economy/season_pass.h"
#include "model/economy/special_offer_messages.h"
#include "model/economy/special_offers.h"
#include "model/entities/item_templates.h"
#include "model/entities/offers.h"
#include "model/progression/fame.h"
#include "server/inventory.h"
#include "server/world.h"

using namespace Shared::Messages;
using namespace Shared::Messages::Inventory;
using namespace Shared::Messages::Models;
using namespace Shared::Messages::SpecialOffer;
using namespace Shared::Messages::SpecialOffer::Config;

namespace Server {
namespace {

using Bundle = Entities::Templates::SpecialOfferItemTemplate;

/// The bundle as this player gets it: silver in place of cards that nobody needs.
Ref<Bundle> BundleFor(const World& world, Player& player, const Text& id) {
    const auto bundle = world.Templates.GetTemplate(id).As<Bundle>();
    if (!bundle) return nullptr;
    const auto own = Make<Bundle>(*bundle);
    std::erase_if(own->Items.Edit(), [&](const auto& item) {
        if (CanGrow(world, player, item->EntityId)) return false;
        own->Silver += SilverFor(world, item->EntityId, item->Count);
        return true;
    });
    return own;
}

/// An offer costs as much as fits the player: how long ago, how often and how much he has played and paid decides.
void FindTier(const World& world, Player& player) {
    constexpr std::int32_t Day = 86400;
    const auto& stat = player.Get<PlayerSharedStat>();
    const auto daysSince = [&](std::int32_t moment) { return std::max(0, (world.UnixNow() - moment) / Day); };
    const auto& segments = world.Get<RFMConfig>();
    for (const auto& axis : {segments.Recency, segments.Frequency, segments.Monetize})
        if (!axis || axis->Segments.IsBlank()) return;    // there is one price for all
    const float matchesADay =
        static_cast<float>(stat.ShortStat->TotalMatches) / static_cast<float>(1 + daysSince(stat.DateOfJoin));
    const auto place = segments.GetRFM(daysSince(player.LastMatch), matchesADay, stat.PaymentsCount);

    auto& offers = player.Get<PlayerSharedSpecialOffers>();
    offers.TierLetters = place.Letters;
    const auto segment = segments.GetPlayerUserIndex(offers.TierLetters);
    offers.PlayerTier = segment ? segment->Segment : 0;
    if (const auto pass = world.Get<Configs::SeasonPassRecommendationConfig>().GetTemplateByRfm(place.Monetize->Letter))
        offers.RecommendedSeasonPassInAppType = pass->SeasonPassInAppType;
}

Ref<Entities::SpecialOfferGroupEntity> Begin(const World& world, Player& player,
                                             const SpecialOfferGroupTemplate& group) {
    auto offer = Make<Entities::SpecialOfferGroupEntity>();
    offer->Id = group.Id;
    offer->DurationHrs = group.DurationHrs;
    offer->ExpireTimestamp = world.UnixNow() + static_cast<std::int32_t>(group.DurationHrs * 3600);
    for (const auto& tier : group.SpecialOffers)
        offer->Rewards.Set(tier->Tier, BundleFor(world, player, tier->SpecialOfferItemId));
    return offer;
}

/// Under which name an offer is remembered as given: one for a season comes again with the next.
Text NameOf(Player& player, const SpecialOfferGroupTemplate& group) {
    const auto& season = player.Get<PlayerSharedRewardLine>().CurrentSeason;
    return group.Type == SpecialOfferGroupType::NewSeasonStart && season ? Join(group.Id, " ", season->SeasonNumber)
                                                                         : group.Id;
}

/// The first offer comes to who knows the game a little; others come with a new room or level of fame, and the large
/// one after days without any.
bool IsDue(const World& world, Player& player, const SpecialOfferGroupTemplate& group) {
    constexpr std::int32_t Day = 86400, FirstEvening = 5;    // matches
    const auto& offers = player.Get<PlayerSharedSpecialOffers>();
    const std::int32_t wanted = std::atoi(group.TypeArgument.OrEmpty().c_str());
    const auto hasFame = [&](const auto& level) { return level->FameLevel >= wanted; };
    const bool isFirst = !player.HadOffers.Contains(NameOf(player, group));
    switch (group.Type) {
        case SpecialOfferGroupType::StartOffer:
            return offers.LastOfferId.IsBlank() &&
                   player.Get<PlayerSharedStat>().ShortStat->TotalMatches >= FirstEvening;
        case SpecialOfferGroupType::NewRoomUnlocked:
            return isFirst && player.Get<PlayerSharedRooms>().LastUnlockedRoomId >= wanted;
        case SpecialOfferGroupType::FameLevelUp:
            return isFirst && std::ranges::any_of(player.Get<PlayerSharedFameInfo>().Progress.OrEmpty(), hasFame);
        case SpecialOfferGroupType::NewSeasonStart:    // not for who has only just come
            return isFirst && player.Get<PlayerSharedRewardLine>().PreviousSeason;
        case SpecialOfferGroupType::MegaDeal:
            return offers.Running.IsBlank() && player.LastOfferEnd > 0 &&
                   world.UnixNow() >=
                       player.LastOfferEnd + world.Get<SpecialOfferGroupConfig>().MegaDealDaysWithoutOffers * Day;
        default:
            return false;
    }
}

/// Every offer is shown once: when its window closes, the client asks for the next.
Ref<GetCurrentOneTimeOfferResponse> Respond(Exchange& exchange, const GetCurrentOneTimeOfferRequest&) {
    auto answer = Make<GetCurrentOneTimeOfferResponse>();
    answer->OneTimeOffer = std::exchange(exchange.Player.OneTimeOffer, nullptr);
    return answer;
}

Ref<UpdateSpecialOffersResponse> Respond(Exchange&, const UpdateSpecialOffersRequest&) {
    return Make<UpdateSpecialOffersResponse>();    // they are kept up before every answer
}

/// A payment is answered with an offer of its size. Nobody pays here but developers who try it out.
Ref<CheatAfterBuyOfferResponse> Respond(Exchange& exchange, const CheatAfterBuyOfferRequest& request) {
    auto& [world, player, pushes] = exchange;
    ++player.Get<PlayerSharedStat>().PaymentsCount;
    const auto range = world.Get<AfterBuyOneTimeOfferConfig>().GetOfferTier(static_cast<float>(request.PaymentAmount));
    for (const Text& id : range ? range->GetOfferIds() : std::vector<Text>()) {
        const auto group = world.Get<SpecialOfferGroupConfig>().Get(id);
        if (!group) continue;
        player.OneTimeOffer = Make<Entities::OneTimeOffer>();
        player.OneTimeOffer->OfferEntity = Begin(world, player, *group);
        player.OneTimeOffer->SuggestedTier = range->Tier;
        break;
    }
    return Make<CheatAfterBuyOfferResponse>();
}

void BeginWhatIsDue(const World& world, Player& player, std::int32_t mostAtOnce) {
    auto& offers = player.Get<PlayerSharedSpecialOffers>();
    for (const auto& group : world.Get<SpecialOfferGroupConfig>().GroupTemplate.OrEmpty()) {
        if (offers.Running.Count() >= static_cast<std::size_t>(mostAtOnce)) return;
        if (!IsDue(world, player, *group)) continue;
        FindTier(world, player);
        offers.Running.Add(Begin(world, player, *group));
        offers.LastOfferId = group->Id;
        if (group->Type != SpecialOfferGroupType::MegaDeal) player.HadOffers.Edit().push_back(NameOf(player, *group));
    }
}

/// The player has had no offer for so long that the first may come again.
Ref<CheatLastOfferTimerResponse> Respond(Exchange& exchange, const CheatLastOfferTimerRequest&) {
    auto& offers = exchange.Player.Get<PlayerSharedSpecialOffers>();
    offers.Running = List<Ref<Entities::SpecialOfferGroupEntity>>::Empty();
    offers.LastOfferId = nullptr;
    exchange.Player.HadOffers = List<Text>::Empty();
    BeginWhatIsDue(exchange.World, exchange.Player, 1);
    return Make<CheatLastOfferTimerResponse>();
}

}    // namespace

void KeepUpOffers(const World& world, Player& player) {
    auto& offers = player.Get<PlayerSharedSpecialOffers>();
    for (const auto& offer : offers.Running.OrEmpty())
        if (offer->ExpireTimestamp <= world.UnixNow())
            player.LastOfferEnd = std::max(player.LastOfferEnd, offer->ExpireTimestamp);
    std::erase_if(offers.Running.Edit(), [&](const auto& offer) { return offer->ExpireTimestamp <= world.UnixNow(); });

    BeginWhatIsDue(world, player, world.Get<SpecialOfferGroupConfig>().MaxRunningOffers);
}

void AddOfferAnswers(AnswerTable& table) {
    table.Add<GetCurrentOneTimeOfferRequest>(&Respond);
    table.Add<UpdateSpecialOffersRequest>(&Respond);
    table.Add<CheatAfterBuyOfferRequest>(&Respond);
    table.Add<CheatLastOfferTimerRequest>(&Respond);
}

}    // namespace Server
