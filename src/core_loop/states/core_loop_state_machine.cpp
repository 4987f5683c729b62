/*
 * Makes the client's services and decides which core loop state runs, answering to scenes, the
 * connection and failures. Network services come first, then the modules that take them; from then
 * on network events come back here as handler calls. Frames go to the state cached after a switch.
 * A failed entry with parameters, or a match that keeps throwing, leaves its reason in
 * _matchFault, and the next Update turns that into a return to the menu by way of Loading. A lost
 * connection leads to Authorization instead, unless the game is quitting.
 */
#include "core_loop/states/core_loop_state_machine.h"

#include "core_loop/states/meta_network_task.h"
#include "devtools/debug/log_viewer.h"
#include "devtools/experiment/experiment_module.h"
#include "engine/core/device_facts.h"
#include "engine/platform/system.h"
#include "engine/scene/runtime.h"
#include "foundation/config/call_support.h"
#include "foundation/config/player_storage.h"
#include "foundation/config/project_configuration.h"
#include "foundation/config/stored_names.h"
#include "foundation/reporting/cloud_reporter.h"
#include "foundation/scene/scene_root_holder.h"
#include "foundation/scene/transfer_ui.h"
#include "foundation/scheduling/director.h"
#include "foundation/util/format.h"
#include "integrations/ad_integration.h"
#include "integrations/client_analytic.h"
#include "integrations/fb_integration.h"
#include "integrations/game_integration_manager.h"
#include "integrations/notification_integration.h"
#include "match_rules/records/player_shared_model.h"
#include "modules/journal_module.h"
#include "modules/player_visual_manager.h"
#include "modules/practice_module.h"
#include "modules/shop_module.h"
#include "modules/tutorial_module.h"
#include "network/data/config_system.h"
#include "network/data/connection_module.h"
#include "network/data/entity_templates_holder.h"
#include "player/player_data.h"
#include "progression/leagues/league_module.h"
#include "progression/quests/quest_module.h"
#include "protocol/messages/auth.h"
#include "protocol/messages/match.h"
#include "ui/framework/windows/windows_pool.h"
#include "ui/meta_shell/popups/alert_window.h"
#include "ui/meta_shell/popups/page_link.h"
#include "ui/meta_shell/popups/reconnect_window.h"
#include "ui/meta_shell/profile/account_windows.h"

using Client::Quality::LevelOfQuality;
using UISystem::BaseAlertWindowController;
using UISystem::HSVButtonType;
using UISystem::Constants::WindowLayer;

