#pragma once

#include "engine/render/particles.h"

namespace Gameplay {

/// Bright paper that rains from a box around the object; played once each time.
Ref<Particles> AddConfetti(SceneObject& parent, Vector3 box);

}    // namespace Gameplay
