#include "core_loop/states/pve_game_state.h"

#include "core_loop/states/core_loop_state_machine.h"
#include "foundation/scene/transfer_ui.h"
#include "gameplay/scene/object_holder.h"
#include "pve_tutorial/match/pve_game_state_machine.h"

namespace Client::CoreLoop {

PVEGameState::PVEGameState(CoreLoopStateMachine* context) : MonoState(context) {}
PVEGameState::~PVEGameState() = default;

void PVEGameState::OnEnter() {
    _match = Make<Game::PVEGameStateMachine>(Services(), _context->GetCastedRootObject<Game::ObjectHolder>());
    _match->OnExitClick.Attach(Bind<&PVEGameState::HandleExitClick>(this));
    _match->Start();
}

void PVEGameState::Update(float deltaTime) {
    const auto match = _match;    // its end may come meanwhile
    if (match) match->Update(deltaTime);
}

void PVEGameState::HandleExitClick() {
    if (!_context->TransferUi) return OnTransferUIShowed();
    _context->TransferUi->Show(Bind<&PVEGameState::OnTransferUIShowed>(this));
}

/// Not when the connection went meanwhile: then the player has to log in.
void PVEGameState::OnTransferUIShowed() {
    if (IsCurrent()) _context->SwitchState(CoreLoopState::Loading);
}

void PVEGameState::OnExit() {
    if (_match) std::exchange(_match, nullptr)->Clear();
}

namespace {
const RegisterState<PVEGameState> state{CoreLoopState::PVEGame};
}

}    // namespace Client::CoreLoop
