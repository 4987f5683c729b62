#include "progression/quests/quest_window.h"

#include <algorithm>

#include "common/vocabulary.h"
#include "engine/ui/rich_text.h"
#include "foundation/scheduling/director.h"
#include "foundation/scheduling/game_timer.h"
#include "foundation/util/format.h"
#include "foundation/util/time_helper.h"
#include "foundation/util/ui_utils.h"
#include "integrations/track.h"
#include "match_rules/records/player_components.h"
#include "model/configs/find.h"
#include "model/configs/meta/seasons.h"
#include "model/economy/season_pass.h"
#include "network/data/config_system.h"
#include "network/data/entity_templates_holder.h"
#include "player/player_data.h"
#include "progression/quests/quest_cell.h"
#include "progression/quests/quest_module.h"
#include "progression/quests/quest_scroll_data_provider.h"
#include "progression/quests/quest_window_view.h"
#include "progression/quests/reward_looks.h"
#include "progression/quests/season_pass_popup.h"
#include "progression/quests/season_pass_scroll_data_provider.h"
#include "ui/framework/controls/animated_progress_machine.h"
#include "ui/framework/lists/cell_pools.h"
#include "ui/framework/lists/scroll_view_cell.h"
#include "ui/framework/windows/windows_pool.h"
#include "ui/kit/movement.h"
#include "ui/meta_shell/frame/countdown.h"
#include "ui/meta_shell/frame/item_flow.h"

using namespace Client;
using namespace Shared::Messages;
using Shared::Messages::RewardLine::Template::RewardLevelTemplate;

