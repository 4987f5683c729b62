#include "ui/meta_shell/frame/navigation_menu.h"

#include <algorithm>

#include "ui/framework/windows/window_registry.h"
#include "ui/kit/movement.h"

using namespace Kit;

namespace UISystem {

namespace {

/// Hops when there is something new.
SceneObject& AddPageMark(NavigationBar& bar, int page, const Tone& tone, bool hops) {
    SceneObject& mark = bar.AddMark(page, tone);
    if (hops) mark.Add<Hops>();
    mark.SetActive(false);
    return mark;
}

}    // namespace

void NavigationMenuView::LayOut(SceneObject& root) {
    Navigation = NavigationBar::Add(AddSheet(root, Edge::Bottom), {{"Leagues/league_3", "LEAGUES"},
                                                                   {"UI/Icons/bag", "STORE"},
                                                                   {"UI/Icons/home", "HOME"},
                                                                   {"UI/Icons/ball", "INVENTORY"},
                                                                   {"UI/Icons/tower", "ACTIVITIES"}});
    ObjLeaguesBadge = &AddPageMark(*Navigation, 0, Red, true);
    ObjShopAdChestBadge = &AddPageMark(*Navigation, 1, Red, true);
    ObjInventoryBadge = &AddPageMark(*Navigation, ArsenalPage, Red, true);
    ObjUpgradeBadge = &AddPageMark(*Navigation, ArsenalPage, Green, false);
    ObjActivitiesBadge = &AddPageMark(*Navigation, 4, Red, true);
    MenuScrollSound = AddArea(root, {}, "ScrollSound").Add<SoundBehaviour>([](SoundBehaviour& sound) {
        sound.DefaultSoundType = SoundTypes::MenuSectionScroll;
    });
}

void NavigationMenuController::OnWindowDidShow() {
    for (const Handle<UIButton>& page : Shown().Navigation->BtnPages) {
        Listen(page->Command().OnClick(), Bind<&NavigationMenuController::HandleClick>(this));
        Listen(page->Command().OnSelect(), Bind<&NavigationMenuController::HandleSelect>(this));
        Listen(page->Command().OnDeselect(), Bind<&NavigationMenuController::HandleRelease>(this));
        Listen(page->OnResetState(), Bind<&NavigationMenuController::HandleRelease>(this));
    }
}

void NavigationMenuController::HandleClick(UIButton& button) {
    const auto& pages = Shown().Navigation->BtnPages;
    const auto page = std::ranges::find_if(pages, [&](const auto& known) { return known == &button; });
    if (page != pages.end()) OnGoToPage.Raise(int(page - pages.begin()), true);
}

void NavigationMenuController::OnPageMoveStarted() {
    for (const Handle<UIButton>& page : Shown().Navigation->BtnPages) page->SetEnable(false);
}

void NavigationMenuController::OnPageAnimationStarted() { Shown().MenuScrollSound->Play(); }

void NavigationMenuController::OnPageAnimationEnded(int pageIndex) {
    const auto& pages = Shown().Navigation->BtnPages;
    for (int i = 0; i < int(pages.size()); ++i) pages[i]->SetEnable(i != pageIndex);
    Shown().Navigation->Open(pageIndex);
}

void NavigationMenuController::ShowHandOnPage(int pageIndex) {
    HideHand();
    _hand = &AddHand(Shown().Navigation->BtnPages.at(pageIndex)->Host(), {108, 44}, {0, 24});
    _hand->SetLocalRotation(Quaternion::FromEuler({0, 0, 180}));    // from above: below, the screen ends
    _hand->SetLocalScale(0.55f);                                    // between the bar and the chests
}

void NavigationMenuController::HideHand() {
    if (_hand) _hand->Destroy();
    _hand = nullptr;
}

Ref<UIButton> NavigationMenuController::GetArsenalPageButton() const {
    return Shown().Navigation->BtnPages[NavigationMenuView::ArsenalPage].Lock();
}

void NavigationMenuController::SwitchInventoryNewItemBadge(bool hasAnyNew, bool hasAnyUpdate) {
    Shown().ObjInventoryBadge->SetActive(hasAnyNew);
    Shown().ObjUpgradeBadge->SetActive(hasAnyUpdate && !hasAnyNew);
}

namespace {
const RegisterWindow<NavigationMenuController, NavigationMenuView> window{Leaves::AtOnce};
}

}    // namespace UISystem
