/*
 * Logs the player in behind the game and keeps trying, so that play need not wait for the server.
 * Connect asks the directory for the version first and opens the connection only when that
 * succeeds; the network's events then lead to the handlers here. They share _trouble, the text for
 * the player, where an empty string means that all is well and also decides whether a short break
 * may block the screen.
 */
#include "match_flow/lane_shell/sign_in.h"

#include <algorithm>

#include "engine/scene/data_asset.h"
#include "engine/scene/delay.h"
#include "foundation/config/player_storage.h"
#include "foundation/scheduling/director.h"
#include "match_rules/records/player_shared_model.h"
#include "model/configs/config_set.h"
#include "ui/framework/windows/windows_pool.h"
#include "ui/meta_shell/popups/reconnect_window.h"

namespace Game {
namespace {

constexpr float MaintenancePause = 30;    // seconds
constexpr float LongestBreak = 3;         // that keeps the player from the lane
constexpr const char* NoAnswer = "The server does not answer. We keep trying.";

/// Gives the configs that come with the game. They are read once somebody needs one.
auto ContentConfigs() {
    using Shared::Messages::Configs::ConfigSet;
    // The set is kept inside the function object and loaded at the first call, so later calls
    // search the same one. A name that matches no config type gives null.
    return [content = std::shared_ptr<ConfigSet>()](const std::string& name) mutable {
        if (!content) content = std::make_shared<ConfigSet>(ContentPath("configs"));
        const auto& all = content->All();
        const auto found =
            std::find_if(all.begin(), all.end(), [&](const auto& c) { return ShortTypeName(typeid(*c)) == name; });
        return found == all.end() ? nullptr : *found;
    };
}

}    // namespace

SignIn::SignIn() : _reconnectWindow(Make<UISystem::ReconnectWindowController>()) {
    _trouble.Set(NoAnswer);    // until the first login
    _network->RegisterHandler(Bind<&SignIn::OnAuthorized>(this));
    _network->OnAuthFailed.Attach(Bind<&SignIn::OnRefused>(this));
    _network->OnClientVersionOutdated.Attach(Bind<&SignIn::OnOutdated>(this));
    _network->OnReconnect.Attach(Bind<&SignIn::OnConnectionLost>(this));
    _network->OnDisconnect.Attach(Bind<&SignIn::OnConnectionLost>(this));
    _network->OnUnstableConnection.Attach(Bind<&SignIn::OnUnstableConnection>(this));
    _configs->OnConfigSystemInited.Attach(Bind<&SignIn::OnConfigsReady>(this));
}

void SignIn::Start() {
    // The spare configs are in place before the locator hands the system out, so they can be used
    // before any login.
    _configs->Spare = ContentConfigs();
    Client::ConfigLocator::ProvideConfig(_configs);
    _network->StartConnectionCheck();
    Connect();
}

Task<> SignIn::Connect() {
    // Goes round until the directory gives a version, with the maintenance message on display and
    // a pause between attempts.
    while (true) {
        const Task<bool> loading = _directory->LoadVersion();
        if (co_await loading) break;
        _trouble.Set(_directory->MaintenanceMessage);
        const Task<> pause = Delay(MaintenancePause);
        co_await pause;
    }
    _network->Connect(_directory->ServerAddress, _directory->Version,
                      PlayerStorage::GetToken(PlayerStorage::DeviceToken),
                      PlayerStorage::GetToken(PlayerStorage::FacebookToken));
}

/// The server may have been taken away on purpose.
void SignIn::OnConnectionLost() {
    // Reconnects and disconnects both arrive here, perhaps several in a row, and one look at the
    // directory at a time is enough. Closing the connection in LookForMaintenance may raise such
    // an event too.
    const bool isLooking = _looking && !_looking.IsDone();
    if (!isLooking && _network->Current()) _looking = LookForMaintenance();
}

Task<> SignIn::LookForMaintenance() {
    const Task<bool> loading = _directory->LoadVersion();
    // The directory answers, so this is no maintenance and the connection is left alone. Otherwise
    // it is closed completely before Connect begins its waiting.
    if (co_await loading) co_return;
    const Task<> closed = _network->Disconnect();
    co_await closed;
    Connect();
}

void SignIn::OnAuthorized(const Ref<Shared::Messages::AuthMessageResponse>& answer) {
    _player = answer->Player;
    _trouble.Set("");
    _configs->Init(_network);
}
void SignIn::OnRefused(const std::string& reason, const std::string&) {
    _trouble.Set("The server does not let you in: " + reason);
}
void SignIn::OnOutdated() { _trouble.Set("A NEW UPDATE IS ON THE WAY!"); }

/// A short break is waited for; after a longer one, and while the player knows of it, the game goes on.
void SignIn::OnUnstableConnection(bool isUnstable) {
    if (!isUnstable) return WindowsPool::Instance().HideWindow(_reconnectWindow);
    // With trouble on display the player already knows and plays on, so no window blocks the lane.
    if (!_trouble.Value().empty() || _reconnectWindow->IsActive()) return;
    WindowsPool::Instance().ShowWindow(_reconnectWindow, UISystem::Constants::WindowLayer::Blocker);
    Director::Instance().GlobalScheduler().Schedule(Bind<&SignIn::GoOnAlone>(this), LongestBreak);
}

void SignIn::GoOnAlone() {
    // The connection may have come back during the wait, and then the window is already gone.
    if (!_reconnectWindow->IsActive()) return;
    WindowsPool::Instance().HideWindow(_reconnectWindow);
    // A more precise message is not overwritten. The text also keeps the next unstable spell from
    // opening the window again.
    if (_trouble.Value().empty()) _trouble.Set(NoAnswer);
}

}    // namespace Game
