#include "ui/store/wheel/wheel_window.h"

#include <algorithm>

#include "foundation/scheduling/director.h"
#include "foundation/util/ui_utils.h"
#include "integrations/ad_integration.h"
#include "integrations/track.h"
#include "match_rules/records/player_components.h"
#include "model/entities/base_entity.h"
#include "network/data/config_system.h"
#include "network/handlers/network_layer.h"
#include "player/player_data.h"
#include "ui/framework/windows/windows_pool.h"
#include "ui/store/chests/chest_open_window.h"
#include "ui/store/store/prices.h"
#include "ui/store/wheel/free_spin_popup.h"
#include "ui/store/wheel/wheel_window_view.h"

using namespace Shared::Messages::Entities;
using namespace Shared::Messages::WheelOfFortune;
using namespace Shared::Messages::WheelOfFortune::Requests;
using Shared::Messages::Placements::Configs::PlacementId;
using Shared::Messages::WheelOfFortune::Config::WheelOfFortuneConfig;

namespace UISystem {

WheelOfFortuneController::WheelOfFortuneController(const Ref<Client::Services>& services) : _services(services) {}
WheelOfFortuneController::~WheelOfFortuneController() = default;
WheelOfFortuneView& WheelOfFortuneController::Shown() const { return LocalView<WheelOfFortuneView>(); }

// ---- Opening and closing ----

void WheelOfFortuneController::OnWindowDidShow() {
    using Self = WheelOfFortuneController;
    _canUpdateVisual = true;
    Shown().ShowPrizeLight(false);
    Listen(Shown().BtnClose->Command().OnClick(), Bind<&Self::HandleClose>(this));
    Listen(Shown().BtnSpin->Command().OnClick(), Bind<&Self::HandleSpin>(this));
    Listen(Shown().Wheel->OnRollEnd, Bind<&Self::HandleRollEnded>(this));
    Listen(_services->Player->WheelOfFortuneRewards, Bind<&Self::HandleItems>(this));
    Listen(_services->Player->WheelOfFortuneTickets, Bind<&Self::HandleTickets>(this));
    Listen(_services->Player->CurrenryGold, Bind<&Self::HandleGold>(this));
}

void WheelOfFortuneController::OnWindowWillHide() {
    _giving.Stop();
    if (_reward) OpenReward();    // it is the player's already
    CloseAdOffer();
}

void WheelOfFortuneController::HandleClose(UIButton&) {
    const bool hasOffer = _spinType == SpinnerType::Paid && CanWatchAd(*_services, PlacementId::AdFreeSpin);
    if (!hasOffer) return Close();
    Track(*_services, "ad_spin_popup_show");
    CloseAdOffer();
    _adOffer = Make<FreeSpinForAdPopupController>(_services);
    _adOffer->OnCloseClicked.Attach(Bind<&WheelOfFortuneController::Close>(this));
    _adOffer->OnAdsWatched.Attach(Bind<&WheelOfFortuneController::CloseAdOffer>(this));
    WindowsPool::Instance().ShowWindow(_adOffer, Layer);
}
void WheelOfFortuneController::Close() { WindowsPool::Instance().HideWindow(this); }
void WheelOfFortuneController::CloseAdOffer() {
    if (const auto offer = std::exchange(_adOffer, nullptr)) WindowsPool::Instance().HideWindow(offer);
}

// ---- The wheel's looks ----

std::uint64_t WheelOfFortuneController::TicketPrice() const {
    const auto tickets = _services->Player->WheelOfFortuneTickets.Get();
    const auto config = Client::ConfigLocator::GetTypedConfig<WheelOfFortuneConfig>();
    const bool hasTicket = tickets && tickets->PaidTicket && tickets->PaidTicket->Count > 0;
    return hasTicket || !config ? 0 : config->PaidSpinner->GoldPrice;
}

void WheelOfFortuneController::Setup() {
    const auto items = _services->Player->WheelOfFortuneRewards.Get();
    if (!items) return;
    _spinType = items->SpinnerType;
    _shownItems = items->Items;
    WheelOfFortuneView& view = Shown();
    if (_spinType == SpinnerType::Paid) {
        view.Wheel->ToPremium();
        view.ShowPaidButton(TicketPrice());
    } else {
        view.Wheel->ToNormal();
        view.ShowFreeButton();
    }
    view.Wheel->ResetPosition();
    view.Wheel->SetupData(*_services, _shownItems);
}

void WheelOfFortuneController::ShowButtons(bool areShown) {
    Shown().BtnSpin->Host().SetActive(areShown);
    Shown().BtnClose->Host().SetActive(areShown);
}

void WheelOfFortuneController::HandleItems(const Ref<Items>&) {
    if (_canUpdateVisual) Setup();
}

/// Another kind of ticket asks for the other wheel.
void WheelOfFortuneController::HandleTickets(const Ref<PlayerSharedWheelOfFortuneTickets>& tickets) {
    if (!_canUpdateVisual || !tickets || !_services->Network) return;
    const auto items = _services->Player->WheelOfFortuneRewards.Get();
    const bool isFree = tickets->FreeTicket && tickets->FreeTicket->Count > 0;
    if (!items || items->SpinnerType != (isFree ? SpinnerType::Free : SpinnerType::Paid))
        return _services->Network->Send(Make<GetSpinnerItemsRequest>());
    if (!isFree) Shown().ShowPaidButton(TicketPrice());
}

void WheelOfFortuneController::HandleGold(std::uint64_t gold) {
    Shown().LblGold->SetText(UIUtils::CurrencyFormat(gold));
}

// ---- A spin ----

void WheelOfFortuneController::HandleSpin(UIButton&) {
    Track(*_services, "spin_start", {{"spin_type", _spinType}});
    if (!_services->Network || _spinType == SpinnerType::None) return;
    const std::uint64_t price = _spinType == SpinnerType::Paid ? TicketPrice() : 0;
    const auto missing = PlayerRules::Missing(PurseOf(*_services->Player), {.Gold = price});
    if (missing.Gold > 0) return OnNotEnoughGoldToSpin.Raise(missing.Gold);
    if (price == 0) return Spin();
    const auto request = Make<BuySpinnerTicketRequest>();
    request->Type = SpinnerType::Paid;
    Ask(*_services->Network, request, Bind<&WheelOfFortuneController::HandleTicket>(this));
}

void WheelOfFortuneController::Spin() {
    Ask(*_services->Network, Make<SpinSpinnerRequest>(), Bind<&WheelOfFortuneController::HandleReward>(this));
}

/// A ticket for a closed wheel stays with the player.
void WheelOfFortuneController::HandleTicket(const Ref<BuySpinnerTicketResponse>& answer) {
    if (!answer->Error && IsActive()) Spin();
}

void WheelOfFortuneController::HandleReward(const Ref<SpinSpinnerResponse>& answer) {
    if (answer->Error || !answer->Reward) return;
    _reward = answer->Reward;
    if (!IsActive()) return OpenReward();
    _canUpdateVisual = false;
    ShowButtons(false);
    _services->Network->Send(Make<GetSpinnerItemsRequest>());    // for the next spin
    const std::vector<Text>& ids = _shownItems.OrEmpty();
    const auto won = std::ranges::find(ids, _reward->TemplateId);
    Shown().Wheel->ResetPosition();
    Shown().Wheel->RollToIndex(won == ids.end() ? 0 : int(won - ids.begin()));
}

void WheelOfFortuneController::OnAwaitingChanged() {
    ShowButtons(!IsAwaiting());
    _canUpdateVisual = !IsAwaiting();
    if (_canUpdateVisual) Setup();
}

void WheelOfFortuneController::HandleRollEnded() { _giving = Director::Instance().StartRoutine(GiveReward()); }

Routine WheelOfFortuneController::GiveReward() {
    constexpr float Calm = 0.4f, Joy = 0.6f;
    Track(*_services, "spin_reward", {{"spin_type", _spinType}, {"spin_reward_id", _reward->TemplateId}});
    co_await Seconds(Calm);
    Shown().ShowPrizeLight(true);
    co_await Seconds(Joy);
    OpenReward();
    Shown().ShowPrizeLight(false);
    Setup();
    _canUpdateVisual = true;
}

void WheelOfFortuneController::OpenReward() {
    const auto chest = AsChest(std::exchange(_reward, nullptr));
    const auto opening = Make<ChestOpenWindowController>(_services, chest, "spin");
    Listen(opening->OnWindowHide(), Bind<&WheelOfFortuneController::HandleRewardTaken>(this));
    WindowsPool::Instance().ShowWindow(opening, WindowLayer::High);
}

void WheelOfFortuneController::HandleRewardTaken(const Ref<BaseController>&) { ShowButtons(true); }

}    // namespace UISystem
