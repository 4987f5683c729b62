#pragma once

#include "model/economy/placement_templates.h"
#include "protocol/envelope/base_message.h"

namespace Shared::Messages::Entities {
struct BaseEntity;
}

namespace Shared::Messages::Placements {

/// How many more ads the player may watch at one placement, and when the counter fills again.
/// Times are Unix seconds.
struct Placement : Record {
    bool HasShowsLeft() const { return ShowsLeft > 0; }

    FIELDS((Id, Configs::PlacementId), (ShowsLeft, int32_t),
           (NextCooldown, int32_t),    // 0: not started; else the earliest refill of an empty counter
           (LastCooldownCalculationTimestamp, int32_t), (AutoCooldown, bool),
           (CanShow, Computed<&Placement::HasShowsLeft>))

    static Ref<Placement> Create(const Configs::PlacementTemplate& placement);

    /// Refills the counter when its period is over.
    void RecalculateShowsLeft(int32_t currentTime, const Configs::PlacementTemplate& placement);
    /// Counts one watched ad. The one that empties the counter starts its cooldown.
    void ConsumeShow(int32_t currentTime, const Configs::PlacementTemplate& placement);
    void ClampShows(const Configs::PlacementTemplate& placement);
    void RecalculateCooldown(int32_t currentTime, const Configs::PlacementTemplate& placement);
};

}    // namespace Shared::Messages::Placements

namespace Shared::Messages::AdRewardLine {

/// One rung of the ladder of rewards for watched ads, once the server has opened it to the player.
struct AdRewardLineItem : Record {
    FIELDS((TemplateId, Text), (Claimed, bool))
};

}    // namespace Shared::Messages::AdRewardLine

namespace Shared::Messages::MainMenuChests {

struct ClaimAdRewardLineItemRequest : BaseRequest {
    FIELDS((TemplateId, Text))
};
struct ClaimAdRewardLineItemResponse : DeltaResponse {
    FIELDS((Reward, Ref<Entities::BaseEntity>))
};

struct GetActualPlacementsRequest : BaseRequest {};
struct GetActualPlacementsResponse : DeltaResponse {};

}    // namespace Shared::Messages::MainMenuChests
