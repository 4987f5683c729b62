#include "match_flow/states/pvp_event_context.h"

#include "engine/scene/scene.h"
#include "gameplay/scene/crowd.h"
#include "match_flow/states/game_state_machine.h"

namespace Game {

using Shared::Messages::ThrowResult;

PvpEventContext::PvpEventContext(const GameStateMachine& match)
    : LaneEventContext(match.Lane->Parts),
      _turn(match.Lane->Parts.StateContext),
      _fame(match.Fame),
      _slingshot(match.Lane->Parts.Slingshot),
      _cheers(match.Screen().GameResultFX) {}

void PvpEventContext::PlayThrowResultFX(ThrowResult result) {
    _cheers->PlayThrowResultFX(result, _turn->PinsDown);
    const bool isFeast =
        result == ThrowResult::Strike || result == ThrowResult::Spare || result == ThrowResult::SpareAfterSplit;
    const auto crowd = isFeast ? Scenes::FindFirst<Gameplay::Crowd>() : nullptr;
    if (crowd) crowd->Applaud();
}

void PvpEventContext::PlayBallHitPinFX() {
    LaneEventContext::PlayBallHitPinFX();
    _cheers->BlinkForHit();
}

std::int32_t PvpEventContext::CalculateFamepointValue(FamePointsValuesTypes kind, float measured) {
    return _fame->CalculateFPValue(kind, measured);
}
float PvpEventContext::GetFamepointForCurrentThrowStatus() {
    return _fame->GetAccurancyProgress(_slingshot->ThrowStatus().Get());
}
void PvpEventContext::AddThrowFamepoints(FamePointsValuesTypes kind, std::int32_t points, const std::string& words) {
    _fame->AddThrowFP(kind, points, words);
}

}    // namespace Game
