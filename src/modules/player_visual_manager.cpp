/*
 * Asks the server for the player's name and picture, sends changes of them, and turns the answers
 * into events. Reading and changing share one request type and one answer type, so the answer
 * handler goes by the fields that are filled, not by what was asked. A login starts a request by
 * itself, so listeners should subscribe before it.
 */
#include "modules/player_visual_manager.h"

#include "common/constants.h"
#include "foundation/config/player_storage.h"
#include "network/handlers/network_layer.h"
#include "player/player_data.h"
#include "protocol/messages/auth.h"
#include "protocol/messages/profile.h"

using namespace Shared::Messages;

namespace Client {

namespace {

constexpr std::string_view AvatarShowed = "AvatarShowed";

}    // namespace

PlayerVisualManager::PlayerVisualManager(const Ref<PlayerData>& player,
                                         const Ref<Network::Handler::NetworkLayer>& network)
    : _player(player), _network(network) {
    if (!_network) return;
    _network->RegisterSuccessHandler(Bind<&PlayerVisualManager::HandleLogin>(this));
    // HandleVisualData reads Error itself, since a refusal has to reach OnChangeFailed.
    _network->RegisterHandler(Bind<&PlayerVisualManager::HandleVisualData>(this));
}
PlayerVisualManager::~PlayerVisualManager() = default;

void PlayerVisualManager::RequestVisualData() { _network->Send(Make<NickAvatarRequest>()); }

void PlayerVisualManager::ChangeName(const Text& name) {
    const auto request = Make<NickAvatarRequest>();
    request->Command = Operation::Set;
    request->Nick = name;
    _network->Send(request);
}

void PlayerVisualManager::ChangeAvatar(const Text& avatarId) {
    const auto request = Make<NickAvatarRequest>();
    request->Command = Operation::Set;
    request->Avatar = avatarId;
    _network->Send(request);
}

// Either sign is enough. With avatar_1 and no stored flag the result is false; with another
// picture it is true, even after SetAvatarWindowShowed(false).
bool PlayerVisualManager::IsAvatarWindowShowed() const {
    return PlayerStorage::GetBool(AvatarShowed, false) || _player->AvatarID.Get() != DEFAULT_AVATAR;
}
void PlayerVisualManager::SetAvatarWindowShowed(bool isShowed) { PlayerStorage::SetBool(AvatarShowed, isShowed); }

void PlayerVisualManager::HandleLogin(const Ref<AuthMessageResponse>&) {
    if (!_player->GetAttribute(Game::Constants::PlayerAttributsName::IsNewPlayer)) ChangeAvatar(DEFAULT_AVATAR);
    RequestVisualData();
}

void PlayerVisualManager::HandleVisualData(const Ref<NickAvatarResponse>& answer) {
    if (answer->Error) return OnChangeFailed.Raise(answer->Error);
    // A blank field raises nothing, and one answer may raise both events.
    if (!answer->Nick.IsBlank()) OnNameChanged.Raise(answer->Nick);
    if (!answer->Avatar.IsBlank()) OnAvatarChanged.Raise(answer->Avatar);
}

}    // namespace Client
