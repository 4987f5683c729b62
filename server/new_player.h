#pragma once

#include "server/player.h"

namespace Shared::Messages::Models::Attributes {
struct PlayerAttributes;
}

namespace Server {

class World;

/// A player who has just installed the game.
Ref<Player> MakeNewPlayer(World& world, const List<Ref<Shared::Messages::AuthToken>>& tokens,
                          const Shared::Messages::Models::Attributes::PlayerAttributes& attributes);

}    // namespace Server
