/*
 * Carries the settings of quests, the journal's fake news and the achievement feed as records,
 * which the configs build on BaseConfig. Constructors hand the lists to StartEmpty, so that a list
 * can be walked before anything was read. Two configs do more than hold data: one looks up a quest
 * template, the other checks its event ids.
 */
#pragma once

#include "engine/core/start_empty.h"
#include "model/configs/base_config.h"

// Lives at global scope, unlike QuestTemplate below, and must be declared there for
// GlobalAchievementsConfig to find it. The lists hold only a Ref, so a declaration is enough here;
// code that reads a template's fields has to include its definition.
struct AchievementTemplate;
namespace Shared::Messages::Quests::Template {
struct QuestTemplate;
}

namespace Shared::Messages::Configs {

struct QuestsConfig : BaseConfig {
    FIELDS((QuestTemplates, List<Ref<Quests::Template::QuestTemplate>>))
    QuestsConfig() { StartEmpty(QuestTemplates); }

    Ref<Quests::Template::QuestTemplate> GetQuestTemplate(const Text& questId) const;    // or none
};

struct GivingQuestsConfig : BaseConfig {
    FIELDS((GivingDailyQuestsCount, int32_t), (GivingWeeklyQuestsCount, int32_t))
};

/// News of our own making that the journal shows between the real ones.
struct JournalFakeEvent : Record {
    FIELDS((Id, Text), (Value, Text))
    JournalFakeEvent() { StartEmpty(Id, Value); }
};

struct JournalFakeEventsConfig : BaseConfig {
    FIELDS((ShowIntervalInMinutes, int64_t), (Events, List<Ref<JournalFakeEvent>>))
    JournalFakeEventsConfig() { StartEmpty(Events); }

    bool Validate() const override;    // no id twice
};

struct ProfileFeedConfig : BaseConfig {
    FIELDS((MaxEventsInFeed, int32_t), (FakeViewChance, float))
};

struct GlobalAchievementsConfig : BaseConfig {
    // MaxAchievementsInFeed is a limit apart from ProfileFeedConfig::MaxEventsInFeed; nothing here
    // keeps the two in step.
    FIELDS((AchievementTemplates, List<Ref<AchievementTemplate>>), (MaxAchievementsInFeed, int32_t),
           (AchievementDurationInHours, int32_t))
    GlobalAchievementsConfig() { StartEmpty(AchievementTemplates); }
};

/// The news text of an achievement; <PLAYER> stands for the nick.
struct AchievementVisual : Record {
    // No constructor passes these texts to StartEmpty, in contrast to JournalFakeEvent, so a
    // reader must allow for a text that was never set.
    FIELDS((AchievementTemplateId, Text), (Description, Text))
};

struct ProfileFeedVisualConfig : BaseConfig {
    FIELDS((AchievementVisuals, List<Ref<AchievementVisual>>))
    ProfileFeedVisualConfig() { StartEmpty(AchievementVisuals); }
};

}    // namespace Shared::Messages::Configs
