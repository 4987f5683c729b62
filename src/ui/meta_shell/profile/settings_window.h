#pragma once

#include "core_loop/services.h"
#include "ui/framework/windows/base_controller.h"

namespace UISystem {

/// The player's switches. In the menu also the ways to help, privacy and the game's pages; in a match the way out.
class SettingsController : public BaseController {
public:
    SettingsController(const Ref<Client::Services>& services, bool inMetaState);

    Event<const Ref<SettingsController>&> OnMatchLeavePressed;

private:
    const Ref<Client::Services> _services;
    const bool _inMetaState;
};

}    // namespace UISystem
