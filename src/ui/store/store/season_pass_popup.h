#pragma once

#include "core_loop/services.h"
#include "ui/framework/windows/base_controller.h"

namespace UISystem {

/// What the paid track of the present season gives.
class SeasonPassBuyPopupController : public BaseController {
public:
    explicit SeasonPassBuyPopupController(const Ref<Client::Services>& services);

private:
    const Ref<Client::Services> _services;
};

}    // namespace UISystem
