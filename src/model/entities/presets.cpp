/*
 * Checks a preset against what the player owns and what each preset kind may hold. Validate walks
 * the item list once, with the limits that the concrete type gives through Limits(), and stops at
 * the first item that breaks a rule.
 */
#include "model/entities/presets.h"

#include <set>

#include "model/entities/base_entity.h"
#include "model/entities/entity_template.h"

namespace Shared::Messages::Entities {

const PresetLimits ArsenalPresetLimits::ArsenalPresetTypeLimits = {
    {EntityType::Character, 1}, {EntityType::Shoes, 1},   {EntityType::Gloves, 1},     {EntityType::Glasses, 1},
    {EntityType::Accessory, 1}, {EntityType::Workout, 1}, {EntityType::Consumable, 1},
};
const PresetLimits ArsenalPresetLimits::RackspotPresetTypeLimits = {{EntityType::Ball, 6}};

bool Preset::Validate(const Templates::IEquipTemplates& templates, const IArsenalValidator& arsenalValidator) const {
    // A copy, because the loop counts the free places of each kind down in it; the shared limits
    // stay as they are.
    PresetLimits places = Limits();
    std::set<std::string> accepted;
    for (const Text& id : Entities) {
        const auto entityTemplate = id.Has() ? templates.GetTemplate(id) : nullptr;
        // An id without a value and an id without a template both fail the whole preset.
        if (!entityTemplate) return false;

        const auto place = places.find(entityTemplate->Type);
        // The test reads the count before lowering it: with 6 places for balls, the sixth finds 1
        // and passes, the seventh finds 0 and fails.
        if (place == places.end() || place->second-- == 0) return false;
        if (!accepted.insert(*entityTemplate->Id).second) return false;
        if (!arsenalValidator.GetArsenalItem(entityTemplate->Id)) return false;
    }
    // An empty list also gets here, so an empty or cleared preset is valid.
    return true;
}

Ref<RackspotPreset> RackspotPreset::Clone() const {
    auto copy = Make<RackspotPreset>();
    copy->Id = Id;
    copy->Entities = Entities;
    return copy;
}

}    // namespace Shared::Messages::Entities

using namespace Shared::Messages::Entities;

RECORDS((Preset), (ArsenalPreset, Preset), (RackspotPreset, Preset))
UNION(Preset, (0, Preset), (1, ArsenalPreset), (2, RackspotPreset))
