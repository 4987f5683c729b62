#include "devtools/experiment/experiment_module.h"

#include "core_loop/player/player_data.h"
#include "core_loop/services.h"
#include "network/handlers/network_layer.h"

namespace Experiment {

ExperimentModule::ExperimentModule(const Ref<Client::Services>& services)
    : _playerData(services->Player), _networkLayer(services->Network) {}

void ExperimentModule::ActivateState(ExperimentStage stage) { _currentStage = stage; }

void ExperimentModule::CompleteStage(ExperimentStage) {
    _currentStage = ExperimentStage::Empty;
    DeactivateTutorialRouter();
}

void ExperimentModule::DeactivateTutorialRouter() { _networkLayer->ResetRouter(); }

}    // namespace Experiment
