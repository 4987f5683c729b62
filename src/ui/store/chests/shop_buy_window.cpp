#include "ui/store/chests/shop_buy_window.h"

#include "engine/ui/layout.h"
#include "foundation/scheduling/director.h"
#include "foundation/scheduling/game_timer.h"
#include "foundation/util/time_helper.h"
#include "foundation/util/ui_utils.h"
#include "integrations/ad_integration.h"
#include "integrations/track.h"
#include "match_rules/records/player_components.h"
#include "model/configs/find.h"
#include "model/configs/meta/chest_rewards.h"
#include "model/economy/arsenal_messages.h"
#include "model/economy/chests.h"
#include "model/entities/items.h"
#include "modules/shop_module.h"
#include "modules/tutorial_module.h"
#include "network/data/config_system.h"
#include "network/handlers/network_layer.h"
#include "player/player_data.h"
#include "ui/framework/windows/windows_pool.h"
#include "ui/meta_shell/frame/countdown.h"
#include "ui/meta_shell/frame/item_flow.h"
#include "ui/meta_shell/frame/meta_menu_object_provider.h"
#include "ui/store/chests/chest_open_window.h"
#include "ui/store/chests/shop_buy_window_view.h"
#include "ui/store/store/prices.h"
#include "ui/store/store/store_goods.h"

using namespace Shared::Messages;
using namespace Shared::Messages::RewardLine;
using Shared::Messages::Inventory::PurchaseItemRequest;
using Shared::Messages::Inventory::PurchaseItemResponse;

