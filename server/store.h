#pragma once

#include "model/economy/placement_templates.h"
#include "server/player.h"

namespace Shared::Messages {
struct AdPlacementRewardReceivedResponse;
}

namespace Server {

class World;

/// The player has watched an advertisement there. Gives the message that tells the client what it was good for.
Ref<Shared::Messages::AdPlacementRewardReceivedResponse> PayAdReward(
    World& world, Player& player, Shared::Messages::Placements::Configs::PlacementId id);

/// New cards for gold once the old ones have expired.
void RenewRecommendations(World& world, Player& player);

}    // namespace Server
