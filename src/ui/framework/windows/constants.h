#pragma once

#include <cstdint>

#include "engine/core/describe.h"

namespace UISystem::Constants {

inline constexpr const char* RootPanelName = "RootUIPanel";

/// Windows of a higher layer are drawn over all of a lower one.
ENUM(WindowLayer, std::int32_t, Default, Normal, High, Blocker, System)

}    // namespace UISystem::Constants

using UISystem::Constants::WindowLayer;
