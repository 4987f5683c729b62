#include "devtools/commands/console_helper.h"

#include "core_loop/states/core_loop_state_machine.h"
#include "devtools/commands/command_context.h"
#include "devtools/experiment/experiment_module.h"
#include "engine/scene/runtime.h"
#include "match_flow/constants.h"
#include "match_flow/windows/test_replay_window.h"
#include "meta/progression/leagues/league_promotion_module.h"
#include "ui/framework/windows/windows_pool.h"

namespace Console::ConsoleHelper {
namespace {

std::vector<Ref<ConsoleCommandBase>>& MenuCommands() {
    struct Commands : Object {
        std::vector<Ref<ConsoleCommandBase>> Items;
    };
    return Runtime::Current().Part<Commands>().Items;
}

/// The next match is that series of throws.
void StartExperiment(const Client::Services& services, const std::string& name) {
    using Experiment::ExperimentStage;
    const auto stage = Engine::ParseEnum<ExperimentStage>(name);
    if (!stage || *stage == ExperimentStage::Empty) {
        std::string names;
        for (int known = 1; known <= static_cast<int>(ExperimentStage::TestBackWallAndWallBounciness); ++known)
            names += " " + EnumName(static_cast<ExperimentStage>(known));
        return Director::Instance().Console().ShowMessage("There are these experiments:" + names);
    }
    services.Experiments->ActivateState(*stage);
    Scenes::Load(Game::Constants::MATCH_LOADING_SCENE_NAME);
    services.CoreLoop->SwitchState(Client::CoreLoop::CoreLoopState::MatchLoading);
}

}    // namespace

void SetupConsoleGlobalCommmand(const Ref<Client::Services>& services) {
    Director::Instance().SetupConsole(ProjectConfiguration::Instance().UserDebugUIEnable);
    const auto context = Make<CommandContext>(services);
    AddTuningCommands(context);
    AddCheatCommands(context);
    AddToolCommands(context);
}

void AddMetaMenuCommands(const Ref<Client::Services>& services, const Ref<Client::LeaguePromotionModule>& promotion) {
    const auto context = Make<CommandContext>(services);
    MenuCommands().push_back(context->Add<void>("ShowTestReplayWindow", "Show Test Replay Window", [context] {
        WindowsPool::Instance().ShowWindow(Make<UISystem::TestReplayController>(context->Services.Lock()),
                                           WindowLayer::Blocker);
    }));
    MenuCommands().push_back(context->Add<void>("LeaguePromotion", "Test faked league promotion",
                                                [promotion] { promotion->TestShowLeaguePromotion(); }));
    MenuCommands().push_back(
        context->Add<std::string>("Experiment", "Bowl a series of throws under changed physics",
                                  [context](const std::string& name) { StartExperiment(*context->Services, name); }));
}

void RemoveMetaMenuCommands() {
    for (const auto& command : MenuCommands()) Director::Instance().Console().RemoveCommand(command);
    MenuCommands().clear();
}

}    // namespace Console::ConsoleHelper
