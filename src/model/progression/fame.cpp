/*
 * Finds the player's current fame level and tells when the daily gold can be taken again. Both
 * gold methods work on whole days, as TimeHelper bounds them, and not on 24 hours since the last
 * time.
 */
#include "model/progression/fame.h"

#include "foundation/util/time_helper.h"

namespace Shared::Messages::Fame {

// Scans the whole list, so the entries may come in any order.
Ref<FameLevelProgress> FameLevelHelpers::Current(const List<Ref<FameLevelProgress>>& levels) {
    Ref<FameLevelProgress> highest;
    for (const auto& level : levels.OrEmpty())
        if (!highest || level->FameLevel > highest->FameLevel) highest = level;
    return highest;
}

// Compares the ends of the two days. Gold taken at 10:00 and asked about at 23:00 gives equal
// ends, so it is taken; a minute after midnight the asked day ends later, so it is free.
bool DailyGoldInfo::IsGaned(int32_t timestamp) const {
    return LastGainedTimestamp != 0 &&
           TimeHelper::LastSecondOfDay(LastGainedTimestamp) >= TimeHelper::LastSecondOfDay(timestamp);
}

// One second past the end of the day is the first second of the next.
int32_t DailyGoldInfo::GetNextDailyGold() const { return TimeHelper::LastSecondOfDay(LastGainedTimestamp) + 1; }

}    // namespace Shared::Messages::Fame

using namespace Shared::Messages;
using namespace Shared::Messages::Fame;
RECORDS((PVELevelProgress), (FameStepProgress), (FameLevelProgress), (DailyGoldInfo),
        (SelectSponsorRequest, BaseRequest), (SelectSponsorResponse, DeltaResponse),
        (GetPveLevelRewardRequest, BaseRequest), (GetPveLevelRewardResponse, DeltaResponse),
        (OnPveLooseRequest, BaseRequest), (OnPveLooseResponse, DeltaResponse),
        (PurchaseSaveProgressRequest, BaseRequest), (PurchaseSaveProgressResponse, DeltaResponse),
        (GainDailyPVEGoldRequest, BaseRequest), (GainDailyPVEGoldResponse, DeltaResponse),
        (RemoveSponsorCheatRequest, BaseRequest), (RemoveSponsorCheatResponse, DeltaResponse))
