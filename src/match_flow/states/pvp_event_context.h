#pragma once

#include "match_flow/hud/fame_point_fx.h"
#include "match_flow/hud/game_result_fx.h"
#include "match_flow/hud/speed_streaks.h"
#include "match_flow/lane_event_context.h"
#include "match_rules/client/famepoints_module.h"

namespace Game {

class GameStateMachine;

/// What throws set off in a match: cheers on the screen, and followers for the local player.
class PvpEventContext final : public LaneEventContext {
public:
    explicit PvpEventContext(const GameStateMachine& match);

    void PlayThrowResultFX(Shared::Messages::ThrowResult result) override;
    void PlaySpeedFX(float throwPower) override;
    void StopSpeedFX() override;
    void StopFullScreenExtraFX() override { _cheers->StopFullScreenFX(); }
    void StopFamepointPrediction() override { _hearts->StopEmittion(); }
    void PlayBallHitPinFX() override;
    std::int32_t GetFamePoints() const override { return _turn->FamePoints; }
    void SetFamePoints(std::int32_t points) override { _turn->FamePoints = points; }
    std::int32_t CalculateFamepointValue(FamePointsValuesTypes kind, float measured) override;
    float GetFamepointForCurrentThrowStatus() override;
    void AddThrowFamepoints(FamePointsValuesTypes kind, std::int32_t points, const std::string& words) override;

private:
    void OnExtraEffect(ExtraEffectHelper::ExtraEffectType effect);

    const Ref<FamepointsModule> _fame;
    const Handle<SlingshotModule> _slingshot;
    const Handle<GameResultFXHolder> _cheers;
    const Handle<SpeedStreaks> _streaks;
    const Handle<FamePointFXHolder> _hearts;
};

}    // namespace Game
