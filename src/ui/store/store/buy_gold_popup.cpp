#include "ui/store/store/buy_gold_popup.h"

#include "core_loop/player/player_data.h"
#include "foundation/util/format.h"
#include "foundation/util/ui_utils.h"
#include "services/client_analytic.h"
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
    using Self = BuyGoldPopupController;
    for (const auto& button : {Shown().BtnClose, Shown().BtnCloseBack, Shown().BtnBuy})
        Listen(button->Command().OnClick(), Bind<&Self::HandleClose>(this));
    Listen(_services->Player->CurrenryGold, Bind<&Self::HandleGold>(this));
    Listen(_services->Player->CurrenrySilver, Bind<&Self::HandleSilver>(this));
    ShowNeeded();
    if (_services->Analytics) _services->Analytics->TrackEvent("need_hard_popup_show", {{"hard_lack", _neededGold}});
}

void BuyGoldPopupController::ShowNeeded() { Shown().LblNeeded->SetText(Format("{0} more", _neededGold)); }
void BuyGoldPopupController::HandleClose(UIButton&) { WindowsPool::Instance().HideWindow(this); }
void BuyGoldPopupController::HandleGold(std::uint64_t gold) { Shown().LblGold->SetText(UIUtils::CurrencyFormat(gold)); }
void BuyGoldPopupController::HandleSilver(std::uint64_t silver) {
    Shown().LblSilver->SetText(UIUtils::CurrencyFormat(silver));
}

}    // namespace UISystem
