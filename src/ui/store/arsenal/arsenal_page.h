/*
 * Declares the controller of the arsenal page, which owns the two providers and the windows opened
 * from it. Outside callers choose a tab, scroll to an item and then fetch its card, in that order,
 * since row indexes belong to the provider of one tab. The remaining handlers are private and run
 * from events attached when the page is shown.
 */
#pragma once

#include "common/services.h"
#include "ui/meta_shell/frame/meta_controller.h"
#include "ui/store/arsenal/arsenal_item_window.h"
#include "ui/store/arsenal/arsenal_list.h"
#include "ui/store/arsenal/ball_equip_window.h"

namespace UISystem {

class ArsenalMenuView;
class InfoPopupController;
class ItemCardView;

/// The menu's fourth page: balls and gear, a tab each.
class ArsenalMenuController : public MetaPageController {
public:
    explicit ArsenalMenuController(const Ref<Client::Services>& services);
    ~ArsenalMenuController() override;

    // Passes on the amount that the item window reports.
    Event<std::uint64_t> OnNotEnoughSilverToUpgrade;    // how much is missing

    // For the tutorial. Rows are counted from 0; -1: the item is not listed.
    void SwitchToBallSection() { SelectSection(true); }
    // Unlike a tap on the tab, this is not tracked.
    void SwitchToEquipSection() { SelectSection(false); }
    int ScrollToBall(const Text& ballId);
    int ScrollToEquip(const Text& equipId);
    // The index is the one returned by ScrollToBall or ScrollToEquip.
    Ref<ItemCardView> GetItemCard(int cellIndex, const Text& itemId) const;
    const Ref<ArsenalItemController>& ItemWindow() const { return _itemWindow; }
    const Ref<ArsenalBallEquipController>& BallEquipWindow() const { return _ballEquipWindow; }

    Ref<UISwipedPage> SwipedPage() const override;
    void OnWindowDidShow() override;
    void OnWindowWillHide() override;

private:
    // The view, to be used only while the page has one.
    ArsenalMenuView& Shown() const;
    ArsenalDataProvider& Selected() const;
    void ListenToLists();
    void SelectSection(bool isBalls);
    void UpdateBadges();

    void HandleBallTab();
    void HandleGearTab();
    void HandleRateTooltip();
    void HandleEquipRate(std::uint64_t rate);
    void HandleInventory();
    // Which item was watched does not matter: badges and the cards' new marks are read afresh from
    // the inventory.
    void HandleItemWatched(const Text&) { HandleInventory(); }
    void HandleItem(const Ref<ItemCardData>& item);
    void HandleSectionInfo(ArsenalDataProvider::ArsenalSectionType section);
    void HandleBallEquip(const Ref<ItemCardData>& ball);
    void HandleGearEquipped();
    void HandleNotEnoughSilver(std::uint64_t missing) { OnNotEnoughSilverToUpgrade.Raise(missing); }

    const Ref<Client::Services> _services;
    // Held as the base type, so that Selected can return either.
    const Ref<ArsenalDataProvider> _balls, _gear;
    const Ref<ArsenalItemController> _itemWindow;
    const Ref<ArsenalBallEquipController> _ballEquipWindow;
    const Ref<InfoPopupController> _infoPopup;
    // Written only by SelectSection; changing it elsewhere would part Selected from what the list
    // shows.
    bool _isBallSectionSelected = true;
};

}    // namespace UISystem
