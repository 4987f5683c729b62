#pragma once

#include "engine/render/drawn.h"
#include "engine/scene/scene_object.h"

namespace Game {

class BallSoundHolder;

/// What one sees of the ball.
class BallRender : public Component {
public:
    Handle<Engine::Drawn> Renderer;

    void Show() { Renderer->Host().SetActive(true); }
    void Hide() { Renderer->Host().SetActive(false); }
};

/// Lets the visible spin lag behind the real one early on the lane, and sounds each turn and a half.
class BallRenderRotator : public Component {
public:
    Handle<BallSoundHolder> SoundHolder;

    bool IsUpdated() const { return _isUpdated; }
    void SetUpdated(bool isUpdated);
    void ResetRotator();    // and no longer updated

    void FixedUpdate() override;

private:
    bool _isUpdated = false;
    Quaternion _previousRotation;
    float _cummulativeAngle = 0;    // degrees
};

/// Goes with the ball and keeps the yaw of the aim.
class BallFollow : public Component {
public:
    Handle<SceneObject> Ball;
    bool IgnoresRotation = false;
    bool IgnoresYPosition = false;
    bool FreezeXPosition = false;    // stays at XPosition
    float XPosition = 0;

    void ApplyYRotation(float degrees);
    void SwitchState(bool isShown) { Host().SetActive(isShown); }

    static constexpr int FrameOrder = -1;    // the camera goes after it
    void AfterUpdate() override;
};

}    // namespace Game
