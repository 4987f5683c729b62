#pragma once

#include "server/player.h"

namespace Server {

class World;

/// What the player has achieved for the first time stands in the journals of the others for a while.
void TellAchievements(World& world, Player& player);

}    // namespace Server
