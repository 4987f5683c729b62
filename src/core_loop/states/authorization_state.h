#pragma once

#include "core_loop/states/core_loop_state.h"
#include "engine/core/task.h"
#include "foundation/reporting/geo_location_helper.h"

namespace Shared::Messages {
struct AuthMessageResponse;
}
namespace UISystem {
class AuthorizationWindowController;
class BaseAlertWindowController;
class MaintenancePopupController;
}    // namespace UISystem

namespace Client::CoreLoop {

/// From a loaded client to a player who is logged in and has all configs. It is entered after the start and after every
/// lost connection, and is the only place from which the client connects.
class AuthorizationState final : public MonoState {
public:
    using MonoState::MonoState;

    void OnEnter() override;
    void OnExit() override;

private:
    void SceneLoaded(const std::string& name);
    Task<> ConnectToServer();
    void ShowMaintenance();
    void HideMaintenance();
    void ShowTrouble();

    void AuthorisationCompleted(const Ref<Shared::Messages::AuthMessageResponse>& response);
    void TellAboutClient();
    void FindPrivacyLaw();
    void OnInitialGeoLocationReceived(const GeoLocationHelper::LocationData& location);
    void InitConfigSystem();
    void OnConfigSystemInited();
    void ReadyPlayGame();
    bool TellAboutFullDisk();
    void OnTransferUIShowed();
    bool ReturnsToMatch();
    bool IsNewPlayer() const;

    double _startLoadingTime = 0;    // of the game clock
    bool _isAuthorized = false, _hasConfigs = false;
    bool _isStart = true;                                   // of the program, until it is in
    Ref<UISystem::BaseAlertWindowController> _diskAlert;    // the player is told once
    Ref<UISystem::AuthorizationWindowController> _authorizationWindowController;
    Ref<UISystem::MaintenancePopupController> _maintenancePopup;
    Task<> _connecting;
    CoreLoopState _transferedState = CoreLoopState::MainMenu;
};

}    // namespace Client::CoreLoop
