#include "ui/store/store/buy_silver_popup.h"

namespace UISystem {

BuySilverPopupController::BuySilverPopupController(const Ref<Client::Services>& services) : _services(services) {}
void BuySilverPopupController::Setup(std::uint64_t neededSilver) { _neededSilver = neededSilver; }

}    // namespace UISystem
