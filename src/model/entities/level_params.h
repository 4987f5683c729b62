#pragma once

#include <cstdint>

#include "engine/core/describe.h"

namespace Shared::Messages::Entities::Templates {

// The kinds of rows write the same members in different orders, so each lists them itself.

/// What a template says about one level of its item.
struct IBaseParam : Record {
    ~IBaseParam() override = 0;

    int32_t Level = 0;
};
inline IBaseParam::~IBaseParam() = default;

/// Adds what it costs to reach the level from the one below, and what the item is worth there.
struct IEntityLevelParam : IBaseParam {
    ~IEntityLevelParam() override = 0;

    uint32_t UpgradeCards = 0;
    uint32_t UpgradeGold = 0;
    uint32_t UpgradeSilver = 0;
    uint32_t EquipRate = 0;
    double Charisma = 0;
};
inline IEntityLevelParam::~IEntityLevelParam() = default;

struct BallLevelParam : IEntityLevelParam {
    float Weight = 0;    // shown as power
    int32_t Trajectory = 0;
    int32_t Spin = 0;
    int32_t Critical = 0;

    FIELD_ORDER((Weight), (Trajectory), (Spin), (Critical), (Level), (UpgradeCards), (UpgradeSilver), (UpgradeGold),
                (EquipRate), (Charisma))
};

}    // namespace Shared::Messages::Entities::Templates

namespace Shared::Messages::Entities {

/// The player's stats that gear or a consumable gives. A consumable has one row and no upgrade costs.
struct EquipLevelParam : Templates::IEntityLevelParam {
    int32_t Accuracy = 0;
    int32_t Speed = 0;
    int32_t Loft = 0;
    int32_t Stamina = 0;
    int32_t Concentration = 0;

    FIELD_ORDER((Level), (Accuracy), (Speed), (Loft), (Stamina), (Concentration))
};

/// A level of gear.
struct EquipLevelUpgradeableParam : EquipLevelParam {
    FIELD_ORDER((UpgradeCards), (UpgradeGold), (UpgradeSilver), (EquipRate), (Charisma))
};

}    // namespace Shared::Messages::Entities
