#pragma once

#include <array>
#include <utility>

/// Whether a strong throw makes the corner pins jump, and in which order.
namespace Game::PinTossHelper {

std::pair<bool, bool> IsPinsCanBeTossed(float power);    // one, and the other as well
std::array<int, 2> GetTossedIndices();

}    // namespace Game::PinTossHelper
