#pragma once

#include <string>
#include <vector>

#include "model/configs/base_config.h"

namespace Shared::Messages::Configs {

/// Follows every id that a config names. One line for each that leads nowhere: what is missing, and who
/// names it.
std::vector<std::string> FindMissingIds(const IValidableConfig::IConfigProvider& configs);

}    // namespace Shared::Messages::Configs
