#pragma once

#include "core_loop/services.h"
#include "ui/framework/windows/base_controller.h"

namespace Shared::Messages {
struct LeagueChanges;
}

namespace UISystem {

/// The league table above all else: as a greeting, after a match that has brought the player up, and at a promotion.
class LeagueInfoPopupController : public BaseController {
public:
    explicit LeagueInfoPopupController(const Ref<Client::Services>& services);
    ~LeagueInfoPopupController() override;

    // All for the open window.
    void RunPlayerProgress(const Ref<Shared::Messages::LeagueChanges>& changes);    // the player's row climbs
    void ShowPreviousLeagueLayout();
    void ShowLeaguePromotion();

private:
    const Ref<Client::Services> _services;
};

}    // namespace UISystem
