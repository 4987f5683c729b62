#pragma once

#include "common/services.h"
#include "engine/core/event.h"
#include "foundation/state/subscriptions.h"
#include "ui/framework/lists/scroll_interfaces.h"

namespace Client {

/// Fills the list of the season pass, a level a row, and hears the buttons of its cells, one claim at a time.
class SeasonPassScrollDataProvider : public Object, public IScrollViewDataSource, public IScrollViewDelegate {
public:
    explicit SeasonPassScrollDataProvider(const Ref<Services>& services) : _services(services) {}

    void Init();
    void Clear();
    int GetTargetCellIndex() const;    // the level just below the player's; negative: the list stays at its top

    int GetCellsCount() override;
    Text GetCellTypeKeyForIndex(int) override { return "SeasonPass"; }
    void UpdateCellAtIndex(UISystem::UIScrollViewCell& cell, int index) override;
    std::optional<Vector2> GetCellSizeForIndex(UISystem::UIScrollViewCell&, int, Vector2) override { return {}; }
    void CellWillDraw(UISystem::UIScrollViewCell& cell) override;
    void CellWillHide(UISystem::UIScrollViewCell& cell) override;

    Event<> OnSeasonPassUpdated;
    Event<const Text&> OnRewardCellClick;    // the player wants to know what it holds

private:
    void Update();    // anything may have changed
    void HandleSeasonPassRewardClaimed(const Text&) { Update(); }
    void HandleFreeRewardCollectClicked(std::int32_t level);
    void HandlePaidRewardCollectClicked(std::int32_t level);
    void HandleRewardCellClicked(const Text& entityId, std::int32_t level, bool isFree);
    void Track(const char* event, std::int32_t level, bool isFree) const;

    const Ref<Services> _services;
    Subscriptions _subscriptions;    // while its tab is shown
};

}    // namespace Client
