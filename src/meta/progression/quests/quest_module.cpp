#include "meta/progression/quests/quest_module.h"

#include "model/economy/season_pass.h"
#include "model/progression/quests.h"

namespace Client {

QuestModule::QuestModule(const Ref<Services>&) {}
QuestModule::~QuestModule() = default;

Ref<QuestModule::QuestBase> QuestModule::GetQuest(const Text&) const { return nullptr; }
void QuestModule::CheckQuests() {}
void QuestModule::CheckSeasonPass() {}
void QuestModule::ClaimQuestReward(const Text&) {}
void QuestModule::ClaimSeasonPassFreeReward(std::int32_t) {}
void QuestModule::ClaimSeasonPassPaidReward(std::int32_t) {}
void QuestModule::ClaimAdRewardLineReward(const Text&) {}
bool QuestModule::HasAnyCompletedQuests() const { return false; }
bool QuestModule::HasUnviewedQuests() const { return false; }
bool QuestModule::HasAnyRewardForAds() const { return false; }
bool QuestModule::HadUnclaimedRewardInCurrentSeasonPass() const { return false; }
bool QuestModule::HadUnclaimedRewardInPreviousSeasonPass() const { return false; }
void QuestModule::AddViewedQuest(const Text&) {}
void QuestModule::SaveViewedQuests() {}
void QuestModule::StartShowQuestPopups() {}
void QuestModule::StopShowQuestPopup(bool) {}

}    // namespace Client
