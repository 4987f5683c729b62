#pragma once

#include "server/player.h"

namespace Server {

class World;

/// Ends the player's league season when its time is over and begins the next one; looks up the player's place.
void KeepUpLeagues(const World& world, Player& player);

}    // namespace Server
