#include "devtools/experiment/experiment_module.h"

#include "core_loop/services.h"
#include "network/handlers/network_layer.h"
#include "protocol/messages/match.h"

namespace Experiment {
namespace {

using namespace Shared::Messages;

constexpr std::int32_t Room = 1;

/// Answers what a match would ask the server for. An experiment has no opponent and no score.
class ExperimentRouter final : public Client::Network::Handler::INetworkRouter {
public:
    bool RouteSendedMessage(const Ref<BaseMessage>& message) override {
        if (CategoryOf(*message) != MessageCategory::Match) return false;
        if (message.As<MatchSyncRequest>()) {
            const auto answer = Make<MatchSyncResponse>();
            answer->RoomId = Room;
            answer->PlayerMetaData.Edit();
            _receiver->OnReceve(answer);
        }
        return true;
    }
    bool RouteRecevedMessage(const Ref<BaseMessage>&) override { return false; }
    void SendMatchComplete() override {}
    void SetMatchModule(Ref<Kesh::Match::MatchModule>) override {}
    void SetNetworkReceiver(Client::Network::Handler::INetworkReceiver* receiver) override { _receiver = receiver; }
    Core::CustomNetworkMode CustomMode() const override { return Core::CustomNetworkMode::Experiment; }

private:
    Client::Network::Handler::INetworkReceiver* _receiver = nullptr;    // has this router
};

}    // namespace

ExperimentModule::ExperimentModule(const Ref<Client::Services>& services) : _networkLayer(services->Network) {}

void ExperimentModule::ActivateState(ExperimentStage stage) {
    _currentStage = stage;
    _networkLayer->SetRouter(Make<ExperimentRouter>());
}

void ExperimentModule::CompleteStage(ExperimentStage) {
    _currentStage = ExperimentStage::Empty;
    DeactivateTutorialRouter();
}

void ExperimentModule::DeactivateTutorialRouter() { _networkLayer->ResetRouter(); }

}    // namespace Experiment
