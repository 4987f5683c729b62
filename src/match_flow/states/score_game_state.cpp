#include "match_flow/states/score_game_state.h"

#include "core_loop/presentation/unit_animator.h"
#include "foundation/scheduling/director.h"
#include "match_flow/chat/emoji_chat_module.h"
#include "match_rules/client/famepoints_module.h"
#include "match_rules/records/player_frame_data.h"
#include "model/configs/match/rooms_config.h"

namespace Game {

void ScoreGameState::OnEnter() {
    UISystem::InGameView& screen = _context->Screen();
    _context->Scene().UnitAnimator->ResetUnit();
    Listen(screen.GameResultFX->OnFXEnded, Bind<&ScoreGameState::OnCheerEnded>(this));
    Listen(screen.FrameMonitor->OnScoreAnimationEnded, Bind<&ScoreGameState::OnScoreShown>(this));
}

void ScoreGameState::OnCheerEnded() {
    const auto frames = _context->Match->GetMatchFrameInfos(_context->LocalId());
    _context->Chat->SwitchInput(true);
    _context->Screen().FrameMonitor->ApplyLastThrowInfos(frames, _context->LocalId());
    _context->Chat->TriggerHelper()->OnThrowEnded(frames, _context->LocalId());
}

void ScoreGameState::OnScoreShown() {
    const auto played = _context->Match->GetPlayerThrowData();
    const bool wasLocal = played && played->PlayerID == _context->LocalId();
    const auto earned = _context->Fame->TakeThrowFP();
    if (!wasLocal || !_context->Room->ShowFollowerScoring) return OnFamePointsShown();
    _context->Screen().FamePoints->ShowFP(earned, Bind<&ScoreGameState::OnFamePointsShown>(this));
}

void ScoreGameState::OnFamePointsShown() {
    constexpr float Pause = 0.5f;
    if (_context->CurrentStateType() != Core::InGameState::Score) return;    // left meanwhile
    Director::Instance().StateScheduler().Schedule(Bind<&ScoreGameState::GoOn>(this), Pause);
}

void ScoreGameState::OnExit() {
    _context->Screen().FrameMonitor->ForceEnd();
    Director::Instance().StateScheduler().UnscheduleAllByTarget(this);
}

}    // namespace Game
