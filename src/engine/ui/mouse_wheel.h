#pragma once

#include "engine/math/vector.h"

namespace Engine {

/// For components that move their content with the wheel of a mouse.
struct TakesWheel {
    /// In notches; up and to the right count up. False when there is nothing to move that way.
    virtual bool OnWheel(Vector2 notches) = 0;
};

/// Goes to the innermost component under the mouse that moves that way. Where none does, turning it down moves to
/// the right.
void TurnWheel(Vector2 notches);

}    // namespace Engine
