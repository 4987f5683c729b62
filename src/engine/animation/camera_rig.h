#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/animation/animator.h"
#include "engine/math/quaternion.h"
#include "engine/scene/component.h"

namespace Engine {

/// A place from which the game can be seen: that of its object.
class VirtualCamera : public Component {
public:
    float FieldOfView = 60;       // degrees from the bottom to the top of the picture
    float BlendSeconds = 0.5f;    // how long the view takes to come here; 0 cuts
};

/// How far and how fast a camera shakes.
class NoiseProfile final : public Object {
public:
    Vector3 Metres;
    Vector3 Degrees;
    float PerSecond = 1;    // swings
};

/// Shakes the virtual camera on its object. Off while a gain is 0.
class CameraNoise : public Component {
public:
    float AmplitudeGain = 1;
    float FrequencyGain = 1;
    Ref<NoiseProfile> Profile;
};

/// Chooses among the virtual cameras below it by the state of an animator. A state without a camera
/// leaves the live one as it is.
class StateCameras : public Component {
public:
    struct Choice {
        std::string State;
        Handle<VirtualCamera> Camera;
    };
    Handle<Animator> States;
    std::vector<Choice> Choices;

    Ref<VirtualCamera> LiveChild();

private:
    Handle<VirtualCamera> _live;
};

/// Moves its object, which carries the real camera, to the live virtual camera: after everything else
/// of the frame has moved.
class CameraRig : public Component {
public:
    static constexpr int FrameOrder = 1000;

    Handle<StateCameras> Active;
    std::function<void(float degrees)> SetFieldOfView;    // of the real camera

    void AfterUpdate() override;

private:
    struct View {
        Vector3 Position;
        Quaternion Rotation;
        float FieldOfView = 60;
    };
    static View ViewOf(const VirtualCamera& camera);
    void Apply(const View& view);

    Handle<VirtualCamera> _shown;
    Handle<VirtualCamera> _left;    // goes on moving while the view parts from it
    View _from, _last;
    float _blendTime = 0;
};

}    // namespace Engine

using Engine::CameraNoise;
using Engine::CameraRig;
using Engine::NoiseProfile;
using Engine::StateCameras;
using Engine::VirtualCamera;
