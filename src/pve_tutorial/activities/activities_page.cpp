#include "pve_tutorial/activities/activities_page.h"

namespace UISystem {

SponsorActivitiesMenuController::SponsorActivitiesMenuController(const Ref<Client::Services>& services,
                                                                 const Ref<MetaMenuObjectProvider>& objectProvider)
    : _services(services), _objectProvider(objectProvider) {}

SponsorActivitiesMenuController::~SponsorActivitiesMenuController() = default;

}    // namespace UISystem
