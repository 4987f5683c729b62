#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "gameplay/slingshot/slingshot_throw_status.h"
#include "match_rules/client/extra_effect_helper.h"
#include "services/analytic_data.h"

namespace Game {

/// What the local player did in one match, throw by throw, for the statistics.
class GameAnalyticContext final : public Object {
public:
    void UpdateThrowIndex(int frameNumber, int throwNumber);    // both from 1

    // Of the current throw.
    void SetThrowAccuracy(Core::SlingshotThrowStatus status);
    void SetThrowPower(float power);
    void SetThrowSpin(std::int32_t spin);
    void SetBallInfo(const Text& ballId, std::int32_t level);
    void SetAimDuration(float seconds);
    void SetTurnDuration(float seconds);
    void SetPinDown(std::int32_t pins);
    void SetExtraEffect(ExtraEffectHelper::ExtraEffectType effect);

    void FillData(Client::AnalyticData& data) const;                 // the whole match
    void FillDataWithLastThrow(Client::AnalyticData& data) const;    // the current throw
    Client::AnalyticData GetData() const;
};

}    // namespace Game
