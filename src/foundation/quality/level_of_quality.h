#pragma once

#include "engine/core/describe.h"

namespace Client::Quality {

/// How much the graphics may cost. A lower level is a smaller number.
ENUM(LevelOfQuality, std::int32_t, Default = -1, Low, Medium, High, Ultra)

}    // namespace Client::Quality
