#pragma once

#include "engine/core/describe.h"

namespace Shared::Messages::Models {

/// What a finished match gave the player.
struct MatchRewardsData : Record {
    FIELDS((AddSilver, uint64_t), (FromFollowersSilver, uint64_t), (AddRating, int32_t), (AddRewardPoints, int32_t),
           (AddFollowers, int32_t))
};

/// A newcomer's first match is always won. The phone plays it alone, and the server pays for it when it is over.
inline constexpr std::int32_t FIRST_WIN_ROOM_ID = 1, FIRST_WIN_REWARD_POINTS = 7;

struct OpponentRewardsData : Record {
    FIELDS((Silver, uint64_t), (Score, int32_t))
};

}    // namespace Shared::Messages::Models
