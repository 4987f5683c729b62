#pragma once

#include "server/player.h"

namespace Shared::Messages::Models {
struct WinChest;
}

namespace Server {

class World;

/// The chest for a won match. It takes a free place in the menu; without one it can only be opened at once.
Ref<Shared::Messages::Models::WinChest> WinChestFor(World& world, Player& player, std::int32_t roomId);

}    // namespace Server
