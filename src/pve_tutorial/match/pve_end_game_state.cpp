#include "pve_tutorial/match/pve_end_game_state.h"

#include "common/vocabulary.h"
#include "engine/scene/scene.h"
#include "foundation/scheduling/director.h"
#include "foundation/sound/sound_manager.h"
#include "gameplay/cameras/game_animations_state_controller.h"
#include "gameplay/hall/crowd.h"
#include "gameplay/looks/ingame_fx_manager.h"
#include "gameplay/looks/unit_animator.h"
#include "gameplay/looks/visual_configs.h"
#include "gameplay/pins/pin_behaviours.h"
#include "gameplay/prediction/trajectory_predictor_manager.h"
#include "integrations/ad_integration.h"
#include "match_flow/hud/game_result_fx.h"
#include "match_rules/records/player_components.h"
#include "model/entities/consumables.h"
#include "model/progression/fame.h"
#include "network/handlers/network_layer.h"
#include "pve_tutorial/match/tower_prize.h"
#include "pve_tutorial/tower/last_chance_window.h"
#include "ui/framework/windows/windows_pool.h"
#include "ui/store/chests/chest_open_window.h"

namespace Game {

using Core::InGameState;
using namespace Shared::Messages::Fame;
using UISystem::PVEPostgameLastChanceController;

PVEEndGameState::PVEEndGameState(PVEGameStateMachine* match) : BaseState(match) {}
PVEEndGameState::~PVEEndGameState() = default;

bool PVEEndGameState::IsLost() const { return _context->Rules->IsPlayerLeave || _context->Rules->IsFrameFailed(); }

void PVEEndGameState::OnEnter() {
    PVEGameStateMachine& match = *_context;
    _pveRewardResponse = nullptr;
    _isTowerShown = _isLooseTracked = _isGameRestarted = false;
    _afterTower = nullptr;
    match.HideTower();
    match.Screen().ExtraEffects->StopFullScreenFX();
    match.PinBehaviours->OnEndThrow();
    match.Window->EndGame();
    Listen(match.Tower->OnAnimationEnded, Bind<&PVEEndGameState::HandleTowerShown>(this));
    ListenWithErrors(*match.Services->Network, Bind<&PVEEndGameState::HandleReward>(this));
    Listen(*match.Services->Network, Bind<&PVEEndGameState::HandleLossTold>(this));
    Listen(match.Services->Network->OnAnswersLost, Bind<&PVEEndGameState::HandleAnswersLost>(this));
    _isServerAsked = false;
    if (!IsLost()) Cheer();

    constexpr float Pause = 1.3f, CharacterSeconds = 2;
    Scheduler& scheduler = Director::Instance().StateScheduler();
    scheduler.Schedule(Bind<&PVEEndGameState::PlayCharacter>(this), Pause);
    scheduler.Schedule(Bind<&PVEEndGameState::ShowPostGame>(this), Pause + CharacterSeconds);
}

/// At once: the bowler comes later, and the prize later still.
void PVEEndGameState::Cheer() {
    _context->Screen().GameResultFX->PlayTowerClearedFX();
    if (const auto crowd = Scenes::FindFirst<Gameplay::Crowd>()) crowd->Applaud();
}

void PVEEndGameState::PlayCharacter() {
    using Mood = UnitAnimator::UnitAnimationTypes;
    _context->Scene().GameAnimationController->ShowCharacter();
    _context->Scene().UnitAnimator->PlayUnitAnimation(IsLost() ? Mood::Sadness : Mood::Happiness, false);
    if (!IsLost()) _context->Scene().UnitAnimator->Celebrate();
    const auto crowd = IsLost() ? nullptr : Scenes::FindFirst<Gameplay::Crowd>();
    if (crowd) crowd->Applaud();
}

void PVEEndGameState::ShowPostGame() {
    PVEGameStateMachine& match = *_context;
    match.Scene().GameAnimationController->ShowEndGame();
    WindowsPool::Instance().HideWindow(match.Window);
    match.ShowTower();
    if (IsLost()) {
        if (!match.Rules->IsPlayerLeave) TellLoss();
        AfterTower(&PVEEndGameState::OnTowerFailed);
        match.Tower->FailFrame(match.Rules->CompletedFrames, match.Rules->IsPlayerLeave);
    } else {
        AskForReward();
        AfterTower(&PVEEndGameState::OnTowerCompleted);
        match.Tower->CompleteTower();
    }
}

void PVEEndGameState::HandleTowerShown() {
    if (const auto next = std::exchange(_afterTower, nullptr)) (this->*next)();
}

// ---- Won ----

void PVEEndGameState::AskForReward() {
    const auto request = Make<GetPveLevelRewardRequest>();
    request->PveLevel = _context->Rules->PVELevel->PVELevelId;
    request->FameStep = _context->Rules->FameStepId;
    request->FameLevel = _context->Rules->FameLevelId;
    if (!_isServerAsked) ExpectTowerPrize(*_context->Services->Player, *request);
    _isServerAsked = true;
    _context->Services->Network->Send(request);
}

/// Once the lost frame has been paid for, the tower is neither won nor lost any more.
void PVEEndGameState::HandleAnswersLost() {
    if (!_isServerAsked || _isGameRestarted) return;
    if (!IsLost() && !_pveRewardResponse) AskForReward();
    if (IsLost() && !_isLooseTracked) TellLoss();
}

void PVEEndGameState::HandleReward(const Ref<Reward>& answer) {
    if (_pveRewardResponse) return;    // asked twice
    ForgetTowerPrize();
    _pveRewardResponse = answer;
    if (_isTowerShown) ShowReward();
}

void PVEEndGameState::OnTowerCompleted() {
    _isTowerShown = true;
    if (_pveRewardResponse) ShowReward();
}

void PVEEndGameState::ShowReward() {
    const auto chest = _pveRewardResponse->AddedEntity.As<Shared::Messages::Entities::ChestItem>();
    if (!chest) return _context->OnMainMenu();
    const auto window = Make<UISystem::ChestOpenWindowController>(_context->Services, chest, "pve");
    window->SelectedSponsorId = _context->SelectedSponsor();
    Listen(window->OnWindowHide(), Bind<&PVEEndGameState::HandleChestClosed>(this));
    WindowsPool::Instance().ShowWindow(window, WindowLayer::Blocker);
}

// ---- Lost ----

void PVEEndGameState::TellLoss() {
    const auto request = Make<OnPveLooseRequest>();
    request->PveLevel = _context->Rules->PVELevel->PVELevelId;
    _isServerAsked = true;
    _context->Services->Network->Send(request);
}

void PVEEndGameState::OnTowerFailed() {
    PVEGameStateMachine& match = *_context;
    if (match.Rules->IsPlayerLeave) return match.OnMainMenu();
    const auto& frame = *match.Rules->CurrentFrame;
    const bool isOutOfShots = frame.ThrowCount >= 1 && match.Rules->FrameCompletedThrows == frame.ThrowCount;
    _lastChanceController =
        Make<PVEPostgameLastChanceController>(match.Services,
                                              std::string(isOutOfShots ? Game::Vocabulary::LAST_CHANCE_NO_SHOTS_MESSAGE
                                                                       : Game::Vocabulary::LAST_CHANCE_NO_TIME_MESSAGE),
                                              match.Rules);
    _lastChanceController->OnGiveUP = Bind<&PVEEndGameState::HandleGiveUp>(this);
    _lastChanceController->OnRestart = Bind<&PVEEndGameState::HandleRestart>(this);
    WindowsPool::Instance().ShowWindow(_lastChanceController, WindowLayer::Blocker);
}

void PVEEndGameState::HandleRestart() {
    PVEGameStateMachine& match = *_context;
    _isGameRestarted = true;
    match.Lane->Course->OnMatchStart();
    match.Rules->Reset();
    WindowsPool::Instance().ShowWindow(match.Window, WindowLayer::Default);
    match.Scene().IngameFXManager->StopBallTrailFX();
    AfterTower(&PVEEndGameState::OnTowerRewound);
    match.Tower->RewindTower(match.Rules->CompletedFrames);
    const auto* room = LocalConfigHolder::Default()->VisualRoomsConfig->GetRoomData(match.Rules->PVELevel->RoomId);
    if (room) SoundManager::Instance().PlayMusic(room->RoomMusic, SoundTypes::RoomMusic, room->MusicVolume, true);
}

void PVEEndGameState::OnTowerRewound() {
    _context->HideTower();
    _context->SwitchState(InGameState::Turn);
}

void PVEEndGameState::HandleGiveUp() {
    using Placement = Shared::Messages::Placements::Configs::PlacementId;
    PVEGameStateMachine& match = *_context;
    const auto& ads = match.Services->Ads;
    if (!_isLooseTracked || !ads || !ads->IsRewardAvalible(Placement::PveLooseCompensation)) return match.OnMainMenu();
    HideLastChance();
    AfterTower(&PVEEndGameState::ToMainMenu);
    match.Tower->ShowAdOnLose();
}

void PVEEndGameState::HideLastChance() {
    if (!_lastChanceController) return;
    const auto window = std::exchange(_lastChanceController, nullptr);
    window->OnGiveUP = window->OnRestart = {};
    if (window->IsActive()) WindowsPool::Instance().HideWindow(window);
}

void PVEEndGameState::OnExit() {
    PVEGameStateMachine& match = *_context;
    Director::Instance().StateScheduler().UnscheduleAllByTarget(this);
    HideLastChance();
    if (_isGameRestarted) return match.Window->StartGame();
    if (match.Lane->Parts.ObjectHolder) match.Scene().TrajectoryPredictionManager->UnloadPhysics();
}

}    // namespace Game
