#pragma once

#include "common/services.h"
#include "integrations/client_analytic.h"

namespace Client {

/// Tells the statistics what the player does, where there are any.
inline void Track(const Services& services, const std::string& event, AnalyticData data = {}) {
    if (services.Analytics) services.Analytics->TrackEvent(event, std::move(data));
}

}    // namespace Client
