/*
 * Runs one scroll list that shows either a league's table of players or all leagues, with a head
 * to match. Setup wires the timer, the buttons and the rating flags and picks the current league;
 * a Switch call then draws a layout. Both layouts begin in ShowLayout, which empties what they
 * share. When a rating flag turns true the table is drawn again, and a climb kept by
 * RunPlayerProgress waits for that moment. Promotion works on the list of leagues and turns its
 * blocker off at the end.
 */
#include "progression/leagues/league_body.h"

#include "foundation/scheduling/director.h"
#include "foundation/scheduling/game_timer.h"
#include "foundation/sound/sound_behaviour.h"
#include "foundation/util/time_helper.h"
#include "foundation/util/ui_utils.h"
#include "integrations/track.h"
#include "match_rules/records/player_components.h"
#include "model/progression/leagues.h"
#include "network/data/entity_templates_holder.h"
#include "player/player_data.h"
#include "progression/leagues/league_info_cell.h"
#include "progression/leagues/league_info_data_provider.h"
#include "progression/leagues/league_module.h"
#include "progression/leagues/league_player_cell_mover.h"
#include "progression/leagues/league_player_data_provider.h"
#include "progression/quests/reward_looks.h"
#include "protocol/messages/match_completed.h"
#include "ui/framework/lists/cell_pools.h"
#include "ui/framework/windows/windows_pool.h"
#include "ui/meta_shell/frame/countdown.h"
#include "ui/meta_shell/profile/profile_window.h"

using namespace Client;
using Shared::Messages::LeagueChanges;
using Shared::Messages::Leagues::LeagueInfo;

