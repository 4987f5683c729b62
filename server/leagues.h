#pragma once

#include "server/player.h"

namespace Server {

class World;

/// Ends the player's league season when its time is over and begins the next one.
void KeepUpLeagues(const World& world, Player& player);
/// After the player's silver has changed, or before somebody looks.
void FindLeaguePlace(const World& world, Player& player);

/// Where the player sits and has sat last.
std::vector<Table> TablesOf(Player& player);

}    // namespace Server
