#pragma once

#include "engine/animation/animator.h"
#include "engine/scene/scene_object.h"

/// Small components that scenes carry.

/// How bright the room's own light is, and where its floor lies, for all shaders.
class SceneAmbientLightPower : public Component {
public:
    float AmbientPower = 1;
    float FloorLevel = 0;    // metres

    void OnCreated() override { Update(); }
    void Update() override;
};

/// Lets a waiting figure take another pose from time to time.
class RandIdle : public Component {
public:
    Handle<Engine::Animator> Animator;

    void OnFirstFrame() override { TakePose(); }
    void OnDestroy() override;

private:
    void TakePose();
    void EndPose() { Animator->SetInt("Rand", 0); }
};

/// Keeps the mirror picture on a ball upright while the ball turns below it.
class BallLockRotation : public Component {
public:
    Handle<SceneObject> Ball;

    void AfterUpdate() override;
};

class CameraLookAt : public Component {
public:
    Handle<SceneObject> Target;

    void AfterUpdate() override;
};

/// Turns about its own upright axis.
class Rotate : public Component {
public:
    float RotationSpeed = 1;    // degrees a second

    void Update() override;
};
