#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "gameplay/slingshot/slingshot_throw_status.h"
#include "gameplay/turn/extra_effect_helper.h"
#include "player/analytic_data.h"

namespace Game {

/// What the local player did in one match, throw by throw, for the statistics.
class GameAnalyticContext final : public Object {
public:
    void UpdateThrowIndex(int frameNumber, int throwNumber);    // both from 1

    // Of the current throw.
    void SetThrowAccuracy(Core::SlingshotThrowStatus status);
    void SetThrowPower(float power);
    void SetThrowSpin(std::int32_t spin) { Current().Spin = Shown(spin, NoSpin); }
    void SetBallInfo(const Text& ballId, std::int32_t level);
    void SetAimDuration(float seconds) { Current().AimTime = ShownTime(seconds); }
    void SetTurnDuration(float seconds) { Current().TurnTime = ShownTime(seconds); }
    void SetPinDown(std::int32_t pins) { Current().PinsDown = Shown(pins); }
    void SetExtraEffect(ExtraEffectHelper::ExtraEffectType effect);

    void FillData(Client::AnalyticData& data) const;                 // the whole match
    void FillDataWithLastThrow(Client::AnalyticData& data) const;    // the current throw
    Client::AnalyticData GetData() const;

private:
    static constexpr std::int32_t NoSpin = -200;

    /// As it is reported; what nobody has set is a dash.
    struct Throw {
        std::string PinsDown = "-", BallId = "-", BallLevel = "-", TurnTime = "-", AimTime = "-", Spin = "-",
                    Accuracy = "-", Loft = "-", Critical = "-", Focus = "-", Luck = "-";
    };

    Throw& Current();
    static std::string Shown(std::int32_t value, std::int32_t none = -1);
    static std::string ShownTime(float seconds);

    std::size_t _throwIndex = 0;
    std::vector<Throw> _throws;
};

}    // namespace Game
