#include "ui/store/store/store_page.h"

#include <algorithm>

#include "common/vocabulary.h"
#include "foundation/scheduling/director.h"
#include "foundation/scheduling/game_timer.h"
#include "foundation/util/time_helper.h"
#include "integrations/ad_integration.h"
#include "integrations/track.h"
#include "match_rules/records/player_components.h"
#include "model/economy/placements.h"
#include "model/entities/consumables.h"
#include "modules/shop_module.h"
#include "modules/tutorial_module.h"
#include "network/handlers/network_layer.h"
#include "player/player_data.h"
#include "protocol/messages/shop.h"
#include "ui/framework/lists/cell_pools.h"
#include "ui/framework/windows/windows_pool.h"
#include "ui/meta_shell/frame/item_flow.h"
#include "ui/meta_shell/frame/meta_menu_object_provider.h"
#include "ui/store/arsenal/arsenal_item_window.h"
#include "ui/store/chests/chest_open_window.h"
#include "ui/store/chests/shop_buy_window.h"
#include "ui/store/store/buy_gold_popup.h"
#include "ui/store/store/buy_silver_popup.h"
#include "ui/store/store/shop_ad_free_cell.h"
#include "ui/store/store/shop_special_offer_cell.h"
#include "ui/store/store/store_page_view.h"

using namespace Client;
using namespace Shared::Messages;
using Tutorial::TutorialStage;

