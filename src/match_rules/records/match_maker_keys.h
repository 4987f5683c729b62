#pragma once

#include <compare>

#include "match_rules/records/match_meta_data.h"

/// How the server's match maker finds opponents.
namespace Shared::Messages::MatchMakerModels {

/// Players who want the same game wait under the same key.
struct RoomDefinition {
    int32_t RoomId = 0;
    Messages::GameMode GameMode{};
    Models::ControlType ControlType{};

    auto operator<=>(const RoomDefinition&) const = default;
};

struct ReplayDefinition {
    Text Id;
    Text PlayerId;
    int32_t Score = 0;
    int32_t Version = 0;
};

}    // namespace Shared::Messages::MatchMakerModels
