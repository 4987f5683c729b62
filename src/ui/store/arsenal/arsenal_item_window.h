#pragma once

#include "core_loop/services.h"
#include "ui/framework/windows/base_controller.h"
#include "ui/store/arsenal/item_card_data.h"

namespace UISystem {

class UIButton;

/// One item large, to upgrade and equip in the arsenal or to buy in the store. Show it, then call SetupItem.
class ArsenalItemController : public BaseController {
public:
    ENUM_MEMBER(Source, std::int32_t, Arsenal, Store)

    ArsenalItemController(const Ref<Client::Services>& services, Source source);

    Event<const Ref<ItemCardData>&> OnBallEquipClicked;
    Event<std::uint64_t> OnNotEnoughSilverToUpgrade, OnNotEnoughGoldToPurchase;    // how much is missing
    Event<> OnGearEquipped;

    void SetupItem(const Ref<ItemCardData>& itemData, bool showUpgradeFX);

    // For the tutorial's hand.
    Ref<UIButton> GetUpgradeButton() const;
    Ref<UIButton> GetEquipButton() const;

private:
    const Ref<Client::Services> _services;
    const Source _source;
    Ref<ItemCardData> _itemData;
};

}    // namespace UISystem
