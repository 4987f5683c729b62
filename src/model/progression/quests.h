#pragma once

#include "model/progression/quest_templates.h"

/// Quests count one statistic of the player's play up to a target. The server advances them; the
/// client shows them and asks for the rewards.
namespace Shared::Messages::Quests {

struct QuestBase : Record {
    FIELDS((Id, Text), (TemplateId, Text), (ChestTemplateId, Text),
           (QuestStatAttribute, Template::QuestStatAttributeLabel), (State, QuestState), (TargetCounter, int64_t),
           (ProgressCounter, int64_t), (InitialCounter, int64_t), (RewardPoints, uint32_t), (GoldReward, uint32_t),
           (SilverReward, uint32_t), (Name, Text))

protected:
    QuestBase() = default;
    void Begin(const Template::QuestTemplateBase& quest, const Text& chestTemplateId);    // with a new id
};

/// Ends with its day or week.
struct Quest : QuestBase {
    FIELDS((SponsorId, Text), (FameLevel, int32_t), (DurationType, QuestDurationType), (ExpireTimestamp, int32_t))

    static Ref<Quest> Create(const Template::QuestTemplate& questTemplate, DateTime startTime, int32_t fameLevel,
                             const Text& chestTemplateId);
};

/// For new players; never expires.
struct TutorialQuest : QuestBase {
    static Ref<TutorialQuest> Create(const Template::TutorialQuestTemplate& questTemplate);
};

/// How far one quest has come since the last report.
struct QuestDelta : Record {
    FIELDS((CurrentValue, int64_t), (PreviousValue, int64_t), (TemplateId, Text))
};

}    // namespace Shared::Messages::Quests
