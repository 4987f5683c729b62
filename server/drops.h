#pragma once

#include "server/player.h"

namespace Shared::Messages::Entities::Templates {
struct IRandomRarityPack;
}

namespace Server {

class World;

/// What a chest or a pack turned out to hold: cards by item.
struct Contents {
    Map<Text, std::uint32_t> Items = Map<Text, std::uint32_t>::Empty();
    List<Text> NewItems = List<Text>::Empty();
    std::uint32_t Silver = 0;    // for cards of a rarity of which the player needs none
};

/// What the player's league and sponsor add to each chest, as fractions.
struct Bonus {
    float Cards = 0;
    float NewCardChance = 0;
};
Bonus BonusOf(const World& world, Player& player);

/// Draws what is inside and gives it to the player.
Contents Open(World& world, Player& player, const Shared::Messages::Entities::Templates::IRandomRarityPack& pack,
              const Bonus& bonus);

}    // namespace Server
