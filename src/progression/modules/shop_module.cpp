#include "progression/modules/shop_module.h"

#include "network/handlers/network_layer.h"
#include "protocol/messages/shop.h"

using namespace Shared::Messages;

namespace Client {

ShopModule::ShopModule(const Ref<Services>& services) : _network(services->Network) {
    if (!_network) return;
    _network->RegisterHandler(Bind<&ShopModule::HandlePlayerShopResponse>(this));
    _network->OnLogin.Attach(Bind<&ShopModule::CheckShop>(this));    // prices may have changed
}
ShopModule::~ShopModule() = default;

void ShopModule::CheckShop() { _network->Send(Make<GetPlayerShopRequest>()); }

/// A refused question leaves nothing for sale: prices may have changed.
void ShopModule::HandlePlayerShopResponse(const Ref<GetPlayerShopResponse>& answer) {
    _shop = answer->ShopData;
    OnShopUpdated.Raise();
}

}    // namespace Client
