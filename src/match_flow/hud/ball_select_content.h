#pragma once

#include "match_flow/hud/ball_select_menu.h"

/// The rack of balls at the lower edge of the screen, with the button that brings it back. The chosen ball is
/// described so far below the upper edge.
Ref<BallSelectMenu> BuildBallSelectMenu(SceneObject& parent, float descriptionTop = 244);
