#pragma once

#include "gameplay/turn/famepoints_module.h"
#include "match_flow/hud/fame_monitor.h"
#include "match_flow/hud/fame_point_fx.h"
#include "match_flow/screen_event_context.h"

namespace Game {

class GameStateMachine;

/// In a match throws also bring followers to the local player.
class EventContext final : public ScreenEventContext {
public:
    explicit EventContext(const GameStateMachine& match);

    void SwitchFPTableState(bool show) override { _famePoints->SwitchTable(show); }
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
    const Handle<GameplayFamePointModule> _famePoints;
    const Handle<FamePointFXHolder> _hearts;
};

}    // namespace Game
