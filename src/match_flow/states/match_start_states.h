#pragma once

#include "match_flow/states/game_state_machine.h"

namespace Game {

/// Waits for the lane on which the prediction rolls its ball.
class PrepairGameState : public BaseState<GameStateMachine, Core::InGameState> {
public:
    using BaseState::BaseState;
    void OnEnter() override;

private:
    void StartGame();
};

/// Puts the match on the screen and shows the hall, before the first turn.
class ReadyGameState : public BaseState<GameStateMachine, Core::InGameState> {
public:
    using BaseState::BaseState;
    void OnEnter() override;

private:
    void SetUpScreen();
    void SetUpThrows();
    void StartGame();
    void SetUpChat();
    void StartRecording();
    void BeginTurns();
};

}    // namespace Game
