#include "core_loop/states/authorization_state.h"

#include <cmath>

#include "common/constants.h"
#include "common/game_parameters.h"
#include "common/vocabulary.h"
#include "core_loop/states/core_loop_state_machine.h"
#include "core_loop/states/migration.h"
#include "engine/core/device_facts.h"
#include "engine/platform/crash_report.h"
#include "engine/platform/key_value_store.h"
#include "engine/scene/delay.h"
#include "engine/scene/time.h"
#include "foundation/config/player_storage.h"
#include "foundation/config/settings.h"
#include "foundation/config/stored_names.h"
#include "foundation/quality/quality_manager.h"
#include "foundation/resources/resource_system.h"
#include "foundation/scene/transfer_ui.h"
#include "foundation/scheduling/director.h"
#include "foundation/sound/sound_manager.h"
#include "foundation/util/ui_utils.h"
#include "integrations/ad_integration.h"
#include "integrations/client_analytic.h"
#include "integrations/fb_integration.h"
#include "integrations/game_integration_manager.h"
#include "integrations/notification_integration.h"
#include "menu/main_menu_scene.h"
#include "model/configs/match/throw_tuning.h"
#include "model/economy/chests.h"
#include "model/economy/special_offer_messages.h"
#include "modules/journal_module.h"
#include "modules/tutorial_module.h"
#include "network/data/config_system.h"
#include "network/data/connection_module.h"
#include "network/data/entity_templates_holder.h"
#include "player/player_data.h"
#include "protocol/messages/auth.h"
#include "protocol/messages/match.h"
#include "protocol/messages/profile.h"
#include "ui/framework/windows/windows_pool.h"
#include "ui/meta_shell/popups/alert_window.h"
#include "ui/meta_shell/popups/authorization_window.h"
#include "ui/meta_shell/popups/maintenance_popup.h"

using namespace Shared::Messages;
using Shared::Messages::Models::PlayerLogicState;
using namespace Shared::Messages::Models::Attributes;
using Tutorial::TutorialStage;
using UISystem::Constants::WindowLayer;

