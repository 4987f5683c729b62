#include "match_flow/states/score_game_state.h"

#include "gameplay/looks/unit_animator.h"
#include "match_flow/states/throw_tally.h"

namespace Game {

void ScoreGameState::OnEnter() { _context->Scene().UnitAnimator->ResetUnit(); }

void ScoreGameState::Execute(float) {
    if (_context->Tally->IsTold()) _context->OnTurnEnded();
}

void ScoreGameState::OnExit() { _context->Screen().FrameMonitor->ForceEnd(); }

}    // namespace Game
