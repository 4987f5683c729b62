#pragma once

#include <string>
#include <vector>

#include "common/services.h"
#include "engine/core/event.h"
#include "engine/core/list.h"
#include "engine/core/text.h"
#include "progression/quests/reward_points.h"

namespace Shared::Messages {
struct BaseMessage;
struct CheckQuestsResponse;
struct GetQuestRewardResponse;
struct QuestsChangedIndirectResponse;
}    // namespace Shared::Messages
namespace Shared::Messages::Entities {
struct BaseEntity;
}
namespace Shared::Messages::Inventory {
struct PurchaseItemResponse;
}
namespace Shared::Messages::MainMenuChests {
struct ClaimAdRewardLineItemResponse;
}
namespace Shared::Messages::Models {
struct PlayerSharedRewardLine;
}
namespace Shared::Messages::Quests {
struct QuestBase;
}
namespace Shared::Messages::RewardLine {
enum class RewardLineType : std::int32_t;
struct GetSeasonPassRewardResponse;
struct SeasonVersion;
}    // namespace Shared::Messages::RewardLine
namespace UISystem {
class ChestOpenWindowController;
}

namespace Client {

class QuestPopupQueue;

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

    // Requests. What comes of them is told by the events below. One claim at a time.
    void CheckQuests();
    void CheckSeasonPass();
    void ClaimQuestReward(const Text& questId);
    void ClaimSeasonPassFreeReward(std::int32_t level);
    void ClaimSeasonPassPaidReward(std::int32_t level);
    void ClaimAdRewardLineReward(const Text& rewardTemplateId);
    bool IsClaiming() const { return _isClaiming; }    // until the server has answered

    bool HasAnyCompletedQuests() const;
    bool HasUnviewedQuests() const;
    bool HasAnyRewardForAds() const;
    bool HadUnclaimedRewardInCurrentSeasonPass() const;
    bool HadUnclaimedRewardInPreviousSeasonPass() const;

    void AddViewedQuest(const Text& questId);
    void SaveViewedQuests();

    /// How the season's bar gets to where the last claimed quest has brought it. Kept while somebody listens.
    const std::vector<RewardPointUpdateData>& RewardPointUpdateInfo() const { return _rewardPointUpdateInfo; }
    void AddRewardPointUpdateDataListener() { ++_rewardPointListeners; }
    void RemoveRewardPointUpdateDataListener();

    /// Progress that the server reports is shown in small popups, from Start on.
    void StartShowQuestPopups();
    void StopShowQuestPopup(bool clearQueue);

    Event<> OnQuestsUpdated;
    Event<const Text&> OnQuestRewardClaimed;    // the quest's id, once its chest has been closed
    Event<> OnSeasonPassUpdated;
    Event<const Text&> OnSeasonPassRewardClaimed;    // what was won; empty after a refusal
    Event<> OnAdRewardLineItemClaimed;
    Event<> OnClaimFailed;    // refused, or lost with the connection: the player may try again

private:
    void Hear();
    template <class Response>
    void Claim(const Ref<Shared::Messages::BaseMessage>& request, const Callback<const Ref<Response>&>& handler);
    void ClaimSeasonPassReward(std::int32_t level, Shared::Messages::RewardLine::RewardLineType track);
    void HandleRefusal(const Shared::Messages::BaseMessage& answer);
    void OnQuestCheck(const Ref<Shared::Messages::CheckQuestsResponse>& answer);
    void OnQuestRewardClaim(const Ref<Shared::Messages::GetQuestRewardResponse>& answer);
    void FinishQuest(const Shared::Messages::GetQuestRewardResponse& answer,
                     const std::vector<RewardPointUpdateData>& steps);
    void OnPurchaseCompleted(const Ref<Shared::Messages::Inventory::PurchaseItemResponse>& answer);
    void OnSeasonPassRewardResponse(const Ref<Shared::Messages::RewardLine::GetSeasonPassRewardResponse>& answer);
    void SetSeasonPassReward(const Shared::Messages::RewardLine::GetSeasonPassRewardResponse& answer);
    void OnQuestProgress(const Ref<Shared::Messages::QuestsChangedIndirectResponse>& push);
    void OnClaimAdRewardLineItemResponse(
        const Ref<Shared::Messages::MainMenuChests::ClaimAdRewardLineItemResponse>& answer);
    void OnRewardLineChanged(const Ref<Shared::Messages::Models::PlayerSharedRewardLine>& line,
                             const Ref<Shared::Messages::Models::PlayerSharedRewardLine>& before);
    void UpdateQuests(const List<Ref<QuestBase>>& quests);
    std::vector<RewardPointUpdateData> MoveSeasonOn(std::int64_t points);
    /// Shows what has been won; none when it is nothing that a chest could hold.
    Ref<UISystem::ChestOpenWindowController> ShowReward(const Ref<Shared::Messages::Entities::BaseEntity>& reward,
                                                        const std::string& source);

    const Handle<Services> _services;    // for the windows that show what has been won
    const Ref<PlayerData> _player;
    const Ref<Network::Handler::NetworkLayer> _network;
    const Ref<QuestPopupQueue> _popups;

    std::vector<Ref<QuestBase>> _quests;
    std::vector<std::string> _viewedQuests;    // ids
    Ref<SeasonVersion> _currentSeason, _previousSeason;
    SeasonPlace _shownPlace;    // of the current season, before what was claimed last
    std::vector<RewardPointUpdateData> _rewardPointUpdateInfo;
    int _rewardPointListeners = 0;
    bool _isClaiming = false;
};

}    // namespace Client
