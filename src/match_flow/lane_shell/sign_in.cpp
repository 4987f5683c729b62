#include "match_flow/lane_shell/sign_in.h"

#include <algorithm>

#include "engine/scene/data_asset.h"
#include "engine/scene/delay.h"
#include "foundation/config/player_storage.h"
#include "match_rules/records/player_shared_model.h"
#include "model/configs/config_set.h"
#include "ui/framework/windows/windows_pool.h"
#include "ui/meta_shell/popups/reconnect_window.h"

namespace Game {
namespace {

constexpr float MaintenancePause = 30;    // seconds

/// Gives the configs that come with the game. They are read once somebody needs one.
auto ContentConfigs() {
    using Shared::Messages::Configs::ConfigSet;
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
    _network->RegisterHandler(Bind<&SignIn::OnAuthorized>(this));
    _network->OnAuthFailed.Attach(Bind<&SignIn::OnRefused>(this));
    _configs->OnConfigSystemInited.Attach(Bind<&SignIn::OnConfigsReady>(this));
}

void SignIn::Start() {
    _configs->Spare = ContentConfigs();
    Client::ConfigLocator::ProvideConfig(_configs);
    _network->StartConnectionCheck();
    Connect();
}

Task<> SignIn::Connect() {
    while (true) {
        const Task<bool> loading = _directory->LoadVersion();
        if (co_await loading) break;
        const Task<> pause = Delay(MaintenancePause);
        co_await pause;
    }
    _network->Connect(_directory->ServerAddress, _directory->Version,
                      PlayerStorage::GetToken(PlayerStorage::DeviceToken),
                      PlayerStorage::GetToken(PlayerStorage::FacebookToken));
}

void SignIn::OnAuthorized(const Ref<Shared::Messages::AuthMessageResponse>& answer) {
    const bool isFirst = !_player;
    _player = answer->Player;
    _configs->Init(_network);
    // A server that is away at the start is no reason to keep the player from the lane.
    if (isFirst) _network->OnUnstableConnection.Attach(Bind<&SignIn::ShowReconnecting>(this));
}

void SignIn::ShowReconnecting(bool isUnstable) {
    if (isUnstable == _reconnectWindow->IsActive()) return;
    if (isUnstable)
        WindowsPool::Instance().ShowWindow(_reconnectWindow, UISystem::Constants::WindowLayer::Blocker);
    else
        WindowsPool::Instance().HideWindow(_reconnectWindow);
}

}    // namespace Game
