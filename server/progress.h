#pragma once

#include <cstdint>

#include "player_rules/purchases.h"
#include "server/player.h"

namespace Server {

class World;

struct Earnings {
    std::uint64_t Gold = 0;
    std::uint64_t Silver = 0;
    std::uint32_t RewardPoints = 0;    // towards the season pass
    std::int64_t Followers = 0;
    std::int32_t Rating = 0;
};
void Earn(World& world, Player& player, const Earnings& earnings);

using Price = PlayerRules::Sum;
/// Refuses when the player has less.
void Pay(World& world, Player& player, const Price& price);

/// Everything that happens by itself: seasons, quests and offers come and go, counters refill, rooms and fame
/// levels open. Before each answer.
void KeepUp(World& world, Player& player);

}    // namespace Server
