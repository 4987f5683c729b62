#pragma once

#include "core_loop/services.h"
#include "ui/framework/windows/base_controller.h"
#include "ui/store/arsenal/item_card_data.h"

namespace UISystem {

class ItemCardView;

/// Puts a ball into the rack: the player taps the one that it replaces. Show it, then call SetupItem.
class ArsenalBallEquipController : public BaseController {
public:
    explicit ArsenalBallEquipController(const Ref<Client::Services>& services);

    void SetupItem(const Ref<ItemCardData>& itemData);
    Ref<ItemCardView> GetPresetCardForId(const Text& itemId) const;    // for the tutorial's hand; or none

private:
    const Ref<Client::Services> _services;
    Ref<ItemCardData> _itemData;
};

}    // namespace UISystem
