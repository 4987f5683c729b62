/*
 * Switches the network layer to a tutorial router in experiment mode when a stage is chosen, and
 * resets the router once that stage is completed.
 */
#include "devtools/experiment/experiment_module.h"

#include "modules/routers/tutorial_network_router.h"
#include "modules/tutorial_module.h"
#include "network/handlers/network_layer.h"

namespace Experiment {

ExperimentModule::ExperimentModule(const Ref<Client::PlayerData>& player,
                                   const Ref<Client::Network::Handler::NetworkLayer>& network)
    : _playerData(player), _networkLayer(network) {}

void ExperimentModule::ActivateState(ExperimentStage stage) {
    _currentStage = stage;
    const auto router =
        Make<Client::Network::Handler::TutorialNetworkRouter>(_playerData, Tutorial::TutorialStage::Last);
    router->Mode = Core::CustomNetworkMode::Experiment;
    router->PinLayoutId = "Classic";
    _networkLayer->SetRouter(router);
}

// Ends whichever stage is current; the argument is not compared with it.
void ExperimentModule::CompleteStage(ExperimentStage) {
    _currentStage = ExperimentStage::Empty;
    DeactivateTutorialRouter();
}

// Leaves _currentStage alone, so IsActive() stays true if this is called by itself during a stage.
void ExperimentModule::DeactivateTutorialRouter() { _networkLayer->ResetRouter(); }

}    // namespace Experiment