namespace UISystem {

StoreMenuController::StoreMenuController(const Ref<Services>& services,
                                         const Ref<MetaMenuObjectProvider>& objectProvider)
    : _services(services),
      _objectProvider(objectProvider),
      _buyWindow(Make<ShopBuyWindowController>(services->Without(&Services::Tutorial), objectProvider)),
      _itemWindow(Make<ArsenalItemController>(services, ArsenalItemController::Source::Store)),
      _goldPopup(Make<BuyGoldPopupController>(services)),
      _silverPopup(Make<BuySilverPopupController>(services)),
      _itemFlow(Make<ItemFlowController>()),
      _cardTimer(Make<GameTimer>(Director::Instance().StateScheduler())) {}
StoreMenuController::~StoreMenuController() = default;

StoreMenuView& StoreMenuController::Shown() const { return LocalView<StoreMenuView>(); }
Ref<UISwipedPage> StoreMenuController::SwipedPage() const { return Shown().SwipedPage.Lock(); }

// ---- Opening and closing ----

void StoreMenuController::OnWindowDidShow() {
    ListenToGame();
    ListenToWindows();
    UIDynamicScrollView& list = *Shown().List;
    list.SetPool(&ResourceSystemScrollPool::InstanceForCurrentScene());
    _sections = SectionsToShow();
    list.Setup(this, this);
    list.ResetScroll();
    StartCardTimer();
}

void StoreMenuController::ListenToGame() {
    using Self = StoreMenuController;
    Listen(_services->Shop->OnShopUpdated, Bind<&Self::ReloadStore>(this));
    Listen(_services->Player->SpecialOffersData.OnSpecialOffersUpdated, Bind<&Self::HandleOffers>(this));
    Listen(_services->Player->PlayerInventory.OnInventoryUpdated, Bind<&Self::HandleInventory>(this));
    _services->Player->CardRecommendations.Bind(Bind<&Self::HandleCards>(this), true);
    _services->Player->AdPlacements.Bind(Bind<&Self::HandlePlacements>(this), true);
    Listen(_cardTimer->OnTimerEnded, Bind<&Self::HandleCardTimerEnded>(this));
    if (!_services->Ads) return;
    Listen(_services->Ads->AdRewardForPlacementReceived, Bind<&Self::HandleAdReward>(this));
    Listen(_services->Ads->AdForPlacementLoaded, Bind<&Self::HandleAdLoaded>(this));
}

void StoreMenuController::ListenToWindows() {
    Listen(_buyWindow->OnNotEnoughCurrency, Bind<&StoreMenuController::HandleNotEnough>(this));
    Listen(_itemWindow->OnNotEnoughGoldToPurchase, Bind<&StoreMenuController::ShowBuyGoldPopup>(this));
    Listen(_itemFlow->OnFlowEnded, Bind<&StoreMenuController::HandleFlowEnded>(this));
}

void StoreMenuController::OnWindowWillHide() {
    _services->Player->CardRecommendations.Detach(Bind<&StoreMenuController::HandleCards>(this));
    _services->Player->AdPlacements.Detach(Bind<&StoreMenuController::HandlePlacements>(this));
    _cardTimer->Stop();
    Shown().List->Clear();
}

void StoreMenuController::SetPageActive(bool isActive) {
    const bool becomesActive = isActive && !IsPageActive();
    MetaPageController::SetPageActive(isActive);
    if (!becomesActive) return;
    ReloadStore();
    const auto& tutorial = _services->Tutorial;
    Shown().ObjFirstGameLock->SetActive(
        tutorial && (tutorial->IsStageActive(TutorialStage::Third) || tutorial->IsStageActive(TutorialStage::Fifth)));
}

void StoreMenuController::OnPageFocus() {
    _isFocused = true;
    ReloadStore();
    MetaPageController::OnPageFocus();
}
void StoreMenuController::OnPageFocusLost() {
    _isFocused = false;
    ReloadStore();
}

// ---- The list ----

std::vector<StoreMenuController::SectionType> StoreMenuController::SectionsToShow() const {
    std::vector<SectionType> sections = {SectionType::Header};
    if (!_services->Shop->IsReady()) return sections;
    if (_services->Player->SpecialOffersData.HasAnyOfferToShow()) sections.push_back(SectionType::SpecialOffer);
    sections.push_back(SectionType::AdFree);
    const auto cards = _services->Player->CardRecommendations.Get();
    if (cards && !cards->CurrentRotation.IsBlank()) sections.push_back(SectionType::Cards);
    if (_services->Shop->Shop()->ChestShop) sections.push_back(SectionType::Chests);
    sections.push_back(SectionType::Silver);
    return sections;
}

void StoreMenuController::ReloadStore() {
    if (!IsActive()) return;
    const std::vector<SectionType> before = std::exchange(_sections, SectionsToShow());
    _sections == before ? Shown().List->ReloadData() : Shown().List->ResetScroll();
    StartCardTimer();
    ScrollToWanted();
}

Text StoreMenuController::GetCellTypeKeyForIndex(int index) {
    switch (_sections[std::size_t(index)]) {
        case SectionType::Header:
            return "Header";
        case SectionType::SpecialOffer:
            return "SpecialOffer";
        case SectionType::AdFree:
            return "AdFree";
        case SectionType::Cards:
            return "Cards";
        case SectionType::Chests:
            return "Chests";
        case SectionType::Silver:
            return "Currency";
        default:
            return "";
    }
}

void StoreMenuController::UpdateCellAtIndex(UIScrollViewCell& cell, int index) {
    using namespace Game::Vocabulary;
    const Services& services = *_services;
    switch (_sections[std::size_t(index)]) {
        case SectionType::SpecialOffer:
            return dynamic_cast<ShopSpecialOfferCell&>(cell).Setup(SPECIAL_OFFER_SECTION_TITLE, _services);
        case SectionType::AdFree:
            return dynamic_cast<ShopAdFreeCell&>(cell).Setup(AD_FREE_SECTION_TITLE, FreeItems(services));
        case SectionType::Cards:
            return dynamic_cast<ShopCardOfferCell&>(cell).Setup(
                CARDS_SECTION_TITLE, CardsForSale(services),
                services.Player->CardRecommendations.Get()->ExpireTimestamp);
        case SectionType::Chests:
            return dynamic_cast<ShopCell&>(cell).Setup(CHEST_SECTION_TITLE, CHEST_SECTION_SUBTITLE,
                                                       ChestsForSale(services));
        case SectionType::Silver:
            return dynamic_cast<ShopCell&>(cell).Setup(SILVER_SECTION_TITLE, "", SilverForSale(services));
        default:
            return;
    }
}

void StoreMenuController::CellWillDraw(UIScrollViewCell& cell) {
    if (auto* goods = dynamic_cast<ShopCell*>(&cell))
        goods->OnBuyBtnClicked.Attach(Bind<&StoreMenuController::HandleItem>(this));
    if (auto* cards = dynamic_cast<ShopCardOfferCell*>(&cell))
        cards->OnBuyBtnClicked.Attach(Bind<&StoreMenuController::HandleCard>(this));
    if (auto* free = dynamic_cast<ShopAdFreeCell*>(&cell)) {
        free->OnAdCardClick.Attach(Bind<&StoreMenuController::HandleAdCard>(this));
        free->OnAdCardCooldownEnded.Attach(Bind<&StoreMenuController::HandleAdCooldownEnded>(this));
    }
}

void StoreMenuController::CellWillHide(UIScrollViewCell& cell) {
    if (auto* goods = dynamic_cast<ShopCell*>(&cell))
        goods->OnBuyBtnClicked.Detach(Bind<&StoreMenuController::HandleItem>(this));
    if (auto* cards = dynamic_cast<ShopCardOfferCell*>(&cell))
        cards->OnBuyBtnClicked.Detach(Bind<&StoreMenuController::HandleCard>(this));
    if (auto* free = dynamic_cast<ShopAdFreeCell*>(&cell)) {
        free->OnAdCardClick.Detach(Bind<&StoreMenuController::HandleAdCard>(this));
        free->OnAdCardCooldownEnded.Detach(Bind<&StoreMenuController::HandleAdCooldownEnded>(this));
    }
}

void StoreMenuController::ScrollToSectionOnActive(SectionType section) {
    _wantedSection = section;
    if (IsActive()) ScrollToWanted();
}
/// The menu is still sliding here until the page has the focus: the wish stays until then.
void StoreMenuController::ScrollToWanted() {
    if (!IsPageActive() || _wantedSection == SectionType::None) return;
    const auto row = std::ranges::find(_sections, _wantedSection);
    if (row != _sections.end()) Shown().List->ScrollToIndex(int(row - _sections.begin()), false);
    if (_isFocused) _wantedSection = SectionType::None;
}

// ---- Buying ----

void StoreMenuController::TrackItem(const ItemCardData& item) const {
    AnalyticData data = _services->Player->GetAnalyticPlayerStats();
    data.Add("item_id", item.Id());
    Track(*_services, "shop_item", data);
}

void StoreMenuController::HandleItem(const Ref<ItemCardData>& item) {
    TrackItem(*item);
    WindowsPool::Instance().ShowWindow(_buyWindow, WindowLayer::Normal);
    _buyWindow->Setup(item->Template, item->ItemBuyData, nullptr, _services->Player->LastUnlockerRoomId.Get(),
                      ShopBuyWindowController::PopupState::ShopChestBuy);
}

void StoreMenuController::HandleCard(const Ref<ItemCardData>& item) {
    TrackItem(*item);
    WindowsPool::Instance().ShowWindow(_itemWindow, WindowLayer::High);
    _itemWindow->SetupItem(item, false);
}

void StoreMenuController::HandleNotEnough(CurrencyType currency, std::uint64_t missing) {
    if (currency == CurrencyType::Silver) {
        _silverPopup->Setup(missing);
        WindowsPool::Instance().ShowWindow(_silverPopup, WindowLayer::Blocker);
    }
    if (currency == CurrencyType::Gold) {
        _goldPopup->Setup(missing);
        WindowsPool::Instance().ShowWindow(_goldPopup, WindowLayer::Blocker);
    }
}

void StoreMenuController::StartCardTimer() {
    _cardTimer->Reset();
    const auto cards = _services->Player->CardRecommendations.Get();
    if (!cards || cards->CurrentRotation.IsBlank()) return;
    constexpr std::int32_t LongestWait = 5;    // a phone that has slept, or whose clock is ahead, asks again
    _cardTimer->Start(float(std::clamp(cards->ExpireTimestamp - TimeHelper::UnixNow(), 1, LongestWait)));
}
void StoreMenuController::HandleCardTimerEnded() {
    const auto cards = _services->Player->CardRecommendations.Get();
    if (cards && cards->ExpireTimestamp <= TimeHelper::UnixNow() && _services->Network)
        _services->Network->Send(Make<CheckRecommendationsRequest>());
    StartCardTimer();
}

// ---- What advertisements pay for ----

void StoreMenuController::HandleAdCard(PlacementId placement) {
    if (placement == PlacementId::ShopSoft) Track(*_services, "ad_shop_silver_tap");
    if (placement == PlacementId::ShopHard) Track(*_services, "ad_shop_gold_tap");
    if (placement == PlacementId::ShopFreeChest) Track(*_services, "ad_shop_chest_tap");
    _wonChest = nullptr;
    _hasInventoryCome = false;
    if (_services->Ads) _services->Ads->TryShowRewardedVideo(placement);
}

void StoreMenuController::HandleAdCooldownEnded(PlacementId) {
    if (_services->Network) _services->Network->Send(Make<MainMenuChests::GetActualPlacementsRequest>());
}
void StoreMenuController::HandleAdLoaded(PlacementId placement) {
    if (placement == PlacementId::ShopSoft || placement == PlacementId::ShopHard ||
        placement == PlacementId::ShopFreeChest)
        ReloadStore();
}

void StoreMenuController::HandleAdReward(PlacementId placement, const Ref<Entities::BaseEntity>& reward) {
    if (placement == PlacementId::ShopSoft) {
        Track(*_services, "ad_shop_silver_rewardreceived");
        PlayCoins(false);
    }
    if (placement == PlacementId::ShopHard) {
        Track(*_services, "ad_shop_gold_rewardreceived");
        PlayCoins(true);
    }
    if (placement != PlacementId::ShopFreeChest) return;
    Track(*_services, "ad_shop_chest_rewardreceived");
    _wonChest = reward;
    OpenWonChest();
}

void StoreMenuController::PlayCoins(bool isGold) {
    const auto& end = isGold ? _objectProvider->GoldCoinRoot : _objectProvider->SilverCoinRoot;
    WindowsPool::Instance().ShowWindow(_itemFlow, Layer);
    _itemFlow->Play(nullptr, end.Get(),
                    isGold ? VisualItemFlowConfig::FlowType::Gold : VisualItemFlowConfig::FlowType::Silver);
}
void StoreMenuController::HandleFlowEnded() {
    WindowsPool::Instance().HideWindow(_itemFlow);
    _services->Player->OneTimeOfferData.CanShowOneTimeOffer.Set(true);
    ReloadStore();
}

void StoreMenuController::HandleInventory() {
    ReloadStore();
    _hasInventoryCome = true;
    OpenWonChest();
}

/// The reward and the inventory come in either order; the cards show what the player has by then. Who has all cards
/// already wins money alone, and the inventory stays as it is.
void StoreMenuController::OpenWonChest() {
    const auto chest = _wonChest.As<Entities::ChestItem>();
    const bool hasCards = chest && !chest->Items.IsBlank();
    if (!_wonChest || (hasCards && !_hasInventoryCome)) return;
    _hasInventoryCome = false;
    OpenChest(_services, std::exchange(_wonChest, nullptr), "ad_store");
}

}    // namespace UISystem
