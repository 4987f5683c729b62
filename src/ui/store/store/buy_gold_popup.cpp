#include "ui/store/store/buy_gold_popup.h"

#include "foundation/util/format.h"
#include "integrations/track.h"
#include "player/player_data.h"
#include "ui/framework/windows/windows_pool.h"
#include "ui/store/store/currency_popup_view.h"

namespace UISystem {

BuyGoldPopupController::BuyGoldPopupController(const Ref<Client::Services>& services) : _services(services) {}
BuyGoldPopupView& BuyGoldPopupController::Shown() const { return LocalView<BuyGoldPopupView>(); }

void BuyGoldPopupController::Setup(std::uint64_t neededGold) {
    _neededGold = neededGold;
    if (IsActive()) ShowNeeded();
}

void BuyGoldPopupController::OnWindowDidShow() {
    for (const auto& button : {Shown().BtnClose, Shown().BtnCloseBack, Shown().BtnBuy})
        Listen(button->Command().OnClick(), Bind<&BuyGoldPopupController::HandleClose>(this));
    Listen(_services->Player->CurrenryGold, Bind<&CurrencyPopupView::ShowGold>(&Shown()));
    Listen(_services->Player->CurrenrySilver, Bind<&CurrencyPopupView::ShowSilver>(&Shown()));
    ShowNeeded();
    Track(*_services, "need_hard_popup_show", {{"hard_lack", _neededGold}});
}

void BuyGoldPopupController::ShowNeeded() { Shown().LblNeeded->SetText(Format("{0} more", _neededGold)); }
void BuyGoldPopupController::HandleClose(UIButton&) { WindowsPool::Instance().HideWindow(this); }

}    // namespace UISystem
