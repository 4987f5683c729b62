#pragma once

#include <string_view>

#include "engine/scene/scene_object.h"

namespace MirrenLayerHelper {

void SetLayer(SceneObject& object, std::string_view layerName, bool isRecursive);
void SetLayer(SceneObject& object, int layer, bool isRecursive);

}    // namespace MirrenLayerHelper

namespace Utilities {

/// Rolls the object like a ball of this radius that has moved by so much.
void RotateBy(SceneObject& object, float xDelta, float zDelta, float radius);

}    // namespace Utilities
