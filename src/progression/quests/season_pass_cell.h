#pragma once

#include "progression/quests/season_pass_reward_slot.h"
#include "ui/framework/lists/scroll_view_cell.h"

namespace UISystem {

/// One level of the season pass: its free reward on the left, its paid one on the right, and between them a piece of
/// the way that the player goes.
class SeasonPassCell : public UIScrollViewCell {
public:
    ELEMENTS((LblLevel, Engine::Label), (FreeSlot, SeasonPassRewardSlot), (PremiumSlot, SeasonPassRewardSlot))
    void LayOut(SceneObject& root);

    void SetupCell(std::int32_t rewardLevel, std::int32_t seasonLevel, bool isLastLevel);

    Event<std::int32_t> OnFreeRewardCollect, OnPaidRewardCollect;    // level
    Event<const Text&, std::int32_t, bool> OnRewardClick;            // reward, level, whether it is the free one

private:
    void HandleFreeClicked(UIButton&) { HandleClicked(*FreeSlot, OnFreeRewardCollect, true); }
    void HandlePremiumClicked(UIButton&) { HandleClicked(*PremiumSlot, OnPaidRewardCollect, false); }
    void HandleClicked(SeasonPassRewardSlot& slot, Event<std::int32_t>& collect, bool isFree);

    std::int32_t _rewardLevel = 0;
    Handle<Engine::Plate> _dusk, _duskEdge, _wayEdge, _way, _passedWay, _mark;
};

}    // namespace UISystem
