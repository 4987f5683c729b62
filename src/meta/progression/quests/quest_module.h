#pragma once

#include <optional>
#include <string>
#include <vector>

#include "core_loop/services.h"
#include "engine/core/event.h"
#include "engine/core/list.h"
#include "engine/core/text.h"

namespace Shared::Messages {
struct CheckQuestsResponse;
struct ClaimAdRewardLineItemResponse;
struct GetQuestRewardResponse;
struct PurchaseItemResponse;
struct QuestsChangedIndirectResponse;
}    // namespace Shared::Messages
namespace Shared::Messages::Configs {
struct AdRewardLineConfig;
struct RewardLevelConfig;
}    // namespace Shared::Messages::Configs
namespace Shared::Messages::Quests {
struct QuestBase;
}
namespace Shared::Messages::RewardLine {
struct SeasonVersion;
}

namespace Client {

/// The player's quests, the season pass and the rewards for watching advertisements, in step with the server. It
/// asks for rewards and shows them; the windows hear what has changed. One for the whole run.
class QuestModule : public Object {
public:
    using QuestBase = Shared::Messages::Quests::QuestBase;
    using SeasonVersion = Shared::Messages::RewardLine::SeasonVersion;

    explicit QuestModule(const Ref<Services>& services);
    ~QuestModule() override;

    const std::vector<Ref<QuestBase>>& GetQuests() const { return _quests; }
    int QuestCount() const { return static_cast<int>(_quests.size()); }
    Ref<QuestBase> GetQuest(const Text& questId) const;    // or none
    const Ref<SeasonVersion>& CurrentSeason() const { return _currentSeason; }

    // Requests. What comes of them is told by the events below.
    void CheckQuests();
    void CheckSeasonPass();
    void ClaimQuestReward(const Text& questId);
    void ClaimSeasonPassFreeReward(std::int32_t level);
    void ClaimSeasonPassPaidReward(std::int32_t level);
    void ClaimAdRewardLineReward(const Text& rewardTemplateId);

    bool HasAnyCompletedQuests() const;
    bool HasUnviewedQuests() const;
    bool HasAnyRewardForAds() const;
    bool HadUnclaimedRewardInCurrentSeasonPass() const;
    bool HadUnclaimedRewardInPreviousSeasonPass() const;

    void AddViewedQuest(const Text& questId);
    void SaveViewedQuests();

    /// Progress that the server reports is shown in small popups, from Start on.
    void StartShowQuestPopups();
    void StopShowQuestPopup(bool clearQueue);

    Event<> OnQuestsUpdated;
    Event<const Text&> OnQuestRewardClaimed;    // the quest's id, once its chest has been closed
    Event<> OnSeasonPassUpdated;
    Event<const Text&> OnSeasonPassRewardClaimed;    // what was won; empty after a refusal
    Event<> OnAdRewardLineItemClaimed;

private:
    std::vector<Ref<QuestBase>> _quests;
    Ref<SeasonVersion> _currentSeason, _previousSeason;
};

}    // namespace Client
