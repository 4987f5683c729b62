#include "ui/store/store/buy_gold_popup.h"

namespace UISystem {

BuyGoldPopupController::BuyGoldPopupController(const Ref<Client::Services>& services) : _services(services) {}
void BuyGoldPopupController::Setup(std::uint64_t neededGold) { _neededGold = neededGold; }

}    // namespace UISystem
