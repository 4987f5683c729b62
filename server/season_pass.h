#pragma once

#include "server/player.h"

namespace Server {

class World;

/// Begins the present season for the player, and opens the rewards that the points have reached.
void KeepUpSeasonPass(const World& world, Player& player);

}    // namespace Server
