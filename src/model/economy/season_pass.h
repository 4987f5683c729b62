#pragma once

#include "engine/core/start_empty.h"
#include "model/economy/season_templates.h"
#include "protocol/envelope/base_message.h"

namespace Shared::Messages::Entities {
struct BaseEntity;
}
namespace Shared::Messages::Quests {
struct QuestBase;
}

/// The season pass, which the messages call the reward line: a ladder of levels, each with a reward
/// on the free track and one on the paid track.
namespace Shared::Messages::RewardLine {

/// Received: collected. NotReceived: reached and waiting. NotOpened: not reached.
ENUM(RewardStatus, int32_t, Received, NotReceived, NotOpened)
ENUM(RewardLineType, int32_t, Free, Paid)

struct RewardSlot : Record {
    FIELDS((Status, RewardStatus), (RewardEnitityId, Text))
    RewardSlot() { StartEmpty(RewardEnitityId); }

    static Ref<RewardSlot> Create(const Template::RewardSlotTemplate& slot);    // not opened yet
};

/// One level of the player's line.
struct RewardLineItem : Record {
    FIELDS((VisualConfig, Text), (RewardLevel, int32_t), (FreeRewardSlot, Ref<RewardSlot>),
           (PaidRewardSlot, Ref<RewardSlot>))
    RewardLineItem();

    static Ref<RewardLineItem> Create(const Template::RewardLineItemTemplate& item);
};

/// One season of the player's pass.
struct SeasonVersion : Record {
    FIELDS((Id, Text), (Version, int32_t), (RewardLine, List<Ref<RewardLineItem>>), (RewardPoints, int32_t),
           (Level, int32_t), (ExpireTimestamp, int32_t), (SeasonNumber, int32_t), (PaidRewardLineUnlocked, bool))
};

struct GetSeasonPassRequest : BaseRequest {};
struct GetSeasonPassResponse : DeltaResponse {};

/// Claims one slot of one level.
struct GetSeasonPassRewardRequest : BaseRequest {
    FIELDS((RewardLineType, RewardLine::RewardLineType), (SeasonId, Text), (RewardLevel, int32_t))
};
struct GetSeasonPassRewardResponse : DeltaResponse {
    FIELDS((RewardStatus, RewardLine::RewardStatus), (RewardEntityId, Text), (Reward, Ref<Entities::BaseEntity>),
           (RewardLineType, RewardLine::RewardLineType), (SeasonId, Text), (RewardLevel, int32_t),
           (Quests, List<Ref<Messages::Quests::QuestBase>>))    // all of the player's quests after the claim
};

}    // namespace Shared::Messages::RewardLine
