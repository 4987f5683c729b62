#pragma once

#include "engine/core/event.h"

struct PlayerShop;
namespace Shared::Messages {
struct GetPlayerShopResponse;
}

namespace Client {

namespace Network::Handler {
class NetworkLayer;
}

/// What the shop offers the player, as the server last said.
class ShopModule : public Object {
public:
    explicit ShopModule(const Ref<Network::Handler::NetworkLayer>& network);
    ~ShopModule() override;

    void CheckShop();    // asks for it
    bool IsReady() const { return bool(_shop); }
    const Ref<PlayerShop>& Shop() const { return _shop; }
    Event<> OnShopUpdated;    // after every answer

private:
    void HandlePlayerShopResponse(const Ref<Shared::Messages::GetPlayerShopResponse>& answer);

    const Ref<Network::Handler::NetworkLayer> _network;
    Ref<PlayerShop> _shop;
};

}    // namespace Client
