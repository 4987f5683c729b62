#include "server/leagues.h"

#include <algorithm>

#include "match_rules/records/player_components.h"
#include "model/configs/find.h"
#include "model/configs/meta/leagues.h"
#include "model/entities/item_templates.h"
#include "model/progression/leagues.h"
#include "server/cards.h"
#include "server/inventory.h"
#include "server/world.h"

using namespace Shared::Messages;
using namespace Shared::Messages::Leagues;
using namespace Shared::Messages::Models;
using Kesh::Pylk::Leagues::Contract::Requests::LeagueReward;

namespace Server {
namespace {

constexpr std::int64_t MostSilverADay = 1500;    // of an invented rival in the lowest league

bool IsSameTable(const Ref<LeagueInfo>& a, const LeagueInfo& b) {
    return a && a->LeagueId == b.LeagueId && a->VersionInfo->Version == b.VersionInfo->Version;
}
Ref<LeagueInfo> InfoIn(Player& player, const LeagueInfo& table) {
    const auto& leagues = player.Get<PlayerSharedLeagues>();
    for (const auto& info : {leagues.CurrentLeagueInfo, leagues.PreviousLeagueInfo})
        if (IsSameTable(info, table)) return info;
    return nullptr;
}

/// The rivals in a league table who do not exist: they fill the places that players leave free. Each earns silver at
/// a steady pace of its own.
struct Rival {
    std::uint32_t Seed;
    std::int64_t Silver;
};
std::vector<Rival> RivalsIn(const World& world, const LeagueInfo& league) {
    const auto description = world.Get<Configs::LeaguesConfig>().GetById(league.LeagueId);
    if (!description) return {};
    int places = description->TargetAlivePlayers;
    for (const auto& player : world.Players.All()) places -= InfoIn(*player, league) ? 1 : 0;

    const std::int64_t seconds =
        std::min(world.UnixNow(), league.VersionInfo->ExpireTimestamp) - league.VersionInfo->Timestamp;
    std::mt19937 random(static_cast<std::uint32_t>(league.VersionInfo->Version * 100 + description->Order));
    std::vector<Rival> rivals;
    for (int i = 0; i < places; ++i) {
        const std::uint32_t seed = random();
        const std::int64_t aDay = random() % (MostSilverADay * std::max(1, description->Order));
        rivals.push_back({seed, aDay * std::max<std::int64_t>(0, seconds) / 86400});
    }
    return rivals;
}

int PlaceIn(const World& world, const LeagueInfo& own) {
    int place = 1;
    for (const Rival& rival : RivalsIn(world, own)) place += rival.Silver > own.SoftCount;
    for (const auto& player : world.Players.All()) {
        const auto other = InfoIn(*player, own);
        place += other && other->SoftCount > own.SoftCount;
    }
    return place;
}

/// Where the player goes on after a season.
Text NextLeague(const Configs::LeaguesConfig& config, const LeagueInfo& last) {
    const auto league = config.GetById(last.LeagueId);
    if (!league) return config.StartingLeague;
    if (last.Place <= league->PromotionRange) return config.GetNext(league->Id)->Id;
    if (league->DemotionRange >= 0 && last.Place > league->DemotionRange) return config.GetPrevious(league->Id)->Id;
    return league->Id;
}

Ref<GetRatingResponse> Respond(Exchange& exchange, const GetRatingRequest& request) {
    auto answer = Make<GetRatingResponse>();
    answer->Page = request.Page;
    answer->Slots.Edit();
    FindLeaguePlace(exchange.World, exchange.Player);
    const auto& leagues = exchange.Player.Get<PlayerSharedLeagues>();
    const auto& own =
        request.RatingKind == RatingKind::Current ? leagues.CurrentLeagueInfo : leagues.PreviousLeagueInfo;
    if (!own || request.Page < 0 || request.PageSize <= 0) return answer;

    std::vector<Ref<RatingSlot>> rows;
    const auto add = [&](const Ref<Card>& card, std::int64_t silver) {
        card->CurrentLeagueId = own->LeagueId;
        rows.push_back(Make<RatingSlot>());
        rows.back()->Profile = card;
        rows.back()->SoftCount = silver;
    };
    for (const auto& player : exchange.World.Players.All())
        if (const auto info = InfoIn(*player, *own)) add(CardOf(*player), info->SoftCount);
    const std::int32_t rating = exchange.Player.Get<PlayerSharedInfo>().Rating;
    for (const Rival& rival : RivalsIn(exchange.World, *own))
        add(InventCard(exchange.World, rival.Seed, rating), rival.Silver);
    std::stable_sort(rows.begin(), rows.end(),
                     [](const auto& a, const auto& b) { return a->SoftCount > b->SoftCount; });

    const std::size_t first = std::size_t(request.Page) * request.PageSize;
    for (std::size_t i = first; i < std::min(rows.size(), first + request.PageSize); ++i) answer->Slots.Add(rows[i]);
    return answer;
}

Ref<PromoteLeagueResponse> Respond(Exchange& exchange, const PromoteLeagueRequest&) {
    const auto& last = exchange.Player.Get<PlayerSharedLeagues>().PreviousLeagueInfo;
    Require(last && last->Reward && !last->Reward->Claimed, ErrorType::MetagameException,
            "there is no reward to claim");
    last->Reward->Claimed = true;

    auto answer = Make<PromoteLeagueResponse>();
    answer->Rewards.Edit();
    const auto league = exchange.World.Get<Configs::LeaguesConfig>().GetById(last->LeagueId);
    const auto band =
        league ? Configs::FindRow(league->LeagueRewards, &Configs::LeagueRewards::Id, last->Reward->Id) : nullptr;
    if (band)
        for (const auto& reward : band->Rewards)
            answer->Rewards.Add(Give(exchange.World, exchange.Player, reward->EntityId, reward->Count));
    return answer;
}

Ref<SetLeagueCheatResponse> Respond(Exchange& exchange, const SetLeagueCheatRequest& request) {
    Require(bool(exchange.World.Get<Configs::LeaguesConfig>().GetById(request.LeagueId)), ErrorType::EntityNotFound,
            "there is no such league");
    exchange.Player.Get<PlayerSharedLeagues>().CurrentLeagueInfo->LeagueId = request.LeagueId;
    FindLeaguePlace(exchange.World, exchange.Player);
    return Make<SetLeagueCheatResponse>();
}

Ref<AddLeagueSoftCheatResponse> Respond(Exchange& exchange, const AddLeagueSoftCheatRequest& request) {
    exchange.Player.Get<PlayerSharedLeagues>().CurrentLeagueInfo->SoftCount += request.SoftCount;
    FindLeaguePlace(exchange.World, exchange.Player);
    return Make<AddLeagueSoftCheatResponse>();
}

}    // namespace

void KeepUpLeagues(const World& world, Player& player) {
    const auto& config = world.Get<Configs::LeaguesConfig>();
    if (config.LeagueDescriptions.IsBlank()) return;
    const auto season = config.GetCurrentLeagueInfo(world.Now());
    auto& leagues = player.Get<PlayerSharedLeagues>();
    Ref<LeagueInfo>& current = leagues.CurrentLeagueInfo;
    if (current && current->VersionInfo->Version == season->Version) return;

    Text league = config.StartingLeague;
    if (current) {
        current->Place = PlaceIn(world, *current);
        // Without a chest for that place, too: an unclaimed reward lets the client show how the season has ended.
        const auto known = config.GetById(current->LeagueId);
        current->Reward = Make<LeagueReward>(known ? known->GetRewardId(current->Place) : Text(), false);
        league = NextLeague(config, *current);
        leagues.PreviousLeagueInfo = current;
    }
    current = Make<LeagueInfo>();
    current->LeagueId = league;
    current->VersionInfo = season;
    current->Place = PlaceIn(world, *current);
}

void FindLeaguePlace(const World& world, Player& player) {
    if (const auto& current = player.Get<PlayerSharedLeagues>().CurrentLeagueInfo)
        current->Place = PlaceIn(world, *current);
}

void AddLeagueAnswers(AnswerTable& table) {
    table.Add<GetRatingRequest>(&Respond);
    table.Add<PromoteLeagueRequest>(&Respond);
    table.Add<SetLeagueCheatRequest>(&Respond);
    table.Add<AddLeagueSoftCheatRequest>(&Respond);
}

}    // namespace Server
