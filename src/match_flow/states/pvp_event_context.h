#pragma once

#include "match_flow/lane_event_context.h"
#include "match_rules/client/famepoints_module.h"

namespace Game {

class GameStateMachine;

/// What throws set off in a match: cheers on the screen, and followers for the local player.
class PvpEventContext final : public LaneEventContext {
public:
    explicit PvpEventContext(const GameStateMachine& match);

    void PlayThrowResultFX(Shared::Messages::ThrowResult result) override;
    void PlayBallHitPinFX() override;
    std::int32_t GetFamePoints() const override { return _turn->FamePoints; }
    void SetFamePoints(std::int32_t points) override { _turn->FamePoints = points; }
    std::int32_t CalculateFamepointValue(FamePointsValuesTypes kind, float measured) override;
    float GetFamepointForCurrentThrowStatus() override;
    void AddThrowFamepoints(FamePointsValuesTypes kind, std::int32_t points, const std::string& words) override;

private:
    const Ref<TurnContext> _turn;
    const Ref<FamepointsModule> _fame;
    const Handle<SlingshotModule> _slingshot;
    const Handle<class GameResultFXHolder> _cheers;
};

}    // namespace Game
