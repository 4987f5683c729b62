#include "pve_tutorial/fame_progress.h"

#include "match_rules/records/player_shared_fame_info.h"
#include "model/configs/find.h"
#include "model/progression/fame.h"
#include "player/player_data.h"

using namespace Shared::Messages::Fame;
using Shared::Messages::Configs::FindRow;

namespace PVE {

Ref<FameLevelProgress> ProgressOf(const Client::PlayerData& player, std::int32_t fameLevel) {
    const auto fame = player.FameInfo.Get();
    return fame && fame->Progress.Has() ? FindRow(fame->Progress, &FameLevelProgress::FameLevel, fameLevel) : nullptr;
}

bool IsTowerWon(const Client::PlayerData& player, std::int32_t fameLevel, const Text& fameStep, const Text& pveLevel) {
    const auto level = ProgressOf(player, fameLevel);
    const auto step = level && level->FameStepProgresses.Has()
                          ? FindRow(level->FameStepProgresses, &FameStepProgress::FameStep, fameStep)
                          : nullptr;
    return step && step->LevelProgress.Has() && FindRow(step->LevelProgress, &PVELevelProgress::PveLevel, pveLevel);
}

}    // namespace PVE
