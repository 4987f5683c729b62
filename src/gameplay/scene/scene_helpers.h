#pragma once

#include <string>
#include <vector>

#include "engine/animation/animator.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/spatial_text.h"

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

/// Drifts to where the mouse points.
class FollowMouse : public Component {
public:
    float Speed = 2;              // the share of the way that is done grows with it
    float DistanceFromCam = 5;    // metres

    void Update() override;
};

/// Looks at the mouse, halfway between itself and the camera.
class LookAtMouse : public Component {
public:
    void Update() override;
};

/// Lies on its side and rolls with the mouse.
class RotateToMouse : public Component {
public:
    void Update() override;
};

/// Switches its object off, or on, a while after it was shown.
class GameObjectActivator : public Component {
public:
    float TimeToDeactivate = 0.5f;    // seconds
    bool PlayOnEnable = true;
    bool Active = false;    // what the object becomes

    void Play();
    void Stop();

    void OnActivated() override {
        if (PlayOnEnable) Play();
    }

private:
    void Deactivate() { Host().SetActive(Active); }
};

/// Writes on the text that stands beside it.
class SplashText : public Component {
public:
    void SetText(const std::string& text) { Host().Find<SpatialText>()->SetText(text); }
};

/// Writes one of its texts.
class SplashTextVariation : public SplashText {
public:
    int TextNumber = 0;
    std::vector<std::string> Texts;

    void OnFirstFrame() override { SetText(Texts.at(TextNumber)); }
};

/// Turns about its own upright axis.
class Rotate : public Component {
public:
    float RotationSpeed = 1;    // degrees a second

    void Update() override;
};
