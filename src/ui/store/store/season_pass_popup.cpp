#include "ui/store/store/season_pass_popup.h"

namespace UISystem {

SeasonPassBuyPopupController::SeasonPassBuyPopupController(const Ref<Client::Services>& services)
    : _services(services) {}

}    // namespace UISystem
