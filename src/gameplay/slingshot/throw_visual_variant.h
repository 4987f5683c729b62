#pragma once

#include "engine/core/describe.h"

namespace Game {

/// Whether the bowler's figure carries the ball to its release.
ENUM(ThrowVisualVariant, std::int32_t, WithAnimation, WithoutAnimation)

}    // namespace Game
