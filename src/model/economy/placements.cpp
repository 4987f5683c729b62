/*
 * Keeps the ad counter of one placement. Create fills it from the template, RecalculateShowsLeft
 * refills it, and ConsumeShow takes one off and starts the cooldown at zero. Call
 * RecalculateShowsLeft before the first ConsumeShow: while NextCooldown is 0 it refills the
 * counter, which would undo shows already counted.
 */
#include "model/economy/placements.h"

#include <algorithm>
#include <cmath>

#include "engine/math/whole.h"
#include "foundation/util/time_helper.h"

namespace Shared::Messages::Placements {

Ref<Placement> Placement::Create(const Configs::PlacementTemplate& placement) {
    auto counter = Make<Placement>();
    counter->Id = placement.Id;
    counter->ShowsLeft = placement.MaxShows;
    counter->AutoCooldown = placement.AutoCooldown;
    return counter;
}

void Placement::RecalculateShowsLeft(int32_t currentTime, const Configs::PlacementTemplate& placement) {
    if (!AutoCooldown) return;
    if (NextCooldown == 0) {
        ShowsLeft = placement.MaxShows;
        NextCooldown = currentTime;
        return;
    }
    // Only an empty counter refills. With 2 of 3 shows left it stays at 2, however much time
    // passes.
    if (currentTime < NextCooldown || ShowsLeft > 0) return;

    ShowsLeft = placement.MaxShows;
    // Turns a negative MaxShows into 0.
    ClampShows(placement);
}

void Placement::ConsumeShow(int32_t currentTime, const Configs::PlacementTemplate& placement) {
    --ShowsLeft;
    // Clamping comes first because the cooldown test looks for exactly 0. A show consumed at 0
    // gives -1, returns to 0 and sets the cooldown anew.
    ClampShows(placement);
    RecalculateCooldown(currentTime, placement);
}

void Placement::ClampShows(const Configs::PlacementTemplate& placement) {
    ShowsLeft = std::max(0, std::min(ShowsLeft, placement.MaxShows));
}

void Placement::RecalculateCooldown(int32_t currentTime, const Configs::PlacementTemplate& placement) {
    if (!AutoCooldown || ShowsLeft != 0) return;

    const double seconds = std::round(static_cast<double>(TimeHelper::HoursToUnixSeconds(placement.CooldownInHours)));
    // Adding in double keeps the sum from overflowing int32_t before the conversion. At time 1000,
    // a cooldown of 7200 seconds gives 8200.
    NextCooldown = ToWhole<int32_t>(currentTime + seconds);
}

}    // namespace Shared::Messages::Placements

using namespace Shared::Messages;
using namespace Shared::Messages::AdRewardLine;
using namespace Shared::Messages::MainMenuChests;
using namespace Shared::Messages::Placements;
RECORDS((Placement), (AdRewardLineItem), (ClaimAdRewardLineItemRequest, BaseRequest),
        (ClaimAdRewardLineItemResponse, DeltaResponse), (GetActualPlacementsRequest, BaseRequest),
        (GetActualPlacementsResponse, DeltaResponse))
