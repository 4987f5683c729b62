#pragma once

#include "common/services.h"

namespace Shared::Messages::Fame {
struct GetPveLevelRewardRequest;
}

namespace Game {

/// Of a won tower. The device remembers it until the server has answered: the line may break meanwhile, or the game
/// end.
void ExpectTowerPrize(const Client::PlayerData& player,
                      const Shared::Messages::Fame::GetPveLevelRewardRequest& request);
void ForgetTowerPrize();
/// In the menu: opens the one whose answer never came, if there is one, unless the login tells that it has been paid.
void AskForTowerPrizeAgain(const Ref<Client::Services>& services);

}    // namespace Game
