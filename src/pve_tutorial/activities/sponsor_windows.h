#pragma once

#include "core_loop/services.h"
#include "engine/core/event.h"
#include "ui/framework/windows/base_controller.h"

namespace UISystem {

/// The choice between the sponsors of a fame level. Signed once, it holds until the next level.
class SponsorSelectWindowController : public BaseController {
public:
    explicit SponsorSelectWindowController(const Ref<Client::Services>& services) : _services(services) {}

    Event<> OnSigneed;    // the server has taken it

private:
    const Ref<Client::Services> _services;
};

/// Celebrates the sponsor that was just signed.
class SponsorSelectedWindowController : public BaseController {
public:
    explicit SponsorSelectedWindowController(const Ref<Client::Services>& services) : _services(services) {}

    std::string OverridedSponsor;    // shown instead of the player's own, until the window closes
    Event<> OnClose;

private:
    const Ref<Client::Services> _services;
};

/// Tells that a new activity is open.
class NewStepUnlockedPopupController : public BaseController {
public:
    explicit NewStepUnlockedPopupController(std::string unlockedActivityName)
        : _unlockedActivityName(std::move(unlockedActivityName)) {}

    Event<> OkBtnClicked;

private:
    const std::string _unlockedActivityName;
};

}    // namespace UISystem
