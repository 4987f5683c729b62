#pragma once

#include "core_loop/services.h"
#include "ui/framework/windows/base_controller.h"

namespace UISystem {

/// The menu's first page: the player's league.
class LeagueMenuController : public BaseController, public IMetaCoreController {
public:
    explicit LeagueMenuController(const Ref<Client::Services>& services);
    ~LeagueMenuController() override;

private:
    const Ref<Client::Services> _services;
};

}    // namespace UISystem
