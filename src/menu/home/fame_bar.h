#pragma once

#include <cstdint>

#include "engine/core/text.h"

namespace Client {
class PlayerData;
}

namespace UISystem {

/// What the bar of followers on the home page shows.
struct FameProgress {
    Text Heading = "", Target = "";    // "To " and where to
    std::int64_t Current = 0, Range = 0;
    float From = 0, To = 0;      // of the bar, 0…1: before the last match and now
    bool IsAnimated = false;     // it moves from one to the other
    bool HasNewLevel = false;    // by the last match
};
FameProgress GetFameProgress(const Client::PlayerData& player);

}    // namespace UISystem
