#include "pve_tutorial/match/pve_game_state_machine.h"

#include "gameplay/pins/pin_behaviours.h"
#include "gameplay/pins/pin_holder.h"
#include "model/configs/find.h"
#include "model/configs/match/fame_levels.h"
#include "model/progression/fame.h"
#include "modules/routers/pve_network_router.h"
#include "network/data/config_system.h"
#include "network/handlers/network_layer.h"
#include "pve_tutorial/fame_progress.h"
#include "pve_tutorial/match/pve_end_game_state.h"
#include "pve_tutorial/match/pve_game_states.h"
#include "ui/framework/windows/windows_pool.h"

namespace Game {

using Core::InGameState;
using namespace Shared::Messages::Configs;
using Client::ConfigLocator;
using Client::Network::Handler::PVENetworkRouter;

namespace {

/// The room's lane with the tower's own rules for aiming and balls.
Ref<RoomGame> LaneFor(const PVELevel& level) {
    const auto room = Make<RoomGame>(*ConfigLocator::GetTypedConfig<RoomsConfig>()->GetRoomDataOfFirst(level.RoomId));
    room->AccuracyMultiplier = level.AccuracyMultiplier;
    if (level.PowerToBallMass) room->PowerToBallMass = level.PowerToBallMass;
    return room;
}

std::int32_t TowerTypeOf(const PVENetworkRouter& router) {
    const auto level = ConfigLocator::GetTypedConfig<FameLevelConfig>()->GetFameLevelById(router.SelectedFameLevel);
    const auto step = level ? FindRow(level->FameSteps, &FameStep::FameStepId, router.SelectedFameStep) : nullptr;
    const auto tower =
        step ? FindRow(step->PVELevels, &PVELevelOrder::PVELevelID, router.SelectedPVELevel->PVELevelId) : nullptr;
    return tower ? tower->Order : 1;
}

}    // namespace

PVEGameStateMachine::PVEGameStateMachine(const Ref<Client::Services>& services, const Ref<Game::ObjectHolder>& scene)
    : Services(services),
      Rules(Make<PVE::PVEMatchModule>(services->Player)),
      Window(Make<UISystem::PVEInGameController>(services)),
      Tower(Make<UISystem::PVEIngameTowerController>(services, Rules)) {
    const auto router = services->Network->GetRouter().template As<PVENetworkRouter>();
    if (!router) {
        LogError("towers", "no tower has been chosen; back to the menu");
        _isLeaving = true;
        return;
    }
    SetupRules(*router);
    scene->PinHolder->SpawnPins(std::max(Rules->MaxPinCount, 1));
    Lane = Make<LaneSetup>(scene, services->Player, services->Templates, LaneFor(*router->SelectedPVELevel));
    PinBehaviours = Make<PinBehaviourModule>(scene->PinHolder.Lock());
    Window->OnMatchLeave.Attach(Bind<&PVEGameStateMachine::HandleMatchLeave>(this));
    Rules->OnFrameTimerEnded.Attach(Bind<&PVEGameStateMachine::HandleFrameTimerEnded>(this));

    AddState(InGameState::Prepair, Make<PVEPrepairGameState>(this));
    AddState(InGameState::Ready, Make<PVEReadyGameState>(this));
    AddState(InGameState::Turn, Make<PVETurnGameState>(this));
    AddState(InGameState::Score, Make<PVEScoreGameState>(this));
    AddState(InGameState::End, Make<PVEEndGameState>(this));
}

PVEGameStateMachine::~PVEGameStateMachine() = default;

void PVEGameStateMachine::SetupRules(const PVENetworkRouter& router) {
    const auto& tower = router.SelectedPVELevel;
    const bool isWon =
        PVE::IsTowerWon(*Services->Player, router.SelectedFameLevel, router.SelectedFameStep, tower->PVELevelId);
    Rules->Setup(router.SelectedFameLevel, router.SelectedFameStep, tower, !isWon, TowerTypeOf(router));
}

void PVEGameStateMachine::Start() {
    if (!_isLeaving) SetStartState(InGameState::Prepair);
}

void PVEGameStateMachine::Update(float seconds) {
    if (std::exchange(_isLeaving, false)) return OnExitClick.Raise();
    if (!Lane) return;
    Execute(seconds);
    Lane->Update();
}

// ---- What the states share ----

Text PVEGameStateMachine::SelectedSponsor() const {
    const auto progress = PVE::ProgressOf(*Services->Player, Rules->FameLevelId);
    return progress ? progress->SelectedSponsor : nullptr;
}

void PVEGameStateMachine::ShowPins() {
    PVE::PVEPinMonitorScreen& monitor = *Screen().PinMonitor;
    monitor.SetupPinLayout(Rules->Pins.Layout, Rules->Pins.Types);
    monitor.SetupPins(Scene().PinHolder->GetPinsUpIndices());
    monitor.SetupFrameRules(*Rules->CurrentFrame, Rules->FrameCompletedThrows);
}

void PVEGameStateMachine::ShowTower() { WindowsPool::Instance().ShowWindow(Tower, WindowLayer::High); }
void PVEGameStateMachine::HideTower() {
    if (Tower->IsActive()) WindowsPool::Instance().HideWindow(Tower);
}

// ---- The course ----

void PVEGameStateMachine::OnTurnEnded() {
    SwitchState(Rules->IsMatchCompleted() ? InGameState::End : InGameState::Turn);
}

/// What has been won or lost by then stays so.
void PVEGameStateMachine::HandleMatchLeave() {
    if (CurrentStateType() == InGameState::End) return;
    Rules->IsPlayerLeave = true;
    SwitchState(InGameState::End);
}

/// Nobody has thrown in time: the frame is lost.
void PVEGameStateMachine::HandleFrameTimerEnded() {
    if (CurrentStateType() == InGameState::End) return;
    PinBehaviours->OnEndThrow();
    Screen().Slingshot->SwitchState(false);
    OnTurnEnded();
}

void PVEGameStateMachine::OnMainMenu() {
    const Ref<PVEGameStateMachine> kept = this;
    OnExitClick.Raise();
}

/// Also when the connection was lost in the middle of a throw.
void PVEGameStateMachine::Clear() {
    if (const auto current = CurrentState()) {
        current->OnExit();
        current->EndListening();
    }
    HideTower();
    if (Window->IsActive()) WindowsPool::Instance().HideWindow(Window);
    if (Lane) Lane->Clear();
    Rules->Clear();
}

}    // namespace Game
