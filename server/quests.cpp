#include "server/quests.h"

#include <algorithm>

#include "match_rules/records/player_components.h"
#include "model/configs/find.h"
#include "model/configs/match/fame_levels.h"
#include "model/configs/meta/quest_configs.h"
#include "model/progression/quests.h"
#include "protocol/messages/quests.h"
#include "server/answers.h"
#include "server/inventory.h"
#include "server/progress.h"
#include "server/world.h"

using namespace Shared::Messages;
using namespace Shared::Messages::Models;
using namespace Shared::Messages::Quests;
using Shared::Messages::Quests::Template::QuestStatAttributeLabel;

namespace Server {
namespace {

bool IsOpen(const QuestBase& quest) {
    return quest.State == QuestState::Running || quest.State == QuestState::Completed;
}

/// Fills the places for quests of that duration with templates that the player has not got, from the levels
/// that the player's fame allows.
void GiveQuests(World& world, Player& player, const Configs::FameLevel& fame, QuestDurationType duration,
                std::int32_t places) {
    auto& quests = player.Get<PlayerSharedQuests>().Quests;
    const auto [lowest, highest] = fame.GetQuestRange();
    const Text chest =
        ChestOf(world, player, duration == QuestDurationType::Daily ? fame.DailyChestId : fame.WeeklyChestId);
    std::vector<Ref<Template::QuestTemplate>> templates;
    for (const auto& quest : world.Get<Configs::QuestsConfig>().QuestTemplates) {
        const auto isSame = [&](const Ref<QuestBase>& given) { return given->TemplateId == quest->Id; };
        if (quest->DurationType == duration && quest->QuestLevel >= lowest && quest->QuestLevel <= highest &&
            std::none_of(quests.begin(), quests.end(), isSame))
            templates.push_back(quest);
    }
    std::shuffle(templates.begin(), templates.end(), world.Random);

    for (const auto& given : quests)
        if (const auto quest = given.As<Quest>()) places -= quest->DurationType == duration;
    for (const auto& quest : templates)
        if (places-- > 0) quests.Add(Quest::Create(*quest, world.Now(), fame.Id, chest));
}

Ref<CheckQuestsResponse> Respond(Exchange& exchange, const CheckQuestsRequest&) {
    auto answer = Make<CheckQuestsResponse>();
    answer->Quests = exchange.Player.Get<PlayerSharedQuests>().Quests;
    return answer;
}

Ref<GetQuestsResponse> Respond(Exchange& exchange, const GetQuestsRequest& request) {
    auto answer = Make<GetQuestsResponse>();
    answer->Quests.Edit();
    for (const auto& quest : exchange.Player.Get<PlayerSharedQuests>().Quests)
        if (!request.OnlyActive || IsOpen(*quest)) answer->Quests.Add(quest);
    return answer;
}

Ref<GetQuestRewardResponse> Respond(Exchange& exchange, const GetQuestRewardRequest& request) {
    auto& [world, player, pushes] = exchange;
    auto& quests = player.Get<PlayerSharedQuests>().Quests;
    const auto quest = Configs::FindRow(quests, &QuestBase::Id, request.QuestId);
    Require(bool(quest), ErrorType::EntityNotFound, "there is no such quest");
    Require(quest->State == QuestState::Completed, ErrorType::MetagameException, "the quest is not completed");

    auto answer = Make<GetQuestRewardResponse>();
    answer->QuestId = quest->Id;
    answer->ChestTemplate = quest->ChestTemplateId;
    answer->FamePoints = quest->RewardPoints;
    answer->GoldReward = quest->GoldReward;
    answer->SilverReward = quest->SilverReward;
    answer->QuestState = quest->State = QuestState::Rewarded;
    if (!quest->ChestTemplateId.IsBlank()) answer->Reward = Give(world, player, quest->ChestTemplateId);
    Earn(world, player,
         {.Gold = quest->GoldReward, .Silver = quest->SilverReward, .RewardPoints = quest->RewardPoints});
    answer->ActiveQuests = quests;
    return answer;
}

}    // namespace

void RenewQuests(World& world, Player& player) {
    auto& quests = player.Get<PlayerSharedQuests>().Quests;
    std::erase_if(quests.Edit(), [&](const Ref<QuestBase>& given) {
        if (given->State == QuestState::Completed) return false;    // it waits until it is collected
        const auto quest = given.As<Quest>();
        return quest ? quest->ExpireTimestamp < world.UnixNow() : given->State == QuestState::Rewarded;
    });

    const std::int64_t followers = player.Get<PlayerSharedStat>().ShortStat->Followers;
    const auto fame = world.Get<Configs::FameLevelConfig>().GetFameLevel(followers);
    if (!fame) return;
    const auto& counts = world.Get<Configs::GivingQuestsConfig>();
    GiveQuests(world, player, *fame, QuestDurationType::Daily, counts.GivingDailyQuestsCount);
    GiveQuests(world, player, *fame, QuestDurationType::WeeklyQuest, counts.GivingWeeklyQuestsCount);
}

void Count(Player& player, QuestStatAttributeLabel what, std::int64_t amount) {
    for (const auto& quest : player.Get<PlayerSharedQuests>().Quests) {
        if (quest->QuestStatAttribute != what || quest->State != QuestState::Running) continue;
        quest->ProgressCounter = std::min(quest->ProgressCounter + amount, quest->TargetCounter);
        if (quest->ProgressCounter == quest->TargetCounter) quest->State = QuestState::Completed;
    }
}

QuestWatch::QuestWatch(const Player& player) {
    const auto known = player.Model->GetComponent<PlayerSharedQuests>();
    if (!known) return;
    for (const auto& quest : known->Quests) _progress[*quest->Id] = quest->ProgressCounter;
}

Ref<QuestsChangedIndirectResponse> QuestWatch::Changes(const Player& player) const {
    Ref<QuestsChangedIndirectResponse> changes;
    const auto known = player.Model->GetComponent<PlayerSharedQuests>();
    if (!known) return changes;
    for (const auto& quest : known->Quests) {
        const auto before = _progress.find(*quest->Id);
        if (before == _progress.end() || before->second == quest->ProgressCounter) continue;
        if (!changes) changes = Answer<QuestsChangedIndirectResponse>(PushId);
        auto delta = Make<QuestDelta>();
        delta->TemplateId = quest->TemplateId;
        delta->PreviousValue = before->second;
        delta->CurrentValue = quest->ProgressCounter;
        changes->Quests.Edit().push_back(delta);
    }
    return changes;
}

void AddQuestAnswers(AnswerTable& table) {
    table.Add<CheckQuestsRequest>(&Respond);
    table.Add<GetQuestsRequest>(&Respond);
    table.Add<GetQuestRewardRequest>(&Respond);
}

}    // namespace Server
