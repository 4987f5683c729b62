#pragma once

#include "engine/physics/body.h"

namespace Game::PhysicHelper {

/// Replaces the body at once by a fresh one with the same make: at rest, dynamic, with no memory of what
/// it has touched. None stays none.
Ref<Body> ResetRigidbody(const Ref<Body>& body);

}    // namespace Game::PhysicHelper
