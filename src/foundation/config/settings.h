#pragma once

#include "foundation/state/bind_type.h"
#include "match_rules/records/match_meta_data.h"

/// The player's settings. Each is read at first use, and saves itself from then on.
namespace Settings {

BindType<bool>& Vibration();
BindType<Shared::Messages::Models::ControlType>& ControlType();
BindType<bool>& IsChatEnabled();

/// The switch for debug controls as it was last stored.
bool& IsDebugUIEnable();

}    // namespace Settings
