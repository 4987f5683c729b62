/*
 * Gives the template lists of the configuration one common view, as pairs of id and template. Each
 * config keeps its rows in a typed list, starts that list in its constructor, and hands it to
 * PairsOf when AsEnumerable is called, so a caller can gather templates through
 * IEntityTemplateList without knowing the row type. The chest and card pack configs add a validity
 * check that can consult other configs. The two group configs add static look-ups that resolve a
 * group id by the player's last unlocked room.
 */
#pragma once

#include <utility>
#include <vector>

#include "engine/core/start_empty.h"
#include "model/entities/chest_templates.h"
#include "model/entities/item_templates.h"

namespace Shared::Messages::Configs {

using TemplatePair = std::pair<Text, Ref<Entities::Templates::IEntityTemplate>>;    // id and template

/// A config that lists templates.
struct IEntityTemplateList {
    // The configs here build a new vector on every call, so keep the result when going over it
    // more than once. It is a snapshot: rows added to the config later do not appear in it.
    virtual std::vector<TemplatePair> AsEnumerable() const = 0;

protected:
    // Protected and not virtual, so a config cannot be deleted through this interface. Whoever
    // owns one has to hold it by its own type or by another base.
    ~IEntityTemplateList() = default;
};

// Turns a typed list into pairs of the common interface type. Each entry converts from
// Ref<Template> to a Ref of IEntityTemplate, which needs the complete template type; a forward
// declaration is not enough, hence the includes of the template headers.
template <class Template>
std::vector<TemplatePair> PairsOf(const List<Ref<Template>>& templates) {
    // The order of the list is kept and equal ids are not merged: rows with the ids a, b, a give
    // three pairs in that order. A caller that builds a map from them decides which duplicate
    // wins.
    std::vector<TemplatePair> pairs;
    // The final size is known, so one allocation serves the whole loop. Nothing here stands in for
    // an absent list; the configs start theirs with StartEmpty.
    pairs.reserve(templates.Count());
    // The id is read through the entry, so a list must not hold null rows.
    for (const auto& entry : templates) pairs.emplace_back(entry->Id, entry);
    return pairs;
}

// The plain configs below repeat this pattern: one list field, a constructor that starts it, and
// an AsEnumerable that passes the same list to PairsOf. A new kind of template needs all three
// parts, and its row type must have an Id and derive from IEntityTemplate.
struct AccessoryTemplateConfig : BaseConfig, IEntityTemplateList {
    FIELDS((Accessory, List<Ref<Entities::Templates::AccessoryTemplate>>))
    AccessoryTemplateConfig() { StartEmpty(Accessory); }
    std::vector<TemplatePair> AsEnumerable() const override { return PairsOf(Accessory); }
};

struct CardTemplateConfig : BaseConfig, IEntityTemplateList {
    FIELDS((Cards, List<Ref<Entities::Templates::CardTemplate>>))
    CardTemplateConfig() { StartEmpty(Cards); }
    std::vector<TemplatePair> AsEnumerable() const override { return PairsOf(Cards); }
};

struct BallTemplateConfig : BaseConfig, IEntityTemplateList {
    FIELDS((Ball, List<Ref<Entities::Templates::BallTemplate>>))
    BallTemplateConfig() { StartEmpty(Ball); }
    std::vector<TemplatePair> AsEnumerable() const override { return PairsOf(Ball); }
};

struct CharacterTemplateConfig : BaseConfig, IEntityTemplateList {
    FIELDS((Characters, List<Ref<Entities::Templates::CharacterTemplate>>))
    CharacterTemplateConfig() { StartEmpty(Characters); }
    std::vector<TemplatePair> AsEnumerable() const override { return PairsOf(Characters); }
};

struct GlassesTemplateConfig : BaseConfig, IEntityTemplateList {
    FIELDS((Glasses, List<Ref<Entities::Templates::GlassesTemplate>>))
    GlassesTemplateConfig() { StartEmpty(Glasses); }
    std::vector<TemplatePair> AsEnumerable() const override { return PairsOf(Glasses); }
};

struct GlovesTemplateConfig : BaseConfig, IEntityTemplateList {
    FIELDS((Gloves, List<Ref<Entities::Templates::GlovesTemplate>>))
    GlovesTemplateConfig() { StartEmpty(Gloves); }
    std::vector<TemplatePair> AsEnumerable() const override { return PairsOf(Gloves); }
};

struct ShoesTemplateConfig : BaseConfig, IEntityTemplateList {
    FIELDS((Shoes, List<Ref<Entities::Templates::ShoesTemplate>>))
    ShoesTemplateConfig() { StartEmpty(Shoes); }
    std::vector<TemplatePair> AsEnumerable() const override { return PairsOf(Shoes); }
};

// The row type is WorkoutTemplate; the name Training belongs to the config and its list only.
struct TrainingTemplateConfig : BaseConfig, IEntityTemplateList {
    FIELDS((Training, List<Ref<Entities::Templates::WorkoutTemplate>>))
    TrainingTemplateConfig() { StartEmpty(Training); }
    std::vector<TemplatePair> AsEnumerable() const override { return PairsOf(Training); }
};

struct ConsumableTemplateConfig : BaseConfig, IEntityTemplateList {
    FIELDS((Consumables, List<Ref<Entities::Templates::ConsumableTemplate>>))
    ConsumableTemplateConfig() { StartEmpty(Consumables); }
    std::vector<TemplatePair> AsEnumerable() const override { return PairsOf(Consumables); }
};

// Gold and silver packs have separate row types and separate lists. An id used in both would give
// one pair from each config, as neither looks at the other.
struct GoldPackTemplatesConfig : BaseConfig, IEntityTemplateList {
    FIELDS((GoldTemplates, List<Ref<Entities::Templates::GoldPackTemplate>>))
    GoldPackTemplatesConfig() { StartEmpty(GoldTemplates); }
    std::vector<TemplatePair> AsEnumerable() const override { return PairsOf(GoldTemplates); }
};

struct SilverPackTemplatesConfig : BaseConfig, IEntityTemplateList {
    FIELDS((SilverTemplates, List<Ref<Entities::Templates::SilverPackTemplate>>))
    SilverPackTemplatesConfig() { StartEmpty(SilverTemplates); }
    std::vector<TemplatePair> AsEnumerable() const override { return PairsOf(SilverTemplates); }
};

// Lists only the item templates of special offers. Their groups and purchase tiers are separate
// configs in SpecialOffer::Config.
struct SpecialOfferItemTemplateConfig : BaseConfig, IEntityTemplateList {
    FIELDS((SpecialOffers, List<Ref<Entities::Templates::SpecialOfferItemTemplate>>))
    SpecialOfferItemTemplateConfig() { StartEmpty(SpecialOffers); }
    std::vector<TemplatePair> AsEnumerable() const override { return PairsOf(SpecialOffers); }
};

// Has ICommonChancesHolder where the plain configs have BaseConfig, and adds IValidableConfig.
// IsValid receives the config provider because the list alone does not give it the other configs.
struct ChestTemplateConfig : ICommonChancesHolder, IEntityTemplateList, IValidableConfig {
    FIELDS((Chests, List<Ref<Entities::Templates::ChestTemplate>>))
    ChestTemplateConfig() { StartEmpty(Chests); }
    std::vector<TemplatePair> AsEnumerable() const override { return PairsOf(Chests); }
    /// Stops at the first chest that is not valid, with its text.
    bool IsValid(const IConfigProvider* configProvider, std::string& errorMessage) const override;
};

/// The group look-ups turn a template id that may name a group into the id of the template that the
/// group stands for in the player's last unlocked room.
struct ChestGroupTemplateConfig : BaseConfig, IEntityTemplateList {
    // The static look-ups below have no instance and so do not read this list through one. They
    // work with the templates that the caller passes in.
    FIELDS((ChestGroupTemplates, List<Ref<Entities::Templates::ChestGroupTemplate>>))
    ChestGroupTemplateConfig() { StartEmpty(ChestGroupTemplates); }
    std::vector<TemplatePair> AsEnumerable() const override { return PairsOf(ChestGroupTemplates); }

