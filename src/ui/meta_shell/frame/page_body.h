#pragma once

#include "ui/kit/sheet.h"

namespace UISystem {

/// Of the bar with the pages, which lies over the foot of each.
inline constexpr float NavigationHeight = 176;

/// Where a page of the menu is laid out: as wide as a sheet, and as high as the screen whatever its shape.
SceneObject& AddPageBody(SceneObject& root);
/// Lets a part of the body reach from a height down to that bar.
void ReachDown(SceneObject& part, float top);

}    // namespace UISystem
