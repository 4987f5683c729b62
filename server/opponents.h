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

/// Somebody who has played in that room, with a recorded match on five racks that are drawn for this one. How much it
/// scores depends on how the player's latest matches there have ended: content/configs/ReplayControlOptions.json. Where
/// nobody has thrown at such racks, there is only a score sheet.
Ref<Shared::Messages::Models::PlayerMatchData> FindOpponent(World& world, Player& player,
                                                            const Shared::Messages::Configs::RoomGame& room,
                                                            Shared::Messages::Models::ControlType control);

/// On average in the latest matches there; of who is new there, in other rooms. 0 for a newcomer.
int UsualScore(const Player& player, std::int32_t room);

/// How a match has ended, for the choice of the next opponents.
void Remember(Player& player, std::int32_t room, int score, bool isWon);

}    // namespace Server
