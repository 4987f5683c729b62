/*
 * Sets up the fame component with an empty progress list and a gold record, and leaves the choice
 * of the current level to the fame helpers.
 */
#include "match_rules/records/player_shared_fame_info.h"

#include "engine/core/start_empty.h"
#include "model/progression/fame.h"

namespace Shared::Messages::Models {

PlayerSharedFameInfo::PlayerSharedFameInfo() {
    StartEmpty(Progress);
    GoldInfo = Make<Fame::DailyGoldInfo>();
}

Ref<Fame::FameLevelProgress> PlayerSharedFameInfo::GetCurrent() const {
    return Fame::FameLevelHelpers::Current(Progress);
}

}    // namespace Shared::Messages::Models

using namespace Shared::Messages::Models;

RECORDS((PlayerSharedFameInfo, IPlayerSharedComponent))
