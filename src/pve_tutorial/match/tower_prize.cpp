/*
 * Keeps a stored note of a tower prize that is still owed, so that it can be asked for again
 * later. ExpectTowerPrize writes the note, AskForTowerPrizeAgain reads it back and repeats the
 * request, and ForgetTowerPrize removes it.
 */
#include "pve_tutorial/match/tower_prize.h"

#include <cstdlib>

#include "foundation/config/player_storage.h"
#include "match_rules/records/player_components.h"
#include "model/progression/fame.h"
#include "network/handlers/network_layer.h"
#include "player/player_data.h"
#include "pve_tutorial/fame_progress.h"
#include "ui/store/chests/chest_open_window.h"

using namespace Shared::Messages::Fame;

namespace Game {

namespace {
constexpr std::string_view WonTower = "won_tower";    // fame level, step, tower, silver earned before

/// In all the player's life.
std::uint64_t SilverEarned(const Client::PlayerData& player) {
    const auto stats = player.Stats.Get();
    // Missing statistics count as 0.
    return stats && stats->ShortStat ? stats->ShortStat->TotalSilverEarned : 0;
}

}    // namespace

void ExpectTowerPrize(const Client::PlayerData& player, const GetPveLevelRewardRequest& request) {
    // AskForTowerPrizeAgain reads these four entries by position, so both must change together.
    PlayerStorage::SetList(WonTower,
                           {std::to_string(request.FameLevel), request.FameStep.OrEmpty(), request.PveLevel.OrEmpty(),
                            std::to_string(SilverEarned(player))},
                           true);
}

void ForgetTowerPrize() { PlayerStorage::DeleteKey(WonTower); }

void AskForTowerPrizeAgain(const Ref<Client::Services>& services) {
    const std::vector<std::string> won = PlayerStorage::GetList(WonTower);
    if (won.size() != 4) return;
    const auto request = Make<GetPveLevelRewardRequest>();
    request->FameLevel = std::atoi(won[0].c_str());
    request->FameStep = won[1];
    request->PveLevel = won[2];
    // The server would take the question for another win, once there has been time for one.
    const Client::PlayerData& player = *services->Player;
    // A won tower together with more silver than noted, say 620 after 500, is taken to mean that
    // the prize has arrived.
    if (PVE::IsTowerWon(player, request->FameLevel, request->FameStep, request->PveLevel) &&
        SilverEarned(player) > std::strtoull(won[3].c_str(), nullptr, 10))
        return ForgetTowerPrize();
    // The note goes only when an answer comes, so until then the request can be repeated. The
    // captured services stay held for the callback.
    const auto open = [services](const Ref<GetPveLevelRewardResponse>& answer) {
        ForgetTowerPrize();
        UISystem::OpenChest(services, answer->AddedEntity, "pve");
    };
    services->Network->Ask(request, Callback<const Ref<GetPveLevelRewardResponse>&>(Bind(open)));
}

}    // namespace Game
