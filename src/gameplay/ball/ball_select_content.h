#pragma once

#include "gameplay/ball/ball_select_menu.h"

/// The rack of balls at the lower edge of the screen, with the button that brings it back, and the chosen
/// ball beside the lane.
Ref<BallSelectMenu> BuildBallSelectMenu(SceneObject& parent);
