#pragma once

#include <vector>

#include "common/services.h"
#include "engine/core/event.h"
#include "engine/core/text.h"
#include "menu/main_menu_camera.h"
#include "model/economy/placement_templates.h"
#include "ui/framework/controls/button.h"
#include "ui/meta_shell/frame/meta_controller.h"
#include "ui/meta_shell/frame/meta_menu_object_provider.h"
#include "ui/store/arsenal/item_card_data.h"
#include "ui/store/store/store_page.h"

namespace Shared::Messages::Models {
struct PlayerSharedFameInfo;
struct PlayerSharedPlacements;
}    // namespace Shared::Messages::Models

namespace UISystem {

class ArsenalMenuController;
class BuyGoldPopupController;
class BuySilverPopupController;
class ChestMMCell;
class MainMenuController;
class NavigationMenuController;
class TopMenuController;

/// The menu between the matches: five pages that slide under the finger between a bar above and a bar below. One for
/// each visit.
class MetaMenuHolder : public Object {
public:
    static constexpr int DEFAULT_MENU_PAGE_INDEX = 2;

    explicit MetaMenuHolder(const Ref<Client::Services>& services);
    ~MetaMenuHolder() override;

    Event<> OnMatchStart;
    Event<std::int32_t, const Text&> OnPracticeStart;                 // room, pin layout
    Event<std::int32_t, const Text&, const Text&> OnPVELevelStart;    // level of fame, its step, tower
    Event<int> OnPageAnimationEnded;                                  // the page that has come to rest

    Handle<MainMenuCameraControl> CameraControl;    // or none

    void Show();
    void Hide();
    void Update(float deltaTime);    // once a frame

    void ShowRoomMenu();
    void ShowLastMatchReward(const Callback<>& callback);
    void SwitchToActivities(bool hideOtherWindows);
    void ShowSpecialOffer(const Callback<>& onClose);
    Ref<BaseController> ShowWheelOfFortune();
    void ShowSponsorActivitiesHand();
    void ShowMainMenuHand();
    void ToMainMenu();

    int CurrentPageIndex() const { return _currentPageIndex; }

    // For the tutorial.
    Ref<UIButton> GetPlayButton() const;
    Ref<ChestMMCell> GetChestMMCell(int index) const;    // or none
    Ref<UIButton> GetArsenalPageButton() const;
    const MetaMenuObjectProvider& Counters() const { return *_objectProvider; }
    const Ref<ArsenalMenuController>& GetArsenalController() const { return _arsenal; }

private:
    void ListenToHome();
    void ListenToBars();
    void ListenToPlayer();

    // Pages.
    void HandlePageMoveStarted();
    void HandlePageMoved(float pageProgress);
    void HandlePageAnimationStarted();
    void HandlePageAnimationEnded(int pageIndex);
    void HandlePageSelect() { _pageControl->LockPageControl(); }
    void HandlePageRelease() { _pageControl->UnlockPageControl(); }
    void HandleGoToPage(int pageIndex, bool isClicked);
    void MakeCurrent(int pageIndex);
    void PointHandAt(int pageIndex);

    // Marks on the navigation bar.
    void UpdateInventoryNewItemBadge();
    void UpdateLeaguesUnlockBadge();
    void UpdateActivitiesBadge();
    void UpdateShopAdChestBadge();
    void HandleItemWatched(const Text&) { UpdateInventoryNewItemBadge(); }
    void HandleFameInfo(const Ref<Shared::Messages::Models::PlayerSharedFameInfo>&) { UpdateActivitiesBadge(); }
    void HandleAdPlacements(const Ref<Shared::Messages::Models::PlayerSharedPlacements>&) { UpdateShopAdChestBadge(); }
    void HandleAdLoaded(Shared::Messages::Placements::Configs::PlacementId placement);

    // The top bar, and what the player cannot pay.
    void HandleSilverButtonClicked();
    void HandleGoldButtonClicked();
    void HandleSettingsButtonClicked();
    void HandleRatingTooltipClicked();
    void TrackTopBar(const char* event) const;
    void ShowStore(StoreMenuController::SectionType section);
    void ShowBuySilverPopup(std::uint64_t neededSilver);
    void ShowBuyGoldPopup(std::uint64_t neededGold);
    void HandleNotEnoughMoney(CurrencyType currency, std::uint64_t needed);
    void HandleFameRoadmapClicked() { SwitchToActivities(true); }

    void HandleMatchStart() { OnMatchStart.Raise(); }
    void HandlePracticeStart(std::int32_t roomId, const Text& pinLayoutId) {
        OnPracticeStart.Raise(roomId, pinLayoutId);
    }
    void HandlePVELevelStart(std::int32_t fameLevel, const Text& fameStep, const Text& pveLevel) {
        OnPVELevelStart.Raise(fameLevel, fameStep, pveLevel);
    }

    const Ref<Client::Services> _services;
    const Ref<MetaMenuObjectProvider> _objectProvider;
    const Ref<UISwipedPageControl> _pageControl;
    const Ref<TopMenuController> _topMenu;
    const Ref<NavigationMenuController> _navigationMenu;
    const Ref<BuyGoldPopupController> _buyGoldPopup;
    const Ref<BuySilverPopupController> _buySilverPopup;
    const Ref<MainMenuController> _home;
    const Ref<ArsenalMenuController> _arsenal;
    const Ref<StoreMenuController> _store;
    std::vector<Ref<MetaPageController>> _pages;
    Subscriptions _subscriptions;    // from Show to Hide
    int _currentPageIndex = DEFAULT_MENU_PAGE_INDEX;
    int _trackedPageIndexForHand = -1;    // where the tutorial's hand points, or none
};

}    // namespace UISystem
