#include "devtools/commands/console_helper.h"

#include "devtools/commands/command_context.h"
#include "devtools/commands/test_replay_window.h"
#include "engine/scene/runtime.h"
#include "progression/leagues/league_promotion_module.h"
#include "ui/framework/windows/windows_pool.h"

namespace Console::ConsoleHelper {
namespace {

std::vector<Ref<ConsoleCommandBase>>& MenuCommands() {
    struct Commands : Object {
        std::vector<Ref<ConsoleCommandBase>> Items;
    };
    return Runtime::Current().Part<Commands>().Items;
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
}

void RemoveMetaMenuCommands() {
    for (const auto& command : MenuCommands()) Director::Instance().Console().RemoveCommand(command);
    MenuCommands().clear();
}

}    // namespace Console::ConsoleHelper
