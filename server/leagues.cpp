#include "server/leagues.h"

#include <algorithm>
#include <set>

#include "match_rules/pcg_random.h"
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

constexpr double MostSilverADay = 2000;    // of an invented rival in the lowest league

Table CurrentTable(Player& player) {
    const auto& info = player.Get<PlayerSharedLeagues>().CurrentLeagueInfo;
    return info ? Table{info->LeagueId.OrEmpty(), info->VersionInfo->Version, player.LeagueTable} : Table{};
}
Table PreviousTable(Player& player) {
    const auto& info = player.Get<PlayerSharedLeagues>().PreviousLeagueInfo;
    return info ? Table{info->LeagueId.OrEmpty(), info->VersionInfo->Version, player.PreviousLeagueTable} : Table{};
}

struct Member {
    Ref<Server::Player> Player;
    std::int64_t Silver;
};
/// With this player, who may have sat down just now.
std::vector<Member> MembersOf(const World& world, Player& own, const Table& table) {
    std::vector<Member> members;
    auto ids = world.Players.Seats().At(table);
    ids.insert(*own.Id());
    for (const std::string& id : ids) {
        const Ref<Player> player = id == own.Id() ? Ref<Player>(&own) : world.Players.Find(id);
        const auto& leagues = player->Get<PlayerSharedLeagues>();
        if (CurrentTable(*player) == table)
            members.push_back({player, leagues.CurrentLeagueInfo->SoftCount});
        else if (PreviousTable(*player) == table)
            members.push_back({player, leagues.PreviousLeagueInfo->SoftCount});
    }
    return members;
}

/// The first table with a free place.
void TakeSeat(const World& world, Player& player) {
    player.LeagueTable = 0;
    Table table = CurrentTable(player);
    const auto league = world.Get<Configs::LeaguesConfig>().GetById(table.League);
    const std::size_t places = league ? std::max(1, league->MaxPlayers) : 1;
    while (world.Players.Seats().At(table).size() >= places) ++table.Number;
    player.LeagueTable = table.Number;
}

/// The rivals at a table who do not exist: they fill the places that players leave free. Each earns silver at a steady
/// pace of its own, from next to nothing to the most, so that each win counts.
struct Rival {
    std::uint32_t Seed;
    std::int64_t Silver;
};
std::vector<Rival> RivalsIn(const World& world, const LeagueInfo& league, const Table& table, std::size_t members) {
    const auto description = world.Get<Configs::LeaguesConfig>().GetById(league.LeagueId);
    if (!description) return {};
    const std::int64_t seconds =
        std::min(world.UnixNow(), league.VersionInfo->ExpireTimestamp) - league.VersionInfo->Timestamp;
    std::mt19937 random(static_cast<std::uint32_t>((table.Season * 100 + description->Order) * 1000 + table.Number));
    std::vector<Rival> rivals;
    for (int i = 0; i < description->TargetAlivePlayers; ++i) {
        const std::uint32_t seed = random();
        const double rank = std::max(1, description->Order);    // higher rooms pay much more
        const double zeal = (i + std::uniform_real_distribution(0.0, 1.0)(random)) / description->TargetAlivePlayers;
        const double aDay = MostSilverADay * rank * rank * zeal * zeal;
        if (i < static_cast<int>(members)) continue;    // a player has taken his place
        rivals.push_back({seed, static_cast<std::int64_t>(aDay * double(std::max<std::int64_t>(0, seconds)) / 86400)});
    }
    return rivals;
}

