#include "ui/store/chests/shop_buy_window.h"

#include "core_loop/player/player_data.h"
#include "foundation/scheduling/director.h"
#include "foundation/scheduling/game_timer.h"
#include "foundation/util/format.h"
#include "foundation/util/time_helper.h"
#include "foundation/util/ui_utils.h"
#include "match_flow/vocabulary.h"
#include "match_rules/records/player_components.h"
#include "model/configs/find.h"
#include "model/configs/meta/chest_rewards.h"
#include "model/economy/arsenal_messages.h"
#include "model/economy/chests.h"
#include "model/entities/items.h"
#include "network/data/config_system.h"
#include "network/handlers/network_layer.h"
#include "pve_tutorial/tutorial/tutorial_module.h"
#include "services/ad_integration.h"
#include "services/client_analytic.h"
#include "ui/framework/windows/windows_pool.h"
#include "ui/meta_shell/frame/item_flow.h"
#include "ui/meta_shell/frame/meta_menu_object_provider.h"
#include "ui/store/chests/chest_open_window.h"
#include "ui/store/chests/shop_buy_window_view.h"
#include "ui/store/store/prices.h"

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
void ShopBuyWindowController::Close() { WindowsPool::Instance().HideWindow(this); }

void ShopBuyWindowController::Track(const char* event, const char* idName, const Text& id) const {
    if (_services->Analytics) _services->Analytics->TrackEvent(event, {{idName, id}});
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
    if (_services->Network) {
        ListenWithErrors(*_services->Network, Bind<&Self::HandlePurchase>(this));
        Listen(_services->Network->OnReconnect, Bind<&Self::HandleReconnect>(this));
    }
    Listen(_itemFlow->OnFlowEnded, Bind<&Self::HandleFlowEnded>(this));
    Listen(_unlockTimer->Extention.OnTick, Bind<&Self::ShowTimeLeft>(this));
    Listen(_unlockTimer->OnTimerEnded, Bind<&Self::Close>(this));
    _unlockTimer->Reset();
    _state = PopupState::None;    // until Setup
    view.BtnBuy->SetEnable(true);
    Listen(_services->Player->AdPlacements, Bind<&Self::HandlePlacements>(this));
    Listen(_services->Player->WinChestList, Bind<&Self::HandleWinChests>(this));
    if (_services->Ads) Listen(_services->Ads->AdForPlacementLoaded, Bind<&Self::HandleAdLoaded>(this));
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
    if (buyData) ShowPrice(*Shown().BtnBuy, buyData->CurrencyType, UIUtils::KiloFormatWithoutSpace(buyData->Price));
    if (_winChest) ShowWinChest();
    SwitchState(state);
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
    const bool isUnlocking = state == PopupState::MainMenuChestInProgress;
    const auto startedUntil = isUnlocking && _winChest ? _winChest->OpenDate() : std::nullopt;
    const bool canOnlyStart = isReady && IsTutorialChest();
    view.ObjUnlockPanel->SetActive(isReady || isLocked || isUnlocking);
    view.BtnBuy->Host().SetActive(state == PopupState::ShopChestBuy);
    view.BtnStartUnlocking->Host().SetActive(isReady);
    view.BtnAlreadyInProgress->Host().SetActive(isLocked);
    view.BtnOpenNow->Host().SetActive(!canOnlyStart);
    view.BtnClose->Host().SetActive(!canOnlyStart);
    view.ObjClock->SetActive(!startedUntil);
    view.ObjRunning->SetActive(startedUntil.has_value());
    _unlockTimer->Reset();
    ShowAdButton();
    if (!startedUntil) return;
    _unlockTimer->Start(float(std::max(1, *startedUntil - TimeHelper::UnixNow())));
    ShowTimeLeft();
}

// ---- Buying ----

void ShopBuyWindowController::HandleBuy(UIButton&) {
    Track("shop_buy", "item_id", _template->Id);
    const CurrencyType currency = _buyData ? _buyData->CurrencyType : CurrencyType::None;
    const auto price = std::uint64_t(_buyData ? _buyData->Price : 0);
    if (currency == CurrencyType::None) return OnNotEnoughCurrency.Raise(currency, 0);
    const bool isGold = currency == CurrencyType::Gold;
    const auto missing =
        PlayerRules::Missing(PurseOf(*_services->Player), {.Gold = isGold ? price : 0, .Silver = isGold ? 0 : price});
    if (missing.Gold + missing.Silver > 0) return OnNotEnoughCurrency.Raise(currency, missing.Gold + missing.Silver);
    if (!_services->Network) return;
    Shown().BtnBuy->SetEnable(false);    // until the answer
    const auto request = Make<PurchaseItemRequest>();
    request->ShopItemId = _template->Id;
    _services->Network->Send(request);
}

void ShopBuyWindowController::HandleReconnect() { Shown().BtnBuy->SetEnable(true); }    // the answer may be lost

