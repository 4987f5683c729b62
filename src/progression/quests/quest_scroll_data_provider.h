#pragma once

#include <vector>

#include "common/services.h"
#include "engine/core/event.h"
#include "foundation/state/subscriptions.h"
#include "ui/framework/lists/scroll_interfaces.h"

namespace Shared::Messages::Quests {
struct QuestBase;
}
namespace UISystem {
class QuestAdCell;
class QuestCell;
}    // namespace UISystem

namespace Client {

/// Fills the list of quests: first the rewards for advertisements, then the quests of the day and of the week. It
/// hears the buttons of the cells, one claim at a time.
class QuestScrollDataProvider : public Object, public IScrollViewDataSource, public IScrollViewDelegate {
public:
    explicit QuestScrollDataProvider(const Ref<Services>& services) : _services(services) {}

    void Init();
    void Clear();
    void Refresh();    // after a claim has been shown: until then the rows stay as the list has them
    int GetCellIndexForQuest(const Text& templateId) const;    // or -1

    int GetCellsCount() override { return static_cast<int>(_rows.size()); }
    Text GetCellTypeKeyForIndex(int index) override;
    void UpdateCellAtIndex(UISystem::UIScrollViewCell& cell, int index) override;
    std::optional<Vector2> GetCellSizeForIndex(UISystem::UIScrollViewCell&, int, Vector2) override { return {}; }
    void CellWillDraw(UISystem::UIScrollViewCell& cell) override;
    void CellWillHide(UISystem::UIScrollViewCell& cell) override;

    Event<const Text&> OnAdRewardInfoClick;    // what it gives
    Event<int> OnRewardClaimedOnCellIndex;     // where the quest stands
    Event<> OnQuestReloaded;

private:
    enum class ContentType { Ads, DailyQuest, WeeklyQuest };
    struct Row {
        ContentType Content;
        bool IsTitle = false;
        Text QuestId;
    };

    void UpdateData();
    void AddQuests(ContentType content, std::vector<Ref<Shared::Messages::Quests::QuestBase>> quests);
    void FillQuest(UISystem::QuestCell& cell, const Text& questId) const;
    void FillAdRewards(UISystem::QuestAdCell& cell) const;
    void Reload();    // anything may have changed

    void HandleQuestCollectClicked(const Text& questId);
    void HandleQuestViewed(const Text& questId);
    void HandleAdRewardCollectClicked(const Text& id);
    void HandleAdRewardInfoClicked(const Text& rewardId);
    void HandleQuestRewardClaimed(const Text& questId);

    const Ref<Services> _services;
    std::vector<Row> _rows;
    Subscriptions _subscriptions;    // while its tab is shown
};

}    // namespace Client
