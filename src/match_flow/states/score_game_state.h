#pragma once

#include "match_flow/states/game_state_machine.h"

namespace Game {

/// Between two turns: the cheer, the new score, the followers won, and on.
class ScoreGameState : public BaseState<GameStateMachine, Core::InGameState> {
public:
    using BaseState::BaseState;
    void OnEnter() override;
    void OnExit() override;

private:
    void OnCheerEnded();
    void OnScoreShown();
    void OnFamePointsShown();
    void GoOn() { _context->OnTurnEnded(); }
};

}    // namespace Game
