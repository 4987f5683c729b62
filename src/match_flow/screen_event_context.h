#pragma once

#include "match_flow/hud/extra_effect_fx.h"
#include "match_flow/hud/game_result_fx.h"
#include "match_flow/hud/speed_streaks.h"
#include "match_flow/lane_event_context.h"

namespace Game {

/// What throws set off on the lane and on the screen before it: cheers, flashes, rushing air.
class ScreenEventContext : public LaneEventContext {
public:
    ScreenEventContext(const TurnParts& parts, const Handle<GameResultFXHolder>& cheers,
                       const Handle<ExtraEffectFXHolder>& lights, const Handle<SpeedStreaks>& streaks)
        : LaneEventContext(parts), _lights(lights), _cheers(cheers), _streaks(streaks) {}

    void PlayThrowResultFX(Shared::Messages::ThrowResult result) override;
    void PlaySpeedFX(float throwPower) override;
    void StopSpeedFX() override;
    void StopFullScreenExtraFX() override { _lights->StopFullScreenFX(); }
    void PlayBallHitPinFX() override;

protected:
    const Handle<ExtraEffectFXHolder> _lights;

private:
    const Handle<GameResultFXHolder> _cheers;
    const Handle<SpeedStreaks> _streaks;
};

/// Lessons win no followers.
class TutorialEventContext final : public ScreenEventContext {
public:
    using ScreenEventContext::ScreenEventContext;
};

/// Nor do towers, whose floors tell how a throw has gone.
class PVEEventContext final : public ScreenEventContext {
public:
    using ScreenEventContext::ScreenEventContext;
    void PlayThrowResultFX(Shared::Messages::ThrowResult) override {}
};

}    // namespace Game
