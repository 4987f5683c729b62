#include "progression/quests/quest_scroll_data_provider.h"

#include <algorithm>

#include "common/constants.h"
#include "common/vocabulary.h"
#include "engine/scene/catalogue.h"
#include "foundation/util/format.h"
#include "integrations/track.h"
#include "match_rules/records/player_components.h"
#include "model/configs/find.h"
#include "model/configs/meta/ad_placements.h"
#include "model/economy/placements.h"
#include "model/progression/quests.h"
#include "network/data/config_system.h"
#include "player/player_data.h"
#include "progression/quests/quest_ad_cell.h"
#include "progression/quests/quest_cell.h"
#include "progression/quests/quest_module.h"
#include "progression/quests/quest_section_title_cell.h"
#include "progression/quests/reward_looks.h"

using namespace Shared::Messages;
using namespace Shared::Messages::Quests;
using UISystem::QuestAdCell;
using UISystem::QuestAdReward;
using UISystem::QuestCell;

namespace Client {

void QuestScrollDataProvider::Init() {
    QuestModule& module = *_services->Quests;
    _subscriptions.Listen(module.OnQuestsUpdated, Bind<&QuestScrollDataProvider::Reload>(this));
    _subscriptions.Listen(module.OnAdRewardLineItemClaimed, Bind<&QuestScrollDataProvider::Reload>(this));
    _subscriptions.Listen(module.OnClaimFailed, Bind<&QuestScrollDataProvider::Reload>(this));
    _subscriptions.Listen(module.OnQuestRewardClaimed, Bind<&QuestScrollDataProvider::HandleQuestRewardClaimed>(this));
    UpdateData();
}

void QuestScrollDataProvider::Clear() {
    _subscriptions.End();
    _rows.clear();
}

// ---- The rows ----

void QuestScrollDataProvider::Refresh() {
    if (!_rows.empty()) UpdateData();
}

void QuestScrollDataProvider::UpdateData() {
    std::vector<Ref<QuestBase>> daily, weekly;
    for (const auto& quest : _services->Quests->GetQuests())
        if (quest.As<TutorialQuest>()) daily.push_back(quest);
    for (const auto& quest : _services->Quests->GetQuests())
        if (const auto timed = quest.As<Quest>())
            (timed->DurationType == QuestDurationType::Daily ? daily : weekly).push_back(quest);

    _rows = {{ContentType::Ads, true, {}}, {ContentType::Ads, false, {}}};
    AddQuests(ContentType::DailyQuest, std::move(daily));
    AddQuests(ContentType::WeeklyQuest, std::move(weekly));
}

void QuestScrollDataProvider::AddQuests(ContentType content, std::vector<Ref<QuestBase>> quests) {
    if (quests.empty()) return;
    // What waits for the player comes first, what is done last.
    std::ranges::stable_sort(quests, {}, [](const auto& quest) {
        return quest->State == QuestState::Completed ? 0 : quest->State == QuestState::Running ? 1 : 2;
    });
    _rows.push_back({content, true, {}});
    for (const auto& quest : quests) _rows.push_back({content, false, quest->Id});
}

int QuestScrollDataProvider::GetCellIndexForQuest(const Text& templateId) const {
    const auto found = std::ranges::find_if(_rows, [&](const Row& row) {
        const auto quest = row.QuestId.Has() ? _services->Quests->GetQuest(row.QuestId) : nullptr;
        return quest && quest->TemplateId == templateId;
    });
    return found == _rows.end() ? -1 : static_cast<int>(found - _rows.begin());
}

Text QuestScrollDataProvider::GetCellTypeKeyForIndex(int index) {
    const Row& row = _rows.at(index);
    return row.IsTitle ? "Title" : row.Content == ContentType::Ads ? "AdReward" : "Quest";
}

// ---- What the cells show ----

void QuestScrollDataProvider::UpdateCellAtIndex(UIScrollViewCell& cell, int index) {
    static constexpr struct {
        std::string_view Title, Message;
    } titles[] = {
        {Game::Vocabulary::QUEST_ADS_TITLE, Game::Vocabulary::QUEST_ADS_MESSAGE},    // in the order of ContentType
        {Game::Vocabulary::QUEST_DAILY_TITLE, Game::Vocabulary::QUEST_DAILY_MESSAGE},
        {Game::Vocabulary::QUEST_WEEKLY_TITLE, Game::Vocabulary::QUEST_WEEKLY_MESSAGE}};
    const Row row = _rows.at(index);
    if (auto* title = dynamic_cast<UISystem::QuestSectionTitleCell*>(&cell)) {
        const auto& words = titles[std::size_t(row.Content)];
        title->Setup(words.Title, words.Message);
    } else if (auto* ads = dynamic_cast<QuestAdCell*>(&cell)) {
        FillAdRewards(*ads);
    } else if (auto* quest = dynamic_cast<QuestCell*>(&cell)) {
        FillQuest(*quest, row.QuestId);
    }
}

void QuestScrollDataProvider::FillQuest(QuestCell& cell, const Text& questId) const {
    const auto quest = _services->Quests->GetQuest(questId);
    if (!quest) return;    // given away since; the list is about to hear of it
    const std::string format =
        Game::Vocabulary::GetQuestDescriptionFormat(quest->QuestStatAttribute, quest->TargetCounter);
    cell.Setup({.QuestId = quest->Id,
                .Title = quest->Name.OrEmpty(),
                .Description = Format(format, quest->TargetCounter),
                .CurrentValue = quest->ProgressCounter,
                .TargetValue = quest->TargetCounter,
                .Rewards = {{{std::int32_t(quest->RewardPoints),
                              Engine::Catalogue::Load<Sprite>(Game::Constants::REWARD_POINT_SPRITE_PATH)},
                             {1, ChestIcon(*_services, quest->ChestTemplateId)}}},
                .IsComplete = quest->State == QuestState::Completed,
                .IsCollected = quest->State == QuestState::Rewarded,
                .IsWaiting = _services->Quests->IsClaiming()});
}

void QuestScrollDataProvider::FillAdRewards(QuestAdCell& cell) const {
    using State = QuestAdReward::AdRewardState;
    const auto config = ConfigLocator::GetTypedConfig<Configs::AdRewardLineConfig>();
    if (!config) return;
    const auto line = _services->Player->AdRewardLine.Get();
    const std::int32_t viewed = line ? line->AdsViewed : 0;
    std::vector<QuestAdReward::AdRewardData> rewards;
    for (const auto& rung : config->RewardItems.OrEmpty()) {
        const auto item =
            line ? Configs::FindRow(line->Items.OrEmpty(), &AdRewardLine::AdRewardLineItem::TemplateId, rung->Id)
                 : nullptr;
        const State state = viewed < rung->AdsToUnlock || !item ? State::NotReadyForCollect
                            : item->Claimed                     ? State::Collected
                                                                : State::ReadyForCollect;
        rewards.push_back(
            {rung->Id, rung->RewardId, rung->AdsToUnlock, LookOfReward(*_services, rung->RewardId).Icon, state});
    }
    const int sections = std::max(1, config->RewardLineSectionCount);
    cell.Setup(sections, float(viewed) / float(sections), rewards);
}

// ---- What the player taps ----

void QuestScrollDataProvider::CellWillDraw(UIScrollViewCell& cell) {
    if (auto* quest = dynamic_cast<QuestCell*>(&cell)) {
        quest->OnQuestCollect.Attach(Bind<&QuestScrollDataProvider::HandleQuestCollectClicked>(this));
        quest->OnQuestViewed.Attach(Bind<&QuestScrollDataProvider::HandleQuestViewed>(this));
        quest->CheckQuestVisibility();
    } else if (auto* ads = dynamic_cast<QuestAdCell*>(&cell)) {
        ads->OnRewardInfoClick.Attach(Bind<&QuestScrollDataProvider::HandleAdRewardInfoClicked>(this));
        ads->OnRewardCollectClick.Attach(Bind<&QuestScrollDataProvider::HandleAdRewardCollectClicked>(this));
    }
}

void QuestScrollDataProvider::CellWillHide(UIScrollViewCell& cell) {
    if (auto* quest = dynamic_cast<QuestCell*>(&cell)) {
        quest->OnQuestCollect.Clear();
        quest->OnQuestViewed.Clear();
    } else if (auto* ads = dynamic_cast<QuestAdCell*>(&cell)) {
        ads->OnRewardInfoClick.Clear();
        ads->OnRewardCollectClick.Clear();
    }
}

void QuestScrollDataProvider::HandleQuestCollectClicked(const Text& questId) {
    const auto quest = _services->Quests->GetQuest(questId);
    if (_services->Quests->IsClaiming() || !quest || quest->State != QuestState::Completed) return;
    const auto timed = quest.As<Quest>();
    Track(*_services, "quests_claim",
          {{"quest_id", quest->TemplateId}, {"quest_type", timed ? std::string(EnumName(timed->DurationType)) : ""}});
    _services->Quests->ClaimQuestReward(questId);
}

void QuestScrollDataProvider::HandleQuestViewed(const Text& questId) { _services->Quests->AddViewedQuest(questId); }

void QuestScrollDataProvider::HandleAdRewardCollectClicked(const Text& id) {
    if (_services->Quests->IsClaiming()) return;
    Track(*_services, "ad_rewardline_reward_claim", {{"chest_template_id", id}});
    _services->Quests->ClaimAdRewardLineReward(id);
}

void QuestScrollDataProvider::HandleAdRewardInfoClicked(const Text& rewardId) {
    Track(*_services, "ad_rewardline_reward_info", {{"chest_template_id", rewardId}});
    OnAdRewardInfoClick.Raise(rewardId);
}

// ---- What the quest module says ----

void QuestScrollDataProvider::Reload() {
    UpdateData();
    OnQuestReloaded.Raise();
}

void QuestScrollDataProvider::HandleQuestRewardClaimed(const Text& questId) {
    const auto found = std::ranges::find(_rows, questId, &Row::QuestId);
    OnRewardClaimedOnCellIndex.Raise(found == _rows.end() ? 0 : static_cast<int>(found - _rows.begin()));
}

}    // namespace Client
