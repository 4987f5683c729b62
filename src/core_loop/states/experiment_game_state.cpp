#include "core_loop/states/core_loop_state_machine.h"
#include "devtools/experiment/experiment_ingame_step_controller.h"
#include "match_flow/windows/ingame_window.h"
#include "network/data/entity_templates_holder.h"
#include "protocol/messages/match.h"
#include "ui/framework/windows/windows_pool.h"

namespace Client::CoreLoop {

/// An experiment on the lane, instead of a match.
class ExperimentGameState final : public MonoState,
                                  public IParametrizedState<Ref<Shared::Messages::MatchSyncResponse>> {
public:
    using MonoState::MonoState;

    void SetParameters(Ref<Shared::Messages::MatchSyncResponse>) override {}

    void OnEnter() override {
        using Experiment::ExperimentIngameStepController;
        _screen = Make<UISystem::InGameController>(Services());
        WindowsPool::Instance().ShowWindow(_screen, WindowLayer::Default);
        _screen->Shown().ShowLaneOnly();
        _experiment = SceneObject::Create("Experiment");
        const auto controller = _experiment->Add<ExperimentIngameStepController>([this](auto& added) {
            added.Player = Services()->Player;
            added.Templates = Services()->Templates;
            added.Screen = &_screen->Shown();
            added.Stage = Services()->Experiments->CurrentStage();
        });
        Listen(controller->OnExperimentEnded, Bind<&ExperimentGameState::HandleExperimentEnded>(this));
    }
    void OnExit() override {
        if (_experiment) _experiment->Destroy();    // puts the lane back in order
        WindowsPool::Instance().HideWindow(std::exchange(_screen, nullptr));
    }

private:
    void HandleExperimentEnded() { _context->SwitchState(CoreLoopState::Loading); }

    Handle<SceneObject> _experiment;
    Ref<UISystem::InGameController> _screen;
};

namespace {
const RegisterState<ExperimentGameState> experiment{CoreLoopState::ExperimentGame};
}

}    // namespace Client::CoreLoop
