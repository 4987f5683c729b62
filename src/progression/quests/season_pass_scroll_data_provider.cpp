/*
 * Feeds the season pass list from the current season of the quest module and turns presses on its
 * cells into claims or requests for details. The list asks for the number of rows, has each one
 * filled, and gets the handlers attached while a cell is drawn. A claim goes to the quest module,
 * whose events come back through Update as OnSeasonPassUpdated, the sign for the list's owner to
 * refresh. Nothing is cached here: each call reads the season anew and copes with there being
 * none.
 */
#include "progression/quests/season_pass_scroll_data_provider.h"

#include "integrations/track.h"
#include "model/configs/find.h"
#include "progression/quests/quest_module.h"
#include "progression/quests/season_pass_cell.h"

using namespace Shared::Messages::RewardLine;
using UISystem::SeasonPassCell;

namespace Client {

// Pair each Init with a Clear, or the listeners add up and one change raises several updates.
void SeasonPassScrollDataProvider::Init() {
    QuestModule& module = *_services->Quests;
    _subscriptions.Listen(module.OnSeasonPassUpdated, Bind<&SeasonPassScrollDataProvider::Update>(this));
    // A failed claim needs a redraw too, because only a new Setup gives the waiting slots their
    // buttons back.
    _subscriptions.Listen(module.OnClaimFailed, Bind<&SeasonPassScrollDataProvider::Update>(this));
    _subscriptions.Listen(module.OnSeasonPassRewardClaimed,
                          Bind<&SeasonPassScrollDataProvider::HandleSeasonPassRewardClaimed>(this));
}

void SeasonPassScrollDataProvider::Clear() { _subscriptions.End(); }
void SeasonPassScrollDataProvider::Update() { OnSeasonPassUpdated.Raise(); }

// At level 5 this gives index 3, the fourth row; at level 1, or without a season, it gives -1.
int SeasonPassScrollDataProvider::GetTargetCellIndex() const {
    const auto& season = _services->Quests->CurrentSeason();
    return season ? season->Level - 2 : -1;
}

int SeasonPassScrollDataProvider::GetCellsCount() {
    const auto& season = _services->Quests->CurrentSeason();
    return season ? static_cast<int>(season->RewardLine.OrEmpty().size()) : 0;
}

// The index must lie below GetCellsCount. The last row is known by its level, which equals that of
// the final item.
void SeasonPassScrollDataProvider::UpdateCellAtIndex(UIScrollViewCell& cell, int index) {
    auto* row = dynamic_cast<SeasonPassCell*>(&cell);
    const auto& season = _services->Quests->CurrentSeason();
    if (!row || !season) return;
    const auto& line = season->RewardLine.Items();
    const RewardLineItem& item = *line.at(index);
    row->SetupCell(item.RewardLevel, season->Level, item.RewardLevel == line.back()->RewardLevel);

    const RewardSlot& free = *item.FreeRewardSlot;
    const RewardSlot& paid = *item.PaidRewardSlot;
    // The free track counts as bought, so its slots never wear the lock.
    row->FreeSlot->Setup(free.RewardEnitityId, LookOfReward(*_services, free.RewardEnitityId), free.Status, true);
    const bool isUnlocked = season->PaidRewardLineUnlocked;
    // With the free reward of a level already received, the unbought paid one still passes as
    // NotReceived: reached, but locked.
    const RewardStatus reached =    // until the track is bought, its rewards follow the free ones
        free.Status == RewardStatus::NotOpened ? RewardStatus::NotOpened : RewardStatus::NotReceived;
    row->PremiumSlot->Setup(paid.RewardEnitityId, LookOfReward(*_services, paid.RewardEnitityId),
                            isUnlocked ? paid.Status : reached, isUnlocked);
    // Has to follow both Setup calls, which decide whether the collect button shows. Every
    // collectable slot waits, not just the pressed one; locked slots can still be pressed.
    if (!_services->Quests->IsClaiming()) return;
    for (const auto& slot : {row->FreeSlot, row->PremiumSlot})
        if (slot->ObjCollectButton->IsActiveSelf()) slot->ShowWaiting();
}

void SeasonPassScrollDataProvider::CellWillDraw(UIScrollViewCell& cell) {
    auto* row = dynamic_cast<SeasonPassCell*>(&cell);
    if (!row) return;
    row->OnFreeRewardCollect.Attach(Bind<&SeasonPassScrollDataProvider::HandleFreeRewardCollectClicked>(this));
    row->OnPaidRewardCollect.Attach(Bind<&SeasonPassScrollDataProvider::HandlePaidRewardCollectClicked>(this));
    row->OnRewardClick.Attach(Bind<&SeasonPassScrollDataProvider::HandleRewardCellClicked>(this));
}

// Takes off what CellWillDraw attached, so a hidden cell no longer calls in here.
void SeasonPassScrollDataProvider::CellWillHide(UIScrollViewCell& cell) {
    auto* row = dynamic_cast<SeasonPassCell*>(&cell);
    if (!row) return;
    row->OnFreeRewardCollect.Clear();
    row->OnPaidRewardCollect.Clear();
    row->OnRewardClick.Clear();
}

void SeasonPassScrollDataProvider::Track(const char* event, std::int32_t level, bool isFree) const {
    const auto& season = _services->Quests->CurrentSeason();
    // The qualifier is needed, since the member of the same name hides the free function.
    Client::Track(*_services, event,
                  {{"spass_lvl", level},
                   {"season_id", season ? season->Id : Text("")},
                   {"spass_type", isFree ? RewardLineType::Free : RewardLineType::Paid}});
}

void SeasonPassScrollDataProvider::HandleFreeRewardCollectClicked(std::int32_t level) {
    // Checked before Track, so that presses during a running claim are not counted.
    if (_services->Quests->IsClaiming()) return;
    Track("spass_claim", level, true);
    _services->Quests->ClaimSeasonPassFreeReward(level);
}

void SeasonPassScrollDataProvider::HandlePaidRewardCollectClicked(std::int32_t level) {
    const auto& season = _services->Quests->CurrentSeason();
    if (!season) return;
    // Stands before the IsClaiming check, so details of a locked reward open even while a claim
    // runs.
    if (!season->PaidRewardLineUnlocked) {    // it only tells what there would be
        const auto item =
            Shared::Messages::Configs::FindRow(season->RewardLine.OrEmpty(), &RewardLineItem::RewardLevel, level);
        // A level without a row, or a blank reward id, raises nothing.
        if (item && !item->PaidRewardSlot->RewardEnitityId.IsBlank())
            OnRewardCellClick.Raise(item->PaidRewardSlot->RewardEnitityId);
        return;
    }
    if (_services->Quests->IsClaiming()) return;
    Track("spass_claim", level, false);
    _services->Quests->ClaimSeasonPassPaidReward(level);
}

void SeasonPassScrollDataProvider::HandleRewardCellClicked(const Text& entityId, std::int32_t level, bool isFree) {
    Track("spass_rewardinfo", level, isFree);
    OnRewardCellClick.Raise(entityId);
}

}    // namespace Client
