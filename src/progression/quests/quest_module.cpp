#include "progression/quests/quest_module.h"

#include <algorithm>

#include "engine/core/log.h"
#include "foundation/config/player_storage.h"
#include "foundation/config/stored_names.h"
#include "match_rules/records/player_components.h"
#include "model/configs/find.h"
#include "model/configs/meta/ad_placements.h"
#include "model/configs/meta/seasons.h"
#include "model/economy/arsenal_messages.h"
#include "model/economy/placements.h"
#include "model/economy/season_pass.h"
#include "model/progression/quests.h"
#include "network/data/config_system.h"
#include "player/player_data.h"
#include "progression/quests/quest_popup_queue.h"
#include "protocol/messages/quests.h"
#include "ui/store/chests/chest_open_window.h"

using namespace Shared::Messages;
using namespace Shared::Messages::Inventory;
using namespace Shared::Messages::MainMenuChests;
using namespace Shared::Messages::Models;
using namespace Shared::Messages::RewardLine;
using Shared::Messages::Quests::QuestState;

namespace Client {

QuestModule::QuestModule(const Ref<Services>& services)
    : _services(services),
      _player(services->Player),
      _network(services->Network),
      _popups(Make<QuestPopupQueue>()),
      _viewedQuests(PlayerStorage::GetList(Game::Vocabulary::VIEWED_QUESTS)) {
    if (_network) Hear();
    if (_player) _player->RewardLine.Bind(Bind<&QuestModule::OnRewardLineChanged>(this));
}
QuestModule::~QuestModule() = default;

void QuestModule::Hear() {
    _network->RegisterSuccessHandler(Bind<&QuestModule::OnQuestCheck>(this));
    _network->RegisterSuccessHandler(Bind<&QuestModule::OnPurchaseCompleted>(this));
    _network->RegisterSuccessHandler(Bind<&QuestModule::OnQuestProgress>(this));
}

// ---- Requests ----

void QuestModule::CheckQuests() { _network->Send(Make<CheckQuestsRequest>()); }
void QuestModule::CheckSeasonPass() { _network->Send(Make<GetSeasonPassRequest>()); }

template <class Response>
void QuestModule::Claim(const Ref<BaseMessage>& request, const Callback<const Ref<Response>&>& handler) {
    if (std::exchange(_isClaiming, true)) return;
    const auto claimed = [this, handler](const Ref<Response>& answer) {
        _isClaiming = false;
        handler(answer);
    };
    const auto lost = [this] {
        _isClaiming = false;
        OnClaimFailed.Raise();
    };
    _network->Ask(request, Callback<const Ref<Response>&>(Bind(this, claimed)), Callback<>(Bind(this, lost)));
}

void QuestModule::ClaimQuestReward(const Text& questId) {
    const auto request = Make<GetQuestRewardRequest>();
    request->QuestId = questId;
    Claim(request, Bind<&QuestModule::OnQuestRewardClaim>(this));
}

void QuestModule::ClaimSeasonPassReward(std::int32_t level, RewardLineType track) {
    const auto request = Make<GetSeasonPassRewardRequest>();
    request->SeasonId = _currentSeason->Id;
    request->RewardLevel = level;
    request->RewardLineType = track;
    Claim(request, Bind<&QuestModule::OnSeasonPassRewardResponse>(this));
}
void QuestModule::ClaimSeasonPassFreeReward(std::int32_t level) { ClaimSeasonPassReward(level, RewardLineType::Free); }
void QuestModule::ClaimSeasonPassPaidReward(std::int32_t level) { ClaimSeasonPassReward(level, RewardLineType::Paid); }

void QuestModule::ClaimAdRewardLineReward(const Text& rewardTemplateId) {
    const auto request = Make<ClaimAdRewardLineItemRequest>();
    request->TemplateId = rewardTemplateId;
    Claim(request, Bind<&QuestModule::OnClaimAdRewardLineItemResponse>(this));
}

// ---- What there is ----

Ref<QuestModule::QuestBase> QuestModule::GetQuest(const Text& questId) const {
    return Configs::FindRow(_quests, &QuestBase::Id, questId);
}

bool QuestModule::HasAnyCompletedQuests() const {
    return std::ranges::any_of(_quests, [](const auto& quest) { return quest->State == QuestState::Completed; });
}

bool QuestModule::HasUnviewedQuests() const {
    return std::ranges::any_of(_quests, [this](const auto& quest) {
        return std::ranges::find(_viewedQuests, quest->Id.OrEmpty()) == _viewedQuests.end();
    });
}

bool QuestModule::HasAnyRewardForAds() const {
    const auto line = _player->AdRewardLine.Get();
    const auto config = line ? ConfigLocator::GetTypedConfig<Configs::AdRewardLineConfig>() : nullptr;
    if (!config) return false;
    return std::ranges::any_of(config->RewardItems.OrEmpty(), [&](const auto& rung) {
        if (rung->AdsToUnlock > line->AdsViewed) return false;
        const auto item =
            Configs::FindRow(line->Items.OrEmpty(), &AdRewardLine::AdRewardLineItem::TemplateId, rung->Id);
        return item && !item->Claimed;
    });
}

namespace {

bool HasUnclaimedReward(const Ref<SeasonVersion>& season) {
    return season && std::ranges::any_of(season->RewardLine.OrEmpty(), [](const auto& item) {
               return item->FreeRewardSlot->Status == RewardStatus::NotReceived ||
                      item->PaidRewardSlot->Status == RewardStatus::NotReceived;
           });
}

}    // namespace

bool QuestModule::HadUnclaimedRewardInCurrentSeasonPass() const { return HasUnclaimedReward(_currentSeason); }
bool QuestModule::HadUnclaimedRewardInPreviousSeasonPass() const { return HasUnclaimedReward(_previousSeason); }

// ---- Quests ----

void QuestModule::AddViewedQuest(const Text& questId) {
    if (std::ranges::find(_viewedQuests, questId.OrEmpty()) == _viewedQuests.end())
        _viewedQuests.push_back(questId.OrEmpty());
}
void QuestModule::SaveViewedQuests() { PlayerStorage::SetList(Game::Vocabulary::VIEWED_QUESTS, _viewedQuests, true); }

void QuestModule::UpdateQuests(const List<Ref<QuestBase>>& quests) {
    _quests = quests.OrEmpty();
    if (_quests.empty()) LogError("quests", "QUEST COUT 0!!!");
    std::erase_if(_viewedQuests, [this](const std::string& id) { return !GetQuest(id); });
    SaveViewedQuests();
}

void QuestModule::OnQuestCheck(const Ref<CheckQuestsResponse>& answer) {
    UpdateQuests(answer->Quests);
    OnQuestsUpdated.Raise();
}

void QuestModule::OnPurchaseCompleted(const Ref<PurchaseItemResponse>& answer) {
    for (const auto& component : answer->ChangedComponents.OrEmpty()) {
        const auto changed = component.As<PlayerSharedQuests>();
        if (!changed) continue;
        UpdateQuests(changed->Quests);
        return OnQuestsUpdated.Raise();
    }
}

/// What was claimed may have ended meanwhile, with its day or its season.
void QuestModule::HandleRefusal(const BaseMessage& answer) {
    LogError("quests", TypeName(typeid(answer)), ": Error: ", answer.Error->Type, ":", answer.Error->Message);
    CheckQuests();
    CheckSeasonPass();
}

Ref<UISystem::ChestOpenWindowController> QuestModule::ShowReward(const Ref<Entities::BaseEntity>& reward,
                                                                 const std::string& source) {
    const Ref<Services> services = _services.Lock();
    const auto window = services ? UISystem::OpenChest(services, reward, source) : nullptr;
    return window && window->IsActive() ? window : nullptr;    // without a view nobody could close it
}

void QuestModule::OnQuestRewardClaim(const Ref<GetQuestRewardResponse>& answer) {
    if (answer->Error) {
        HandleRefusal(*answer);
        return OnClaimFailed.Raise();
    }
    const auto steps = MoveSeasonOn(answer->FamePoints);
    const auto window = ShowReward(answer->Reward, "quest");
    if (!window) return FinishQuest(*answer, steps);
    window->IsTutorialQuest = bool(GetQuest(answer->QuestId).As<Quests::TutorialQuest>());
    window->OnWindowHide().Attach(
        Bind(this, [this, answer, steps](const Ref<BaseController>&) { FinishQuest(*answer, steps); }));
}

void QuestModule::FinishQuest(const GetQuestRewardResponse& answer, const std::vector<RewardPointUpdateData>& steps) {
    UpdateQuests(answer.ActiveQuests);
    if (_rewardPointListeners > 0) _rewardPointUpdateInfo = steps;
    OnQuestRewardClaimed.Raise(answer.QuestId);
}

void QuestModule::OnQuestProgress(const Ref<QuestsChangedIndirectResponse>& push) {
    for (const auto& delta : push->Quests.OrEmpty()) {
        const auto quest = Configs::FindRow(_quests, &QuestBase::TemplateId, delta->TemplateId);
        if (!quest) {
            LogError("quests", "Can't find quest with template ", delta->TemplateId);
            continue;
        }
        _popups->Push({quest->Name.OrEmpty(), delta->PreviousValue, delta->CurrentValue, quest->TargetCounter});
        quest->ProgressCounter = delta->CurrentValue;
        if (quest->State == QuestState::Running && quest->ProgressCounter >= quest->TargetCounter)
            quest->State = QuestState::Completed;
    }
    OnQuestsUpdated.Raise();
}

void QuestModule::StartShowQuestPopups() { _popups->Start(); }
void QuestModule::StopShowQuestPopup(bool clearQueue) { _popups->Stop(clearQueue); }

// ---- Season pass and advertisements ----

void QuestModule::OnRewardLineChanged(const Ref<PlayerSharedRewardLine>& line,
                                      const Ref<PlayerSharedRewardLine>& before) {
    if (!line) return;
    _currentSeason = line->CurrentSeason;
    _previousSeason = line->PreviousSeason;
    const Ref<SeasonVersion>& shown = before ? before->CurrentSeason : _currentSeason;
    _shownPlace = shown ? SeasonPlace{shown->RewardPoints, shown->Level} : SeasonPlace();
    OnSeasonPassUpdated.Raise();
}

std::vector<RewardPointUpdateData> QuestModule::MoveSeasonOn(std::int64_t points) {
    const auto levels = _currentSeason ? ConfigLocator::GetTypedConfig<Configs::RewardLevelConfig>() : nullptr;
    return levels ? AddRewardPoints(_shownPlace, points, *levels) : std::vector<RewardPointUpdateData>();
}

void QuestModule::RemoveRewardPointUpdateDataListener() {
    if (_rewardPointListeners > 0 && --_rewardPointListeners == 0) _rewardPointUpdateInfo.clear();
}

void QuestModule::OnSeasonPassRewardResponse(const Ref<GetSeasonPassRewardResponse>& answer) {
    Text won = "";
    if (answer->Error) {
        HandleRefusal(*answer);
    } else {
        if (_currentSeason && _currentSeason->Id == answer->SeasonId) {
            ShowReward(answer->Reward, std::string(EnumName(answer->RewardLineType)) + "_pass");
            SetSeasonPassReward(*answer);
            won = answer->RewardEntityId;
        }
        UpdateQuests(answer->Quests);
        OnQuestsUpdated.Raise();
    }
    OnSeasonPassRewardClaimed.Raise(won);
}

void QuestModule::SetSeasonPassReward(const GetSeasonPassRewardResponse& answer) {
    for (const auto& item : _currentSeason->RewardLine.OrEmpty()) {
        if (item->RewardLevel != answer.RewardLevel) continue;
        const bool isFree = answer.RewardLineType == RewardLineType::Free;
        const Ref<RewardSlot>& slot = isFree ? item->FreeRewardSlot : item->PaidRewardSlot;
        // The same season may have begun again: then the one before has paid.
        if (slot->Status == RewardStatus::NotReceived) slot->Status = answer.RewardStatus;
    }
}

void QuestModule::OnClaimAdRewardLineItemResponse(const Ref<ClaimAdRewardLineItemResponse>& answer) {
    if (answer->Error)
        HandleRefusal(*answer);
    else
        ShowReward(answer->Reward, "ad_quest");
    OnAdRewardLineItemClaimed.Raise();
}

}    // namespace Client
