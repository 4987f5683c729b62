#pragma once

#include "engine/render/picture.h"
#include "engine/scene/scene_object.h"

namespace Game {

class Ball;
class PinHolder;

/// Leads the ball by one physics step while it rolls, so that the trail on it begins at the ball.
class BallTrail : public Component {
public:
    Handle<SceneObject> TrackedObject;

    void Show();    // stays hidden without a tracked object
    void Hide();
    void FixedUpdate() override;

private:
    Vector3 _previousPosition;
};

/// Short effects around the ball. They play when their objects become active, and switch themselves off.
class IngameFXManager : public Component {
public:
    // Set by the scene.
    Handle<Game::BallTrail> BallTrail;
    Handle<SceneObject> BallHitLaneFX, BallHitPinFX, LuckyPinTossedFX, BlowFX;

    Handle<Game::PinHolder> PinHolder;

    void SetTrackedBall(Ball& ball);
    void SetPinHolder(Game::PinHolder& pinHolder);

    void PlayBlowFX();
    void PlayBallHitLaneFX();    // a mark on the lane, whatever the ball's height
    void PlayBallHitPinFX();
    void PlayPinTossed(int pinIndex);
    void StartBallTrailFX() { BallTrail->Show(); }
    void StopBallTrailFX() { BallTrail->Hide(); }

private:
    Handle<SceneObject> _trackedBall;
};

/// The manager with effects of the game's own, below the parent.
Ref<IngameFXManager> BuildLaneEffects(SceneObject& parent);
/// A soft round spot, for particles of light.
Ref<Engine::Picture> GlowPicture();

}    // namespace Game
