#pragma once

#include "common/services.h"
#include "engine/scene/routine.h"
#include "model/economy/wheel_of_fortune.h"
#include "ui/framework/windows/base_controller.h"

namespace UISystem {

class FreeSpinForAdPopupController;
class UIButton;
class WheelOfFortuneView;

/// The wheel of fortune: a spin for a ticket, or for gold. The home page makes one and shows it again and again.
class WheelOfFortuneController : public BaseController {
public:
    explicit WheelOfFortuneController(const Ref<Client::Services>& services);
    ~WheelOfFortuneController() override;

    Event<std::uint64_t> OnNotEnoughGoldToSpin;    // how much is missing

    void OnWindowDidShow() override;
    void OnWindowWillHide() override;
    void OnAwaitingChanged() override;

private:
    using SpinnerType = Shared::Messages::WheelOfFortune::SpinnerType;
    using Items = Shared::Messages::WheelOfFortune::Requests::GetSpinnerItemsResponse;

    WheelOfFortuneView& Shown() const;
    void Setup();
    std::uint64_t TicketPrice() const;    // 0 with a ticket
    void ShowButtons(bool areShown);
    void Spin();

    void HandleSpin(UIButton&);
    void HandleClose(UIButton&);
    void Close();
    void HandleTickets(const Ref<Shared::Messages::WheelOfFortune::PlayerSharedWheelOfFortuneTickets>& tickets);
    void HandleItems(const Ref<Items>&);
    void HandleGold(std::uint64_t gold);
    void HandleTicket(const Ref<Shared::Messages::WheelOfFortune::Requests::BuySpinnerTicketResponse>& answer);
    void HandleReward(const Ref<Shared::Messages::WheelOfFortune::Requests::SpinSpinnerResponse>& answer);
    void HandleRollEnded();
    Routine GiveReward();
    void OpenReward();
    void HandleRewardTaken(const Ref<BaseController>&);
    void CloseAdOffer();

    const Ref<Client::Services> _services;
    SpinnerType _spinType{};
    List<Text> _shownItems;
    Ref<Shared::Messages::Entities::BaseEntity> _reward;    // of the spin in progress
    bool _canUpdateVisual = true;                           // not from the spin on until its reward is given
    RoutineHandle _giving;
    Ref<FreeSpinForAdPopupController> _adOffer;
};

}    // namespace UISystem
