#pragma once

#include <string>

#include "engine/core/describe.h"

namespace Game {

/// The tokens under which the attribution service knows the game's events, a data asset.
struct AdjustEvents : Record {
    static constexpr const char* DATA_PATH = "Assets/AssetBundles/Data/AdjustEvents.asset";

    struct EventData : Record {
        FIELDS((EventName, Text), (IosToken, Text), (AndroidToken, Text))
    };

    FIELDS((Events, List<Ref<EventData>>))

    /// Of this platform. The last fitting row counts; an unknown event goes under the first one's token.
    std::string GetEventToken(const std::string& eventName) const;
};

}    // namespace Game
