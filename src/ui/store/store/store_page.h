#pragma once

#include "core_loop/services.h"
#include "engine/core/describe.h"
#include "ui/framework/windows/base_controller.h"

namespace UISystem {

class MetaMenuObjectProvider;

/// The menu's second page: offers, free things, cards, chests and silver.
class StoreMenuController : public BaseController, public IMetaCoreController {
public:
    ENUM_MEMBER(SectionType, std::int32_t, None, Header, Cards, Chests, Silver = 5, SpecialOffer, AdFree)

    StoreMenuController(const Ref<Client::Services>& services, const Ref<MetaMenuObjectProvider>& objectProvider);

    void ScrollToSectionOnActive(SectionType section);    // once the page is there

private:
    const Ref<Client::Services> _services;
    const Ref<MetaMenuObjectProvider> _objectProvider;
};

}    // namespace UISystem
