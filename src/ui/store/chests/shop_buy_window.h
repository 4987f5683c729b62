#pragma once

#include "core_loop/services.h"
#include "ui/framework/windows/base_controller.h"
#include "ui/store/arsenal/item_card_data.h"

namespace Shared::Messages::Models {
struct WinChest;
}

namespace UISystem {

class MetaMenuObjectProvider;
class UIButton;

/// One item and what can be done with it: buy it, look what is in it, or unlock a won chest. Each opener has its own,
/// shows it and then calls Setup.
class ShopBuyWindowController : public BaseController {
public:
    using WinChest = Shared::Messages::Models::WinChest;
    ENUM_MEMBER(PopupState, std::int32_t, None, ShopChestBuy, QuestChestInfo, MainMenuChestReadyToStart,
                MainMenuChestLocked, MainMenuChestInProgress)

    /// Bought coins fly to the provider's counters.
    explicit ShopBuyWindowController(const Ref<Client::Services>& services,
                                     const Ref<MetaMenuObjectProvider>& objectProvider = nullptr);

    Event<CurrencyType, std::uint64_t> OnNotEnoughCurrency;    // how much is missing
    Event<const Ref<WinChest>&> OnChestWillOpen, OnChestWillInProgress;

    /// No terms: for information only. The room is the one whose chest a group stands for, or less than 1.
    void Setup(const Ref<ItemCardData::BaseEntityTemplate>& itemTemplate, const Ref<ItemCardData::BuyData>& buyData,
               const Ref<WinChest>& winChest, std::int32_t appearanceRoomId, PopupState state);

    Ref<UIButton> BtnStartUnlocking() const;    // for the tutorial's hand

private:
    const Ref<Client::Services> _services;
    const Ref<MetaMenuObjectProvider> _objectProvider;
};

}    // namespace UISystem
