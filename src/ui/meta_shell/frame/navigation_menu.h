#pragma once

#include "foundation/sound/sound_behaviour.h"
#include "ui/framework/windows/base_controller.h"
#include "ui/framework/windows/base_view.h"
#include "ui/framework/windows/fields.h"
#include "ui/kit/navigation_bar.h"

namespace UISystem {

class NavigationMenuView : public BaseView {
public:
    static constexpr int ArsenalPage = 3;

    ELEMENTS((Navigation, Kit::NavigationBar), (ObjLeaguesBadge, SceneObject), (ObjShopAdChestBadge, SceneObject),
             (ObjInventoryBadge, SceneObject), (ObjUpgradeBadge, SceneObject), (ObjActivitiesBadge, SceneObject),
             (MenuScrollSound, SoundBehaviour))
    void LayOut(SceneObject& root);
};

/// One button for each page of the menu, with marks where something waits. It decides nothing itself.
class NavigationMenuController : public BaseController, public IMetaCoreController {
public:
    Event<int, bool> OnGoToPage;    // whether the player asked for it
    Event<> OnPageSelect;           // the finger is down on a button: it swipes no page
    Event<> OnPageRelease;          // and has left it, with or without a click

    void ToPage(int pageIndex) { OnGoToPage.Raise(pageIndex, false); }
    void OnPageMoveStarted();
    void OnPageAnimationStarted();
    void OnPageAnimationEnded(int pageIndex);

    void ShowHandOnPage(int pageIndex);
    void HideHand();
    Ref<UIButton> GetArsenalPageButton() const;

    void SwitchInventoryNewItemBadge(bool hasAnyNew, bool hasAnyUpdate);
    void SwitchLeaguesUnlockBadge(bool isOpened) { Shown().ObjLeaguesBadge->SetActive(isOpened); }
    void SwitchActivitiesUnlockBadge(bool isOpened) { Shown().ObjActivitiesBadge->SetActive(isOpened); }
    void SwitchShopAdChestBadge(bool isAvailable) { Shown().ObjShopAdChestBadge->SetActive(isAvailable); }

    void OnWindowDidShow() override;
    void OnWindowWillHide() override { HideHand(); }

private:
    NavigationMenuView& Shown() const { return LocalView<NavigationMenuView>(); }
    void HandleClick(UIButton& button);
    void HandleSelect(UIButton&) { OnPageSelect.Raise(); }
    void HandleRelease(UIButton&) { OnPageRelease.Raise(); }

    Handle<SceneObject> _hand;
};

}    // namespace UISystem
