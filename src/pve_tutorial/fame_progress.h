#pragma once

#include <cstdint>

#include "engine/core/object.h"
#include "engine/core/text.h"

namespace Client {
class PlayerData;
}
namespace Shared::Messages::Fame {
struct FameLevelProgress;
}

namespace PVE {

/// What the player has reached in a level of fame, or none.
Ref<Shared::Messages::Fame::FameLevelProgress> ProgressOf(const Client::PlayerData& player, std::int32_t fameLevel);

/// Whether a tower of one of its steps has been won.
bool IsTowerWon(const Client::PlayerData& player, std::int32_t fameLevel, const Text& fameStep, const Text& pveLevel);

}    // namespace PVE
