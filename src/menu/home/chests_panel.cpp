/*
 * Fills the chest slots from the player's list of won chests and turns taps on them into a claim
 * or a popup. A change of the list or the end of a timer leads to HandleChests, which empties the
 * slots, works out a state for each chest and hands it to its cell. Taps come back through
 * HandleClick: a chest that is ready is claimed over the network, the others lead to the info
 * popup.
 */
#include "menu/home/chests_panel.h"

#include <algorithm>

#include "foundation/util/time_helper.h"
#include "integrations/ad_integration.h"
#include "integrations/track.h"
#include "model/configs/find.h"
#include "model/configs/meta/chest_rewards.h"
#include "model/economy/chests.h"
#include "model/economy/placements.h"
#include "modules/tutorial_module.h"
#include "network/data/config_system.h"
#include "network/data/entity_templates_holder.h"
#include "player/player_data.h"
#include "ui/framework/windows/windows_pool.h"
#include "ui/store/chests/chest_open_window.h"
#include "ui/store/chests/shop_buy_window.h"

using namespace Shared::Messages::RewardLine;
using Shared::Messages::Placements::Placement;
using Shared::Messages::Placements::Configs::PlacementId;

namespace UISystem {

// ChestList has to be filled by now, as the loop subscribes to the cells it finds. _services and
// _unskippableMinutes are set ahead of the subscriptions because the handlers read them.
void ChestsMM::Setup(const Ref<Client::Services>& services, const Ref<MetaMenuObjectProvider>& objectProvider) {
    _services = services;
    const auto config = Client::ConfigLocator::GetTypedConfig<Shared::Messages::Configs::WinChestsConfig>();
    // Without a config the limit is 0 minutes, so it holds no advertisement back near the end.
    _unskippableMinutes = config ? config->UnskippableTimeInMinutes : 0;
    _chestInfoPopup = Make<ShopBuyWindowController>(services, objectProvider);
    _subscriptions.Listen(_chestInfoPopup->OnChestWillInProgress, Bind<&ChestsMM::HandleWillProgress>(this));
    _subscriptions.Listen(_chestInfoPopup->OnChestWillOpen, Bind<&ChestsMM::HandleWillOpen>(this));
    _subscriptions.Listen(_chestInfoPopup->OnNotEnoughCurrency, Bind<&ChestsMM::HandleMissing>(this));
    for (const Handle<ChestMMCell>& cell : ChestList) {
        _subscriptions.Listen(cell->OnChestClicked, Bind<&ChestsMM::HandleClick>(this));
        _subscriptions.Listen(cell->OnChestTimerEnded, Bind<&ChestsMM::HandleTimerEnded>(this));
    }
    _subscriptions.Listen(services->Player->WinChestList, Bind<&ChestsMM::HandleChests>(this));
    _subscriptions.Listen(services->Player->AdPlacements, Bind<&ChestsMM::HandlePlacements>(this));
    if (services->Ads)
        _subscriptions.Listen(services->Ads->AdForPlacementLoaded, Bind<&ChestsMM::HandleAdLoaded>(this));
}

void ChestsMM::Destroy() {
    // The subscriptions end first, since their handlers use _services without checking it.
    _subscriptions.End();
    _chestInfoPopup = nullptr;
    _services = nullptr;
}

Ref<ChestMMCell> ChestsMM::GetChestMMCell(int index) const {
    return index >= 0 && index < int(ChestList.size()) ? ChestList[index].Lock() : nullptr;
}

// ---- What is in the slots ----

void ChestsMM::HandleChests(const WinChests& chests) {
    // The list is looked at as a whole before its chests are shown, because one that has started
    // and is not open yet locks those not started. With A running and B untouched, B is Locked;
    // once A can be opened, B becomes ReadyToStart.
    const std::int32_t now = TimeHelper::UnixNow();
    const bool isAnyUnlocking = std::ranges::any_of(
        chests.OrEmpty(), [now](const auto& chest) { return chest->StartTimestamp && !chest->Opened(now); });
    // The list names chests and not free slots, so a slot whose chest has gone is cleared here.
    for (const Handle<ChestMMCell>& cell : ChestList) cell->SwitchState(ChestStatesMM::Empty);
    for (const Ref<WinChest>& chest : chests.OrEmpty()) ShowChest(chest, isAnyUnlocking);
    UpdateAdIcons();
}

ChestStatesMM ChestsMM::StateOf(const WinChest& chest, bool isAnyUnlocking) const {
    // The start time decides first; isAnyUnlocking matters just for a chest that has none.
    if (chest.StartTimestamp)
        return chest.Opened(TimeHelper::UnixNow()) ? ChestStatesMM::ReadyToOpen : ChestStatesMM::InProgress;
    return isAnyUnlocking ? ChestStatesMM::Locked : ChestStatesMM::ReadyToStart;
}

void ChestsMM::ShowChest(const Ref<WinChest>& chest, bool isAnyUnlocking) {
    // Order is the index of the slot. One outside the list, also a negative one, falls back to the
    // first slot.
    const bool hasSlot = chest->Order >= 0 && chest->Order < std::int32_t(ChestList.size());
    // Stays in use when there are no templates or no looks for this chest.
    std::string picture = "win_common_chest";
    if (const auto& templates = _services->Templates) {
        const auto looks =
            templates->GetVisualChestData(templates->GetChestFromGroup(chest->RewardTemplateId, chest->RoomId));
        if (looks) picture = looks->Icon.OrEmpty();
    }
    const auto& tutorial = _services->Tutorial;
    // During stage Six the cell hides its hurry button and takes no tap while the chest runs.
    const bool canSpeedUp = !tutorial || !tutorial->IsStageActive(Tutorial::TutorialStage::Six);
    ChestList[hasSlot ? chest->Order : 0]->Setup(
        {chest, "Items/Chests/ItmIcons/" + picture, _unskippableMinutes, canSpeedUp}, StateOf(*chest, isAnyUnlocking));
}

// The list has not changed but the clock has: going through it again lets the finished chest
// become ReadyToOpen and the Locked ones ReadyToStart, without asking the server.
void ChestsMM::HandleTimerEnded(ChestMMCell&) { HandleChests(_services->Player->WinChestList.Get()); }

void ChestsMM::HandleAdLoaded(PlacementId placement) {
    if (placement == PlacementId::SkipWinChestTimer) UpdateAdIcons();
}

void ChestsMM::UpdateAdIcons() {
    const auto placements = _services->Player->AdPlacements.Get();
    // The cells get a placement only when an advertisement is loaded and the player's data has a
    // row for it. A null one hides their button, and each cell also checks HasShowsLeft.
    const bool isReady = _services->Ads && _services->Ads->IsRewardAvalible(PlacementId::SkipWinChestTimer);
    const auto placement = placements && isReady
                               ? Shared::Messages::Configs::FindRow(placements->Placements.OrEmpty(), &Placement::Id,
                                                                    PlacementId::SkipWinChestTimer)
                               : nullptr;
    for (const Handle<ChestMMCell>& cell : ChestList) cell->SetAdPlacement(placement);
}

// ---- What the player does with them ----

void ChestsMM::HandleClick(ChestMMCell& cell) {
    // SwitchState(Empty) keeps the chest in the cell, so the chest alone does not tell whether a
    // slot is free.
    if (!cell.Chest() || cell.CurrentState() == ChestStatesMM::Empty) return;
    // The number reported starts at 1: the cell at index 2 is sent as 3.
    const auto slot = std::ranges::find_if(ChestList, [&](const auto& known) { return known == &cell; });
    Track(*_services, "mm_chest_slot_tap",
          {{"chest_template_id", cell.Chest()->RewardTemplateId},
           {"winchest_slot_number", int(slot - ChestList.begin()) + 1},
           {"winchest_slot_state", cell.CurrentState()}});
    if (cell.CurrentState() != ChestStatesMM::ReadyToOpen) return ShowInfo(cell);
    const auto request = Make<ClaimWinChestRewardRequest>();
    request->WinChestId = cell.Chest()->Id;
    // Emptied ahead of the answer, so a second tap ends at the first check and sends no second
    // claim.
    cell.SwitchState(ChestStatesMM::Empty);
    if (!_services->Network) return;
    // Holds its own reference to the services and none to the panel, whose _services is null once
    // Destroy has run.
    const auto claimed = [services = _services](const Ref<ClaimWinChestRewardResponse>& answer) {
        services->Network->Send(Make<GetWinChestsRequest>());    // after a refusal the slot is full again
        OpenChest(services, answer->Reward, "win_chest");
    };
    _services->Network->Ask(request, Callback<const Ref<ClaimWinChestRewardResponse>&>(Bind(claimed)));
}

void ChestsMM::ShowInfo(const ChestMMCell& cell) {
    using PopupState = ShopBuyWindowController::PopupState;
    const Ref<WinChest> chest = cell.Chest();
    // HandleClick has sorted out empty and ready chests, so what remains after the first two cases
    // is a running one.
    const PopupState state = cell.CurrentState() == ChestStatesMM::ReadyToStart ? PopupState::MainMenuChestReadyToStart
                             : cell.CurrentState() == ChestStatesMM::Locked     ? PopupState::MainMenuChestLocked
                                                                                : PopupState::MainMenuChestInProgress;
    const auto& templates = _services->Templates;
    const auto chestTemplate =
        templates ? templates->GetTemplateById(templates->GetChestFromGroup(chest->RewardTemplateId, chest->RoomId))
                  : nullptr;
    if (!chestTemplate) return;
    WindowsPool::Instance().ShowWindow(_chestInfoPopup, WindowLayer::High);
    _chestInfoPopup->Setup(chestTemplate, nullptr, chest, chest->RoomId, state);
}

// The switch is local and does not touch the chest: one put InProgress while it has no OpenDate
// shows its full unlock time and does not count down.
void ChestsMM::SwitchCellOf(const Ref<WinChest>& chest, ChestStatesMM state) {
    for (const Handle<ChestMMCell>& cell : ChestList)
        if (cell->Chest() == chest) cell->SwitchState(state);
}

}    // namespace UISystem
