#pragma once

#include "core_loop/services.h"
#include "engine/core/event.h"

namespace Shared::Messages {
struct GetPlayerShopResponse;
struct PlayerShop;
}    // namespace Shared::Messages

namespace Client {

/// What the shop offers the player, as the server last said.
class ShopModule : public Object {
public:
    explicit ShopModule(const Ref<Services>& services);
    ~ShopModule() override;

    void CheckShop();    // asks for it
    bool IsReady() const { return bool(_shop); }
    const Ref<Shared::Messages::PlayerShop>& Shop() const { return _shop; }
    Event<> OnShopUpdated;    // after every answer

private:
    void HandlePlayerShopResponse(const Ref<Shared::Messages::GetPlayerShopResponse>& answer);

    const Ref<Network::Handler::NetworkLayer> _network;
    Ref<Shared::Messages::PlayerShop> _shop;
};

}    // namespace Client
