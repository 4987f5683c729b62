#pragma once

#include "foundation/state/bind_type.h"

namespace Shared::Messages::Models {
struct PlayerSharedInventory;
}
namespace Shared::Messages::Rpg {
struct PlayerRpgCharacteristics;
}

namespace Client {

class EntityTemplatesHolder;

/// The player's characteristics as they follow from what is equipped. 0 until the first update.
class PlayerItemStats {
public:
    /// From the template ids of the active gear and of the ball rack.
    void UpdateStats(const List<Text>& arsenal, const List<Text>& rackspot,
                     const Shared::Messages::Models::PlayerSharedInventory& sharedInventory,
                     const EntityTemplatesHolder& templateHolder);
    /// What the gear means for the throws of a match.
    Ref<Shared::Messages::Rpg::PlayerRpgCharacteristics> Characteristics() const;
    void SetPlayerSpeed(std::int32_t speed) { SpeedStat.Set(speed); }    // until the next update

    BindType<std::int32_t> TotalStats;    // the five stats of the gear, each up to 100
    BindType<std::int32_t> AccuracyStat;
    BindType<std::int32_t> SpeedStat;
    BindType<std::int32_t> LoftStat;
    BindType<std::int32_t> StaminaStat;
    BindType<std::int32_t> ConcentrationStat;

    BindType<std::int32_t> PowerStat;    // of the balls
    BindType<std::int32_t> TrajectoryStat;
    BindType<std::int32_t> SpinStat;
    BindType<std::int32_t> CriticalStat;

    BindType<std::uint64_t> EquipRate;
    BindType<float> Charisma;
};

}    // namespace Client
