#pragma once

#include <string>

#include "protocol/envelope/base_message.h"

namespace Shared::Messages::Configs {
struct PlayerNameSettings;
}

namespace PlayerRules {

/// Whether a player may be called so, as far as its letters go. The server knows words that no name may hold.
Shared::Messages::ErrorType WhyNotName(const std::string& name,
                                       const Shared::Messages::Configs::PlayerNameSettings& rules);

}    // namespace PlayerRules
