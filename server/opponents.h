#pragma once

#include <cstdint>

#include "server/player.h"

namespace Shared::Messages::Configs {
struct RoomGame;
}
namespace Shared::Messages::Models {
enum class ControlType : std::int32_t;
struct PlayerMatchData;
}    // namespace Shared::Messages::Models

namespace Server {

class World;

/// Somebody who has played in that room, with a recorded match on five racks that are drawn for this one. Where nobody
/// has thrown at such racks, there is only a score sheet.
Ref<Shared::Messages::Models::PlayerMatchData> FindOpponent(World& world, Player& player,
                                                            const Shared::Messages::Configs::RoomGame& room,
                                                            Shared::Messages::Models::ControlType control);

}    // namespace Server
