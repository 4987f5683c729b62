#pragma once

#include <deque>
#include <map>
#include <string>

#include "common/services.h"
#include "engine/core/describe.h"
#include "engine/core/text.h"
#include "progression/quests/reward_points.h"
#include "ui/framework/windows/base_controller.h"

class GameTimer;
namespace Shared::Messages::Models {
struct PlayerSharedAdRewardLine;
}
namespace Client {
class QuestScrollDataProvider;
class SeasonPassScrollDataProvider;
}    // namespace Client

namespace UISystem {

class AnimatedProgressMachine;
class ItemFlowController;
class QuestCell;
class QuestWindowView;
class SeasonPassBuyPopupController;
class UIButton;
class UIScrollViewCell;

/// What there is to win by playing: the season pass and the quests, a tab each. Made once and shown again.
class QuestWindowController : public BaseController {
public:
    ENUM_MEMBER(SectionType, std::int32_t, SeasonPass, Quests)

    explicit QuestWindowController(const Ref<Client::Services>& services);
    ~QuestWindowController() override;

    SectionType InitialSection = SectionType::SeasonPass;    // of the next showing only

    void ToQuestSection();
    void ToSeasonPassSection();
    /// The cell on the screen of the first quest made from this template, or none.
    Ref<UIScrollViewCell> GetQuestCell(const Text& templateId) const;

    void OnWindowDidShow() override;
    void OnWindowWillHide() override;

private:
    QuestWindowView& Shown() const;
    void ListenToView();
    void ListenToGame();

    void Track(const char* event) const;

    void HandleSeasonPassTab();
    void HandleQuestsTab();
    void HandlePremium();
    void HandleClose(UIButton&);
    void HandleAdRewardLine(const Ref<Shared::Messages::Models::PlayerSharedAdRewardLine>&) { ReloadList(); }
    void ReloadList();
    void ScrollToOwnLevel();
    void ShowRewardInfo(const Text& entityId);
    void HandleSeasonRewardInfo(const Text& entityId);

    void SetupSeason();
    void SetupRewardPointBar();
    void SetupSeasonHeader();
    void HandleSeasonPassUpdated();
    void HandleSeasonList();
    void ShowTimeLeft();
    void HandleSeasonTimerEnded();

    // A claimed quest: its points fly into the bar, which then moves level by level.
    void HandleRewardClaimed(int cellIndex);
    void HandleFlowArrived();
    void HideFlow();
    void QueueStep(const Client::RewardPointUpdateData& step);
    void RaiseLevel();
    void ShowNextLevel();
    std::map<std::string, Ref<QuestCell>> ShownQuests() const;    // by id
    void HandleBarSettled(int key);

    const Ref<Client::Services> _services;
    const Ref<Client::QuestScrollDataProvider> _quests;
    const Ref<Client::SeasonPassScrollDataProvider> _seasonPass;
    const Ref<ItemFlowController> _itemFlow;
    const Ref<AnimatedProgressMachine> _barMovement;
    const Ref<GameTimer> _seasonTimer;
    Ref<SeasonPassBuyPopupController> _seasonPassPopup;
    std::deque<std::int32_t> _nextLevels;    // to be written one after another while the bar moves
    std::int32_t _shownSeason = -1;
};

}    // namespace UISystem