    /// The id itself when it names no group; throws when it names nothing.
    static Text GetChestNormalizedTemplate(const Text& templateId, int32_t lastUnlockedRoom,
                                           const Entities::Templates::IEquipTemplates& templates);
    /// False, with an empty id, for everything but a chest group.
    static bool TryGetChestNormalizedTemplate(const Text& templateId, int32_t lastUnlockedRoom,
                                              const Entities::Templates::IEquipTemplates& templates,
                                              Text& chestTemplate);
};

// The counterpart of ChestGroupTemplateConfig for card packs, with the same parameters and the
// same pair of look-ups.
struct CardPackGroupTemplateConfig : BaseConfig, IEntityTemplateList {
    FIELDS((CardPackGroupTemplates, List<Ref<Entities::Templates::CardPackGroupTemplate>>))
    CardPackGroupTemplateConfig() { StartEmpty(CardPackGroupTemplates); }
    std::vector<TemplatePair> AsEnumerable() const override { return PairsOf(CardPackGroupTemplates); }

    // Returns only an id, so the caller cannot tell from the call itself whether a group was
    // resolved. Use the Try form where that matters.
    static Text GetCardPackNormalizedTemplate(const Text& templateId, int32_t lastUnlockedRoom,
                                              const Entities::Templates::IEquipTemplates& templates);
    // The returned flag carries the outcome and cardPackTemplate the id, so test the flag before
    // using the id.
    static bool TryGetCardPackNormalizedTemplate(const Text& templateId, int32_t lastUnlockedRoom,
                                                 const Entities::Templates::IEquipTemplates& templates,
                                                 Text& cardPackTemplate);
};

}    // namespace Shared::Messages::Configs

namespace Shared::Messages::Entities::Templates {

// Lives in the Templates namespace, unlike the other configs, and therefore qualifies the names it
// takes from Configs. Moving it would change its full name for every user.
struct CardPackTemplateConfig : Configs::ICommonChancesHolder, Configs::IEntityTemplateList, Configs::IValidableConfig {
    FIELDS((CardPacks, List<Ref<CardPackTemplate>>))
    CardPackTemplateConfig() { StartEmpty(CardPacks); }
    std::vector<Configs::TemplatePair> AsEnumerable() const override { return Configs::PairsOf(CardPacks); }
    // The method is const: it reports a problem through the result and errorMessage but cannot
    // repair the list.
    bool IsValid(const IConfigProvider* configProvider, std::string& errorMessage) const override;
};

}    // namespace Shared::Messages::Entities::Templates
