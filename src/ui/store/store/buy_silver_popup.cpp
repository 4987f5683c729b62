#include "ui/store/store/buy_silver_popup.h"

#include "foundation/util/format.h"
#include "integrations/track.h"
#include "model/configs/meta/store.h"
#include "network/data/config_system.h"
#include "network/handlers/network_layer.h"
#include "player/player_data.h"
#include "protocol/messages/shop.h"
#include "ui/framework/windows/windows_pool.h"
#include "ui/meta_shell/frame/item_flow.h"
#include "ui/store/store/buy_gold_popup.h"
#include "ui/store/store/currency_popup_view.h"
#include "ui/store/store/prices.h"

using namespace Shared::Messages;

namespace UISystem {

BuySilverPopupController::BuySilverPopupController(const Ref<Client::Services>& services)
    : _services(services), _itemFlow(Make<ItemFlowController>()), _goldPopup(Make<BuyGoldPopupController>(services)) {}
BuySilverPopupController::~BuySilverPopupController() = default;

BuySilverPopupView& BuySilverPopupController::Shown() const { return LocalView<BuySilverPopupView>(); }
void BuySilverPopupController::TrackLack(const char* event) const {
    Track(*_services, event, {{"soft_lack", _neededSilver}});
}

void BuySilverPopupController::Setup(std::uint64_t neededSilver) {
    _neededSilver = neededSilver;
    if (IsActive()) ShowPriceOfNeeded();
}

void BuySilverPopupController::OnWindowDidShow() {
    using Self = BuySilverPopupController;
    Listen(Shown().BtnClose->Command().OnClick(), Bind<&Self::HandleClose>(this));
    Listen(Shown().BtnCloseBack->Command().OnClick(), Bind<&Self::HandleClose>(this));
    Listen(Shown().BtnBuy->Command().OnClick(), Bind<&Self::HandleBuy>(this));
    Listen(_services->Player->CurrenryGold, Bind<&CurrencyPopupView::ShowGold>(&Shown()));
    Listen(_services->Player->CurrenrySilver, Bind<&CurrencyPopupView::ShowSilver>(&Shown()));
    Listen(_itemFlow->OnFlowEnded, Bind<&Self::HandleFlowEnded>(this));
    TrackLack("need_soft_popup_show");
}
void BuySilverPopupController::OnWindowWillHide() { WindowsPool::Instance().HideWindow(_itemFlow); }

void BuySilverPopupController::ShowPriceOfNeeded() {
    const auto config = Client::ConfigLocator::GetTypedConfig<Configs::BuySilverForGoldConfig>();
    const std::uint32_t rate = config ? config->GetRateForSilver(_neededSilver) : 0;
    _goldToPurchase = rate > 0 ? config->GetGoldForSilver(rate, _neededSilver) : 0;
    Shown().LblNeeded->SetText(Format("{0} more", _neededSilver));
    ShowPrice(*Shown().BtnBuy, CurrencyType::Gold, rate > 0 ? std::to_string(_goldToPurchase) : "-");
    Shown().BtnBuy->SetEnable(rate > 0 && !IsAwaiting());
}

void BuySilverPopupController::HandleBuy(UIButton&) {
    TrackLack("need_soft_popup_buy");
    const auto missing = PlayerRules::Missing(PurseOf(*_services->Player), {.Gold = _goldToPurchase});
    if (missing.Gold > 0) {
        _goldPopup->Setup(missing.Gold);
        return WindowsPool::Instance().ShowWindow(_goldPopup, Layer);
    }
    if (!_services->Network) return;
    const auto request = Make<BuySilverForGoldRequest>();
    request->RequiredSilver = _neededSilver;
    Ask(*_services->Network, request, Bind<&BuySilverPopupController::HandleAnswer>(this));
}

void BuySilverPopupController::HandleAnswer(const Ref<BuySilverForGoldResponse>& answer) {
    if (answer->Error) return;
    TrackLack("need_soft_popup_buy_success");
    if (!IsActive()) return;
    Shown().BtnBuy->SetEnable(false);    // until the coins have landed: a second tap in a hurry buys nothing
    WindowsPool::Instance().ShowWindow(_itemFlow, Layer);
    _itemFlow->Play(nullptr, Shown().ImgCoin.Get(), VisualItemFlowConfig::FlowType::Silver);
}

void BuySilverPopupController::HandleFlowEnded() { WindowsPool::Instance().HideWindow(this); }
void BuySilverPopupController::HandleClose(UIButton&) { WindowsPool::Instance().HideWindow(this); }

}    // namespace UISystem
