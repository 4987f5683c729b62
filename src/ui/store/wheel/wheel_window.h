#pragma once

#include "core_loop/services.h"
#include "ui/framework/windows/base_controller.h"

namespace UISystem {

/// The wheel of fortune. The home page makes one and shows it again and again.
class WheelOfFortuneController : public BaseController {
public:
    explicit WheelOfFortuneController(const Ref<Client::Services>& services);

    Event<std::uint64_t> OnNotEnoughGoldToSpin;    // how much is missing

private:
    const Ref<Client::Services> _services;
};

}    // namespace UISystem
