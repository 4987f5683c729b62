/*
 * Finds quest templates by id and rejects a journal config whose fake events repeat an id. RECORDS
 * at the end names the records of the header together with their bases.
 */
#include "model/configs/meta/quest_configs.h"

#include <unordered_set>

#include "model/configs/find.h"
#include "model/progression/quest_templates.h"

namespace Shared::Messages::Configs {

Ref<Quests::Template::QuestTemplate> QuestsConfig::GetQuestTemplate(const Text& questId) const {
    return FindRow(QuestTemplates, &Quests::Template::QuestTemplate::Id, questId);
}

bool JournalFakeEventsConfig::Validate() const {
    std::unordered_set<Text> ids;
    for (const auto& event : Events) {
        // The second value of insert is false when the id is in the set already: ids a, b, a fail
        // at the third event. An empty list passes.
        if (!ids.insert(event->Id).second) return false;
    }
    return true;
}

}    // namespace Shared::Messages::Configs

using namespace Shared::Messages::Configs;

RECORDS((QuestsConfig, BaseConfig), (GivingQuestsConfig, BaseConfig), (JournalFakeEvent),
        (JournalFakeEventsConfig, BaseConfig), (ProfileFeedConfig, BaseConfig), (GlobalAchievementsConfig, BaseConfig),
        (AchievementVisual), (ProfileFeedVisualConfig, BaseConfig))