namespace UISystem {

// ---- With its window ----

void LeagueBody::Setup(const Ref<Services>& services, std::string leagueSource) {
    _services = services;
    _leagueSource = std::move(leagueSource);
    // While this is false, HandleRating ignores the tables that come, so nothing is drawn before
    // the owner has called a Switch method.
    _isPlayerLayout = false;
    _playerDataProvider = Make<LeaguePlayerDataProvider>(services);
    _leagueDataProvider = Make<LeagueInfoDataProvider>(services);
    _playerDataProvider->OnChestIconClicked.Attach(Bind<&LeagueBody::HandleChest>(this));
    _playerDataProvider->OnProfileClicked.Attach(Bind<&LeagueBody::HandleProfile>(this));
    _playerDataProvider->OnPlayerCellVisibilityChanged.Attach(Bind<&LeagueBody::HandleOwnRowVisibility>(this));
    _leagueTimer = Make<GameTimer>(Director::Instance().StateScheduler());
    _leagueTimer->Extention.OnTick.Attach(Bind<&LeagueBody::ShowTimeLeft>(this));
    _leagueTimer->OnTimerEnded.Attach(Bind<&LeagueBody::HandleTimerEnded>(this));
    _mover = Make<LeaguePlayerCellMover>(_playerDataProvider, Scroll.Lock(), *ObjMovedContentHolder);
    Scroll->SetPool(&ResourceSystemScrollPool::InstanceForCurrentScene());
    BtnToLeagueLayout->Command().OnClick().Attach(Bind<&LeagueBody::HandleToLeagues>(this));
    BtnToPlayerLayout->Command().OnClick().Attach(Bind<&LeagueBody::HandleToPlayers>(this));
    _subscriptions.Listen(services->Leagues->CurrentLeagueRatingUpdated(),
                          Bind<&LeagueBody::HandleCurrentRating>(this));
    _subscriptions.Listen(services->Leagues->PreviousLeagueRatingUpdated(),
                          Bind<&LeagueBody::HandlePreviousRating>(this));
    ToCurrentLeague();
    if (_leagueId.IsBlank()) LogError("leagues", "Current league is empty!!!!!");
}

// Does nothing before Setup or on a second call, since _services is then null. The list is emptied
// while the data providers still live, because it was set up with pointers to them.
void LeagueBody::Clear() {
    if (!_services) return;
    _subscriptions.End();
    _mover->Clear();
    Scroll->Clear();
    _leagueTimer->Reset();
    _playerDataProvider = nullptr;
    _leagueDataProvider = nullptr;
    _mover = nullptr;
    _leagueTimer = nullptr;
    _keptProgress = nullptr;
    _services = nullptr;
}

// Position 0 stands for none and is left out of the event, so rows are counted from 1:
// HandleProfile sends index + 1.
void LeagueBody::Track(const char* event, int position) const {
    AnalyticData data{{"league_source", _leagueSource}};
    if (position > 0) data.Add("league_selected_position", position);
    Client::Track(*_services, event, data);
}

// ---- Which league ----

void LeagueBody::ShowLeague(const Ref<LeagueInfo>& info, bool isCurrent) {
    // Without info the id is blank and the version -1. The screen keeps the old league until a
    // later call draws from these fields.
    _leagueId = info ? info->LeagueId : Text("");
    _leagueVersion = info && info->VersionInfo ? info->VersionInfo->Version : -1;
    _isCurrentLeague = isCurrent;
}
void LeagueBody::ToCurrentLeague() {
    const auto leagues = _services->Player->Leagues.Get();
    ShowLeague(leagues ? leagues->CurrentLeagueInfo : nullptr, true);
}
void LeagueBody::ToPreviousLeague() {
    const auto leagues = _services->Player->Leagues.Get();
    ShowLeague(leagues ? leagues->PreviousLeagueInfo : nullptr, false);
}

// ---- The two layouts ----

void LeagueBody::ShowLayout(bool isPlayerLayout) {
    // Takes down what either layout may have left, before the caller fills a data provider anew: a
    // running climb, the countdown, the pinned row and the cells. HandleOwnRowVisibility brings
    // the pinned row back when it is needed.
    _isPlayerLayout = isPlayerLayout;
    _mover->Clear();
    _leagueTimer->Reset();
    ObjPlayerHead->SetActive(isPlayerLayout);
    ObjLeagueHead->SetActive(!isPlayerLayout);
    PlayerCell->Host().SetActive(false);
    Scroll->Clear();
}

void LeagueBody::SwitchToPlayerLayout() {
    LeagueModule& module = *_services->Leagues;
    ObjWaiting->SetActive(
        !(_isCurrentLeague ? module.CurrentLeagueRatingUpdated() : module.PreviousLeagueRatingUpdated()).Get());
    ToPlayerLayout();
}

void LeagueBody::ToPlayerLayout() {
    ShowLayout(true);
    ObjCurrentLeagueHolder->SetActive(_isCurrentLeague);
    ObjPreviousLeagueHolder->SetActive(!_isCurrentLeague);
    ShowHead();
    StartCountdown();
    // ShowLayout has emptied the list, so the other provider can let go of its rows. Init has to
    // precede Scroll->Setup and GetTargetCellIndex, which both rely on the league it is given.
    _leagueDataProvider->Clear();
    _playerDataProvider->Init(_leagueId, _leagueVersion);
    _playerDataProvider->SetupPlayerCell(*PlayerCell);
    Scroll->Setup(_playerDataProvider.Get(), _playerDataProvider.Get());
    Scroll->Spacing = 0;
    Scroll->ResetScroll();
    Scroll->ScrollToIndex(_playerDataProvider->GetTargetCellIndex(), false);
}

void LeagueBody::SwitchToLeagueLayout() {
    ObjWaiting->SetActive(false);
    ToLeagueLayout();
}

void LeagueBody::ToLeagueLayout() {
    constexpr float Gap = 36;
    ShowLayout(false);
    // An earlier PrepareForLeaguePromotion may have swapped these two titles; each return to the
    // list puts them back.
    ObjCurrentLeagueInfoHolder->SetActive(true);
    ObjPromotedLeagueInfoHolder->SetActive(false);
    _playerDataProvider->Clear();
    _leagueDataProvider->Init(_leagueId);
    Scroll->Setup(_leagueDataProvider.Get(), _leagueDataProvider.Get());
    Scroll->Spacing = Gap;
    Scroll->ResetScroll();
    Scroll->ScrollToIndex(_leagueDataProvider->GetTargetCellIndex(), false);
}

void LeagueBody::Refresh() {
    if (_isPlayerLayout) return SwitchToPlayerLayout();
    _leagueDataProvider->Init(_leagueId);
    Scroll->ReloadData();
}

void LeagueBody::HandleToLeagues(UIButton&) {
    Track("leagues_view_all_leagues");
    SwitchToLeagueLayout();
}
void LeagueBody::HandleToPlayers(UIButton&) {
    Track("leagues_back_to_leaderboard");
    SwitchToPlayerLayout();
}

// ---- The head ----

void LeagueBody::ShowHead() {
    // A league without visual data gets an empty name and a hidden icon, so the look of the league
    // shown before does not stay.
    const auto look = _services->Templates->GetVisualLeagueData(_leagueId);
    ImgLeagueIcon->Host().SetActive(bool(look));
    LblLeagueName->SetText(look ? Text(UIUtils::GetUpperString(look->name.OrEmpty())) : Text(""));
    if (look)
        ImgLeagueIcon->SetSource(
            Engine::Catalogue::Load<Sprite>(EntityTemplatesHolder::GetPathToLeagueIcon(look->icon)));
}

void LeagueBody::StartCountdown() {
    // The digits stay blank for a previous league, for missing info and for an end that has
    // passed. In the first two cases end is 0, which lies before the current time. ShowLayout has
    // already reset the timer, so nothing ticks then.
    for (const Handle<Engine::Label>& digits : LblTimerDigits) digits->SetText("");
    const auto leagues = _services->Player->Leagues.Get();
    const auto info = _isCurrentLeague && leagues ? leagues->CurrentLeagueInfo : nullptr;
    const std::int32_t end = info && info->VersionInfo ? info->VersionInfo->ExpireTimestamp : 0;
    if (end <= TimeHelper::UnixNow()) return;
    _leagueTimer->StartUntil(end);
    ShowTimeLeft();
}

// The retry is started before the event is raised, so a listener has the last word: a redraw
// resets the timer in ShowLayout, and Clear drops it. Without such an answer the timer ends again
// after 5 seconds and the event is raised once more.
void LeagueBody::HandleTimerEnded() {
    constexpr float SecondsToNextTry = 5;    // the server's clock may be a little behind
    _leagueTimer->Reset();
    _leagueTimer->Start(SecondsToNextTry);
    OnLeagueTimerEnded.Raise();
}

void LeagueBody::ShowTimeLeft() { ShowDaysLeft(_leagueTimer->Extention, LblTimerDigits); }

// ---- Tables that come ----

void LeagueBody::HandleCurrentRating(bool isUpdated) {
    // The table goes first: ToPlayerLayout clears the mover, which would cut short a climb begun
    // before it.
    HandleRating(isUpdated, true);
    if (isUpdated) PlayKeptProgress();
}
void LeagueBody::HandlePreviousRating(bool isUpdated) { HandleRating(isUpdated, false); }

void LeagueBody::HandleRating(bool isUpdated, bool isOfCurrent) {
    // A table of the league that is not on show, or one that comes while all leagues are listed,
    // is passed over. False brings back the waiting sign and leaves the rows as they are.
    if (!_isPlayerLayout || _isCurrentLeague != isOfCurrent) return;
    ObjWaiting->SetActive(!isUpdated);
    if (isUpdated) ToPlayerLayout();
}

// ---- The player's climb ----

void LeagueBody::MovePlayerCell(int movedFromIndex, int movedToIndex) {
    if (!_isPlayerLayout) return;
    _playerDataProvider->MovePlayerCell(movedFromIndex, movedToIndex);
    Scroll->ResetScroll();
    Scroll->ScrollToIndex(_playerDataProvider->GetTargetCellIndex(), false);
}

void LeagueBody::RunPlayerProgress(const Ref<LeagueChanges>& changes, SceneObject* blocker) {
    // Stored even when the table is already here, so that both ways run through PlayKeptProgress.
    // A second call before the table comes replaces the first climb.
    _keptProgress = changes;
    _objBlocker = blocker;
    if (_services->Leagues->CurrentLeagueRatingUpdated().Get()) PlayKeptProgress();
}

void LeagueBody::PlayKeptProgress() {
    // Emptied before the check, so a climb plays at most once; if all leagues are listed by then,
    // it is dropped and not kept for later.
    const Ref<LeagueChanges> changes = std::exchange(_keptProgress, nullptr);
    if (!changes || !_isPlayerLayout) return;
    _mover->RunPlayerMoveAnimation(*changes, _objBlocker.Get());
    _sound->Play(SoundTypes::ItemUpgrade, false);
}

/// The own row stays in sight: its copy lies at the edge beyond which it is.
void LeagueBody::HandleOwnRowVisibility(bool isVisible, int row) {
    constexpr int RowsToMiddle = 4;
    PlayerCell->Host().SetActive(!isVisible);
    if (isVisible) return;
    // With Index() at 10, rows up to 14 put the copy at the upper edge (1), and rows from 15 on at
    // the lower edge (0).
    const float edge = row <= Scroll->Index() + RowsToMiddle ? 1 : 0;
    Rectangle& place = *Rectangle::On(PlayerCell->Host());
    const float height = PlayerCell->OwnSize().Y;
    place.SetAnchors({0, edge}, {1, edge});
    place.SetPivot({0.5f, edge});
    place.SetSizeDelta({0, height});
    place.SetAnchoredPosition({});
}

// ---- A new league ----

void LeagueBody::PrepareForLeaguePromotion(SceneObject* blocker) {
    // Expects the list of leagues to be open, since it looks for the player's row there. The
    // blocker stays on until HandlePromotionEnded turns it off.
    _objBlocker = blocker;
    ObjCurrentLeagueInfoHolder->SetActive(false);
    ObjPromotedLeagueInfoHolder->SetActive(true);
    const auto leagues = _services->Player->Leagues.Get();
    // The same league id before and after means that the player has stayed, which changes the
    // words over the list.
    const bool hasStayed = leagues && leagues->PreviousLeagueInfo &&
                           leagues->PreviousLeagueInfo->LeagueId == leagues->CurrentLeagueInfo->LeagueId;
    ObjPromotedLeagueInfoHolder->FindBelow<Label>()->SetText(hasStayed ? "STILL ON TOP!" : "NEW LEAGUE!");
    if (blocker) blocker->SetActive(true);
    const auto cell = Scroll->GetCellForIndex(_leagueDataProvider->GetPlayerCellIndex()).As<LeagueInfoCell>();
    if (cell) cell->PrepareForPromotionAnimation();
}

void LeagueBody::RunLeaguePromotion() {
    const auto cell = Scroll->GetCellForIndex(_leagueDataProvider->GetPlayerCellIndex()).As<LeagueInfoCell>();
    // With no row to animate the end is called at once, so the blocker does not stay on.
    if (!cell) return HandlePromotionEnded();
    cell->RunPromotionAnimation(Bind<&LeagueBody::HandlePromotionEnded>(this));
}

void LeagueBody::HandlePromotionEnded() {
    if (_objBlocker) _objBlocker->SetActive(false);
    _objBlocker = nullptr;
}

// ---- Taps on a row ----

void LeagueBody::HandleChest(const Text& chestId) {
    Track("leagues_leaderboard_chest_tap");
    ShowRewardInfo(_services, chestId);
}

void LeagueBody::HandleProfile(const Text& playerId) {
    const LeagueModule& module = *_services->Leagues;
    // The table is searched at the time of the tap; a player who is not found in it yields no
    // slot, and then nothing is tracked or opened.
    const int index = module.GetLeagueRatingSlotIndexForPlayerId(_leagueId, _leagueVersion, playerId);
    const auto slot = module.GetLeagueRatingSlotByIndex(_leagueId, _leagueVersion, index);
    if (!slot) return;
    Track("leagues_leaderboard_player_tap", index + 1);
    const auto profile = Make<ProfileMenuController>(_services);
    WindowsPool::Instance().ShowWindow(profile, WindowLayer::High);
    profile->ShowProfile(slot->Profile, ProfileMenuController::ProfileShowSource::league);
}

}    // namespace UISystem
