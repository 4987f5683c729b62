/*
 * Announces a counted throw in three parts, the cheer, the score animation and the fame points,
 * then holds a short pause. The counter _untold joins them: each finished part lowers it, and
 * after Tell the throw is told only once the pause is over. Tell reads the thrower and the frames
 * from the match, so the throw must have been added there first.
 */
#include "match_flow/states/throw_tally.h"

#include "foundation/scheduling/director.h"
#include "gameplay/turn/famepoints_module.h"
#include "match_flow/chat/emoji_chat_module.h"
#include "match_rules/records/player_frame_data.h"
#include "model/configs/match/rooms_config.h"

namespace Game {

void ThrowTally::Tell() {
    UISystem::InGameView& screen = _match->Screen();
    const auto played = _match->Match->GetPlayerThrowData();
    const bool wasLocal = played && played->PlayerID == _match->LocalId();
    const auto earned = _match->Fame->TakeThrowFP();
    // Three parts and the pause: 4 falls to 3, 2 and 1 as the parts end, and OnRead sets 0.
    _untold = 4;
    _shown.End();
    _shown.Listen(screen.GameResultFX->OnFXEnded, Bind<&ThrowTally::OnCheerEnded>(this));
    _shown.Listen(screen.FrameMonitor->OnScoreAnimationEnded, Bind<&ThrowTally::OnPartTold>(this));
    screen.FrameMonitor->ApplyLastThrowInfos(_match->Match->GetMatchFrameInfos(_match->LocalId()), _match->LocalId());
    // With no fame points to show, their part is told at once; otherwise the counter would stop at
    // 2 and the pause never begin.
    if (!wasLocal || !_match->RoomData->ShowFollowerScoring) return OnPartTold();
    screen.FamePointModule->ShowFP(earned, Bind<&ThrowTally::OnPartTold>(this));
}

void ThrowTally::OnCheerEnded() {
    _match->Chat->SwitchInput(true);
    _match->Chat->TriggerHelper()->OnThrowEnded(_match->Match->GetMatchFrameInfos(_match->LocalId()),
                                                _match->LocalId());
    OnPartTold();
}

void ThrowTally::OnPartTold() {
    constexpr float Pause = 0.5f;
    if (--_untold > 1) return;
    _shown.End();
    Director::Instance().StateScheduler().Schedule(Bind<&ThrowTally::OnRead>(this), Pause);
}

}    // namespace Game
