#include "pve_tutorial/match/tower_prize.h"

#include <cstdlib>

#include "foundation/config/player_storage.h"
#include "model/progression/fame.h"
#include "network/handlers/network_layer.h"
#include "ui/store/chests/chest_open_window.h"

using namespace Shared::Messages::Fame;

namespace Game {

namespace {
constexpr std::string_view WonTower = "won_tower";    // fame level, step, tower
}

void ExpectTowerPrize(const GetPveLevelRewardRequest& request) {
    PlayerStorage::SetList(
        WonTower, {std::to_string(request.FameLevel), request.FameStep.OrEmpty(), request.PveLevel.OrEmpty()}, true);
}

void ForgetTowerPrize() { PlayerStorage::DeleteKey(WonTower); }

/// The server refuses what it has paid before.
void AskForTowerPrizeAgain(const Ref<Client::Services>& services) {
    const std::vector<std::string> won = PlayerStorage::GetList(WonTower);
    if (won.size() != 3) return;
    const auto request = Make<GetPveLevelRewardRequest>();
    request->FameLevel = std::atoi(won[0].c_str());
    request->FameStep = won[1];
    request->PveLevel = won[2];
    const auto open = [services](const Ref<GetPveLevelRewardResponse>& answer) {
        ForgetTowerPrize();
        UISystem::OpenChest(services, answer->AddedEntity, "pve");
    };
    services->Network->Ask(request, Callback<const Ref<GetPveLevelRewardResponse>&>(Bind(open)));
}

}    // namespace Game
