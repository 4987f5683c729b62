#pragma once

#include "core_loop/services.h"
#include "engine/core/text.h"
#include "ui/framework/windows/base_controller.h"
#include "ui/store/arsenal/arsenal_item_window.h"
#include "ui/store/arsenal/ball_equip_window.h"

namespace UISystem {

class ItemCardView;

/// The menu's fourth page: balls and gear.
class ArsenalMenuController : public BaseController, public IMetaCoreController {
public:
    explicit ArsenalMenuController(const Ref<Client::Services>& services);

    Event<std::uint64_t> OnNotEnoughSilverToUpgrade;    // how much is missing

    // For the tutorial. Rows are counted from 0; -1: the item is not listed.
    void SwitchToBallSection();
    void SwitchToEquipSection();
    int ScrollToBall(const Text& ballId);
    int ScrollToEquip(const Text& equipId);
    Ref<ItemCardView> GetItemCard(int cellIndex, const Text& itemId) const;
    const Ref<ArsenalItemController>& ItemWindow() const { return _itemWindow; }
    const Ref<ArsenalBallEquipController>& BallEquipWindow() const { return _ballEquipWindow; }

private:
    const Ref<Client::Services> _services;
    const Ref<ArsenalItemController> _itemWindow;
    const Ref<ArsenalBallEquipController> _ballEquipWindow;
};

}    // namespace UISystem
