/*
 * Advances a season's points and level together and records each movement, so that a bar can
 * replay them in order.
 */
#include "progression/quests/reward_points.h"

#include <algorithm>

#include "model/configs/find.h"
#include "model/configs/meta/seasons.h"
#include "model/economy/season_templates.h"

using namespace Shared::Messages;
using Shared::Messages::RewardLine::Template::RewardLevelTemplate;

namespace Client {

std::vector<RewardPointUpdateData> AddRewardPoints(SeasonPlace& place, std::int64_t points,
                                                   const Configs::RewardLevelConfig& levels) {
    using Type = RewardPointUpdateData::UpdateType;
    std::vector<RewardPointUpdateData> steps;
    const auto ladder = Configs::SortedBy(levels.RewardLevelTemplates, &RewardLevelTemplate::Level);
    if (ladder.empty()) return steps;
    // Added in 64 bits and capped at the top level before narrowing; points beyond it are dropped.
    // With zero or negative points the loop doesn't run.
    const auto target =
        static_cast<std::int32_t>(std::min<std::int64_t>(place.RewardPoints + points, ladder.back()->RewardPoints));

    // With level 1 at 100 and level 2 at 250, adding 100 to 80 points at level 0 gives 80 to 100
    // of 100, level 0 to 1, then 0 to 80 of 150.
    while (place.RewardPoints < target) {
        const auto own = Configs::FindRow(ladder, &RewardLevelTemplate::Level, place.Level);
        const auto next = Configs::FindRow(ladder, &RewardLevelTemplate::Level, place.Level + 1);
        if (!next) break;    // the ladder has a gap
        const std::int32_t base = own ? own->RewardPoints : 0, width = next->RewardPoints - base;
        const std::int32_t end = std::min(target, next->RewardPoints);
        // If the level lags behind the points, there is no stretch to fill and just the LevelUp
        // follows.
        if (end > place.RewardPoints)
            steps.push_back({Type::AddRewardPoint, place.RewardPoints - base, end - base, width});
        place.RewardPoints = std::max(place.RewardPoints, end);
        if (end < next->RewardPoints) break;
        steps.push_back({Type::LevelUp, place.Level, next->Level, width});
        place.Level = next->Level;
    }
    return steps;
}

}    // namespace Client
