#pragma once

#include <cstdint>
#include <limits>

#include "player_rules/purchases.h"
#include "server/player.h"

namespace Server {

/// A sum that would run over stops at the limit of its type.
template <class Sum, class Amount>
void Add(Sum& sum, Amount amount) {
    if (__builtin_add_overflow(sum, amount, &sum))
        sum = amount < 0 ? std::numeric_limits<Sum>::min() : std::numeric_limits<Sum>::max();
}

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
/// With what was bought, found or given back: for quests and leagues these are no earnings.
void FillPurse(Player& player, const PlayerRules::Sum& money);

/// Everything that happens by itself: seasons, quests and offers come and go, counters refill, rooms and fame
/// levels open. Before each answer.
void KeepUp(World& world, Player& player);

}    // namespace Server
