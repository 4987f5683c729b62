#pragma once

#include <cstdint>
#include <map>
#include <vector>

#include "engine/core/describe.h"

namespace Client {
class EntityTemplatesHolder;
class PlayerData;
}    // namespace Client
namespace Shared::Messages::Entities::Templates {
struct IUpgradeableEntityTemplate;
}
namespace Shared::Messages::Fame {
struct FameStepProgress;
}

namespace UISystem {

/// One cell of the road of fame.
struct SponsorCellData {
    ENUM_MEMBER(CellType, std::int32_t, Level, Step, Separator, Start, Finish)

    CellType Type = CellType::Level;
    std::int32_t LevelId = 0;
    Text StepId;
    std::int32_t Followers = 0;    // with which the level or the step is reached
    float FillProgress = 0;        // how much of the cell's road lies behind the player
    Text SponsorId = "";           // signed for the level
    bool IsSponsorPremium = false;

    // Steps only.
    std::vector<Text> PVELevels;                                   // their towers
    Ref<Shared::Messages::Fame::FameStepProgress> StepProgress;    // none before the player has any
    Text ChestIconName = "";                                       // of the next tower
    std::int32_t TowerType = 0;                                    // its place in the step, from 1
};

/// All levels of fame with their steps, from the start upwards.
struct FameRoad {
    std::vector<SponsorCellData> Cells;
    float FollowersProgress = 0.8f;    // the player's place: the index of a cell and the share of it

    int PlayerCell() const { return static_cast<int>(FollowersProgress); }
};
FameRoad BuildFameRoad(const Client::PlayerData& player, const Client::EntityTemplatesHolder* templates);
/// Where so many followers stand on the road.
float PlaceOnFameRoad(const Client::PlayerData& player, std::int64_t followers);

/// What each level of fame unlocks, the common things first.
using UnlockedItems =
    std::map<std::int32_t, std::vector<Ref<Shared::Messages::Entities::Templates::IUpgradeableEntityTemplate>>>;
UnlockedItems ItemsByFameLevel(const Client::EntityTemplatesHolder& templates);

}    // namespace UISystem
