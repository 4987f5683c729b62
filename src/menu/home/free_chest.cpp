/*
 * Runs the button of the free chest, which opens the chest, counts down to it or offers an
 * advertisement for it. The player's data and the advertisement events lead to Refresh, which
 * reads the chest anew and passes a state to SwitchState; Update counts down and calls Refresh
 * when the time is over. A tap claims the chest over the network or starts the video. Show has to
 * come first, as it sets the services that the handlers use.
 */
#include "menu/home/free_chest.h"

#include "foundation/util/time_helper.h"
#include "integrations/ad_integration.h"
#include "integrations/track.h"
#include "model/economy/chests.h"
#include "network/data/entity_templates_holder.h"
#include "network/handlers/network_layer.h"
#include "player/player_data.h"
#include "ui/kit/movement.h"
#include "ui/meta_shell/frame/countdown.h"
#include "ui/store/chests/chest_open_window.h"

using namespace Kit;
using namespace Shared::Messages::MainMenuChests;

namespace UISystem {

// The component sits on the object of the button, while the picture, the tag and the timer hang on
// its face.
Ref<ChestFreeMMCell> ChestFreeMMCell::Add(SceneObject& parent, Box box) {
    const Ref<FaceButton> button = AddShortcut(parent, box, Blue);
    const Ref<ChestFreeMMCell> cell = button->Host().Add<ChestFreeMMCell>();
    SceneObject& face = button->Face->Host();
    cell->_button = button;
    cell->_picture = AddPicture(face, {6, -8, 156, 156}, "Items/Chests/ItmIcons/shop_small_chest");
    cell->_tag = AddTag(face, {24, 140, 120, 48}, Green, "FREE");
    cell->_timer = AddTimer(face, {84, 164}, false);
    return cell;
}

void ChestFreeMMCell::Show(const Ref<Client::Services>& services) {
    _services = services;
    _subscriptions.Listen(_button->Command().OnClick(), Bind<&ChestFreeMMCell::HandleClick>(this));
    if (services->Ads) {
        _subscriptions.Listen(services->Ads->AdForPlacementLoaded, Bind<&ChestFreeMMCell::HandleAdChange>(this));
        _subscriptions.Listen(services->Ads->AdRewardForPlacementHidden, Bind<&ChestFreeMMCell::HandleAdChange>(this));
        _subscriptions.Listen(services->Ads->AdRewardForPlacementFailed, Bind<&ChestFreeMMCell::HandleAdChange>(this));
        _subscriptions.Listen(services->Ads->AdRewardForPlacementReceived,
                              Bind<&ChestFreeMMCell::HandleAdReward>(this));
    }
    // Nothing has been read of the chest yet, so the button starts disabled. Refresh leaves it so
    // as long as there is no chest.
    SwitchState(FreeChestStatesMM::InProgress);
    _subscriptions.Listen(services->Player->MainMenuChest, Bind<&ChestFreeMMCell::HandleChest>(this));
}

void ChestFreeMMCell::Hide() {
    // Ended before the services go, because the handlers use them without a check.
    _subscriptions.End();
    _services = nullptr;
}

void ChestFreeMMCell::Refresh() {
    const Ref<MainMenuChest> chest = _services->Player->MainMenuChest.Get();
    if (!chest) return;
    const auto looks =
        _services->Templates ? _services->Templates->GetVisualChestData(chest->RewardTemplateId) : nullptr;
    if (looks) _picture->SetSource(PictureAt("Items/Chests/ItmIcons/" + looks->Icon.OrEmpty()));
    // An open chest goes before an advertisement, so no video is offered for what is free already.
    const bool isOpen = TimeHelper::ToUnixTimestamp(chest->OpenDate()) <= TimeHelper::UnixNow();
    SwitchState(isOpen                                           ? FreeChestStatesMM::ReadyToOpen
                : CanWatchAd(*_services, PlacementId::AdMMChest) ? FreeChestStatesMM::Ad
                                                                 : FreeChestStatesMM::InProgress);
}

void ChestFreeMMCell::SwitchState(FreeChestStatesMM state) {
    _state = state;
    _shownSeconds = -1;
    const bool isWaiting = state == FreeChestStatesMM::InProgress;
    _button->SetEnable(!isWaiting);
    _picture->SetGrey(isWaiting ? 0.78f : 0);
    _tag->SetText(state == FreeChestStatesMM::Ad ? "WATCH" : "FREE");
    _tag->Host().Parent()->SetActive(!isWaiting);
    _timer->Host().Parent()->SetActive(false);    // until its first second is written
}

/// By the clock: a phone that has slept shows the right time.
void ChestFreeMMCell::Update() {
    // After Hide there are no services, and the countdown rests.
    const Ref<MainMenuChest> chest = _services ? _services->Player->MainMenuChest.Get() : nullptr;
    const bool isWaiting = _state == FreeChestStatesMM::InProgress || _state == FreeChestStatesMM::Ad;
    if (!isWaiting || !chest) return;
    const std::int64_t left = std::int64_t(TimeHelper::ToUnixTimestamp(chest->OpenDate())) - TimeHelper::UnixNow();
    // Refresh uses the same limit, so at 0 seconds left the chest turns ReadyToOpen and the
    // countdown is over.
    if (left <= 0) return Refresh();
    // The opening time is still watched in this state, but the timer stays hidden beside the offer
    // of a video.
    if (_state == FreeChestStatesMM::Ad) return;
    // Stores the new second and compares the old one, so the label is written when the second
    // changes and not in each frame.
    if (std::exchange(_shownSeconds, left) == left) return;
    _timer->Host().Parent()->SetActive(true);
    _timer->SetText(CountdownText(left));
}

void ChestFreeMMCell::HandleClick(UIButton&) {
    Track(*_services, "mm_free_chest", {{"mm_free_chest_button_state", _state}});
    if (_state == FreeChestStatesMM::InProgress) return;
    // Blocks a second claim or video. A failed or hidden video brings the button back through
    // HandleAdChange, a claim through the chest that Claim asks for.
    _button->SetEnable(false);    // until the answer
    if (_state == FreeChestStatesMM::Ad)
        _services->Ads->TryShowRewardedVideo(PlacementId::AdMMChest);
    else if (_services->Network)
        Claim();
}

/// The next state comes with the chest, also after a refusal and a lost answer.
void ChestFreeMMCell::Claim() {
    // Both callbacks hold the services and not the cell, so they still have them after Hide has
    // cleared _services.
    const auto renew = [services = _services] { services->Network->Send(Make<GetMainMenuChestRequest>()); };
    const auto claimed = [services = _services, renew](const Ref<ClaimMainMenuChestRewardResponse>& answer) {
        renew();
        OpenChest(services, answer->Reward, "mm_free");
    };
    _services->Network->Ask(Make<ClaimMainMenuChestRewardRequest>(),
                            Callback<const Ref<ClaimMainMenuChestRewardResponse>&>(Bind(claimed)),
                            Callback<>(Bind(renew)));
}

void ChestFreeMMCell::HandleAdReward(PlacementId placement, const Ref<Shared::Messages::Entities::BaseEntity>& reward) {
    // HandleAdChange may ignore the placement, since it just reads the state again; here a reward
    // is handed out, so it has to be the right one.
    if (placement != PlacementId::AdMMChest) return;
    OpenChest(_services, reward, "ad_mm");
    Refresh();
}

}    // namespace UISystem
