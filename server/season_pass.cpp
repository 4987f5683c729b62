#include "server/season_pass.h"

#include <algorithm>

#include "engine/math/whole.h"
#include "match_rules/records/player_components.h"
#include "model/configs/find.h"
#include "model/configs/meta/seasons.h"
#include "model/economy/economy_cheats.h"
#include "model/economy/season_pass.h"
#include "model/progression/quests.h"
#include "protocol/messages/cheats.h"
#include "server/inventory.h"
#include "server/world.h"

using namespace Shared::Messages;
using namespace Shared::Messages::Models;
using namespace Shared::Messages::RewardLine;
using Shared::Messages::RewardLine::Template::SeasonTemplate;

namespace Server {
namespace {

// The first season began on this Monday; the templates follow one another and begin again.
const DateTime FirstSeason = DateTime::At(2024, 1, 1);

Ref<SeasonVersion> Begin(const SeasonTemplate& plan, std::int32_t number, std::int32_t end) {
    auto season = Make<SeasonVersion>();
    season->Id = plan.Id;
    season->Version = season->SeasonNumber = number;
    season->ExpireTimestamp = end;
    for (const auto& item : plan.RewardLineTemplate->RewardLineItems)
        season->RewardLine.Edit().push_back(RewardLineItem::Create(*item));
    return season;
}

/// Opens what the points have reached. None are counted beyond the last level.
void Climb(const World& world, SeasonVersion& season) {
    std::int32_t most = 0;
    for (const auto& level : world.Get<Configs::RewardLevelConfig>().RewardLevelTemplates) {
        if (season.RewardPoints >= level->RewardPoints) season.Level = std::max(season.Level, level->Level);
        most = std::max(most, level->RewardPoints);
    }
    season.RewardPoints = std::min(season.RewardPoints, most);

    const auto open = [](RewardSlot& slot) {
        if (slot.Status == RewardStatus::NotOpened) slot.Status = RewardStatus::NotReceived;
    };
    for (const auto& item : season.RewardLine) {
        if (item->RewardLevel > season.Level) continue;
        open(*item->FreeRewardSlot);
        if (season.PaidRewardLineUnlocked) open(*item->PaidRewardSlot);
    }
}

Ref<GetSeasonPassResponse> Respond(Exchange& exchange, const GetSeasonPassRequest&) {
    auto answer = Make<GetSeasonPassResponse>();
    answer->ChangedComponents.Edit().push_back(&exchange.Player.Get<PlayerSharedRewardLine>());
    return answer;
}

Ref<RewardSlot> FindSlot(const PlayerSharedRewardLine& line, const GetSeasonPassRewardRequest& request) {
    const auto& season = line.CurrentSeason;
    if (!season || season->Id != request.SeasonId) return nullptr;
    const auto item = Configs::FindRow(season->RewardLine, &RewardLineItem::RewardLevel, request.RewardLevel);
    if (!item) return nullptr;
    return request.RewardLineType == RewardLineType::Free ? item->FreeRewardSlot : item->PaidRewardSlot;
}

/// No window shows a season that is over, so what has been earned in it comes by itself.
void GiveWhatIsLeft(World& world, Player& player, const SeasonVersion& season) {
    for (const auto& item : season.RewardLine)
        for (const auto& slot : {item->FreeRewardSlot, item->PaidRewardSlot}) {
            if (slot->Status != RewardStatus::NotReceived) continue;
            slot->Status = RewardStatus::Received;
            Give(world, player, slot->RewardEnitityId);
        }
}

Ref<GetSeasonPassRewardResponse> Respond(Exchange& exchange, const GetSeasonPassRewardRequest& request) {
    const auto slot = FindSlot(exchange.Player.Get<PlayerSharedRewardLine>(), request);
    Require(bool(slot), ErrorType::EntityNotFound, "the season pass has no such reward");
    Require(slot->Status == RewardStatus::NotReceived, ErrorType::MetagameException, "the reward cannot be claimed");
    slot->Status = RewardStatus::Received;

    auto answer = Make<GetSeasonPassRewardResponse>();
    answer->Reward = GiveInChest(exchange.World, exchange.Player, slot->RewardEnitityId);
    answer->RewardStatus = slot->Status;
    answer->RewardEntityId = slot->RewardEnitityId;
    answer->RewardLineType = request.RewardLineType;
    answer->SeasonId = request.SeasonId;
    answer->RewardLevel = request.RewardLevel;
    answer->Quests = exchange.Player.Get<PlayerSharedQuests>().Quests;
    return answer;
}

Ref<CheatRewardPointsResponse> Respond(Exchange& exchange, const CheatRewardPointsRequest& request) {
    if (const auto& season = exchange.Player.Get<PlayerSharedRewardLine>().CurrentSeason)
        season->RewardPoints =
            std::max(0, ToWhole<std::int32_t>(double(season->RewardPoints) + request.AddRewardPoints));
    return Make<CheatRewardPointsResponse>();
}

/// The season takes the place of the present one until that would have ended.
Ref<CheatRewardLineSeasonResponse> Respond(Exchange& exchange, const CheatRewardLineSeasonRequest& request) {
    const auto plan = Configs::FindRow(exchange.World.Get<Configs::SeasonsConfig>().SeasonTemplates,
                                       &SeasonTemplate::Id, request.SeasonId);
    auto& line = exchange.Player.Get<PlayerSharedRewardLine>();
    Require(plan && line.CurrentSeason, ErrorType::EntityNotFound, "there is no such season");
    line.PreviousSeason = line.CurrentSeason;
    line.CurrentSeason = Begin(*plan, line.PreviousSeason->SeasonNumber, line.PreviousSeason->ExpireTimestamp);
    return Make<CheatRewardLineSeasonResponse>();
}

}    // namespace

void KeepUpSeasonPass(World& world, Player& player) {
    const auto seasons = Configs::SortedBy(world.Get<Configs::SeasonsConfig>().SeasonTemplates, &SeasonTemplate::Order);
    std::int64_t round = 0;
    for (const auto& season : seasons) round += season->LengthInSeconds();
    if (round <= 0) return;

    const std::int64_t since = std::max<std::int64_t>(0, (world.Now() - FirstSeason).Ticks / TimeSpan::TicksPerSecond);
    std::int32_t number = static_cast<std::int32_t>(since / round * std::ssize(seasons)) + 1;
    std::int64_t passed = since % round;
    auto present = seasons.begin();
    for (; passed >= (*present)->LengthInSeconds(); ++present, ++number) passed -= (*present)->LengthInSeconds();

    auto& line = player.Get<PlayerSharedRewardLine>();
    if (!line.CurrentSeason || line.CurrentSeason->SeasonNumber != number) {
        const std::int64_t left = (*present)->LengthInSeconds() - passed;
        line.PreviousSeason = line.CurrentSeason;
        line.CurrentSeason = Begin(**present, number, world.UnixNow() + static_cast<std::int32_t>(left));
    }
    Climb(world, *line.CurrentSeason);
    if (line.PreviousSeason) GiveWhatIsLeft(world, player, *line.PreviousSeason);
}

void AddSeasonPassAnswers(AnswerTable& table) {
    table.Add<GetSeasonPassRequest>(&Respond);
    table.Add<GetSeasonPassRewardRequest>(&Respond);
    table.Add<CheatRewardPointsRequest>(&Respond);
    table.Add<CheatRewardLineSeasonRequest>(&Respond);
}

}    // namespace Server
