#pragma once

#include "gameplay/turn/famepoints_module.h"
#include "match_flow/hud/fame_point_fx.h"
#include "match_flow/screen_event_context.h"

namespace Game {

class GameStateMachine;

/// In a match throws also bring followers to the local player.
class PvpEventContext final : public ScreenEventContext {
public:
    explicit PvpEventContext(const GameStateMachine& match);

    void StopFamepointPrediction() override { _hearts->StopEmittion(); }
    std::int32_t GetFamePoints() const override { return _turn->FamePoints; }
    void SetFamePoints(std::int32_t points) override { _turn->FamePoints = points; }
    std::int32_t CalculateFamepointValue(FamePointsValuesTypes kind, float measured) override;
    float GetFamepointForCurrentThrowStatus() override;
    void AddThrowFamepoints(FamePointsValuesTypes kind, std::int32_t points, const std::string& words) override;

private:
    void OnExtraEffect(ExtraEffectHelper::ExtraEffectType effect);

    const Ref<FamepointsModule> _fame;
    const Handle<SlingshotModule> _slingshot;
    const Handle<FamePointFXHolder> _hearts;
};

}    // namespace Game
