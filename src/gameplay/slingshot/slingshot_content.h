#pragma once

#include "engine/render/line.h"
#include "gameplay/slingshot/slingshot_module.h"
#include "gameplay/slingshot/slingshot_object.h"

/// What the slingshot consists of: a part on the lane and a part on the screen.
namespace Game::SlingshotContent {

/// Arrows, band and the place of the ball, for the match scene.
Ref<SlingshotObject> BuildOnLane(SceneObject& parent, const Ref<Material>& ballLook);

/// Catches the finger everywhere on the screen and holds the pads, the help hand and the grade. Switched off
/// until a throw begins.
Ref<SlingshotModule> BuildOnScreen(SceneObject& parent);

/// The look of what tells how the ball will go: chevrons that run along the line.
void DressAsFlow(Engine::Line& line, float chevronLength);

}    // namespace Game::SlingshotContent
