#include "match_flow/states/end_game_state.h"

#include "foundation/config/player_storage.h"
#include "foundation/config/stored_names.h"
#include "foundation/scheduling/director.h"
#include "gameplay/cameras/game_animations_state_controller.h"
#include "gameplay/hall/crowd.h"
#include "gameplay/looks/unit_animator.h"
#include "gameplay/prediction/trajectory_predictor_manager.h"
#include "integrations/ad_interstitial_helper.h"
#include "integrations/track.h"
#include "match_flow/chat/emoji_chat_module.h"
#include "match_flow/windows/new_room_popup.h"
#include "match_flow/windows/post_game_window.h"
#include "match_rules/records/recorded_replay.h"
#include "model/economy/chests.h"
#include "modules/tutorial_module.h"
#include "progression/leagues/league_info_popup.h"
#include "progression/leagues/league_module.h"
#include "progression/quests/quest_module.h"
#include "protocol/messages/match_completed.h"
#include "ui/framework/windows/windows_pool.h"

namespace Game {

using State = Shared::Messages::MatchCompleted::CompletedState;

EndGameState::EndGameState(GameStateMachine* match)
    : BaseState(match),
      _interstitial(Make<Client::AdInterstitialHelper>(match->Services->Player, match->Services->Ads)) {}
EndGameState::~EndGameState() = default;

void EndGameState::OnEnter() {
    GameStateMachine& match = *_context;
    if (match.Match->CustomNetworkMode == Core::CustomNetworkMode::Practice ||
        match.Match->CustomNetworkMode == Core::CustomNetworkMode::Experiment)
        return match.OnMainMenu();

    match.Chat->SwitchInput(false);
    match.Chat->Clear();
    _next = 0;
    Listen(_interstitial->OnInterstitialFlowEnded, Bind<&EndGameState::ShowNext>(this));
    Listen(match.Services->Player->LastMatchData.LastMatchCompleted, Bind<&EndGameState::OnMatchCompleted>(this));
    _postGame = Make<UISystem::PostGameController>(match.Services, &match);
    Listen(_postGame->OnContinueClick, Bind<&EndGameState::OnContinue>(this));

    SaveRecording();
    match.Window->EndGame();

    constexpr float Pause = 1.3f;
    Director::Instance().StateScheduler().Schedule(Bind<&EndGameState::PlayCharacter>(this), Pause);
}

void EndGameState::OnMatchCompleted(const Ref<MatchCompleted>& result) {
    if (result && _context->Services->Leagues) _context->Services->Leagues->CheckLeagues();
    const auto crowd = result ? Scenes::FindFirst<Gameplay::Crowd>() : nullptr;    // for the winner, whoever it is
    if (crowd) crowd->Applaud();
}

void EndGameState::SaveRecording() const {
    const auto& recorded = _context->Recorded;
    if (!recorded || _context->IsMatchLeaved) return;
    try {
        recorded->SetMatchData(_context->Match->GetPlayerMatchData(_context->LocalId()));
        LogInfo("replay", "the match is kept in ", recorded->Save());
    } catch (const std::exception& error) {
        LogError("replay", "the match is not kept: ", error.what());
    }
}

/// While nobody knows who has won there is neither joy nor grief.
void EndGameState::PlayCharacter() {
    if (_context->Services->Quests) _context->Services->Quests->StopShowQuestPopup(false);
    const auto result = _context->Services->Player->LastMatchData.LastMatchCompleted.Value();
    if (!result) return ShowResult();

    constexpr float Seconds = 2;
    Director::Instance().StateScheduler().Schedule(Bind<&EndGameState::ShowResult>(this), Seconds);
    using Mood = UnitAnimator::UnitAnimationTypes;
    const bool isLost = result->State == State::Loose;
    _context->Scene().GameAnimationController->ShowCharacter();
    _context->Scene().UnitAnimator->PlayUnitAnimation(isLost ? Mood::Sadness : Mood::Happiness, false);
    if (result->State == State::Win) _context->Scene().UnitAnimator->Celebrate();
}

void EndGameState::ShowResult() {
    _context->Scene().GameAnimationController->ShowEndGame();
    WindowsPool::Instance().HideWindow(_context->Window);
    WindowsPool::Instance().ShowWindow(_postGame, WindowLayer::Default);
    constexpr float ResultSeconds = 4;
    Director::Instance().StateScheduler().Schedule(Bind<&EndGameState::GoOnWithQuests>(this), ResultSeconds);
}

/// Their notes lie over who has won, which is to be seen first.
void EndGameState::GoOnWithQuests() {
    if (_context->Services->Quests) _context->Services->Quests->StartShowQuestPopups();
}

void EndGameState::OnExit() {
    GameStateMachine& match = *_context;
    Director::Instance().StateScheduler().UnscheduleAllByTarget(this);
    if (match.Lane->Parts.ObjectHolder) match.Scene().TrajectoryPredictionManager->UnloadPhysics();
    if (_postGame) WindowsPool::Instance().HideWindow(std::exchange(_postGame, nullptr));
}

// ---- What follows the result

void EndGameState::OnContinue() {
    const auto& tutorial = _context->Services->Tutorial;
    if (tutorial && tutorial->IsStageActive(Tutorial::TutorialStage::Fifth)) {
        tutorial->CompleteStage(Tutorial::TutorialStage::Fifth);
        // The server pays now: in the menu the purse is full already, and nothing more flies to it.
        if (const auto won = _context->Services->Player->WonMatch())
            PlayerStorage::SetString(Vocabulary::LAST_SHOWED_MATCH_GUID, won->MatchId.ToText());
        _context->Services->Network->Send(Make<Shared::Messages::RewardLine::GiveTutorialWinChestRequest>());
    }
    ShowNext();
}

void EndGameState::ShowNext() {
    using Step = bool (EndGameState::*)();
    constexpr Step Steps[] = {&EndGameState::TryShowInterstitial, &EndGameState::TryShowNewRoom,
                              &EndGameState::TryShowLeague, &EndGameState::ExitToMainMenu};
    const Ref<EndGameState> kept = this;
    while (_next < static_cast<int>(std::size(Steps)))
        if ((this->*Steps[_next++])()) return;
}

bool EndGameState::TryShowInterstitial() {
    return _context->Services->Player->WonMatch() &&
           _context->Match->CustomNetworkMode == Core::CustomNetworkMode::None && _interstitial->TryShowInterstitial();
}

bool EndGameState::TryShowNewRoom() {
    Client::PlayerData& player = *_context->Services->Player;
    const std::int32_t room = player.WonMatch() ? player.TakeNewRoom() : 0;
    if (room == 0) return false;
    Show(Make<UISystem::NewRoomPopupController>(room));
    return true;
}

bool EndGameState::TryShowLeague() {
    const Client::Services& services = *_context->Services;
    const auto rise = UISystem::RiseInLastMatch(*services.Player);
    if (!rise || !services.Player->AreLeaguesOpen()) return false;
    Track(services, "leagues_show_status_popup", {{"leagues_show_status_popup_source", "match"}});
    const auto popup = Make<UISystem::LeagueInfoPopupController>(_context->Services);
    Show(popup);
    popup->RunPlayerProgress(rise);
    return true;
}

void EndGameState::Show(const Ref<BaseController>& popup) {
    _popup = popup;
    Listen(popup->OnWindowHide(), Bind<&EndGameState::OnPopupHidden>(this));
    WindowsPool::Instance().ShowWindow(popup, WindowLayer::Default);
}

bool EndGameState::ExitToMainMenu() {
    _context->OnMainMenu();
    return true;
}

}    // namespace Game
