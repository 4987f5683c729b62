#pragma once

#include "model/progression/quest_templates.h"
#include "protocol/envelope/base_message.h"

namespace Shared::Messages::Entities {
struct BaseEntity;
}
namespace Shared::Messages::Quests {
struct QuestBase;
struct QuestDelta;
}    // namespace Shared::Messages::Quests

namespace Shared::Messages {

/// Lets the server look over the player's quests; the answer has all of them.
struct CheckQuestsRequest : BaseRequest {};
struct CheckQuestsResponse : BaseResponse {
    FIELDS((Quests, List<Ref<Messages::Quests::QuestBase>>))
};

/// Known to the protocol; this client does not send it.
struct GetQuestsRequest : BaseRequest {
    FIELDS((OnlyActive, bool))
};
struct GetQuestsResponse : BaseResponse {
    FIELDS((Quests, List<Ref<Messages::Quests::QuestBase>>))
};

/// Claims the reward of a completed quest.
struct GetQuestRewardRequest : BaseRequest {
    FIELDS((QuestId, Text))    // the quest's own id, not its template's
};
struct GetQuestRewardResponse : DeltaResponse {
    FIELDS((QuestState, Quests::QuestState), (ChestTemplate, Text), (Reward, Ref<Entities::BaseEntity>),
           (FamePoints, std::uint32_t),    // towards the season pass
           (GoldReward, std::uint32_t), (SilverReward, std::uint32_t),
           (ActiveQuests, List<Ref<Quests::QuestBase>>),    // what the player has now
           (QuestId, Text))
};

/// The server tells of progress that came by the way, for example in a match.
struct QuestsChangedIndirectResponse : BaseResponse {
    FIELDS((Quests, List<Ref<Messages::Quests::QuestDelta>>))
};

}    // namespace Shared::Messages
