#pragma once

#include "core_loop/player/player_data.h"
#include "network/data/config_system.h"
#include "network/data/connection_module.h"

namespace Shared::Messages::Models {
struct PlayerSharedModel;
}
namespace UISystem {
class ReconnectWindowController;
}

namespace Game {

/// Logs the player in at the start of the game and fetches what has changed in the configs. It goes on
/// trying in the background for as long as the game runs: the lane can do without.
class SignIn final : public Object {
public:
    SignIn();

    void Start();
    /// Everything that the server sends at a start is here.
    bool IsDone() const { return _isDone; }
    /// As the server knows the player; none before the login.
    const Ref<Shared::Messages::Models::PlayerSharedModel>& Player() const { return _player; }
    /// Why there is no server, in words for the player; "" when all is well.
    IReadOnlyBindType<std::string>& Trouble() { return _trouble; }

private:
    Task<> Connect();
    Task<> LookForMaintenance();
    void OnAuthorized(const Ref<Shared::Messages::AuthMessageResponse>& answer);
    void OnRefused(const std::string& reason, const std::string& playerId);
    void OnOutdated();
    void OnConnectionLost();
    void OnConfigsReady() { _isDone = static_cast<bool>(_player); }
    void OnUnstableConnection(bool isUnstable);
    void GoOnAlone();

    Ref<Client::ConnectionModule> _directory = Make<Client::ConnectionModule>();
    Ref<Client::Network::Handler::NetworkLayer> _network = Make<Client::Network::Handler::NetworkLayer>();
    Ref<Client::ConfigSystem> _configs = Make<Client::ConfigSystem>();
    Ref<UISystem::ReconnectWindowController> _reconnectWindow;
    Ref<Shared::Messages::Models::PlayerSharedModel> _player;
    bool _isDone = false;
    Task<> _looking;    // for maintenance
    BindType<std::string> _trouble;
};

}    // namespace Game
