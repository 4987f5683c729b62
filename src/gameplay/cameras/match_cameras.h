#pragma once

#include "gameplay/cameras/game_animations_state_controller.h"

namespace Game {

/// What moves while somebody aims is in this layer: the match's camera may keep a picture of all the rest.
int AimLayer();

/// Builds the cameras of a match below an object of the match scene: the real one and the places from
/// which it sees the intro, the aiming, the throw, the pins and the bowler. `holder` learns of them.
Ref<GameAnimationsStateController> BuildMatchCameras(SceneObject& root, ObjectHolder& holder);

}    // namespace Game
