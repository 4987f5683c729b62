#include "ui/store/store/store_page.h"

namespace UISystem {

StoreMenuController::StoreMenuController(const Ref<Client::Services>& services,
                                         const Ref<MetaMenuObjectProvider>& objectProvider)
    : _services(services), _objectProvider(objectProvider) {}
void StoreMenuController::ScrollToSectionOnActive(SectionType) {}

}    // namespace UISystem
