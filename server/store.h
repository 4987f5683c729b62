#pragma once

#include "server/player.h"

namespace Server {

class World;

/// New cards for gold once the old ones have expired.
void RenewRecommendations(World& world, Player& player);

}    // namespace Server