namespace Client::CoreLoop {
namespace {

// MatchLoading counts as a match too: going from MatchLoading to Game ends nothing, while going
// from either to Loading or Authorization does.
bool IsMatch(CoreLoopState state) {
    return state == CoreLoopState::MatchLoading || state == CoreLoopState::Game || state == CoreLoopState::PVEGame ||
           state == CoreLoopState::TutorialGame || state == CoreLoopState::ExperimentGame;
}

}    // namespace

// MakeNetwork has to run before MakeModules, since most modules take the network in their
// constructor.
CoreLoopStateMachine::CoreLoopStateMachine() {
    LogEnabled = true;
    Engine::SetUnopenedAddressHandler(&UISystem::ShowUnopenedAddress);
    MakeNetwork();
    MakeModules();
    StateWillChange.Attach(Bind<&CoreLoopStateMachine::HandleStateWillChange>(this));
}

void CoreLoopStateMachine::MakeNetwork() {
    Client::Services& all = *_services;
    all.CoreLoop = this;
    all.Network = Make<Network::Handler::NetworkLayer>();
    all.Network->OnDisconnect.Attach(Bind<&CoreLoopStateMachine::OnDisconnect>(this));
    all.Network->OnReconnect.Attach(Bind<&CoreLoopStateMachine::OnReconnect>(this));
    all.Network->OnClientVersionOutdated.Attach(Bind<&CoreLoopStateMachine::ClientVersionOutdated>(this));
    all.Network->OnAuthFailed.Attach(Bind<&CoreLoopStateMachine::ClientCouldNotBeConnected>(this));
    all.Network->OnUnstableConnection.Attach(Bind<&CoreLoopStateMachine::OnUnstableConnection>(this));
    all.Network->RegisterSuccessHandler(Bind<&CoreLoopStateMachine::HandleLogin>(this));
    // Started after the handlers above are attached, so that nothing the check reports goes
    // unheard.
    all.Network->StartConnectionCheck();
    _reconnectWindow = Make<UISystem::ReconnectWindowController>();
    all.Connection = Make<ConnectionModule>();
    all.Configs = Make<ConfigSystem>();
    ConfigLocator::ProvideConfig(all.Configs);
}

/// Each may take what stands above it.
void CoreLoopStateMachine::MakeModules() {
    Client::Services& all = *_services;
    all.Templates = Make<EntityTemplatesHolder>();
    all.Player = Make<PlayerData>(all.Templates);
    all.Integrations = Make<GameIntegrationManager>();
    all.Social = Make<FBIntegration>();
    all.Tutorial = Make<Tutorial::TutorialModule>(all.Player, all.Network);
    all.Experiments = Make<Experiment::ExperimentModule>(all.Player, all.Network);
    // Takes Social and Tutorial, and is itself taken by Ads below. Moving a line up past one it
    // depends on would hand over a service that has not been made yet.
    all.Analytics = Make<ClientAnalytic>(all.Player, all.Network, all.Social, all.Tutorial);
    all.Ads = Make<AdIntegration>(all.Player, all.Network, all.Analytics);
    _metaNetworkTask = Make<MetaNetworkTask>(_services);
    _metaNetworkTask->OnDebugModeUpdated.Attach(Bind<&CoreLoopStateMachine::OnDebugModeUpdated>(this));
    // From here on OnDebugModeUpdated may be called, although the services below are still to be
    // made. Analytics, which it uses without a check, therefore has to stand above.
    _metaNetworkTask->Start();
    all.Quests = Make<QuestModule>(_services);
    all.Leagues = Make<LeagueModule>(all.Player, all.Network);
    all.Journal = Make<JournalModule>(all.Player, all.Network);
    all.Shop = Make<ShopModule>(all.Network);
    all.Practice = Make<PracticeModule>();
    all.Visuals = Make<PlayerVisualManager>(all.Player, all.Network);
    all.Notifications = Make<NotificationIntegration>();
}

// ---------------------------------------------------------------- states

void CoreLoopStateMachine::SetStartState(CoreLoopState startState) {
    FiniteStateMachine::SetStartState(startState);
    CacheState();
}

void CoreLoopStateMachine::SwitchState(CoreLoopState nextStateType, bool force) {
    if (CurrentStateType() == CoreLoopState::Init) OnInitializationEnded.Raise();
    // Cleared before the switch, not after: calls planned by the old state must not reach the new
    // one, while those the new state plans on its entry have to stay.
    Director::Instance().StateScheduler().UnscheduleAll(false);
    FiniteStateMachine::SwitchState(nextStateType, force);
    CacheState();
}

// The entry with parameters does not let an exception out. The caller returns normally, and the
// match is given up at the next Update, outside the call that asked for the switch.
void CoreLoopStateMachine::SwitchStateWith(CoreLoopState nextStateType, const Parameters& parameters, bool force) {
    Director::Instance().StateScheduler().UnscheduleAll(false);
    try {
        FiniteStateMachine::SwitchStateWith(nextStateType, parameters, force);
    } catch (const std::exception& error) {
        _matchFault = error.what();    // only matches are entered with parameters
    }
    CacheState();
}

// Asks the machine for its state instead of taking the name that was requested, so a state that
// switches onward during its own entry does not leave an outdated one here.
void CoreLoopStateMachine::CacheState() { _shownState = CurrentState(); }

/// Though the present state fails on its way out: its scene goes all the same.
void CoreLoopStateMachine::LeaveFor(CoreLoopState next) {
    try {
        SwitchState(next, true);
    } catch (const std::exception& error) {
        LogError("core loop", CurrentStateType(), " was not left in order: ", error.what());
        // With no current state the second switch has nothing to leave, so the exit that has just
        // failed is not run again. If this switch throws as well, the exception goes on to the
        // caller.
        _currentState = nullptr;
        SwitchState(next, true);
    }
}

/// What was set up for one match ends with it, whichever way it is left.
void CoreLoopStateMachine::HandleStateWillChange(CoreLoopState before, CoreLoopState next) {
    // Acts on the step out of the match states alone: Game to Loading passes, MatchLoading to Game
    // and MainMenu to MatchLoading return here.
    if (!IsMatch(before) || IsMatch(next)) return;
    if (!_services->Experiments->IsActive()) _services->Tutorial->PrepareNextMatch();    // an experiment goes on
    _services->Analytics->SetDefaultAmplitudeEventUploadPeriod();
    PlayerStorage::DeleteKey(Game::Vocabulary::MATCH_RETURNS);
}

void CoreLoopStateMachine::Update(float deltaTime) {
    // Looked at before the state gets its frame, so a match whose entry failed is not updated. The
    // exchange empties the field first, so one fault gives up one match even if giving up throws.
    if (!_matchFault.empty()) return GiveUpMatch(std::exchange(_matchFault, {}));
    // The local reference keeps the state alive should its own Update switch to another.
    const auto state = _shownState.As<MonoState>();
    if (!state) return;
    try {
        state->Update(deltaTime);
        _failingSeconds = 0;
    } catch (const std::exception& error) {
        constexpr float Patience = 3;    // a frame more or less is no matter
        // Counts failing time without a break, as one good frame sets it back to zero. With frames
        // of 0.5 seconds, six failures make 3.0, which is not yet above Patience; the seventh
        // makes 3.5 and sets the fault, and the next Update gives up the match. Outside a match
        // the exception is just passed on.
        _failingSeconds += deltaTime;
        if (_failingSeconds > Patience && IsMatch(CurrentStateType())) _matchFault = error.what();
        throw;
    }
}
void CoreLoopStateMachine::FixedUpdate(float deltaTime) {
    if (const auto state = _shownState.As<MonoState>()) state->FixedUpdate(deltaTime);
}

void CoreLoopStateMachine::GiveUpMatch(const std::string& why) {
    LogError("core loop", "the match cannot go on, back to the menu: ", why);
    // The next match begins with its full patience.
    _failingSeconds = 0;
    if (!_services->Network->GetRouter()) _services->Network->Send(Make<Shared::Messages::LeaveMatchRequest>());
    if (TransferUi) TransferUi->Show();
    // LeaveFor and not SwitchState, because a match that is broken may well throw on its way out.
    LeaveFor(CoreLoopState::Loading);
}

// ---------------------------------------------------------------- scenes

void CoreLoopStateMachine::HandleSceneLoaded(const Ref<Scene>& scene, LoadMode) {
    // Gathers from all roots, so a scene may have several holders. A scene that names no objects
    // gets no entry, but still becomes CurrentSceneName and is announced.
    std::vector<Handle<Object>> found;
    for (const auto& root : scene->Roots())
        if (const auto holder = root->Find<SceneRootHolder>())
            found.insert(found.end(), holder->RootObjects.begin(), holder->RootObjects.end());
    if (!found.empty()) _rootObjects[scene->Name()] = std::move(found);
    CurrentSceneName = scene->Name();
    // Raised last, since listeners may ask GetCastedRootObject for this scene's objects at once.
    OnScenelWasLoaded.Raise(scene->Name());
}
void CoreLoopStateMachine::HandleSceneUnloaded(const Ref<Scene>& scene) { _rootObjects.erase(scene->Name()); }

// ---------------------------------------------------------------- connection

void CoreLoopStateMachine::OnDisconnect() {
    // Quit closes the connection itself, and that must not lead to a new sign-in.
    if (_isQuitting) return;
    try {
        _services->Ads->Stop();
        _services->Notifications->Stop();
        _services->Analytics->TrackEvent("logout");
    } catch (const std::exception& error) {
        LogError("core loop", "a service did not stop with the connection: ", error.what());
    }
    LeaveFor(CoreLoopState::Authorization);
}

/// The server may have been taken away on purpose.
void CoreLoopStateMachine::OnReconnect() {
    // Repeated reconnect attempts share one lookup; a new one starts after the last is done.
    if (!_looking || _looking.IsDone()) _looking = LookForMaintenance();
}

Task<> CoreLoopStateMachine::LookForMaintenance() {
    const Task<bool> loading = _services->Connection->LoadVersion();
    // True leaves the connection to its own attempts. False closes it, which brings the player to
    // Authorization through OnDisconnect.
    if (co_await loading) co_return;
    const Task<> closed = _services->Network->Disconnect();    // the sign-in tells the player why
    co_await closed;
}

void CoreLoopStateMachine::OnUnstableConnection(bool isUnstable) {
    if (isUnstable == _reconnectWindow->IsActive()) return;
    // Stops the showing but not the hiding, so a reconnect window that is already open can still
    // be closed.
    if (isUnstable && IsRefused()) return;    // trying again is all that the game can do, but no news
    if (isUnstable)
        WindowsPool::Instance().ShowWindow(_reconnectWindow, WindowLayer::Blocker);
    else
        WindowsPool::Instance().HideWindow(_reconnectWindow);
}

void CoreLoopStateMachine::ClientVersionOutdated() {
    const auto alert = Make<BaseAlertWindowController>(
        "A NEW UPDATE IS ON THE WAY!",
        "Update the app now or check it back later when the update is available in your region. It may take up to a "
        "few hours.");
    alert->AddButton(HSVButtonType::Green, "UPDATE", Bind<&CoreLoopStateMachine::LinkToStore>(this));
    ShowRefusal(alert);
}

void CoreLoopStateMachine::ClientCouldNotBeConnected(const std::string&, const std::string& playerId) {
    const auto alert = Make<BaseAlertWindowController>(
        "YOUR ACCOUNT IS BLOCKED",
        "We've detected suspicious activity \nin your account\n\nIf you believe this is a mistake, \nplease contact "
        "us.");
    alert->SwitchWarningSign(true);
    // The id is captured by value, because the button is pressed long after this call and its
    // reference parameters are gone.
    alert->AddButton(HSVButtonType::Blue, "SUPPORT", Bind(this, [playerId] { UIUtils::CallSupport(playerId); }));
    ShowRefusal(alert);
}

/// One at a time, however often the client tries.
void CoreLoopStateMachine::ShowRefusal(const Ref<BaseAlertWindowController>& alert) {
    if (IsRefused()) return;
    _refusal = alert;
    WindowsPool::Instance().HideWindow(_reconnectWindow);
    WindowsPool::Instance().ShowWindow(_refusal, WindowLayer::System);
}
// A refusal that has been closed no longer counts, though _refusal still holds it, so the next
// failed attempt may show a window again.
bool CoreLoopStateMachine::IsRefused() const { return _refusal && _refusal->IsActive(); }

void CoreLoopStateMachine::HandleLogin(const Ref<Shared::Messages::AuthMessageResponse>& response) {
    // An answer without a player is no login: the refusal stays on the screen.
    if (!response->Player) return;
    // Comes before the check of _refusal, since it concerns every login and not just one that
    // follows a refusal. The task is kept in a member because it may outlast this call.
    _leaving = UISystem::ForgetIfDeleted(*_services, response->Player->PlayerId);
    if (!_refusal) return;
    WindowsPool::Instance().HideWindow(_refusal);
    _refusal = nullptr;
}

void CoreLoopStateMachine::LinkToStore() const {
    const Text page = ProjectConfiguration::Instance().StaticData->StorePage;
    // StorePage is a pattern that takes the application identifier. If it is blank, the button
    // opens nothing.
    if (!page.IsBlank()) Engine::OpenAddress(Format(*page, Engine::Device().ApplicationIdentifier));
}

void CoreLoopStateMachine::OnDebugModeUpdated() {
    const DebugMode mode = ProjectConfiguration::Instance().UserDebugMode;
    ReporterExtension::Enable = mode == DebugMode::developer;
    _services->Analytics->OnUserModeChanged(mode);
    // Checked because MakeModules starts the meta network task before it makes Notifications.
    if (_services->Notifications) _services->Notifications->OnUserModeChanged(mode);
}

// Default changes nothing and keeps the frame rate set before; levels other than Default, Low and
// Medium get 60.
void CoreLoopStateMachine::OnQualityNeedChange(LevelOfQuality level) {
    if (level == LevelOfQuality::Low || level == LevelOfQuality::Medium)
        Engine::Runtime::Current().SetTargetFrameRate(30);
    else if (level != LevelOfQuality::Default)
        Engine::Runtime::Current().SetTargetFrameRate(60);
}

void CoreLoopStateMachine::OnApplicationPause(bool isPaused) {
    _services->Integrations->OnApplicationPause(isPaused);
    _services->Analytics->OnApplicationPause(isPaused);
}

void CoreLoopStateMachine::Quit() {
    // Set before Disconnect, as OnDisconnect reads it.
    _isQuitting = true;
    _metaNetworkTask->Stop();
    _services->Network->Disconnect();
    if (CloudReporter) CloudReporter->Stop();
}

}    // namespace Client::CoreLoop
