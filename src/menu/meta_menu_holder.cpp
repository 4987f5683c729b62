#include "menu/meta_menu_holder.h"

#include <algorithm>
#include <cmath>

#include "foundation/util/time_helper.h"
#include "integrations/ad_integration.h"
#include "integrations/track.h"
#include "match_flow/windows/room_menu.h"
#include "match_rules/records/player_shared_fame_info.h"
#include "menu/home/main_menu_page.h"
#include "menu/top_menu.h"
#include "model/configs/find.h"
#include "model/economy/placements.h"
#include "model/progression/fame.h"
#include "modules/tutorial_module.h"
#include "player/player_data.h"
#include "progression/leagues/league_module.h"
#include "progression/leagues/league_page.h"
#include "pve_tutorial/activities/activities_page.h"
#include "ui/framework/windows/windows_pool.h"
#include "ui/meta_shell/frame/navigation_menu.h"
#include "ui/store/arsenal/arsenal_page.h"
#include "ui/store/store/buy_gold_popup.h"
#include "ui/store/store/buy_silver_popup.h"
#include "ui/store/store/store_page.h"

using Shared::Messages::Placements::Placement;
using Shared::Messages::Placements::Configs::PlacementId;

namespace UISystem {

namespace {

constexpr int StorePage = 1, ActivitiesPage = 4;
constexpr const char* PageEvents[] = {"mm_leagues", "mm_shop", "mm_home", "mm_inventory", "mm_activities"};

}    // namespace

MetaMenuHolder::MetaMenuHolder(const Ref<Client::Services>& services)
    : _services(services),
      _objectProvider(Make<MetaMenuObjectProvider>()),
      _pageControl(Make<UISwipedPageControl>()),
      _topMenu(Make<TopMenuController>(services, _objectProvider)),
      _navigationMenu(Make<NavigationMenuController>()),
      _buyGoldPopup(Make<BuyGoldPopupController>(services)),
      _buySilverPopup(Make<BuySilverPopupController>(services)),
      _home(Make<MainMenuController>(services, _objectProvider)),
      _arsenal(Make<ArsenalMenuController>(services)),
      _store(Make<StoreMenuController>(services, _objectProvider)) {
    const auto activities = Make<SponsorActivitiesMenuController>(services, _objectProvider);
    _pages = {Make<LeagueMenuController>(services), _store, _home, _arsenal, activities};
    ListenToHome();
    _arsenal->OnNotEnoughSilverToUpgrade.Attach(Bind<&MetaMenuHolder::ShowBuySilverPopup>(this));
    activities->OnPVELevelStart.Attach(Bind<&MetaMenuHolder::HandlePVELevelStart>(this));
}
MetaMenuHolder::~MetaMenuHolder() = default;

void MetaMenuHolder::ListenToHome() {
    _home->OnMatchStart.Attach(Bind<&MetaMenuHolder::HandleMatchStart>(this));
    _home->OnPracticeStart.Attach(Bind<&MetaMenuHolder::HandlePracticeStart>(this));
    _home->OnNotEnoughSilverToPlayRoom.Attach(Bind<&MetaMenuHolder::ShowBuySilverPopup>(this));
    _home->OnNotEnoughGoldToSpin.Attach(Bind<&MetaMenuHolder::ShowBuyGoldPopup>(this));
    _home->OnNotEnoughCurrency.Attach(Bind<&MetaMenuHolder::HandleNotEnoughMoney>(this));
    _home->OnFameBarClicked.Attach(Bind<&MetaMenuHolder::HandleFameRoadmapClicked>(this));
}

// ---- Coming and going ----

void MetaMenuHolder::Show() {
    std::vector<Ref<UISwipedPage>> swipedPages;
    for (int i = 0; i < int(_pages.size()); ++i) {
        WindowsPool::Instance().ShowWindow(_pages[i], WindowLayer::Default);
        _pages[i]->SetPageActive(std::abs(i - _currentPageIndex) <= 1);
        if (i == _currentPageIndex) _pages[i]->OnPageFocus();
        swipedPages.push_back(_pages[i]->SwipedPage());
    }
    ListenToBars();
    WindowsPool::Instance().ShowWindow(_topMenu, WindowLayer::High);
    WindowsPool::Instance().ShowWindow(_navigationMenu, WindowLayer::Normal);
    _subscriptions.Listen(_pageControl->OnPageMoveStarted, Bind<&MetaMenuHolder::HandlePageMoveStarted>(this));
    _subscriptions.Listen(_pageControl->OnPageMoved, Bind<&MetaMenuHolder::HandlePageMoved>(this));
    _subscriptions.Listen(_pageControl->OnPageAnimationStarted,
                          Bind<&MetaMenuHolder::HandlePageAnimationStarted>(this));
    _subscriptions.Listen(_pageControl->OnPageAnimationEnded, Bind<&MetaMenuHolder::HandlePageAnimationEnded>(this));
    ListenToPlayer();
    _pageControl->Setup(swipedPages, _currentPageIndex);
    UpdateInventoryNewItemBadge();
    UpdateLeaguesUnlockBadge();
    UpdateActivitiesBadge();
    UpdateShopAdChestBadge();
}

void MetaMenuHolder::ListenToBars() {
    _subscriptions.Listen(_topMenu->OnSilverButtonClicked, Bind<&MetaMenuHolder::HandleSilverButtonClicked>(this));
    _subscriptions.Listen(_topMenu->OnGoldButtonClicked, Bind<&MetaMenuHolder::HandleGoldButtonClicked>(this));
    _subscriptions.Listen(_topMenu->OnSettingsButtonClicked, Bind<&MetaMenuHolder::HandleSettingsButtonClicked>(this));
    _subscriptions.Listen(_topMenu->OnRatingTooltipClicked, Bind<&MetaMenuHolder::HandleRatingTooltipClicked>(this));
    _subscriptions.Listen(_navigationMenu->OnGoToPage, Bind<&MetaMenuHolder::HandleGoToPage>(this));
    _subscriptions.Listen(_navigationMenu->OnPageSelect, Bind<&MetaMenuHolder::HandlePageSelect>(this));
    _subscriptions.Listen(_navigationMenu->OnPageRelease, Bind<&MetaMenuHolder::HandlePageRelease>(this));
}

void MetaMenuHolder::ListenToPlayer() {
    Client::PlayerData& player = *_services->Player;
    _subscriptions.Listen(player.PlayerInventory.OnInventoryUpdated,
                          Bind<&MetaMenuHolder::UpdateInventoryNewItemBadge>(this));
    _subscriptions.Listen(player.PlayerInventory.OnItemWatched, Bind<&MetaMenuHolder::HandleItemWatched>(this));
    _subscriptions.Listen(player.FameInfo, Bind<&MetaMenuHolder::HandleFameInfo>(this));
    _subscriptions.Listen(player.AdPlacements, Bind<&MetaMenuHolder::HandleAdPlacements>(this));
    if (_services->Leagues)
        _subscriptions.Listen(
            _services->Leagues->OnLeagueAppearanceChanged,
            Bind(this, [this](Client::LeagueModule::LeagueAppearanceState) { UpdateLeaguesUnlockBadge(); }));
    if (_services->Ads)
        _subscriptions.Listen(_services->Ads->AdForPlacementLoaded, Bind<&MetaMenuHolder::HandleAdLoaded>(this));
}

void MetaMenuHolder::Hide() {
    for (const auto& page : _pages) WindowsPool::Instance().HideWindow(page);
    _subscriptions.End();
    _pageControl->Clear();
    WindowsPool::Instance().HideWindow(_topMenu);
    WindowsPool::Instance().HideWindow(_navigationMenu);
}

void MetaMenuHolder::Update(float deltaTime) { _pageControl->Update(deltaTime); }

// ---- Pages ----

void MetaMenuHolder::HandlePageMoveStarted() { _navigationMenu->OnPageMoveStarted(); }
void MetaMenuHolder::HandlePageAnimationStarted() { _navigationMenu->OnPageAnimationStarted(); }

void MetaMenuHolder::HandlePageMoved(float pageProgress) {
    if (CameraControl) CameraControl->ToProgress(pageProgress / float(_pages.size() - 1));
    MakeCurrent(std::clamp(int(std::nearbyint(pageProgress)), 0, int(_pages.size()) - 1));
}

void MetaMenuHolder::HandlePageAnimationEnded(int pageIndex) {
    _navigationMenu->OnPageAnimationEnded(pageIndex);
    if (CameraControl) CameraControl->ToProgress(float(pageIndex) / float(_pages.size() - 1));
    MakeCurrent(pageIndex);
    _pages[pageIndex]->OnPageFocus();
    OnPageAnimationEnded.Raise(pageIndex);
}

void MetaMenuHolder::MakeCurrent(int pageIndex) {
    if (pageIndex == _currentPageIndex) return;
    _pages[_currentPageIndex]->OnPageFocusLost();
    for (int i = 0; i < int(_pages.size()); ++i) {
        const bool isActive = std::abs(i - pageIndex) <= 1;
        if (_pages[i]->IsPageActive() != isActive) _pages[i]->SetPageActive(isActive);
    }
    _currentPageIndex = pageIndex;
}

void MetaMenuHolder::HandleGoToPage(int pageIndex, bool isClicked) {
    if (isClicked) Track(*_services, PageEvents[pageIndex]);
    if (pageIndex == _trackedPageIndexForHand) {
        _navigationMenu->HideHand();
        _trackedPageIndexForHand = -1;
    }
    _pageControl->ScrollToPageIndex(pageIndex);
}

void MetaMenuHolder::PointHandAt(int pageIndex) {
    _trackedPageIndexForHand = pageIndex;
    _navigationMenu->ShowHandOnPage(pageIndex);
}
void MetaMenuHolder::ShowSponsorActivitiesHand() { PointHandAt(ActivitiesPage); }
void MetaMenuHolder::ShowMainMenuHand() { PointHandAt(DEFAULT_MENU_PAGE_INDEX); }
void MetaMenuHolder::ToMainMenu() { _navigationMenu->ToPage(DEFAULT_MENU_PAGE_INDEX); }

void MetaMenuHolder::SwitchToActivities(bool hideOtherWindows) {
    if (hideOtherWindows) WindowsPool::Instance().CloseAllWindowsExceptMetaCore();
    _navigationMenu->ToPage(ActivitiesPage);
}

void MetaMenuHolder::ShowRoomMenu() { _home->ShowRoomMenu(); }
void MetaMenuHolder::ShowLastMatchReward(const Callback<>& callback) { _home->ShowLastMatchReward(callback); }
void MetaMenuHolder::ShowSpecialOffer(const Callback<>& onClose) { _home->ShowOfferWindow(onClose); }
Ref<BaseController> MetaMenuHolder::ShowWheelOfFortune() { return _home->ShowWheelOfFortuneWindow(); }
Ref<UIButton> MetaMenuHolder::GetPlayButton() const { return _home->GetPlayButton(); }
Ref<ChestMMCell> MetaMenuHolder::GetChestMMCell(int index) const { return _home->GetChestMMCell(index); }
Ref<UIButton> MetaMenuHolder::GetArsenalPageButton() const { return _navigationMenu->GetArsenalPageButton(); }

// ---- Marks on the navigation bar ----

void MetaMenuHolder::UpdateInventoryNewItemBadge() {
    const Client::PlayerInventory& inventory = _services->Player->PlayerInventory;
    _navigationMenu->SwitchInventoryNewItemBadge(
        inventory.IsAnyBallNew() || inventory.IsAnyGearNew(),
        inventory.IsAnyBallReadyForUpgrade() || inventory.IsAnyGearReadyForUpgrade());
}

void MetaMenuHolder::UpdateLeaguesUnlockBadge() {
    using State = Client::LeagueModule::LeagueAppearanceState;
    _navigationMenu->SwitchLeaguesUnlockBadge(_services->Leagues &&
                                              _services->Leagues->LeagueAppearance() == State::Unlocked);
}

void MetaMenuHolder::UpdateActivitiesBadge() {
    using enum Tutorial::TutorialStage;
    const auto tutorial = _services->Tutorial;
    const bool isGuided =
        tutorial && (tutorial->IsStageActive(Third) || tutorial->IsStageActive(Fifth) || tutorial->IsStageActive(Six));
    const auto fame = _services->Player->FameInfo.Get();
    const bool hasGold = fame && fame->GoldInfo && !fame->GoldInfo->IsGaned(TimeHelper::UnixNow());
    _navigationMenu->SwitchActivitiesUnlockBadge(!isGuided &&
                                                 (hasGold || !_services->Player->GetUnviewedActivities().empty()));
}

void MetaMenuHolder::UpdateShopAdChestBadge() {
    const auto placements = _services->Player->AdPlacements.Get();
    const auto chest = placements ? Shared::Messages::Configs::FindRow(placements->Placements.OrEmpty(), &Placement::Id,
                                                                       PlacementId::ShopFreeChest)
                                  : nullptr;
    const bool isUsedUp = chest && !chest->HasShowsLeft();
    _navigationMenu->SwitchShopAdChestBadge(!isUsedUp && _services->Ads &&
                                            _services->Ads->IsRewardAvalible(PlacementId::ShopFreeChest));
}

void MetaMenuHolder::HandleAdLoaded(PlacementId placement) {
    if (placement == PlacementId::ShopFreeChest) UpdateShopAdChestBadge();
}

// ---- The top bar ----

void MetaMenuHolder::TrackTopBar(const char* event) const {
    Client::AnalyticData data;
    if (WindowsPool::Instance().FocusedWindow().Get().As<RoomMenuController>())
        data.Add("from_window", "roommenu");
    else if (const char* pages[] = {nullptr, "shop", "home", "inventory", nullptr}; pages[_currentPageIndex])
        data.Add("from_window", pages[_currentPageIndex]);
    Track(*_services, event, std::move(data));
}

void MetaMenuHolder::HandleSilverButtonClicked() {
    TrackTopBar("upperm_soft");
    ShowStore(StoreMenuController::SectionType::Silver);
}
void MetaMenuHolder::HandleGoldButtonClicked() {
    TrackTopBar("upperm_hard");
    ShowStore(StoreMenuController::SectionType::AdFree);    // gold is not sold, but there it is free
}
void MetaMenuHolder::HandleSettingsButtonClicked() { TrackTopBar("upperm_settings"); }
void MetaMenuHolder::HandleRatingTooltipClicked() { TrackTopBar("upperm_rating"); }

void MetaMenuHolder::ShowStore(StoreMenuController::SectionType section) {
    WindowsPool::Instance().CloseAllWindowsExceptMetaCore();
    _navigationMenu->ToPage(StorePage);
    _store->ScrollToSectionOnActive(section);
}

void MetaMenuHolder::ShowBuySilverPopup(std::uint64_t neededSilver) {
    _buySilverPopup->Setup(neededSilver);
    WindowsPool::Instance().ShowWindow(_buySilverPopup, WindowLayer::Blocker);
}
void MetaMenuHolder::ShowBuyGoldPopup(std::uint64_t neededGold) {
    _buyGoldPopup->Setup(neededGold);
    WindowsPool::Instance().ShowWindow(_buyGoldPopup, WindowLayer::Blocker);
}

void MetaMenuHolder::HandleNotEnoughMoney(CurrencyType currency, std::uint64_t needed) {
    if (currency == CurrencyType::Silver) ShowBuySilverPopup(needed);
    if (currency == CurrencyType::Gold) ShowBuyGoldPopup(needed);
}

}    // namespace UISystem
