#pragma once

#include "core_loop/services.h"
#include "engine/core/event.h"
#include "ui/framework/windows/base_controller.h"

namespace UISystem {

class MetaMenuObjectProvider;

/// The menu's last page: the long road of fame levels and their activities. An open activity leads to its towers.
class SponsorActivitiesMenuController : public BaseController {
public:
    SponsorActivitiesMenuController(const Ref<Client::Services>& services,
                                    const Ref<MetaMenuObjectProvider>& objectProvider);
    ~SponsorActivitiesMenuController() override;

    /// The player chose a tower: fame level, step of it, level of the tower.
    Event<std::int32_t, const Text&, const Text&> OnPVELevelStart;

private:
    const Ref<Client::Services> _services;
    const Ref<MetaMenuObjectProvider> _objectProvider;
};

}    // namespace UISystem
