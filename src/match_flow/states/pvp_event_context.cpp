#include "match_flow/states/pvp_event_context.h"

#include "engine/scene/scene.h"
#include "gameplay/scene/crowd.h"
#include "match_flow/states/game_state_machine.h"

namespace Game {

using Shared::Messages::ThrowResult;

PvpEventContext::PvpEventContext(const GameStateMachine& match)
    : LaneEventContext(match.Lane->Parts),
      _fame(match.Fame),
      _slingshot(match.Lane->Parts.Slingshot),
      _cheers(match.Screen().GameResultFX),
      _streaks(match.Screen().Streaks),
      _hearts(match.Screen().FamePointFX) {
    match.Lane->Parts.EffectHelper->EffectType().Bind(Bind<&PvpEventContext::OnExtraEffect>(this));
}

/// The opponent's are a surprise.
void PvpEventContext::OnExtraEffect(ExtraEffectHelper::ExtraEffectType effect) {
    if (_turn->IsPlayerTurn) _cheers->PlayExtraEffectFX(effect);
}

void PvpEventContext::PlaySpeedFX(float throwPower) {
    LaneEventContext::PlaySpeedFX(throwPower);
    _streaks->Play(throwPower);
}
void PvpEventContext::StopSpeedFX() {
    LaneEventContext::StopSpeedFX();
    if (_streaks) _streaks->Stop();
}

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
