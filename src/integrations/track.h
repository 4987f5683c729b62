#pragma once

#include "core_loop/services.h"
#include "integrations/client_analytic.h"

namespace UISystem {

/// Tells the statistics what the player does in the menu, where there are any.
inline void Track(const Client::Services& services, const std::string& event, Client::AnalyticData data = {}) {
    if (services.Analytics) services.Analytics->TrackEvent(event, std::move(data));
}

}    // namespace UISystem