namespace Client::CoreLoop {
namespace {

constexpr float LOADING_TIME = 2;         // seconds that the bar takes at least
constexpr float MaintenancePause = 30;    // between two questions whether it is over
constexpr float PatienceSeconds = 4;      // then the player reads what is going on

std::int32_t TestGroup(const PlayerData& player) {
    const auto group = player.GetAttribute(DefaultPlayerAttributes::AB_TEST_GROUP).As<NumericAttribute>();
    return group ? group->Value : 0;
}

}    // namespace

void AuthorizationState::OnEnter() {
    _startLoadingTime = Time::Now();    // the login may be quicker than the scene
    _isAuthorized = _hasConfigs = false;
    _authorizationWindowController = Make<UISystem::AuthorizationWindowController>();
    Listen(_context->OnScenelWasLoaded, Bind<&AuthorizationState::SceneLoaded>(this));
    Listen(*Services()->Network, Bind<&AuthorizationState::AuthorisationCompleted>(this));
    Listen(Services()->Configs->OnConfigSystemInited, Bind<&AuthorizationState::OnConfigSystemInited>(this));
    const std::string scene(Game::Constants::AUTHORIZATION_SCENE_NAME);
    if (Scenes::Active() && Scenes::Active()->Name() == scene)
        SceneLoaded(scene);
    else
        ResourceSystem::Instance()->LoadLevel(scene, false);
}

void AuthorizationState::SceneLoaded(const std::string& name) {
    if (name != Game::Constants::AUTHORIZATION_SCENE_NAME) return;
    if (_context->TransferUi) _context->TransferUi->Hide();
    SoundManager::Instance().PlayMusic(SoundTypes::MenuMusic);
    _startLoadingTime = Time::Now();
    WindowsPool::Instance().ShowWindow(_authorizationWindowController, WindowLayer::Default);
    _authorizationWindowController->UpdateProgress(0, 1, LOADING_TIME);
    if (!_isAuthorized)
        Director::Instance().StateScheduler().Schedule(Bind<&AuthorizationState::ShowTrouble>(this), PatienceSeconds);
    _connecting = ConnectToServer();
}

Task<> AuthorizationState::ConnectToServer() {
    const Ref<Client::Services> services = Services();
    while (true) {
        const Task<bool> loading = services->Connection->LoadVersion();
        if (co_await loading) break;
        ShowMaintenance();
        const Task<> pause = Delay(MaintenancePause);
        co_await pause;
    }
    HideMaintenance();
    Engine::CrashReport::Note("serverURL", services->Connection->ServerAddress);
    // A connection that was lost logs in again by itself.
    if (services->Network->Current()) co_return;
    services->Network->Connect(services->Connection->ServerAddress, services->Connection->Version,
                               PlayerStorage::GetToken(PlayerStorage::DeviceToken), services->Social->FBToken());
}

void AuthorizationState::ShowMaintenance() {
    _context->OnUnstableConnection(false);
    HideMaintenance();    // its words may have changed
    _maintenancePopup = Make<UISystem::MaintenancePopupController>(Services()->Connection->MaintenanceMessage);
    WindowsPool::Instance().ShowWindow(_maintenancePopup, WindowLayer::Blocker);
}
void AuthorizationState::HideMaintenance() {
    if (_maintenancePopup) WindowsPool::Instance().HideWindow(_maintenancePopup);
    _maintenancePopup = nullptr;
}

/// Also when there is no connection yet that could be lost.
void AuthorizationState::ShowTrouble() {
    if (!_isAuthorized && !_maintenancePopup && !TellAboutFullDisk()) _context->OnUnstableConnection(true);
}

void AuthorizationState::AuthorisationCompleted(const Ref<AuthMessageResponse>& response) {
    if (!response->Player) return;    // refused: an alert says why
    _isAuthorized = true;
    LogInfo("core loop", "AuthorizationState ", response->ToString());
    Engine::CrashReport::Note("player_id", Services()->Player->PlayerId.Value().OrEmpty());
    _context->OnUnstableConnection(false);
    PlayerStorage::SetToken(PlayerStorage::DeviceToken, PlayerStorage::GetToken(PlayerStorage::DeviceToken));
    Settings::ControlType().Set(Models::ControlType::Slingshot);

    const Ref<Client::Services> services = Services();
    const bool isNewPlayer = IsNewPlayer();
    if (isNewPlayer) services->Analytics->TrackEvent("1st_launch", {{"ab_test_group", TestGroup(*services->Player)}});
    FindPrivacyLaw();
    services->Analytics->TrackEvent("loading_screen", {{"ab_test_group", TestGroup(*services->Player)}});
    TellAboutClient();

    // The configs come no sooner than the bar is full; begun seconds count as none.
    const double elapsed = std::floor(Time::Now() - _startLoadingTime);
    if (elapsed > 1)
        InitConfigSystem();
    else
        Director::Instance().StateScheduler().Schedule(Bind<&AuthorizationState::InitConfigSystem>(this),
                                                       LOADING_TIME - static_cast<float>(elapsed));

    if (_context->IsFirstLoad) RehearseMainMenu();    // while the bar fills

    services->Notifications->Start(services->Player, isNewPlayer);
    Migration(isNewPlayer, services->Tutorial).TryMakeMigration();
    services->Tutorial->CheckAndStart();
    services->Tutorial->OnAuthorisationCompleted();
}

bool AuthorizationState::IsNewPlayer() const {
    return !Services()->Player->GetAttribute(Game::Constants::PlayerAttributsName::IsNewPlayer);
}

void AuthorizationState::TellAboutClient() {
    const Ref<Client::Services> services = Services();
    if (services->Social->FBToken().empty()) {
        const auto tokens = Make<GetPlayerTokensRequest>();
        tokens->Version = services->Connection->Version;
        services->Network->Send(tokens);
    }
    const auto info = Make<SendClientInfoRequest>();
    info->CurrentQuality = UIUtils::GetLowerString(EnumName(Quality::QualityManagerSource::Instance().Quality()));
    const auto platform = Engine::Device().Platform;
    info->Platform = platform == DevicePlatform::Android ? "android" : platform == DevicePlatform::Ios ? "ios" : "-";
    services->Network->Send(info);
    services->Network->Send(Make<WheelOfFortune::Requests::GetSpinnerItemsRequest>());
}

/// Some places ask for a choice in the settings. The server remembers where the player is.
void AuthorizationState::FindPrivacyLaw() {
    const auto stored =
        Services()->Player->GetAttribute(Game::Constants::PlayerAttributsName::GeoLocation).As<StringAttribute>();
    if (stored) {
        const auto location = GeoLocationHelper::LocationData::CreateFromString(stored->Value.OrEmpty());
        Services()->Integrations->ShowCCPAButton = location && GeoLocationHelper::IsCCPAOrVDPL(*location);
        return;
    }
    GeoLocationHelper::OnLocationReceived().Attach(Bind<&AuthorizationState::OnInitialGeoLocationReceived>(this));
    GeoLocationHelper::RequestLocation();
}

void AuthorizationState::OnInitialGeoLocationReceived(const GeoLocationHelper::LocationData& location) {
    GeoLocationHelper::OnLocationReceived().Detach(Bind<&AuthorizationState::OnInitialGeoLocationReceived>(this));
    Services()->Network->Send(
        SetAttribute<StringAttribute>(Game::Constants::PlayerAttributsName::GeoLocation, location.ToString()));
    Services()->Integrations->ShowCCPAButton = GeoLocationHelper::IsCCPAOrVDPL(location);
}

void AuthorizationState::InitConfigSystem() {
    const auto source = Make<SetPlayerSourceRequest>();
    source->Source = Services()->Integrations->InstallSource();
    Services()->Network->Send(source);
    Services()->Configs->Init(Services()->Network);
}

void AuthorizationState::OnConfigSystemInited() {
    const Ref<Client::Services> services = Services();
    services->Analytics->TrackEvent("all_configs_received", {{"ab_test_group", TestGroup(*services->Player)}});
    services->Templates->Setup();
    services->Journal->Setup();
    services->Player->UpdateSpecialOffersCustomTiers();
    if (const auto tuning = ConfigLocator::GetTypedConfig<Configs::GameParametersConfig>())
        Game::GameParameters::Default()->ApplyConfig(tuning);
    _hasConfigs = true;
    ReadyPlayGame();
    services->Ads->Start(services->Player->PlayerId.Value().OrEmpty());
}

/// What cannot be written is used from memory; then it goes with the program. True when the player has to read that
/// first.
bool AuthorizationState::TellAboutFullDisk() {
    if (_diskAlert) return _diskAlert->IsActive();    // once
    if (Engine::Preferences().Flush() && !Services()->Configs->HasUnwritten()) return false;
    _diskAlert = Make<UISystem::BaseAlertWindowController>(
        "NO SPACE LEFT",
        "Your device has no free space.\nPlease free some up!\n\nUntil then the game can't remember settings, and "
        "matches may not start.");
    _diskAlert->AddButton(UISystem::HSVButtonType::Green, std::string(Game::Vocabulary::PLAY_ANYWAY_LABEL),
                          Bind(this, [this] {
                              WindowsPool::Instance().HideWindow(_diskAlert);
                              _hasConfigs ? ReadyPlayGame() : ShowTrouble();
                          }));
    _diskAlert->SwitchWarningSign(true);
    WindowsPool::Instance().ShowWindow(_diskAlert, WindowLayer::System);
    return true;
}

void AuthorizationState::ReadyPlayGame() {
    if (TellAboutFullDisk()) return;
    const auto& tutorial = *Services()->Tutorial;
    const bool isInMatch = tutorial.IsStageActive(TutorialStage::First) ||
                           tutorial.IsStageActive(TutorialStage::Second) || ReturnsToMatch();
    _transferedState = isInMatch ? CoreLoopState::MatchLoading : CoreLoopState::MainMenu;
    if (_context->TransferUi)
        _context->TransferUi->Show(Bind<&AuthorizationState::OnTransferUIShowed>(this));
    else
        OnTransferUIShowed();
}

/// Who was in a match and has not left it goes on with it. When the game has ended there again and again, that match is
/// to blame, and is left.
bool AuthorizationState::ReturnsToMatch() {
    constexpr std::int32_t MostReturns = 2;
    const bool isStart = std::exchange(_isStart, false), isLeft = std::exchange(_context->IsMatchLeft, false);
    if (Services()->Player->LogicState.Value() == PlayerLogicState::InMetaGame) return false;
    if (isLeft) {
        Services()->Network->Send(Make<LeaveMatchRequest>());
        return false;
    }
    if (!isStart) return true;    // only the line was lost

    const std::int32_t returns = PlayerStorage::GetInt(Game::Vocabulary::MATCH_RETURNS);
    PlayerStorage::SetInt(Game::Vocabulary::MATCH_RETURNS, returns < MostReturns ? returns + 1 : 0, true);
    if (returns < MostReturns) return true;
    LogWarning("core loop", "the game has not got on in this match and leaves it");
    Services()->Network->Send(Make<LeaveMatchRequest>());
    return false;
}

void AuthorizationState::OnTransferUIShowed() {
    if (!IsCurrent()) return;    // the connection went meanwhile
    if (_transferedState == CoreLoopState::MatchLoading)
        ResourceSystem::Instance()->LoadLevel(Game::Constants::MATCH_LOADING_SCENE_NAME, false);
    _context->SwitchState(_transferedState);
}

void AuthorizationState::OnExit() {
    const Ref<Client::Services> services = Services();
    if (_isAuthorized && services->Player->LogicState.Value() == PlayerLogicState::InMetaGame) {
        if (IsNewPlayer())
            services->Network->Send(
                SetAttribute<NumericAttribute>(Game::Constants::PlayerAttributsName::IsNewPlayer, 1));
        services->Network->Send(Make<RewardLine::GetWinChestsRequest>());
        services->Network->Send(Make<MainMenuChests::GetMainMenuChestRequest>());
        services->Network->Send(Make<Inventory::GetCurrentOneTimeOfferRequest>());
    }
    if (_connecting) _connecting.Cancel();
    _connecting = {};
    HideMaintenance();
    WindowsPool::Instance().HideWindow(_authorizationWindowController);
}

namespace {
const RegisterState<AuthorizationState> authorization{CoreLoopState::Authorization};
}

}    // namespace Client::CoreLoop
