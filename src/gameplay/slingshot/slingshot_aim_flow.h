#pragma once

#include "engine/render/line.h"
#include "engine/scene/scene_object.h"

namespace Game {

/// The band between the ball and the slingshot. With more power it gets thinner and runs faster.
class SlingshotAimFlow : public Component {
public:
    // Set by the scene.
    Handle<SceneObject> MovedObject;    // the far end
    Handle<Line> Renderer;

    bool IsInversed = false;    // runs from the ball to the far end

    void SetRootTransform(const Ref<SceneObject>& ball) { _ball = ball; }
    void SetSpeedProgress(float progress) { _speedProgress = progress; }
    void SwitchState(bool isShown) { Host().SetActive(isShown); }

    void OnActivated() override;
    void Update() override;

private:
    void Align();

    Handle<SceneObject> _ball;
    float _speedProgress = 0;
    float _textureOffset = 0;
};

}    // namespace Game
