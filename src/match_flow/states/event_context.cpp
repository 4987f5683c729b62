#include "match_flow/states/pvp_event_context.h"

#include "match_flow/states/game_state_machine.h"

namespace Game {

PvpEventContext::PvpEventContext(const GameStateMachine& match)
    : ScreenEventContext(match.Lane->Parts, match.Screen().GameResultFX, match.Screen().Streaks),
      _fame(match.Fame),
      _slingshot(match.Lane->Parts.Slingshot),
      _hearts(match.Screen().FamePointFX) {
    match.Lane->Parts.EffectHelper->EffectType().Bind(Bind<&PvpEventContext::OnExtraEffect>(this));
}

/// The opponent's are a surprise.
void PvpEventContext::OnExtraEffect(ExtraEffectHelper::ExtraEffectType effect) {
    if (_turn->IsPlayerTurn) _cheers->PlayExtraEffectFX(effect);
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
