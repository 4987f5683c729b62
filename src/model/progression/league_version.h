#pragma once

#include "engine/core/describe.h"

namespace Shared::Messages::Leagues {

/// A season of the leagues: its number, its first and its last second.
struct LeagueVersionInfo : Record {
    FIELDS((Version, int32_t), (Timestamp, int32_t), (ExpireTimestamp, int32_t))
    LeagueVersionInfo() = default;
    LeagueVersionInfo(int32_t version, int32_t timestamp, int32_t expireTimestamp) {
        Version = version;
        Timestamp = timestamp;
        ExpireTimestamp = expireTimestamp;
    }

    Ref<LeagueVersionInfo> Clone() const { return Make<LeagueVersionInfo>(*this); }
};

}    // namespace Shared::Messages::Leagues
