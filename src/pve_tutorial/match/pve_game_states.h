#pragma once

#include "pve_tutorial/match/pve_game_state_machine.h"

namespace Game {

/// Waits for the line that shows where a ball will go.
class PVEPrepairGameState : public BaseState<PVEGameStateMachine, Core::InGameState> {
public:
    using BaseState::BaseState;
    void OnEnter() override;

private:
    void GoOn() { _context->SwitchState(Core::InGameState::Ready); }
};

/// Sets up screen and lane, looks around the hall, and shows the tower.
class PVEReadyGameState : public BaseState<PVEGameStateMachine, Core::InGameState> {
public:
    using BaseState::BaseState;
    void OnEnter() override;

private:
    void SetUpScreen();
    void SetUpLane();
    void StartGame();
    void OnTowerShown();
};

/// One throw.
class PVETurnGameState : public BaseState<PVEGameStateMachine, Core::InGameState> {
public:
    using BaseState::BaseState;
    void OnEnter() override;
    void Execute(float seconds) override;
    void OnExit() override;

    const Ref<TurnStateMachine>& Turn() const { return _turn; }

private:
    void MakeTurn();
    void SetUpPins();
    void OnSlingshotMode(Core::SlingshotMode mode);
    void OnThrowSettled();
    void OnPinFlash(int pin, bool isVisible);

    Ref<TurnStateMachine> _turn;
};

/// After a throw: a won frame leads one floor up.
class PVEScoreGameState : public BaseState<PVEGameStateMachine, Core::InGameState> {
public:
    using BaseState::BaseState;
    void OnEnter() override;

private:
    void OnTowerShown();
};

}    // namespace Game
