#pragma once

#include "match_flow/states/game_state_machine.h"

namespace Game {

/// Between two turns: until all that the throw has brought is told.
class ScoreGameState : public BaseState<GameStateMachine, Core::InGameState> {
public:
    using BaseState::BaseState;
    void OnEnter() override;
    void Execute(float seconds) override;
    void OnExit() override;
};

}    // namespace Game
