#pragma once

#include "server/player.h"

namespace Server {

class World;

/// Ends the offers whose time is over. The first one begins with the player.
void KeepUpOffers(const World& world, Player& player);

}    // namespace Server
