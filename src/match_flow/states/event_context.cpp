#include "match_flow/states/event_context.h"

#include "match_flow/states/game_state_machine.h"

namespace Game {

EventContext::EventContext(const GameStateMachine& match)
    : ScreenEventContext(match.Lane->Parts, match.Screen().GameResultFX, match.Screen().ExtraEffects,
                         match.Screen().Streaks),
      _fame(match.Fame),
      _slingshot(match.Lane->Parts.Slingshot),
      _famePoints(match.Screen().FamePointModule),
      _hearts(match.Screen().FamePointFX) {
    match.Lane->Parts.EffectHelper->EffectType().Bind(Bind<&EventContext::OnExtraEffect>(this));
}

/// The opponent's are a surprise.
void EventContext::OnExtraEffect(ExtraEffectHelper::ExtraEffectType effect) {
    if (_turn->IsPlayerTurn) _lights->PlayExtraEffectFX(effect);
}

std::int32_t EventContext::CalculateFamepointValue(FamePointsValuesTypes kind, float measured) {
    return _fame->CalculateFPValue(kind, measured);
}
float EventContext::GetFamepointForCurrentThrowStatus() {
    return _fame->GetAccurancyProgress(_slingshot->ThrowStatus().Get());
}
void EventContext::AddThrowFamepoints(FamePointsValuesTypes kind, std::int32_t points, const std::string& words) {
    _fame->AddThrowFP(kind, points, words);
}

}    // namespace Game
