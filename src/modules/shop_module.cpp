#include "modules/shop_module.h"

#include "network/handlers/network_layer.h"
#include "protocol/messages/shop.h"

using namespace Shared::Messages;

namespace Client {

ShopModule::ShopModule(const Ref<Network::Handler::NetworkLayer>& network) : _network(network) {
    if (_network) _network->RegisterHandler(Bind<&ShopModule::HandlePlayerShopResponse>(this));
}
ShopModule::~ShopModule() = default;

void ShopModule::CheckShop() { _network->Send(Make<GetPlayerShopRequest>()); }

/// A refused question leaves nothing for sale: prices may have changed.
void ShopModule::HandlePlayerShopResponse(const Ref<GetPlayerShopResponse>& answer) {
    _shop = answer->ShopData;
    OnShopUpdated.Raise();
}

}    // namespace Client
