#pragma once

#include "server/player.h"

namespace Server {

class World;

/// Begins the present season for the player, and opens the rewards that the points have reached. Those of the last
/// one that nobody has collected are given.
void KeepUpSeasonPass(World& world, Player& player);

}    // namespace Server
