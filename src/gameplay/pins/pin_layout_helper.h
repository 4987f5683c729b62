#pragma once

#include <vector>

#include "engine/core/list.h"
#include "engine/core/object.h"
#include "engine/core/text.h"
#include "engine/math/vector.h"

namespace Engine {
class SceneObject;
}
namespace Shared::Messages::Configs {
struct PinLayoutConfig;
}

/// Where the pins of a layout stand, on the lane and in small pictures of it. A cell code has its row in
/// the tens (row 4 holds the head pin, row 1 is the farthest) and its column in the units (4 is the middle).
/// The code's place in the pattern is the pin's index everywhere.
namespace Client::PinLayoutHelper {

using Shared::Messages::Configs::PinLayoutConfig;

/// The codes of a configured layout; those of the standard triangle when there is no such layout.
List<int> GetLayoutIndices(const Text& layoutId, const Ref<PinLayoutConfig>& config);
/// Columns to the right and rows to the back of the middle.
std::vector<Vector2> GetLayoutOffsetMap(const List<int>& codes);
/// Metres from the head pin's spot.
std::vector<Vector3> PinLayoutPositionsForOffsetMap(const std::vector<Vector2>& offsets);

std::vector<Vector3> GetPinLayoutPositions(const Text& layoutId, const Ref<PinLayoutConfig>& config);
std::vector<Vector3> GetPinLayoutPositions(const Text& pattern);
std::vector<Vector3> GetDefaultPinLayoutPositions();

/// Spreads the icons of the pins over a parent of this size; icons without a pin are switched off.
void SetupPinPositionsForPinLayout(Vector2 parentSize, const std::vector<Ref<Engine::SceneObject>>& pinObjects,
                                   const Text& pinLayout);
void SetupPinPositionsForPinLayout(Vector2 parentSize, const std::vector<Ref<Engine::SceneObject>>& pinObjects,
                                   const Text& layoutId, const Ref<PinLayoutConfig>& config);

/// The name of the layout with exactly this pattern, or an empty one.
Text GetPinLayoutName(const Ref<PinLayoutConfig>& config, const Text& pattern);

}    // namespace Client::PinLayoutHelper
