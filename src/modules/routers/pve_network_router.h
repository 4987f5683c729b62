#pragma once

#include "model/configs/match/pve_levels.h"
#include "modules/routers/practice_network_router.h"

namespace Client::Network::Handler {

/// Leads into a tower of the campaign. It is played against nobody, so its match never reaches the server; the lane's
/// room is that of the tower.
class PVENetworkRouter : public PracticeNetworkRouter {
public:
    using PVELevel = Shared::Messages::Configs::PVELevel;

    PVENetworkRouter(const Ref<PlayerData>& playerData, std::int32_t fameLevel, const Text& fameStep,
                     const Ref<PVELevel>& pveLevel)
        : PracticeNetworkRouter(playerData, pveLevel->RoomId),
          SelectedFameLevel(fameLevel),
          SelectedFameStep(fameStep),
          SelectedPVELevel(pveLevel) {}

    const std::int32_t SelectedFameLevel;
    const Text SelectedFameStep;
    const Ref<PVELevel> SelectedPVELevel;

    Core::CustomNetworkMode CustomMode() const override { return Core::CustomNetworkMode::PVE; }
};

}    // namespace Client::Network::Handler
