#pragma once

#include "engine/core/describe.h"

namespace Core {

/// What the finger does with the ball: moves it aside, pulls it back, aims; then it swings and is let go.
ENUM(SlingshotMode, std::int32_t, None, Ready, Move, ReadyToAim, Aim, Swing, Toss)

}    // namespace Core
