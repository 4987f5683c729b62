#pragma once

#include "engine/core/task.h"

namespace Engine {

/// A task that is done after so many real seconds, whatever the time scale; never in this frame.
Task<> Delay(float seconds);

}    // namespace Engine

using Engine::Delay;