namespace UISystem {

QuestWindowController::QuestWindowController(const Ref<Services>& services)
    : _services(services),
      _quests(Make<QuestScrollDataProvider>(services)),
      _seasonPass(Make<SeasonPassScrollDataProvider>(services)),
      _itemFlow(Make<ItemFlowController>()),
      _barMovement(Make<AnimatedProgressMachine>()),
      _seasonTimer(Make<GameTimer>(Director::Instance().StateScheduler())) {}
QuestWindowController::~QuestWindowController() = default;

QuestWindowView& QuestWindowController::Shown() const { return LocalView<QuestWindowView>(); }

// ---- Opening and closing ----

void QuestWindowController::OnWindowDidShow() {
    Shown().ScrollView->SetPool(&ResourceSystemScrollPool::InstanceForCurrentScene());
    ListenToView();
    ListenToGame();
    _services->Quests->AddRewardPointUpdateDataListener();
    _barMovement->Reset(false);
    std::exchange(InitialSection, SectionType::SeasonPass) == SectionType::Quests ? ToQuestSection()
                                                                                  : ToSeasonPassSection();
    SetupSeason();
}

void QuestWindowController::ListenToView() {
    QuestWindowView& view = Shown();
    Listen(view.TabHolder->OnSeasonPassSectionClicked, Bind<&QuestWindowController::HandleSeasonPassTab>(this));
    Listen(view.TabHolder->OnQuestsSectionClicked, Bind<&QuestWindowController::HandleQuestsTab>(this));
    Listen(view.TabHolder->OnPremiumButtonClicked, Bind<&QuestWindowController::HandlePremium>(this));
    Listen(view.BtnClose->Command().OnClick(), Bind<&QuestWindowController::HandleClose>(this));
    Listen(_quests->OnRewardClaimedOnCellIndex, Bind<&QuestWindowController::HandleRewardClaimed>(this));
    Listen(_quests->OnQuestReloaded, Bind<&QuestWindowController::ReloadList>(this));
    Listen(_quests->OnAdRewardInfoClick, Bind<&QuestWindowController::ShowRewardInfo>(this));
    Listen(_seasonPass->OnSeasonPassUpdated, Bind<&QuestWindowController::HandleSeasonList>(this));
    Listen(_seasonPass->OnRewardCellClick, Bind<&QuestWindowController::HandleSeasonRewardInfo>(this));
}

void QuestWindowController::ListenToGame() {
    _services->Player->AdRewardLine.Bind(Bind<&QuestWindowController::HandleAdRewardLine>(this), true);
    Listen(_services->Quests->OnSeasonPassUpdated, Bind<&QuestWindowController::HandleSeasonPassUpdated>(this));
    Listen(_itemFlow->OnFlowEnded, Bind<&QuestWindowController::HideFlow>(this));
    Listen(_itemFlow->OnFlowFirstReachEnd, Bind<&QuestWindowController::HandleFlowArrived>(this));
    Listen(_barMovement->OnAnimationComplete(), Bind<&QuestWindowController::HandleBarSettled>(this));
    Listen(_seasonTimer->Extention.OnTick, Bind<&QuestWindowController::ShowTimeLeft>(this));
    Listen(_seasonTimer->OnTimerEnded, Bind<&QuestWindowController::HandleSeasonTimerEnded>(this));
}

void QuestWindowController::OnWindowWillHide() {
    _services->Quests->SaveViewedQuests();
    _services->Player->AdRewardLine.Detach(Bind<&QuestWindowController::HandleAdRewardLine>(this));
    _services->Quests->RemoveRewardPointUpdateDataListener();
    _barMovement->Reset(false);
    _quests->Clear();
    _seasonPass->Clear();
    Shown().ScrollView->Clear();
    HideFlow();
}

void QuestWindowController::HandleClose(UIButton&) { WindowsPool::Instance().HideWindow(this); }

// ---- Tabs ----

void QuestWindowController::ToQuestSection() { Shown().TabHolder->ToQuestsSection(true); }
void QuestWindowController::ToSeasonPassSection() { Shown().TabHolder->ToSeasonPassSection(true); }

void QuestWindowController::Track(const char* event) const { Client::Track(*_services, event); }

void QuestWindowController::HandleQuestsTab() {
    Track("rewards_quests");
    _seasonPass->Clear();
    _quests->Init();
    UIDynamicScrollView& list = *Shown().ScrollView;
    list.Clear();
    Shown().MakeRoomForColumnHeads(false);
    list.Setup(_quests.Get(), _quests.Get());
    list.ResetScroll();
}

void QuestWindowController::HandleSeasonPassTab() {
    Track("rewards_spass");
    _quests->Clear();
    _seasonPass->Init();
    UIDynamicScrollView& list = *Shown().ScrollView;
    list.Clear();
    Shown().MakeRoomForColumnHeads(true);
    list.Setup(_seasonPass.Get(), _seasonPass.Get());
    list.ResetScroll();
    ScrollToOwnLevel();
}

void QuestWindowController::ScrollToOwnLevel() {
    const int row = _seasonPass->GetTargetCellIndex();
    if (row >= 0) Shown().ScrollView->ScrollToIndex(row, false);
}

/// There may be more rows, or fewer; the list stays where the player has it.
void QuestWindowController::ReloadList() {
    UIDynamicScrollView& list = *Shown().ScrollView;
    const UIDynamicScrollState place = list.GetScrollState();
    list.ResetScroll();
    if (place.Index >= 0) list.ApplyScrollState(place);
}

Ref<UIScrollViewCell> QuestWindowController::GetQuestCell(const Text& templateId) const {
    const int row = _quests->GetCellIndexForQuest(templateId);
    return row < 0 || !IsActive() ? nullptr : Shown().ScrollView->GetCellForIndex(row);
}

void QuestWindowController::ShowRewardInfo(const Text& entityId) { Client::ShowRewardInfo(_services, entityId); }
void QuestWindowController::HandleSeasonRewardInfo(const Text& entityId) {
    Track("rewards_quests");
    ShowRewardInfo(entityId);
}

void QuestWindowController::HandlePremium() {
    Track("spass_premium_pass_info");
    if (!_seasonPassPopup) _seasonPassPopup = Make<SeasonPassBuyPopupController>(_services);
    WindowsPool::Instance().ShowWindow(_seasonPassPopup, WindowLayer::High);
}

// ---- The season ----

void QuestWindowController::SetupSeason() {
    const auto& season = _services->Quests->CurrentSeason();
    Shown().TabHolder->SwitchSeasonPassPurchaseStatus(season && season->PaidRewardLineUnlocked);
    SetupRewardPointBar();
    SetupSeasonHeader();
}

void QuestWindowController::SetupRewardPointBar() {
    const auto& season = _services->Quests->CurrentSeason();
    const auto config = ConfigLocator::GetTypedConfig<Configs::RewardLevelConfig>();
    std::int32_t level = 1, start = 0, end = 0;
    if (season && config && !config->RewardLevelTemplates.IsBlank()) {
        const auto& levels = config->RewardLevelTemplates.Items();
        auto next = std::ranges::find_if(levels, [&](const auto& known) { return known->Level > season->Level; });
        if (next == levels.end()) --next;    // the top level shows its own points
        level = (*next)->Level;
        end = (*next)->RewardPoints;
        start = next == levels.begin() ? 0 : (*(next - 1))->RewardPoints;
    }
    Shown().LblNextLevel->SetText(std::to_string(level));
    const Ref<UIProgressBarExtention> bar = Shown().ProgressBar->Extension();
    bar->SetTitleType(ProgressBarTitleType::Value);
    bar->SetMaxValue(float(end - start));
    bar->SetCurrentValue(season ? float(season->RewardPoints - start) : 0.0f);
}

void QuestWindowController::SetupSeasonHeader() {
    const auto& season = _services->Quests->CurrentSeason();
    if (!season) return;
    QuestWindowView& view = Shown();
    _shownSeason = season->SeasonNumber;
    const auto config = ConfigLocator::GetTypedConfig<Configs::SeasonsConfig>();
    const auto plan = config ? Configs::FindRow(config->SeasonTemplates.OrEmpty(),
                                                &RewardLine::Template::SeasonTemplate::Id, season->Id)
                             : nullptr;
    view.SeasonName->SetText(plan ? UIUtils::GetUpperString(plan->Name.OrEmpty()) : "");
    view.SeasonNumber->SetText(Format(Game::Vocabulary::SEASON_NUMBER_FORMAT, season->SeasonNumber));
    if (const auto look = _services->Templates->GetVisualSeasonData(season->Id)) {
        const bool hasBanner = !look->banner.IsBlank();
        view.ImgBackWall->SetSource(
            hasBanner ? Engine::Catalogue::Load<Sprite>(EntityTemplatesHolder::GetPathToSeasonPassBanner(look->banner))
                      : nullptr);
        view.ImgBackWall->SetTint(hasBanner ? Color::White() : Color::Clear());
        Color timer;
        if (Engine::ParseColor(look->colorlevelback.OrEmpty(), timer)) view.SetTimerColor(timer);
    }
    for (const Handle<Engine::Label>& digits :
         {view.SeasonTimerHours, view.SeasonTimerMinutes, view.SeasonTimerSeconds})
        digits->SetText("");
    _seasonTimer->Reset();
    if (season->ExpireTimestamp <= TimeHelper::UnixNow()) return;
    _seasonTimer->StartUntil(season->ExpireTimestamp);
    ShowTimeLeft();
}

void QuestWindowController::ShowTimeLeft() {
    const QuestWindowView& view = Shown();
    ShowDaysLeft(_seasonTimer->Extention, {view.SeasonTimerHours, view.SeasonTimerMinutes, view.SeasonTimerSeconds});
}

void QuestWindowController::HandleSeasonTimerEnded() {
    constexpr float SecondsToNextTry = 5;    // the server's clock may be a little behind
    _services->Quests->CheckSeasonPass();
    _seasonTimer->Reset();
    _seasonTimer->Start(SecondsToNextTry);
}

/// A new season takes the place of the old one under the player's eyes.
void QuestWindowController::HandleSeasonPassUpdated() {
    const auto& season = _services->Quests->CurrentSeason();
    if (season && season->SeasonNumber != _shownSeason) SetupSeason();
}

void QuestWindowController::HandleSeasonList() {
    const auto& season = _services->Quests->CurrentSeason();
    Shown().TabHolder->SwitchSeasonPassPurchaseStatus(season && season->PaidRewardLineUnlocked);
    SetupRewardPointBar();
    ReloadList();
    ScrollToOwnLevel();
}

// ---- A claimed quest ----

void QuestWindowController::HandleRewardClaimed(int cellIndex) {
    Shown().ScrollView->UpdateCellAtIndex(cellIndex);    // it is collected; the others keep their places until the end
    const Ref<UIScrollViewCell> cell = Shown().ScrollView->GetCellForIndex(cellIndex);
    HideFlow();    // of a claim just before
    WindowsPool::Instance().ShowWindow(_itemFlow, Layer);
    if (!_itemFlow->IsActive()) return HandleFlowArrived();
    _itemFlow->Play(cell ? &cell->Host() : nullptr, &Shown().ProgressBar->Host(),
                    VisualItemFlowConfig::FlowType::QuestPoint, SoundTypes::None);
}

void QuestWindowController::HideFlow() { WindowsPool::Instance().HideWindow(_itemFlow); }

/// The others still fly while the bar begins to move.
void QuestWindowController::HandleFlowArrived() {
    _nextLevels.clear();
    const auto& steps = _services->Quests->RewardPointUpdateInfo();
    if (steps.empty()) return HandleBarSettled(0);
    for (const RewardPointUpdateData& step : steps) QueueStep(step);
    _barMovement->Start();
}

void QuestWindowController::QueueStep(const RewardPointUpdateData& step) {
    const bool isLevelUp = step.Type == RewardPointUpdateData::UpdateType::LevelUp;
    const auto movement = Make<AnimationProgressAction>();
    movement->SetProgressBar(Shown().ProgressBar.Lock());
    movement->MaxValue = float(step.LevelValue);
    movement->CurrentValue = float(isLevelUp ? step.LevelValue : step.PrevValue);
    movement->TargetValue = isLevelUp ? 0.0f : float(step.CurrentValue);
    movement->AnimationTime = isLevelUp ? 0.1f : 0.3f;

    const auto info = Make<AnimatedProgressInfo>();
    info->AnimationTime = isLevelUp ? 0.3f : 0.4f;
    info->StartStageInfo = Make<AnimationStageInfo>();
    info->StartStageInfo->ExpAction = movement;
    if (isLevelUp) {
        _nextLevels.push_back(step.CurrentValue + 1);
        info->StartStageInfo->CustomAction = Bind<&QuestWindowController::RaiseLevel>(this);
    }
    _barMovement->AddInfo(0, info);
}

void QuestWindowController::RaiseLevel() {
    constexpr float SecondsToNumber = 0.15f;    // when its plate is largest
    Shown().JumpNextLevel();
    Director::Instance().StateScheduler().Schedule(Bind<&QuestWindowController::ShowNextLevel>(this), SecondsToNumber);
}

void QuestWindowController::ShowNextLevel() {
    if (_nextLevels.empty() || !IsActive()) return;
    Shown().LblNextLevel->SetText(std::to_string(_nextLevels.front()));
    _nextLevels.pop_front();
}

std::map<std::string, Ref<QuestCell>> QuestWindowController::ShownQuests() const {
    std::map<std::string, Ref<QuestCell>> cells;
    const UIDynamicScrollView& list = *Shown().ScrollView;
    for (int i = std::max(0, list.Index()); const auto cell = list.GetCellForIndex(i); ++i)
        if (const auto quest = cell.As<QuestCell>()) cells.emplace(*quest->QuestId(), quest);
    return cells;
}

/// The claimed quest goes to the end of its list, and the others are seen closing up.
void QuestWindowController::HandleBarSettled(int) {
    _barMovement->Stop();
    SetupRewardPointBar();
    std::map<std::string, Vector3> places;
    for (const auto& [id, cell] : ShownQuests()) places.emplace(id, Rectangle::On(cell->Host())->WorldCenter());
    _quests->Refresh();
    ReloadList();
    for (const auto& [id, cell] : ShownQuests()) {
        const auto before = places.find(id);
        if (before == places.end()) continue;
        const Vector3 away = before->second - Rectangle::On(cell->Host())->WorldCenter();
        Kit::GlideFrom(cell->Host(), {0, away.Y / cell->Host().Scale().Y});
    }
}

}    // namespace UISystem
