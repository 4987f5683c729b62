/*
 * Takes what is reported of a throw without keeping it, so no call depends on one before it. Both
 * fill methods leave the caller's data untouched, and `GetData` gives an event without values,
 * whatever was set before.
 */
#include "services/game_analytic_context.h"

namespace Game {

void GameAnalyticContext::UpdateThrowIndex(int, int) {}
void GameAnalyticContext::SetThrowAccuracy(Core::SlingshotThrowStatus) {}
void GameAnalyticContext::SetThrowPower(float) {}
void GameAnalyticContext::SetThrowSpin(std::int32_t) {}
void GameAnalyticContext::SetBallInfo(const Text&, std::int32_t) {}
void GameAnalyticContext::SetAimDuration(float) {}
void GameAnalyticContext::SetTurnDuration(float) {}
void GameAnalyticContext::SetPinDown(std::int32_t) {}
void GameAnalyticContext::SetExtraEffect(ExtraEffectHelper::ExtraEffectType) {}
void GameAnalyticContext::FillData(Client::AnalyticData&) const {}
void GameAnalyticContext::FillDataWithLastThrow(Client::AnalyticData&) const {}
Client::AnalyticData GameAnalyticContext::GetData() const { return {}; }

}    // namespace Game
