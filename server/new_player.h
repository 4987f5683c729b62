#pragma once

#include "match_rules/records/player_attributes.h"
#include "server/player.h"

namespace Server {

class World;

/// A player who has just installed the game.
Ref<Player> MakeNewPlayer(World& world, const List<Ref<Shared::Messages::AuthToken>>& tokens,
                          const Shared::Messages::Models::Attributes::PlayerAttributes& attributes);

}    // namespace Server
