#pragma once

#include <string>
#include <string_view>

/// Every body lies on one of 32 layers. Layers decide which bodies meet and what a ray hits. The
/// table is made while the program starts and is the same for all worlds.
namespace Engine::Layers {

inline constexpr int Default = 0;

/// The number of the layer; a name not heard before gets the next free one.
int Number(std::string_view name);
inline unsigned Mask(int number) { return 1u << number; }

/// At first every layer meets every other.
void SetMeeting(int a, int b, bool meet);
unsigned MeetingMask(int number);

}    // namespace Engine::Layers

namespace Layers = Engine::Layers;
