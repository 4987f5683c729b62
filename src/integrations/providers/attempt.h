#pragma once

#include <exception>
#include <string_view>

#include "engine/core/log.h"

namespace Client::Providers {

/// The game goes on whatever an outside service does: an error costs a line in the log.
template <class Action>
void Try(std::string_view complaint, const Action& action) {
    try {
        action();
    } catch (const std::exception& error) {
        LogError("services", complaint, ": ", error.what());
    }
}

}    // namespace Client::Providers