int PlaceIn(const World& world, Player& player, const LeagueInfo& own, const Table& table) {
    const auto members = MembersOf(world, player, table);
    int place = 1;
    for (const Rival& rival : RivalsIn(world, own, table, members.size())) place += rival.Silver > own.SoftCount;
    for (const Member& other : members) place += other.Silver > own.SoftCount;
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

/// Nobody at a table bears the name of another.
Ref<Card> CardOf(const World& world, const Rival& rival, std::int32_t rating, std::set<std::string>& names) {
    constexpr std::uint32_t MostTries = 100;
    Ref<Card> card = InventCard(world, rival.Seed, rating);
    for (std::uint32_t i = 1; !names.insert(card->Nick.OrEmpty()).second && i < MostTries; ++i)
        card = InventCard(world, rival.Seed + i, rating);
    return card;
}

Ref<GetRatingResponse> Respond(Exchange& exchange, const GetRatingRequest& request) {
    auto answer = Make<GetRatingResponse>();
    answer->Page = request.Page;
    answer->Slots.Edit();
    FindLeaguePlace(exchange.World, exchange.Player);
    const auto& leagues = exchange.Player.Get<PlayerSharedLeagues>();
    const bool isCurrent = request.RatingKind == RatingKind::Current;
    const auto& own = isCurrent ? leagues.CurrentLeagueInfo : leagues.PreviousLeagueInfo;
    if (!own || request.Page < 0 || request.PageSize <= 0) return answer;

    std::vector<Ref<RatingSlot>> rows;
    const auto add = [&](const Ref<Card>& card, std::int64_t silver) {
        card->CurrentLeagueId = own->LeagueId;
        rows.push_back(Make<RatingSlot>());
        rows.back()->Profile = card;
        rows.back()->SoftCount = silver;
    };
    const Table table = isCurrent ? CurrentTable(exchange.Player) : PreviousTable(exchange.Player);
    const auto members = MembersOf(exchange.World, exchange.Player, table);
    std::set<std::string> names;
    for (const Member& member : members) {
        add(CardOf(*member.Player), member.Silver);
        names.insert(member.Player->Get<PlayerSharedInfo>().Nick.OrEmpty());
    }
    const auto ratings = exchange.World.Get<Configs::LeagueRatingsConfig>().GetRange(own->LeagueId);
    auto rivals = RivalsIn(exchange.World, *own, table, members.size());
    std::ranges::reverse(rivals);    // the first ones make room for players: so nobody who stays gets another name
    for (const Rival& rival : rivals) {
        Kesh::Pylk::Common::Misc::PcgRandom random(rival.Seed);
        const std::int32_t rating =
            ratings ? ratings->GetRandValue(random) : exchange.Player.Get<PlayerSharedInfo>().Rating;
        add(CardOf(exchange.World, rival, rating, names), rival.Silver);
    }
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
    TakeSeat(exchange.World, exchange.Player);
    FindLeaguePlace(exchange.World, exchange.Player);
    return Make<SetLeagueCheatResponse>();
}

Ref<AddLeagueSoftCheatResponse> Respond(Exchange& exchange, const AddLeagueSoftCheatRequest& request) {
    exchange.Player.Get<PlayerSharedLeagues>().CurrentLeagueInfo->SoftCount += request.SoftCount;
    FindLeaguePlace(exchange.World, exchange.Player);
    return Make<AddLeagueSoftCheatResponse>();
}

}    // namespace

std::vector<Table> TablesOf(Player& player) { return {CurrentTable(player), PreviousTable(player)}; }

void KeepUpLeagues(const World& world, Player& player) {
    const auto& config = world.Get<Configs::LeaguesConfig>();
    if (config.LeagueDescriptions.IsBlank()) return;
    const auto season = config.GetCurrentLeagueInfo(world.Now());
    auto& leagues = player.Get<PlayerSharedLeagues>();
    Ref<LeagueInfo>& current = leagues.CurrentLeagueInfo;
    if (current && current->VersionInfo->Version == season->Version) return;

    Text league = config.StartingLeague;
    if (current) {
        current->Place = PlaceIn(world, player, *current, CurrentTable(player));
        // Without a chest for that place, too: an unclaimed reward lets the client show how the season has ended.
        const auto known = config.GetById(current->LeagueId);
        current->Reward = Make<LeagueReward>(known ? known->GetRewardId(current->Place) : Text(), false);
        league = NextLeague(config, *current);
        leagues.PreviousLeagueInfo = current;
        player.PreviousLeagueTable = player.LeagueTable;
    }
    current = Make<LeagueInfo>();
    current->LeagueId = league;
    current->VersionInfo = season;
    TakeSeat(world, player);
    current->Place = PlaceIn(world, player, *current, CurrentTable(player));
}

void FindLeaguePlace(const World& world, Player& player) {
    if (const auto& current = player.Get<PlayerSharedLeagues>().CurrentLeagueInfo)
        current->Place = PlaceIn(world, player, *current, CurrentTable(player));
}

void AddLeagueAnswers(AnswerTable& table) {
    table.Add<GetRatingRequest>(&Respond);
    table.Add<PromoteLeagueRequest>(&Respond);
    table.Add<SetLeagueCheatRequest>(&Respond);
    table.Add<AddLeagueSoftCheatRequest>(&Respond);
}

}    // namespace Server
