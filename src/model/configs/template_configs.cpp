/*
 * Validates the lists of chest and card pack templates and turns the id of a group into the id of
 * the template that fits the player's last unlocked room. Validation runs through one shared
 * helper that stops at the first bad entry. The group functions come in pairs: the Get form also
 * accepts an id that is no group and returns that template's own id, while the Try form answers
 * false for it. They work on the arguments alone and use no field of the config.
 */
#include "model/configs/template_configs.h"

#include "engine/core/log.h"

namespace Shared::Messages::Configs {

using namespace Entities::Templates;

namespace {

// Works for any template type whose IsValid takes a provider and a message. An empty list is
// valid.
template <class Template>
bool AreValid(const List<Ref<Template>>& templates, const IValidableConfig::IConfigProvider* provider,
              std::string& errorMessage) {
    // Clears what an earlier check left behind, so a list without entries does not return true
    // next to an old message.
    errorMessage.clear();
    for (const auto& entry : templates) {
        // The failing entry writes the message, and leaving at once keeps a later entry from
        // replacing it. If the second of three entries fails, the third is not asked.
        if (!entry->IsValid(provider, errorMessage)) return false;
    }
    return true;
}

Ref<IEntityTemplate> KnownTemplate(const Text& templateId, const IEquipTemplates& templates) {
    auto entityTemplate = templates.GetTemplate(templateId);
    // Throwing here lets the callers read Id and cast without a null check of their own.
    if (!entityTemplate) throw Error(Join("template with if ", templateId, " is null!!"));
    return entityTemplate;
}

}    // namespace

bool ChestTemplateConfig::IsValid(const IConfigProvider* configProvider, std::string& errorMessage) const {
    return AreValid(Chests, configProvider, errorMessage);
}

Text ChestGroupTemplateConfig::GetChestNormalizedTemplate(const Text& templateId, int32_t lastUnlockedRoom,
                                                          const IEquipTemplates& templates) {
    const auto entityTemplate = KnownTemplate(templateId, templates);
    const auto group = entityTemplate.As<ChestGroupTemplate>();
    // For a group and room 3 this is the Id of the chest that the group picks for room 3; for a
    // plain chest the room plays no part.
    return group ? group->GetChestTemplate(lastUnlockedRoom, templates)->Id : entityTemplate->Id;
}

bool ChestGroupTemplateConfig::TryGetChestNormalizedTemplate(const Text& templateId, int32_t lastUnlockedRoom,
                                                             const IEquipTemplates& templates, Text& chestTemplate) {
    const auto group = templates.GetTemplate(templateId).As<ChestGroupTemplate>();
    // The output is written in both cases, so an old value in the caller's variable does not
    // survive. When the result is false it is an empty text and no usable id.
    chestTemplate = group ? group->GetChestTemplate(lastUnlockedRoom, templates)->Id : "";
    return bool(group);
}

Text CardPackGroupTemplateConfig::GetCardPackNormalizedTemplate(const Text& templateId, int32_t lastUnlockedRoom,
                                                                const IEquipTemplates& templates) {
    const auto entityTemplate = KnownTemplate(templateId, templates);
    const auto group = entityTemplate.As<CardPackGroupTemplate>();
    // Follows the same path as the chest version, but casts to CardPackGroupTemplate. A chest
    // group's id therefore counts as no group here and comes back as its own Id.
    return group ? group->GetCardPackTemplate(lastUnlockedRoom, templates)->Id : entityTemplate->Id;
}

bool CardPackGroupTemplateConfig::TryGetCardPackNormalizedTemplate(const Text& templateId, int32_t lastUnlockedRoom,
                                                                   const IEquipTemplates& templates,
                                                                   Text& cardPackTemplate) {
    const auto group = templates.GetTemplate(templateId).As<CardPackGroupTemplate>();
    // As with chests, only the returned flag tells whether a group was found; the text is
    // overwritten either way.
    cardPackTemplate = group ? group->GetCardPackTemplate(lastUnlockedRoom, templates)->Id : "";
    return bool(group);
}

}    // namespace Shared::Messages::Configs

namespace Shared::Messages::Entities::Templates {

bool CardPackTemplateConfig::IsValid(const IConfigProvider* configProvider, std::string& errorMessage) const {
    // AreValid sits in an unnamed namespace inside Configs, so it has to be qualified from here
    // and can be reached only within this source file.
    return Configs::AreValid(CardPacks, configProvider, errorMessage);
}

}    // namespace Shared::Messages::Entities::Templates

using namespace Shared::Messages::Configs;
using namespace Shared::Messages::Entities::Templates;

// The listed configs come from two namespaces, CardPackTemplateConfig from Entities::Templates and
// ChestTemplateConfig from Configs, which is why both using lines stand above. These two name
// ICommonChancesHolder as their base, the others BaseConfig.
RECORDS((AccessoryTemplateConfig, BaseConfig), (CardTemplateConfig, BaseConfig), (BallTemplateConfig, BaseConfig),
        (CharacterTemplateConfig, BaseConfig), (GlassesTemplateConfig, BaseConfig), (GlovesTemplateConfig, BaseConfig),
        (ShoesTemplateConfig, BaseConfig), (TrainingTemplateConfig, BaseConfig), (ConsumableTemplateConfig, BaseConfig),
        (GoldPackTemplatesConfig, BaseConfig), (SilverPackTemplatesConfig, BaseConfig),
        (SpecialOfferItemTemplateConfig, BaseConfig), (ChestTemplateConfig, ICommonChancesHolder),
        (ChestGroupTemplateConfig, BaseConfig), (CardPackGroupTemplateConfig, BaseConfig),
        (CardPackTemplateConfig, ICommonChancesHolder))