namespace UISystem {

ShopBuyWindowController::ShopBuyWindowController(const Ref<Client::Services>& services,
                                                 const Ref<MetaMenuObjectProvider>& objectProvider)
    : _services(services),
      _objectProvider(objectProvider),
      _itemFlow(Make<ItemFlowController>()),
      _unlockTimer(Make<GameTimer>(Director::Instance().StateScheduler())) {}
ShopBuyWindowController::~ShopBuyWindowController() = default;

ShopBuyWindowView& ShopBuyWindowController::Shown() const { return LocalView<ShopBuyWindowView>(); }
Ref<UIButton> ShopBuyWindowController::BtnStartUnlocking() const { return Shown().BtnStartUnlocking.Lock(); }
SceneObject& ShopBuyWindowController::Panel() const { return Shown().Panel(); }
void ShopBuyWindowController::Close() { WindowsPool::Instance().HideWindow(this); }

void ShopBuyWindowController::TrackChest(const char* event) const {
    Track(*_services, event, {{"chest_template_id", _winChest->RewardTemplateId}});
}

// ---- Opening and closing ----

void ShopBuyWindowController::OnWindowDidShow() {
    using Self = ShopBuyWindowController;
    ShopBuyWindowView& view = Shown();
    Listen(view.BtnBuy->Command().OnClick(), Bind<&Self::HandleBuy>(this));
    Listen(view.BtnClose->Command().OnClick(), Bind<&Self::HandleClose>(this));
    Listen(view.BtnStartUnlocking->Command().OnClick(), Bind<&Self::HandleStart>(this));
    Listen(view.BtnOpenNow->Command().OnClick(), Bind<&Self::HandleOpenNow>(this));
    Listen(view.BtnWatchAd->Command().OnClick(), Bind<&Self::HandleWatchAd>(this));
    Listen(_itemFlow->OnFlowEnded, Bind<&Self::HandleFlowEnded>(this));
    Listen(_unlockTimer->Extention.OnTick, Bind<&Self::ShowWinChest>(this));
    Listen(_unlockTimer->OnTimerEnded, Bind<&Self::HandleTimerEnded>(this));
    _unlockTimer->Reset();
    _state = PopupState::None;    // until Setup
    Listen(_services->Player->AdPlacements, Bind<&Self::HandlePlacements>(this));
    Listen(_services->Player->WinChestList, Bind<&Self::HandleWinChests>(this));
    if (_services->Ads) Listen(_services->Ads->AdForPlacementLoaded, Bind<&Self::HandleAdLoaded>(this));
    if (_services->Shop) Listen(_services->Shop->OnShopUpdated, Bind<&Self::HandleShop>(this));
}

void ShopBuyWindowController::OnAwaitingChanged() {
    for (const auto& button : {Shown().BtnBuy, Shown().BtnOpenNow, Shown().BtnStartUnlocking})
        button->SetEnable(!IsAwaiting());
}

void ShopBuyWindowController::OnWindowWillHide() {
    _unlockTimer->Stop();
    WindowsPool::Instance().HideWindow(_itemFlow);
}

void ShopBuyWindowController::Setup(const Ref<ItemCardData::BaseEntityTemplate>& itemTemplate,
                                    const Ref<ItemCardData::BuyData>& buyData, const Ref<WinChest>& winChest,
                                    std::int32_t appearanceRoomId, PopupState state) {
    _template = itemTemplate;
    _buyData = buyData;
    _winChest = winChest;
    Shown().ShowItem(*_services, itemTemplate, buyData ? buyData->Count : 1, appearanceRoomId);
    ShowTerms();
    SwitchState(state);
}

void ShopBuyWindowController::ShowTerms() {
    if (_buyData) ShowPrice(*Shown().BtnBuy, _buyData->CurrencyType, UIUtils::KiloFormatWithoutSpace(_buyData->Price));
}

/// The server may ask for more than it did, or sell it no longer.
void ShopBuyWindowController::HandleShop() {
    if (_state != PopupState::ShopChestBuy) return;
    const auto terms = TermsInStore(*_services, _template->Id);
    if (!terms) return Close();
    _buyData = terms;
    ShowTerms();
}

bool ShopBuyWindowController::IsTutorialChest() const {
    return _services->Tutorial && _services->Tutorial->IsStageActive(Tutorial::TutorialStage::Six);
}

/// Whether a waiting chest can be started now.
ShopBuyWindowController::PopupState ShopBuyWindowController::ByTheRules(PopupState state) const {
    if (!_winChest || (state != PopupState::MainMenuChestReadyToStart && state != PopupState::MainMenuChestLocked))
        return state;
    const auto whyNot =
        PlayerRules::WhyNotStartUnlock(_services->Player->WinChestList.Get(), *_winChest, TimeHelper::UnixNow());
    return whyNot == Shared::Messages::ErrorType::Ok ? PopupState::MainMenuChestReadyToStart
                                                     : PopupState::MainMenuChestLocked;
}

void ShopBuyWindowController::SwitchState(PopupState state) {
    _state = state = ByTheRules(state);
    if (state == PopupState::None) return;
    ShopBuyWindowView& view = Shown();
    const bool isReady = state == PopupState::MainMenuChestReadyToStart;
    const bool isLocked = state == PopupState::MainMenuChestLocked;
    const auto left = SecondsLeft();
    const bool canOnlyStart = isReady && IsTutorialChest();
    using enum ShopBuyWindowView::Purpose;
    view.SetPurpose(state == PopupState::ShopChestBuy ? Buy : state == PopupState::QuestChestInfo ? Look : Unlock);
    view.BtnStartUnlocking->Host().SetActive(isReady);
    view.BtnAlreadyInProgress->Host().SetActive(isLocked);
    view.BtnOpenNow->Host().SetActive(!canOnlyStart);
    view.BtnClose->Host().SetActive(!canOnlyStart);
    view.ObjClock->SetActive(!left);
    view.ObjRunning->SetActive(left.has_value());
    _unlockTimer->Reset();
    if (const auto end = isLocked ? NextStart() : left ? _winChest->OpenDate() : std::nullopt)
        _unlockTimer->StartUntil(*end);
    if (_winChest) ShowWinChest();
}

/// Another chest that is done makes way for this one.
void ShopBuyWindowController::HandleTimerEnded() {
    if (_state != PopupState::MainMenuChestLocked) return Close();
    SwitchState(_state);
}

/// By the clock. None while nothing is being unlocked.
std::optional<std::int32_t> ShopBuyWindowController::NextStart() const {
    const std::int32_t now = TimeHelper::UnixNow();
    for (const auto& chest : _services->Player->WinChestList.Get().OrEmpty())
        if (const auto end = chest->OpenDate(); end && *end > now) return end;
    return std::nullopt;
}

// ---- Buying ----

void ShopBuyWindowController::HandleBuy(UIButton&) {
    Track(*_services, "shop_buy", {{"item_id", _template->Id}});
    const CurrencyType currency = _buyData ? _buyData->CurrencyType : CurrencyType::None;
    const auto price = std::uint64_t(_buyData ? _buyData->Price : 0);
    if (currency == CurrencyType::None) return OnNotEnoughCurrency.Raise(currency, 0);
    const bool isGold = currency == CurrencyType::Gold;
    const auto missing =
        PlayerRules::Missing(PurseOf(*_services->Player), {.Gold = isGold ? price : 0, .Silver = isGold ? 0 : price});
    if (missing.Gold + missing.Silver > 0) return OnNotEnoughCurrency.Raise(currency, missing.Gold + missing.Silver);
    if (!_services->Network) return;
    const auto request = Make<PurchaseItemRequest>();
    request->ShopItemId = _template->Id;
    Ask(*_services->Network, request, Bind<&ShopBuyWindowController::HandlePurchase>(this));
}

void ShopBuyWindowController::HandlePurchase(const Ref<PurchaseItemResponse>& answer) {
    if (answer->Error || !_buyData) return;
    Track(*_services, "shop_buy_success", {{"item_id", _template->Id}, {"hard_spent", _buyData->Price}});
    OpenChest(_services, answer->Entity, "store");
    if (answer->Entity.As<Entities::SilverPackItem>()) ShowCoins(false);
    if (answer->Entity.As<Entities::GoldPackItem>()) ShowCoins(true);
}

void ShopBuyWindowController::ShowCoins(bool isGold) {
    if (!_objectProvider || !IsActive()) return;
    Shown().BtnBuy->SetEnable(false);    // until they have landed: a second tap in a hurry buys nothing
    const auto& end = isGold ? _objectProvider->GoldCoinRoot : _objectProvider->SilverCoinRoot;
    WindowsPool::Instance().ShowWindow(_itemFlow, Layer);
    _itemFlow->Play(&Shown().ImgItem->Host(), end.Get(),
                    isGold ? VisualItemFlowConfig::FlowType::Gold : VisualItemFlowConfig::FlowType::Silver);
}
void ShopBuyWindowController::HandleFlowEnded() {
    WindowsPool::Instance().HideWindow(_itemFlow);
    OnAwaitingChanged();
}

// ---- A won chest ----

void ShopBuyWindowController::ShowWinChest() {
    const std::int32_t seconds = SecondsLeft().value_or(_winChest->UnlockTimeInSeconds);
    Shown().LblUnlockTime->SetText(seconds > 0 ? ClockText(seconds) : "");
    const auto price = _winChest->GetUnlockPrice(TimeHelper::UnixNow());
    Shown().LblOpenPrice->SetText(UIUtils::KiloFormatWithoutSpace(float(price)));
    ShowAdButton();
}

/// None while it isn't being unlocked.
std::optional<std::int32_t> ShopBuyWindowController::SecondsLeft() const {
    const auto end = _state == PopupState::MainMenuChestInProgress && _winChest ? _winChest->OpenDate() : std::nullopt;
    return end ? std::optional(std::max(0, *end - TimeHelper::UnixNow())) : std::nullopt;
}

/// The last minutes of an unlocking cannot be skipped.
void ShopBuyWindowController::ShowAdButton() {
    const auto config = Client::ConfigLocator::GetTypedConfig<Configs::WinChestsConfig>();
    const auto left = SecondsLeft();
    const bool isTooLate = left && config && *left / 60 < config->UnskippableTimeInMinutes;
    Shown().BtnWatchAd->Host().SetActive(_state == PopupState::MainMenuChestInProgress && !isTooLate &&
                                         CanWatchAd(*_services, PlacementId::SkipWinChestTimer));
    Layouts::Rebuild(*Rectangle::On(*Shown().ObjUnlockPanel));
}

void ShopBuyWindowController::HandleAdLoaded(PlacementId placement) {
    if (placement == PlacementId::SkipWinChestTimer) ShowAdButton();
}

template <class Request, class Response>
void ShopBuyWindowController::AskForChest(const Callback<const Ref<Response>&>& handler) {
    if (!_services->Network) return;
    const auto request = Make<Request>();
    request->WinChestId = _winChest->Id;
    Ask(*_services->Network, request, handler);
}

void ShopBuyWindowController::HandleStart(UIButton&) {
    TrackChest("win_chest_start_unlocking");
    AskForChest<StartWinChestUnlockRequest>(Bind<&ShopBuyWindowController::HandleStarted>(this));
    OnChestWillInProgress.Raise(_winChest);
    Close();
}

void ShopBuyWindowController::HandleOpenNow(UIButton&) {
    TrackChest("win_chest_open_now");
    const std::uint64_t price = _winChest->GetUnlockPrice(TimeHelper::UnixNow());
    const auto missing = PlayerRules::Missing(PurseOf(*_services->Player), {.Gold = price});
    if (missing.Gold > 0) return OnNotEnoughCurrency.Raise(CurrencyType::Gold, missing.Gold);
    Track(*_services, "win_chest_open_now_success",
          {{"chest_template_id", _winChest->RewardTemplateId}, {"hard_spent", price}});
    AskForChest<UnlockChestWithHardRequest>(Bind<&ShopBuyWindowController::HandleOpened>(this));
    OnChestWillOpen.Raise(_winChest);
    Close();
}

void ShopBuyWindowController::HandleStarted(const Ref<StartWinChestUnlockResponse>&) { AskForChests(); }

void ShopBuyWindowController::HandleOpened(const Ref<UnlockChestWithHardResponse>& answer) {
    AskForChests();
    OpenChest(_services, answer->Reward, "win_chest");
}

/// After a refusal too the slots show again what the server knows.
void ShopBuyWindowController::AskForChests() { _services->Network->Send(Make<GetWinChestsRequest>()); }

void ShopBuyWindowController::HandleWatchAd(UIButton&) {
    _unlockTimeBeforeAd = _winChest->UnlockTimeInSeconds;
    TrackChest("win_chest_ad_skip");
    if (_services->Ads) _services->Ads->TryShowRewardedVideo(PlacementId::SkipWinChestTimer);
}

/// An advertisement may have shortened its unlocking.
void ShopBuyWindowController::HandleWinChests(const List<Ref<WinChest>>& chests) {
    const auto renewed = _winChest && _state != PopupState::None
                             ? Configs::FindRow(chests.OrEmpty(), &WinChest::Id, _winChest->Id)
                             : nullptr;
    if (!renewed) return;
    const auto config = Client::ConfigLocator::GetTypedConfig<Configs::WinChestsConfig>();
    if (config && _unlockTimeBeforeAd - renewed->UnlockTimeInSeconds >= config->SkipTimeInMinutes * 60)
        TrackChest("win_chest_ad_rewardreceived");
    _unlockTimeBeforeAd = 0;
    _winChest = renewed;
    SwitchState(_state);
}

}    // namespace UISystem
