#pragma once

#include "model/configs/config_set.h"

/// The settings that the game is delivered with.
inline const Shared::Messages::Configs::ConfigSet& StarterConfigs() {
    static const Shared::Messages::Configs::ConfigSet configs(CONTENT_FOLDER "/configs");
    return configs;
}
