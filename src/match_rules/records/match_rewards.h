#pragma once

#include "engine/core/describe.h"

namespace Shared::Messages::Models {

/// What a finished match gave the player.
struct MatchRewardsData : Record {
    FIELDS((AddSilver, uint64_t), (FromFollowersSilver, uint64_t), (AddRating, int32_t), (AddRewardPoints, int32_t),
           (AddFollowers, int32_t))
};

struct OpponentRewardsData : Record {
    FIELDS((Silver, uint64_t), (Score, int32_t))
};

}    // namespace Shared::Messages::Models
