#pragma once

#include "engine/core/start_empty.h"
#include "match_rules/records/player_shared_component.h"

/// Cards that the store offers this player for gold, until the rotation ends.
namespace Shared::Messages::CardRecommendations {

struct RotationEntity : Record {
    FIELDS((Id, Text), (EntityId, Text), (ExpireTimestamp, int32_t), (StartCount, int32_t), (Count, int32_t),
           (GoldCost, uint64_t))
};

struct PlayerSharedRecommendations : Models::IPlayerSharedComponent {
    FIELDS((ExpireTimestamp, int32_t), (CurrentRotation, List<Ref<RotationEntity>>))
    PlayerSharedRecommendations() { StartEmpty(CurrentRotation); }
};

}    // namespace Shared::Messages::CardRecommendations
