#pragma once

#include "engine/core/describe.h"

namespace Shared::Messages::Models {

/// One concern of the player's state. The server replaces components whole.
struct IPlayerSharedComponent : Record {};

}    // namespace Shared::Messages::Models
