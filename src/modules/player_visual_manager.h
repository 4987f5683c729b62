#pragma once

#include "engine/core/event.h"
#include "engine/core/text.h"

namespace Shared::Messages {
struct AuthMessageResponse;
struct BaseError;
struct NickAvatarResponse;
}    // namespace Shared::Messages

namespace Client {

class PlayerData;
namespace Network::Handler {
class NetworkLayer;
}

/// Changes the player's name and picture on the server. The new ones reach everybody through the player's data.
class PlayerVisualManager : public Object {
public:
    static constexpr const char* DEFAULT_AVATAR = "avatar_1";

    PlayerVisualManager(const Ref<PlayerData>& player, const Ref<Network::Handler::NetworkLayer>& network);
    ~PlayerVisualManager() override;

    void RequestVisualData();
    void ChangeName(const Text& name);
    void ChangeAvatar(const Text& avatarId);

    Event<const Text&> OnNameChanged, OnAvatarChanged;                // the server agrees
    Event<const Ref<Shared::Messages::BaseError>&> OnChangeFailed;    // or not

    /// The player knows where to choose a picture.
    bool IsAvatarWindowShowed() const;
    void SetAvatarWindowShowed(bool isShowed);

private:
    void HandleLogin(const Ref<Shared::Messages::AuthMessageResponse>& answer);
    void HandleVisualData(const Ref<Shared::Messages::NickAvatarResponse>& answer);

    const Ref<PlayerData> _player;
    const Ref<Network::Handler::NetworkLayer> _network;
};

}    // namespace Client
