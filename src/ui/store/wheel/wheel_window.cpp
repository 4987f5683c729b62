#include "ui/store/wheel/wheel_window.h"

namespace UISystem {

WheelOfFortuneController::WheelOfFortuneController(const Ref<Client::Services>& services) : _services(services) {}

}    // namespace UISystem
