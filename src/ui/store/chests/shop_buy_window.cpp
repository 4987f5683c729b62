#include "ui/store/chests/shop_buy_window.h"

#include "ui/framework/controls/button.h"

namespace UISystem {

ShopBuyWindowController::ShopBuyWindowController(const Ref<Client::Services>& services,
                                                 const Ref<MetaMenuObjectProvider>& objectProvider)
    : _services(services), _objectProvider(objectProvider) {}
void ShopBuyWindowController::Setup(const Ref<ItemCardData::BaseEntityTemplate>&, const Ref<ItemCardData::BuyData>&,
                                    const Ref<WinChest>&, std::int32_t, PopupState) {}
Ref<UIButton> ShopBuyWindowController::BtnStartUnlocking() const { return nullptr; }

}    // namespace UISystem
