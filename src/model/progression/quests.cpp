/*
 * Turns quest templates into quests for a player. Both factories first let Begin copy the common
 * part, then add what is special to their kind: a time limit for a Quest, an optional finished
 * start for a TutorialQuest.
 */
#include "model/progression/quests.h"

#include "foundation/util/time_helper.h"

namespace Shared::Messages::Quests {
namespace {

int32_t ExpiryOf(QuestDurationType duration, DateTime startTime) {
    switch (duration) {
        case QuestDurationType::Daily:
            return TimeHelper::LastSecondOfDay(startTime);
        case QuestDurationType::WeeklyQuest:    // a Sunday is the end of its own week
            // The day comes off before the look-up, so a Sunday start is looked up as Saturday and
            // a Monday start as Sunday.
            return TimeHelper::LastSecondOfWeekEnd(startTime - TimeSpan::FromDays(1));
    }
    // Reached only with a value outside the enum.
    return 0;
}

}    // namespace

// Leaves the state and the progress alone, so they keep their defaults unless the factory sets
// them afterwards.
void QuestBase::Begin(const Template::QuestTemplateBase& quest, const Text& chestTemplateId) {
    // The id is new for each quest, so two quests from one template can be told apart; TemplateId
    // holds what they share.
    Id = Guid::New().ToText();
    TemplateId = quest.Id;
    ChestTemplateId = chestTemplateId;
    QuestStatAttribute = quest.Condition;
    TargetCounter = quest.QuestStatTargetCounter;
    RewardPoints = quest.RewardPoints;
    GoldReward = quest.GoldReward;
    SilverReward = quest.SilverReward;
    Name = quest.Name;
}

Ref<Quest> Quest::Create(const Template::QuestTemplate& questTemplate, DateTime startTime, int32_t fameLevel,
                         const Text& chestTemplateId) {
    auto quest = Make<Quest>();
    quest->Begin(questTemplate, chestTemplateId);
    quest->FameLevel = fameLevel;
    quest->DurationType = questTemplate.DurationType;
    quest->ExpireTimestamp = ExpiryOf(questTemplate.DurationType, startTime);
    return quest;
}

Ref<TutorialQuest> TutorialQuest::Create(const Template::TutorialQuestTemplate& questTemplate) {
    auto quest = Make<TutorialQuest>();
    quest->Begin(questTemplate, questTemplate.ChestId);
    if (questTemplate.InitiallyCompleted) {
        quest->State = QuestState::Completed;
        // Needs the target that Begin has copied: with a target of 5 the progress becomes 5 as
        // well.
        quest->ProgressCounter = quest->TargetCounter;
    }
    return quest;
}

}    // namespace Shared::Messages::Quests

using namespace Shared::Messages::Quests;
// The base is registered along with both kinds; a further kind of quest needs an entry here and a
// number of its own in the union.
RECORDS((QuestBase), (Quest, QuestBase), (TutorialQuest, QuestBase), (QuestDelta))
UNION(QuestBase, (0, QuestBase), (1, Quest), (2, TutorialQuest))
