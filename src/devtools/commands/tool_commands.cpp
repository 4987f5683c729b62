/*
 * Registers console commands that open single windows, skip the tutorial, upload replays and try
 * out advertisements. AddToolCommands only stores the commands: their lambdas look up services and
 * configs when a command runs, so registration itself reads no config. The popup commands for a
 * room and a league pick a random entry from a config, build a controller from it and hand that to
 * the WindowsPool. Lambdas that need the context capture its Ref and so keep it alive for as long
 * as they exist.
 */
#include "devtools/commands/command_context.h"
#include "devtools/upload/s3_replays_uploader.h"
#include "engine/math/random.h"
#include "engine/scene/catalogue.h"
#include "foundation/util/format.h"
#include "integrations/ad_integration.h"
#include "match_flow/windows/new_room_popup.h"
#include "menu/tutorial/context_tutorial_helper.h"
#include "model/configs/match/rooms_config.h"
#include "model/configs/meta/leagues.h"
#include "modules/tutorial_module.h"
#include "network/data/config_system.h"
#include "network/data/entity_templates_holder.h"
#include "progression/leagues/new_league_popup.h"
#include "pve_tutorial/activities/sponsor_selected_window.h"
#include "ui/framework/windows/windows_pool.h"

using namespace Shared::Messages;
using namespace UISystem;

namespace Console {
namespace {

/// The hints of the first matches count as seen, too.
void SkipTutorial(CommandContext& context) {
    using Walks = ContextTutorialHelper;
    for (const Walks::Stage walk : Walks::AllStages) Walks::SetCondition(walk, Walks::Condition::Completed);
    context.Services->Tutorial->Skip();
}

// Returns a reference into the given list, so the list has to outlive its use. The access is
// checked: an empty list has no valid index, and at() then throws instead of reading past the end.
template <class T>
const T& AnyOf(const std::vector<T>& items) {
    return items.at(Random::Below(static_cast<int>(items.size())));
}

void ShowNewRoom() {
    const auto rooms = Client::ConfigLocator::GetTypedConfig<Configs::RoomsConfig>();
    WindowsPool::Instance().ShowWindow(Make<NewRoomPopupController>(AnyOf(rooms->RoomsGame.Items())->RoomId),
                                       WindowLayer::Blocker);
}

// The popup gets its icon before it is handed to the pool, so it never shows without one.
void ShowNewLeague(const Client::EntityTemplatesHolder& templates) {
    const auto leagues = Client::ConfigLocator::GetTypedConfig<Configs::LeaguesConfig>();
    const auto look = templates.GetVisualLeagueData(AnyOf(leagues->LeagueDescriptions.Items())->Id);
    const auto popup = Make<NewLeaguePopupController>();
    popup->SetLeagueIcon(*look);
    WindowsPool::Instance().ShowWindow(popup, WindowLayer::High);
}

void ShowSponsor(const Ref<Client::Services>& services, std::int32_t number) {
    const auto window = Make<SponsorSelectedWindowController>(services->Player);
    // The number becomes part of the id: 3 gives "sponsor_3". It is set before ShowWindow, so the
    // window has it from the start.
    window->OverridedSponsor = Format("sponsor_{0}", number);
    WindowsPool::Instance().ShowWindow(window, WindowLayer::Default);
}

void AddWindowCommands(const Ref<CommandContext>& context) {
    context->Add<void>("TestNewRoomPopup", "test new room popup", [] { ShowNewRoom(); });
    context->Add<void>("TestNewLeaguePopup", "test new league popup",
                       [context] { ShowNewLeague(*context->Services->Templates); });
    // Raises the event by hand, so its listeners run although nothing has reported an outdated
    // client.
    context->Add<void>("TestStoreRef", "", [context] { context->Network->OnClientVersionOutdated.Raise(); });
    context->Add<std::int32_t>("ShowSponsorFX", "Show sponsow fx for selected sponsor",
                               [context](std::int32_t number) { ShowSponsor(context->Services.Lock(), number); });
}

}    // namespace

void AddToolCommands(const Ref<CommandContext>& context) {
    AddWindowCommands(context);
    context->Add<void>("SkipTutorial", "Just skip tutorial", [context] { SkipTutorial(*context); });
    context->Add<void>("UploadReplaysToS3", "Upload recorded replays to S3",
                       [] { S3REplaysUploader::UploadReplaysToAws(); });
    context->Add<void>("ShowRewardedVideo", "Test rewarded video", [context] {
        context->Services->Ads->TryShowRewardedVideo(Client::AdIntegration::PlacementId::Practice);
    });
    context->Add<void>("AdDebugger", "Open the debugger of the advertisements",
                       [context] { context->Services->Ads->ShowDebugger(); });
}

}    // namespace Console
