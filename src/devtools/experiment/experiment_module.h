#pragma once

#include "engine/core/describe.h"

namespace Client {
class PlayerData;
namespace Network::Handler {
class NetworkLayer;
}
}    // namespace Client

namespace Experiment {

/// Series of throws for developers, each under other physical conditions.
ENUM(ExperimentStage, std::int32_t, Empty, TestBounciness, TestExtraPower, TextSlingshot, TestBackWall,
     TestWallBounciness, TestBackWallAndWallBounciness)

/// Says which experiment the next match is. Its messages are answered on the device.
class ExperimentModule final : public Object {
public:
    ExperimentModule(const Ref<Client::PlayerData>& player, const Ref<Client::Network::Handler::NetworkLayer>& network);

    ExperimentStage CurrentStage() const { return _currentStage; }
    bool IsActive() const { return _currentStage != ExperimentStage::Empty; }

    /// It stays so for all matches that follow.
    void ActivateState(ExperimentStage stage);
    void CompleteStage(ExperimentStage stage);
    void DeactivateTutorialRouter();

private:
    const Ref<Client::PlayerData> _playerData;
    const Ref<Client::Network::Handler::NetworkLayer> _networkLayer;
    ExperimentStage _currentStage = ExperimentStage::Empty;
};

}    // namespace Experiment
