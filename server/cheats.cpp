// What developers ask for to try things out.

#include "protocol/messages/cheats.h"

#include <algorithm>

#include "match_rules/records/player_components.h"
#include "model/economy/card_recommendations.h"
#include "model/economy/economy_cheats.h"
#include "model/economy/special_offers.h"
#include "model/economy/wheel_of_fortune.h"
#include "model/progression/quests.h"
#include "server/progress.h"
#include "server/world.h"

using namespace Shared::Messages;
using namespace Shared::Messages::Models;
using namespace Shared::Messages::SpecialOffer;
using namespace Shared::Messages::WheelOfFortune::Requests;

namespace Server {
namespace {

Ref<CheatRatingResponse> Respond(Exchange& exchange, const CheatRatingRequest& request) {
    auto& rating = exchange.Player.Get<PlayerSharedInfo>().Rating;
    Add(rating, request.AddRating);
    rating = std::max(0, rating);
    return Make<CheatRatingResponse>();
}
Ref<CheatSilverResponse> Respond(Exchange& exchange, const CheatSilverRequest& request) {
    Add(exchange.Player.Get<PlayerSharedWallet>().Silver, request.AddSilver);
    return Make<CheatSilverResponse>();
}
Ref<CheatGoldResponse> Respond(Exchange& exchange, const CheatGoldRequest& request) {
    Add(exchange.Player.Get<PlayerSharedWallet>().Gold, static_cast<std::int64_t>(request.AddGold));    // may take away
    return Make<CheatGoldResponse>();
}
Ref<CheatFamePointsResponse> Respond(Exchange& exchange, const CheatFamePointsRequest& request) {
    Add(exchange.Player.Get<PlayerSharedStat>().TotalFamePoint, request.AddFamePoints);
    return Make<CheatFamePointsResponse>();
}
Ref<CheatFollowersResponse> Respond(Exchange& exchange, const CheatFollowersRequest& request) {
    auto& stat = *exchange.Player.Get<PlayerSharedStat>().ShortStat;
    Add(stat.Followers, request.AddFollowers);
    stat.Followers = std::max<std::int64_t>(0, stat.Followers);
    return Make<CheatFollowersResponse>();
}
Ref<CheatSpecialOffersTierResponse> Respond(Exchange& exchange, const CheatSpecialOffersTierRequest& request) {
    auto& offers = exchange.Player.Get<PlayerSharedSpecialOffers>();
    offers.TierLetters =
        request.RecencyTier.OrEmpty() + request.FrequencyTier.OrEmpty() + request.MonetizeTier.OrEmpty();
    auto answer = Make<CheatSpecialOffersTierResponse>();
    answer->UserSegment = exchange.World.Get<SpecialOffer::Config::RFMConfig>().GetPlayerUserIndex(offers.TierLetters);
    if (answer->UserSegment) offers.PlayerTier = answer->UserSegment->Segment;
    return answer;
}
Ref<CheatRecommendationsTimerResponse> Respond(Exchange& exchange, const CheatRecommendationsTimerRequest&) {
    exchange.Player.Get<CardRecommendations::PlayerSharedRecommendations>().ExpireTimestamp = 0;
    return Make<CheatRecommendationsTimerResponse>();
}
Ref<CheatQuestsExpireResponse> Respond(Exchange& exchange, const CheatQuestsExpireRequest& request) {
    for (const auto& given : exchange.Player.Get<PlayerSharedQuests>().Quests)
        if (const auto quest = given.As<Quests::Quest>(); quest && quest->DurationType == request.QuestDurationType)
            quest->ExpireTimestamp = 0;
    return Make<CheatQuestsExpireResponse>();
}
Ref<CheatRandomizeProfileResponse> Respond(Exchange& exchange, const CheatRandomizeProfileRequest&) {
    auto& stat = *exchange.Player.Get<PlayerSharedStat>().ShortStat;
    const auto draw = [&](int most) { return exchange.World.Random() % most; };
    stat.TotalMatches = 1 + draw(500);
    stat.TotalWins = draw(static_cast<int>(stat.TotalMatches) + 1);
    stat.WinRate = static_cast<float>(stat.TotalWins) / static_cast<float>(stat.TotalMatches);
    stat.TotalStrikes = draw(1000);
    stat.TotalSpares = draw(1000);
    stat.DownedPins = draw(20000);
    return Make<CheatRandomizeProfileResponse>();
}
Ref<CheatDateOfJoinResponse> Respond(Exchange& exchange, const CheatDateOfJoinRequest& request) {
    exchange.Player.Get<PlayerSharedStat>().DateOfJoin = request.Timestamp;
    auto answer = Make<CheatDateOfJoinResponse>();
    answer->Timestamp = request.Timestamp;
    return answer;
}
Ref<CheatSkipFreeSpinTimerResponse> Respond(Exchange& exchange, const CheatSkipFreeSpinTimerRequest&) {
    exchange.Player.Get<WheelOfFortune::PlayerSharedWheelOfFortuneTickets>().FreeTicket->LastGivenTimestamp = 0;
    return Make<CheatSkipFreeSpinTimerResponse>();
}

}    // namespace

void AddCheatAnswers(AnswerTable& table) {
    table.Add<CheatRatingRequest>(&Respond);
    table.Add<CheatSilverRequest>(&Respond);
    table.Add<CheatGoldRequest>(&Respond);
    table.Add<CheatFamePointsRequest>(&Respond);
    table.Add<CheatFollowersRequest>(&Respond);
    table.Add<CheatSpecialOffersTierRequest>(&Respond);
    table.Add<CheatRecommendationsTimerRequest>(&Respond);
    table.Add<CheatQuestsExpireRequest>(&Respond);
    table.Add<CheatRandomizeProfileRequest>(&Respond);
    table.Add<CheatDateOfJoinRequest>(&Respond);
    table.Add<CheatSkipFreeSpinTimerRequest>(&Respond);
}

}    // namespace Server
