#pragma once

#include <string>
#include <vector>

#include "common/fame_points_values_types.h"
#include "gameplay/events/gameplay_event.h"

namespace Gameplay {

/// What actions may start around ball and pins.
class IThrowEffects {
public:
    virtual void PlayBlowFX() = 0;
    virtual void StartBallTrailFX() = 0;
    virtual void StopBallTrailFX() = 0;
    virtual void PlayBallHitLaneFX() = 0;
    virtual void PlayBallHitPinFX() = 0;
    virtual void PlayPinTossed(int32_t pinIndex) = 0;
    virtual void Shake(float power) = 0;    // the camera
    virtual void BlinkSceneGLow() = 0;
    virtual void ContinuousTaptic(float intensity, float sharpness, float seconds) = 0;

protected:
    ~IThrowEffects() = default;
};

/// All that a gameplay action may touch. Each mode of play has a context of its own: only matches against
/// other players count fame points, and the tower shows no results.
class IEventContext : public Object {
public:
    using FamePointsValuesTypes = Game::Constants::FamePointsValuesTypes;

    std::vector<Ref<GameplayEvent>> FrameEvents;    // of the present frame, the latest last
    void PostEvent(const Ref<GameplayEvent>& gameplayEvent) { FrameEvents.push_back(gameplayEvent); }

    virtual IThrowEffects& Effects() = 0;
    virtual int32_t BallSpin() const = 0;    // of the ball in play

    virtual void PlayThrowResultFX(Shared::Messages::ThrowResult throwResult) = 0;
    virtual void PlaySpeedFX(float throwPower) = 0;
    virtual void StopSpeedFX() = 0;
    virtual void StopFullScreenExtraFX() = 0;

    // Fame points: without them these do nothing.
    virtual int32_t GetFamePoints() const { return 0; }    // of the present turn
    virtual void SetFamePoints(int32_t) {}
    virtual void SwitchFPTableState(bool show) = 0;
    virtual void StopFamepointPrediction() {}
    virtual int32_t CalculateFamepointValue(FamePointsValuesTypes, float) { return 0; }
    virtual float GetFamepointForCurrentThrowStatus() { return 0; }
    virtual void AddThrowFamepoints(FamePointsValuesTypes, int32_t, const std::string&) {}
};

}    // namespace Gameplay
