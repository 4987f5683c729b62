/*
 * Serves as the event context and as its own set of throw effects, so events reach the effects
 * through Effects() without a second object. Effects on the lane are implemented here; those that
 * belong to a match's screen have empty bodies, which a derived context can override as it needs.
 */
#pragma once

#include "gameplay/events/event_context.h"
#include "gameplay/turn/turn_state_machine.h"

class CustomImageEffects;

namespace Game {

/// What throws set off on the lane itself. Each kind of match adds what its screen shows.
class LaneEventContext : public Gameplay::IEventContext, public Gameplay::IThrowEffects {
public:
    explicit LaneEventContext(const TurnParts& parts);

    IThrowEffects& Effects() override { return *this; }
    // Read from the player's model at each call, so a changed spin counts at once.
    std::int32_t BallSpin() const override { return _player->BallModel.Spin.Value(); }
    void PlayThrowResultFX(Shared::Messages::ThrowResult) override {}
    void PlaySpeedFX(float throwPower) override;
    void StopSpeedFX() override;
    void StopFullScreenExtraFX() override {}
    void SwitchFPTableState(bool) override {}

    void PlayBlowFX() override;
    void StartBallTrailFX() override;
    void StopBallTrailFX() override;
    void PlayBallHitLaneFX() override;
    void PlayBallHitPinFX() override;
    void PlayPinTossed(std::int32_t pinIndex) override;
    void Shake(float power) override;
    void BlinkSceneGLow() override;
    void ContinuousTaptic(float intensity, float sharpness, float seconds) override;

protected:
    const Handle<ObjectHolder> _scene;
    const Handle<Client::IPlayerData> _player;
    const Ref<TurnContext> _turn;

private:
    CustomImageEffects& Blur() const;
};

}    // namespace Game
