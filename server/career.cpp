// The tower campaign with its fame levels and sponsors.

#include <algorithm>

#include "match_rules/records/player_components.h"
#include "match_rules/records/player_shared_fame_info.h"
#include "model/configs/find.h"
#include "model/configs/match/fame_levels.h"
#include "model/configs/match/pve_levels.h"
#include "model/progression/fame.h"
#include "server/inventory.h"
#include "server/progress.h"
#include "server/world.h"

using namespace Shared::Messages;
using namespace Shared::Messages::Fame;
using namespace Shared::Messages::Models;

namespace Server {
namespace {

Ref<SelectSponsorResponse> Respond(Exchange& exchange, const SelectSponsorRequest& request) {
    const auto progress = exchange.Player.Get<PlayerSharedFameInfo>().GetCurrent();
    const auto level =
        progress ? exchange.World.Get<Configs::FameLevelConfig>().GetFameLevelById(progress->FameLevel) : nullptr;
    Require(level && level->GetAvailableSponsors().Contains(request.SponsorId), ErrorType::EntityNotFound,
            "this sponsor is not interested");
    progress->SelectedSponsor = request.SponsorId;
    return Make<SelectSponsorResponse>();
}

Ref<RemoveSponsorCheatResponse> Respond(Exchange& exchange, const RemoveSponsorCheatRequest&) {
    if (const auto progress = exchange.Player.Get<PlayerSharedFameInfo>().GetCurrent())
        progress->SelectedSponsor = nullptr;
    return Make<RemoveSponsorCheatResponse>();
}

/// There has been time to win it.
bool CanHaveWon(const Configs::PVELevel& tower, std::int32_t start, std::int32_t now) {
    constexpr std::int32_t FastestFrame = 3;    // seconds, from the aim to the pins at rest
    return now < start ||                       // the clock has been set back
           now - std::int64_t(start) >= FastestFrame * std::ssize(tower.Frames.Items());
}

/// The player has reached the tower, on whatever step.
bool HasReached(const World& world, Player& player, const Text& tower) {
    for (const auto& level : player.Get<PlayerSharedFameInfo>().Progress) {
        const auto plan = world.Get<Configs::FameLevelConfig>().GetFameLevelById(level->FameLevel);
        if (!plan) continue;
        for (const auto& step : level->FameStepProgresses) {
            const auto planned = Configs::FindRow(plan->FameSteps, &Configs::FameStep::FameStepId, step->FameStep);
            if (step->Unlocked && planned &&
                Configs::FindRow(planned->PVELevels, &Configs::PVELevelOrder::PVELevelID, tower))
                return true;
        }
    }
    return false;
}

/// The first win opens the tower's chest and pays in full.
Ref<GetPveLevelRewardResponse> Respond(Exchange& exchange, const GetPveLevelRewardRequest& request) {
    auto& [world, player, pushes] = exchange;
    const auto level =
        Configs::FindRow(player.Get<PlayerSharedFameInfo>().Progress, &FameLevelProgress::FameLevel, request.FameLevel);
    const auto step =
        level ? Configs::FindRow(level->FameStepProgresses, &FameStepProgress::FameStep, request.FameStep) : nullptr;
    const auto plan = world.Get<Configs::FameLevelConfig>().GetFameLevelById(request.FameLevel);
    const auto planned =
        plan ? Configs::FindRow(plan->FameSteps, &Configs::FameStep::FameStepId, request.FameStep) : nullptr;
    const auto tower = world.Get<Configs::PVELevelConfig>().GetPveLevel(request.PveLevel);
    Require(step && step->Unlocked && tower && planned &&
                Configs::FindRow(planned->PVELevels, &Configs::PVELevelOrder::PVELevelID, request.PveLevel),
            ErrorType::EntityNotFound, "the player has not reached such a tower");
    Require(CanHaveWon(*tower, player.TowerSince, world.UnixNow()), ErrorType::MetagameException,
            "nobody wins a tower so soon");

    auto answer = Make<GetPveLevelRewardResponse>();
    player.LastTower = request.PveLevel;
    player.TowerSince = world.UnixNow();
    const bool isWonBefore = bool(Configs::FindRow(step->LevelProgress, &PVELevelProgress::PveLevel, request.PveLevel));
    const PlayerRules::TowerPrize prize = PlayerRules::PrizeOf(*tower, isWonBefore);
    answer->Silver = prize.Silver;
    answer->RewardPoints = prize.RewardPoints;
    Earn(world, player, {.Silver = prize.Silver, .RewardPoints = static_cast<std::uint32_t>(prize.RewardPoints)});
    if (isWonBefore) return answer;

    step->LevelProgress.Add(Make<PVELevelProgress>());
    step->LevelProgress.Items().back()->PveLevel = request.PveLevel;
    if (!tower->ChestId.IsBlank()) answer->AddedEntity = Give(world, player, tower->ChestId);
    return answer;
}

Ref<OnPveLooseResponse> Respond(Exchange& exchange, const OnPveLooseRequest& request) {
    Require(HasReached(exchange.World, exchange.Player, request.PveLevel), ErrorType::EntityNotFound,
            "the player has not reached such a tower");
    exchange.Player.LastTower = request.PveLevel;
    return Make<OnPveLooseResponse>();
}

Ref<PurchaseSaveProgressResponse> Respond(Exchange& exchange, const PurchaseSaveProgressRequest&) {
    const std::uint64_t price = exchange.World.Get<Configs::PVESettingsConfig>().SaveProgressCost;
    auto answer = Make<PurchaseSaveProgressResponse>();
    answer->Saved = exchange.Player.Get<PlayerSharedWallet>().Gold >= price;
    if (answer->Saved) Pay(exchange.World, exchange.Player, {.Gold = price});
    return answer;
}

Ref<GainDailyPVEGoldResponse> Respond(Exchange& exchange, const GainDailyPVEGoldRequest&) {
    auto& info = *exchange.Player.Get<PlayerSharedFameInfo>().GoldInfo;
    Require(!info.IsGaned(exchange.World.UnixNow()), ErrorType::MetagameException, "today's gold has been taken");
    info.LastGainedTimestamp = exchange.World.UnixNow();
    Earn(exchange.World, exchange.Player, {.Gold = exchange.World.Get<Configs::PVESettingsConfig>().PveGold});
    return Make<GainDailyPVEGoldResponse>();
}

}    // namespace

void AddCareerAnswers(AnswerTable& table) {
    table.Add<SelectSponsorRequest>(&Respond);
    table.Add<RemoveSponsorCheatRequest>(&Respond);
    table.Add<GetPveLevelRewardRequest>(&Respond);
    table.Add<OnPveLooseRequest>(&Respond);
    table.Add<PurchaseSaveProgressRequest>(&Respond);
    table.Add<GainDailyPVEGoldRequest>(&Respond);
}

}    // namespace Server
