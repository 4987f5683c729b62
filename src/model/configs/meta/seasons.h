/*
 * Holds the settings of seasons, reward levels and recommendations as records on BaseConfig, with
 * their lists started empty. Season pass recommendations are searched directly in their list,
 * while entity recommendations go from Entities into a private map that answers the look-ups. Code
 * that changes Entities therefore has to think of the map as well.
 */
#pragma once

#include <string>
#include <unordered_map>

#include "engine/core/start_empty.h"
#include "model/configs/base_config.h"

namespace Shared::Messages::RewardLine::Template {
// Declarations are enough for the lists of Ref below; code that reads a template's fields needs
// the full definition.
struct PaidSeasonPassInApp;
struct RewardLevelTemplate;
struct SeasonPassRecommendationTemplate;
struct SeasonTemplate;
}    // namespace Shared::Messages::RewardLine::Template

namespace Shared::Messages::Configs {

struct SeasonsConfig : BaseConfig {
    FIELDS((SeasonTemplates, List<Ref<RewardLine::Template::SeasonTemplate>>),
           (SeasonPassInApps, List<Ref<RewardLine::Template::PaidSeasonPassInApp>>))
    SeasonsConfig() { StartEmpty(SeasonTemplates, SeasonPassInApps); }
};

struct RewardLevelConfig : BaseConfig {
    FIELDS((RewardLevelTemplates, List<Ref<RewardLine::Template::RewardLevelTemplate>>))
    RewardLevelConfig() { StartEmpty(RewardLevelTemplates); }
};

/// Which paid pass to recommend to a player segment.
struct SeasonPassRecommendationConfig : BaseConfig {
    // GetTemplateByRfm compares its argument with the RfmLetter of these rows.
    FIELDS((RecommendationTemplates, List<Ref<RewardLine::Template::SeasonPassRecommendationTemplate>>))
    SeasonPassRecommendationConfig() { StartEmpty(RecommendationTemplates); }

    Ref<RewardLine::Template::SeasonPassRecommendationTemplate> GetTemplateByRfm(const Text& rfm) const;    // or none
};

struct EntityRecommendation : Record {
    // EntityId becomes the key in the map of RecommendationConfig, so it may stand only once in a
    // list.
    FIELDS((EntityId, Text), (Quantity, int32_t), (WorthFactor, float))
    EntityRecommendation() { StartEmpty(EntityId); }
};

struct RecommendationConfig : BaseConfig {
    FIELDS((CooldownHrs, int32_t), (StartPrice, int32_t), (NewFactor, float), (OrderFactor, float),
           (Entities, List<Ref<EntityRecommendation>>))
    RecommendationConfig() {
        StartEmpty(Entities);
        // The left side is the inherited field, the right side the enum of the same name: before
        // :: the language looks only for types and namespaces, so the field does not hide the enum
        // there.
        ConfigTarget = ConfigTarget::ServerOnly;
    }

    /// Call once after reading; the look-up knows nothing before. Throws at an id that is there already.
    void BuildCache();
    Ref<EntityRecommendation> GetRecommendationByEnityTemplateId(const Text& templateId) const;    // or none

private:
    // A snapshot of Entities taken by BuildCache. An entry added to the list later is not found
    // here, and one removed from the list still is.
    std::unordered_map<std::string, Ref<EntityRecommendation>> _entitiesDictionary;
};

}    // namespace Shared::Messages::Configs
