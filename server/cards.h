#pragma once

#include <cstdint>

#include "match_rules/records/short_player_data.h"
#include "server/player.h"

namespace Shared::Messages::Rpg {
struct PlayerRpgCharacteristics;
}

namespace Server {

class World;

using Card = Shared::Messages::Models::ShortPlayerData;

/// What others see of the player.
Ref<Card> CardOf(Player& player);
/// Somebody who does not exist, to fill leagues and lanes, and whose rating is near that one. The same seed gives the
/// same person.
Ref<Card> InventCard(const World& world, std::uint32_t seed, std::int32_t rating);

/// Makes the card tell what its balls and gear add up to, and the league of its rating.
void SumUp(const World& world, Card& card);

/// The stats of all that the card's owner wears.
Ref<Shared::Messages::Rpg::PlayerRpgCharacteristics> CharacteristicsOf(const World& world, const Card& card);

}    // namespace Server
