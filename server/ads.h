#pragma once

#include "model/economy/placement_templates.h"
#include "server/player.h"

namespace Shared::Messages {
struct AdPlacementRewardReceivedResponse;
}

namespace Server {

class World;

/// Refills the counters, and opens the rewards for so many advertisements of a day.
void KeepUpAds(const World& world, Player& player);

/// The player has watched an advertisement there. Gives the message that tells the client what it was good for.
Ref<Shared::Messages::AdPlacementRewardReceivedResponse> PayAdReward(
    World& world, Player& player, Shared::Messages::Placements::Configs::PlacementId id);

}    // namespace Server
