#pragma once

#include <cstdint>
#include <vector>

#include "engine/core/describe.h"

namespace Shared::Messages::Configs {
struct RewardLevelConfig;
}

namespace Client {

/// How far a season has come.
struct SeasonPlace {
    std::int32_t RewardPoints = 0;    // from the start of the season
    std::int32_t Level = 0;
};

/// One movement of the season's bar. Points are counted from the start of the level that is being filled, and
/// LevelValue is how many it takes; LevelUp goes from the old level to the new one.
struct RewardPointUpdateData {
    ENUM_MEMBER(UpdateType, std::int32_t, AddRewardPoint, LevelUp)

    UpdateType Type;
    std::int32_t PrevValue, CurrentValue, LevelValue;

    friend bool operator==(const RewardPointUpdateData&, const RewardPointUpdateData&) = default;
};

/// Moves the place on by the points, up to the highest level, and gives the movements on the way.
std::vector<RewardPointUpdateData> AddRewardPoints(SeasonPlace& place, std::int64_t points,
                                                   const Shared::Messages::Configs::RewardLevelConfig& levels);

}    // namespace Client
