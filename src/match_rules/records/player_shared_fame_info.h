#pragma once

#include "match_rules/records/player_shared_component.h"

namespace Shared::Messages::Fame {
struct DailyGoldInfo;
struct FameLevelProgress;
}    // namespace Shared::Messages::Fame

namespace Shared::Messages::Models {

/// The player's way up the fame ladder.
struct PlayerSharedFameInfo : IPlayerSharedComponent {
    FIELDS((Progress, List<Ref<Fame::FameLevelProgress>>), (GoldInfo, Ref<Fame::DailyGoldInfo>))
    PlayerSharedFameInfo();

    Ref<Fame::FameLevelProgress> GetCurrent() const;    // of the highest level, or none
};

}    // namespace Shared::Messages::Models
