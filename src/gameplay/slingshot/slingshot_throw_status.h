#pragma once

#include "engine/core/describe.h"

namespace Core {

/// The grade of a release.
ENUM(SlingshotThrowStatus, std::int32_t, Good, Nice, Perfect)

}    // namespace Core