void ShopBuyWindowController::HandlePurchase(const Ref<PurchaseItemResponse>& answer) {
    Shown().BtnBuy->SetEnable(true);
    if (answer->Error) return;
    if (_services->Analytics && _buyData)
        _services->Analytics->TrackEvent("shop_buy_success",
                                         {{"item_id", _template->Id}, {"hard_spent", _buyData->Price}});
    if (const auto chest = answer->Entity.As<Entities::ChestItem>()) {
        const auto stats = _services->Player->Stats.Get();
        const auto opening = Make<ChestOpenWindowController>(_services, chest);
        opening->AnalyticData = {{"chest_order", stats ? stats->ChestOrder : 0},
                                 {"chest_source", "store"},
                                 {"chest_template_id", chest->TemplateId}};
        WindowsPool::Instance().ShowWindow(opening, WindowLayer::Blocker);
    }
    if (answer->Entity.As<Entities::SilverPackItem>()) ShowCoins(false);
    if (answer->Entity.As<Entities::GoldPackItem>()) ShowCoins(true);
}

void ShopBuyWindowController::ShowCoins(bool isGold) {
    if (!_objectProvider) return;
    const auto& end = isGold ? _objectProvider->GoldCoinRoot : _objectProvider->SilverCoinRoot;
    WindowsPool::Instance().ShowWindow(_itemFlow, Layer);
    _itemFlow->Play(&Shown().ImgItem->Host(), end.Get(),
                    isGold ? VisualItemFlowConfig::FlowType::Gold : VisualItemFlowConfig::FlowType::Silver);
}
void ShopBuyWindowController::HandleFlowEnded() { WindowsPool::Instance().HideWindow(_itemFlow); }

// ---- A won chest ----

void ShopBuyWindowController::ShowWinChest() {
    const auto price = _winChest->GetUnlockPrice(TimeHelper::UnixNow());
    ShowPrice(*Shown().BtnOpenNow, CurrencyType::Gold, UIUtils::KiloFormatWithoutSpace(float(price)));
    const std::int32_t seconds = _winChest->UnlockTimeInSeconds, minutes = seconds / 60;
    Shown().LblUnlockTime->SetText(
        minutes / 60 % 24 >= 1 ? Format(Game::Vocabulary::TIMER_HOURS_MINUTES_FORMAT, minutes / 60 % 24, minutes % 60)
        : seconds > 0          ? Format(Game::Vocabulary::TIMER_MINUTES_SECONDS_FORMAT, minutes % 60, seconds % 60)
                               : "");
}

void ShopBuyWindowController::ShowTimeLeft() {
    const GameTimerExtention& time = _unlockTimer->Extention;
    Shown().LblUnlockTime->SetText(
        time.HoursLeft >= 1
            ? Format(Game::Vocabulary::TIMER_HOURS_MINUTES_FORMAT, time.HoursLeft, time.MinutesLeft)
            : Format(Game::Vocabulary::TIMER_MINUTES_SECONDS_FORMAT, time.MinutesLeft, time.SecondsLeft));
    ShowAdButton();
}

/// The last minutes of an unlocking cannot be skipped.
void ShopBuyWindowController::ShowAdButton() {
    const auto config = Client::ConfigLocator::GetTypedConfig<Configs::WinChestsConfig>();
    const GameTimerExtention& time = _unlockTimer->Extention;
    const bool isTooLate = _unlockTimer->IsRunning() && time.HoursLeft < 1 && config &&
                           time.MinutesLeft < config->UnskippableTimeInMinutes;
    Shown().BtnWatchAd->Host().SetActive(
        _state == PopupState::MainMenuChestInProgress && !isTooLate &&
        CanWatchAd(_services->Ads.Get(), *_services->Player, PlacementId::SkipWinChestTimer));
}

void ShopBuyWindowController::HandleAdLoaded(PlacementId placement) {
    if (placement == PlacementId::SkipWinChestTimer) ShowAdButton();
}

template <class Request>
void ShopBuyWindowController::SendForChest() {
    if (!_services->Network) return;
    const auto request = Make<Request>();
    request->WinChestId = _winChest->Id;
    _services->Network->Send(request);
}

void ShopBuyWindowController::HandleStart(UIButton&) {
    Track("win_chest_start_unlocking", "chest_template_id", _winChest->RewardTemplateId);
    SendForChest<StartWinChestUnlockRequest>();
    if (_services->Network) _services->Network->Send(Make<GetWinChestsRequest>());
    OnChestWillInProgress.Raise(_winChest);
    Close();
}

void ShopBuyWindowController::HandleOpenNow(UIButton&) {
    Track("win_chest_open_now", "chest_template_id", _winChest->RewardTemplateId);
    const std::uint64_t price = _winChest->GetUnlockPrice(TimeHelper::UnixNow());
    const auto missing = PlayerRules::Missing(PurseOf(*_services->Player), {.Gold = price});
    if (missing.Gold > 0) return OnNotEnoughCurrency.Raise(CurrencyType::Gold, missing.Gold);
    if (_services->Analytics)
        _services->Analytics->TrackEvent("win_chest_open_now_success",
                                         {{"chest_template_id", _winChest->RewardTemplateId}, {"hard_spent", price}});
    SendForChest<UnlockChestWithHardRequest>();
    OnChestWillOpen.Raise(_winChest);
    Close();
}

void ShopBuyWindowController::HandleWatchAd(UIButton&) {
    _unlockTimeBeforeAd = _winChest->UnlockTimeInSeconds;
    Track("win_chest_ad_skip", "chest_template_id", _winChest->RewardTemplateId);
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
        Track("win_chest_ad_rewardreceived", "chest_template_id", renewed->RewardTemplateId);
    _unlockTimeBeforeAd = 0;
    _winChest = renewed;
    ShowWinChest();
    SwitchState(_state);
}

}    // namespace UISystem
