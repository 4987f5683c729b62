/*
 * Builds a player's reward line levels from their templates and registers the season pass
 * messages. RewardLineItem::Create copies the level data and has RewardSlot::Create make both
 * slots.
 */
#include "model/economy/season_pass.h"

namespace Shared::Messages::RewardLine {

Ref<RewardSlot> RewardSlot::Create(const Template::RewardSlotTemplate& slot) {
    auto made = Make<RewardSlot>();
    made->RewardEnitityId = slot.RewardEnitityId;
    // Set here because the constructor of RewardSlot sets no status.
    made->Status = RewardStatus::NotOpened;
    return made;
}

// Gives a level made without a template two slots, so neither reference is null.
RewardLineItem::RewardLineItem() {
    FreeRewardSlot = Make<RewardSlot>();
    PaidRewardSlot = Make<RewardSlot>();
}

Ref<RewardLineItem> RewardLineItem::Create(const Template::RewardLineItemTemplate& item) {
    auto made = Make<RewardLineItem>();
    made->VisualConfig = item.VisualConfig;
    made->RewardLevel = item.RewardLevel;
    // Replaces the slot from the constructor. Both template slots are dereferenced, so they must
    // not be null.
    made->FreeRewardSlot = RewardSlot::Create(*item.FreeRewardSlot);
    made->PaidRewardSlot = RewardSlot::Create(*item.PaidRewardSlot);
    return made;
}

}    // namespace Shared::Messages::RewardLine

using namespace Shared::Messages;
using namespace Shared::Messages::RewardLine;
RECORDS((RewardSlot), (RewardLineItem), (SeasonVersion), (GetSeasonPassRequest, BaseRequest),
        (GetSeasonPassResponse, DeltaResponse), (GetSeasonPassRewardRequest, BaseRequest),
        (GetSeasonPassRewardResponse, DeltaResponse))
