#pragma once

#include <map>

#include "engine/core/start_empty.h"
#include "model/entities/kinds.h"

namespace Shared::Messages::Entities {

struct BaseEntity;
namespace Templates {
struct IEquipTemplates;
}

/// Tells what the player owns.
struct IArsenalValidator {
    /// The owned item made from this template, or none.
    virtual Ref<BaseEntity> GetArsenalItem(const Text& id) const = 0;

protected:
    ~IArsenalValidator() = default;
};

/// The most items of each kind that a preset may hold. Kinds that are not listed cannot be in it.
using PresetLimits = std::map<EntityType, int32_t>;

struct ArsenalPresetLimits {
    static const PresetLimits ArsenalPresetTypeLimits;
    static const PresetLimits RackspotPresetTypeLimits;
};

/// A numbered selection of owned items, by template id and in order.
struct Preset : Record {
    FIELDS((Id, int32_t), (Entities, List<Text>))
    Preset() { StartEmpty(Entities); }

    /// True when every item is known, owned, listed once and within the limits of its kind.
    bool Validate(const Templates::IEquipTemplates& templates, const IArsenalValidator& arsenalValidator) const;
    void Clear() { Entities = List<Text>::Empty(); }
    virtual const PresetLimits& Limits() const = 0;
};

/// What the player wears: one item of each gear kind, the character and one consumable.
struct ArsenalPreset : Preset {
    const PresetLimits& Limits() const override { return ArsenalPresetLimits::ArsenalPresetTypeLimits; }
};

/// The rack of balls that the player takes into a match.
struct RackspotPreset : Preset {
    const PresetLimits& Limits() const override { return ArsenalPresetLimits::RackspotPresetTypeLimits; }
    Ref<RackspotPreset> Clone() const;
};

}    // namespace Shared::Messages::Entities
