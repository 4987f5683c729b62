#pragma once

#include "engine/core/describe.h"
#include "engine/core/start_empty.h"

namespace Shared::Messages::Placements::Configs {

/// The places where the game offers an advertisement.
ENUM(PlacementId, int32_t, Undefined, SkipWinChestTimer, Practice, ShopSoft, ShopHard, ShopFreeChest, SoftPostgame,
     PveDoubleSoft, PveLooseCompensation, AdFreeSpin, AdMMChest, TutorialItem, ChestExtraCard, TutorialItem2,
     TutorialItem3)

struct PlacementTemplate : Record {
    FIELDS((Id, PlacementId), (RewardEntityId, Text), (RewardCount, uint32_t), (MaxShows, int32_t),    // per period
           (CooldownInHours, float), (MinLevel, int32_t), (RequiredRFM, Text),
           (AutoCooldown, bool))    // the counter refills by itself
    PlacementTemplate() {
        StartEmpty(RewardEntityId, RequiredRFM);
        RewardCount = 1;
        AutoCooldown = true;
    }
};

}    // namespace Shared::Messages::Placements::Configs
