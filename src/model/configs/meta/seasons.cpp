/*
 * Finds season pass recommendations by segment text and entity recommendations by id. The first
 * search goes to the list through FindRow at each call; the second reads a map that BuildCache
 * fills from Entities.
 */
#include "model/configs/meta/seasons.h"

#include "model/configs/find.h"
#include "model/economy/season_templates.h"

namespace Shared::Messages::Configs {

Ref<RewardLine::Template::SeasonPassRecommendationTemplate> SeasonPassRecommendationConfig::GetTemplateByRfm(
    const Text& rfm) const {
    return FindRow(RecommendationTemplates, &RewardLine::Template::SeasonPassRecommendationTemplate::RfmLetter, rfm);
}

void RecommendationConfig::BuildCache() {
    for (const auto& entity : Entities) {
        // emplace keeps the first entry and reports false for a repeated id. The map is not
        // cleared beforehand, so a second call with the same entities throws at the first of them,
        // and entries added before a throw stay in the map.
        if (!_entitiesDictionary.emplace(*entity->EntityId, entity).second)
            throw Error(Join("recommendation for '", entity->EntityId, "' comes twice"));
    }
}

Ref<EntityRecommendation> RecommendationConfig::GetRecommendationByEnityTemplateId(const Text& templateId) const {
    const auto found = _entitiesDictionary.find(*templateId);
    return found == _entitiesDictionary.end() ? nullptr : found->second;
}

}    // namespace Shared::Messages::Configs

using namespace Shared::Messages::Configs;

RECORDS((SeasonsConfig, BaseConfig), (RewardLevelConfig, BaseConfig), (SeasonPassRecommendationConfig, BaseConfig),
        (EntityRecommendation), (RecommendationConfig, BaseConfig))
