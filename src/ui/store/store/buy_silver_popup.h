#pragma once

#include "common/services.h"
#include "ui/framework/windows/base_controller.h"

namespace Shared::Messages {
struct BuySilverForGoldResponse;
}

namespace UISystem {

class BuyGoldPopupController;
class BuySilverPopupView;
class ItemFlowController;
class UIButton;

/// Sells exactly the silver that is missing, for gold. Call Setup, then show it.
class BuySilverPopupController : public BaseController {
public:
    explicit BuySilverPopupController(const Ref<Client::Services>& services);
    ~BuySilverPopupController() override;

    void Setup(std::uint64_t neededSilver);

    void OnWindowDidShow() override;
    void OnWindowWillHide() override;
    void OnAwaitingChanged() override { ShowPriceOfNeeded(); }

private:
    BuySilverPopupView& Shown() const;
    void TrackLack(const char* event) const;
    void ShowPriceOfNeeded();

    void HandleBuy(UIButton&);
    void HandleClose(UIButton&);
    void HandleAnswer(const Ref<Shared::Messages::BuySilverForGoldResponse>& answer);
    void HandleFlowEnded();

    const Ref<Client::Services> _services;
    const Ref<ItemFlowController> _itemFlow;
    const Ref<BuyGoldPopupController> _goldPopup;
    std::uint64_t _neededSilver = 0, _goldToPurchase = 0;    // no gold: so much silver is not for sale
};

}    // namespace UISystem
