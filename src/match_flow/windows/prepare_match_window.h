#pragma once

#include "core_loop/services.h"
#include "engine/core/event.h"
#include "ui/framework/windows/base_controller.h"

namespace UISystem {

/// Looks for an opponent, then introduces the two players to each other.
class PrepareMatchController : public BaseController {
public:
    explicit PrepareMatchController(const Ref<Client::Services>& services);
    ~PrepareMatchController() override;

    std::int32_t SelectedRoomId = 0;
    Event<> OnMatchFound;    // some seconds after the opponent was shown
    Event<> OnCancelMatch;

private:
    const Ref<Client::Services> _services;
};

}    // namespace UISystem
