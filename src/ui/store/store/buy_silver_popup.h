#pragma once

#include "core_loop/services.h"
#include "ui/framework/windows/base_controller.h"

namespace UISystem {

/// Sells exactly the silver that is missing, for gold. Call Setup, then show it.
class BuySilverPopupController : public BaseController {
public:
    explicit BuySilverPopupController(const Ref<Client::Services>& services);

    void Setup(std::uint64_t neededSilver);

private:
    const Ref<Client::Services> _services;
    std::uint64_t _neededSilver = 0;
};

}    // namespace UISystem
