#pragma once

#include <limits>

#include "engine/animation/tween.h"
#include "engine/physics/body.h"
#include "gameplay/replay/replay_object_provider.h"

namespace Client {
class EntityTemplatesHolder;
}

namespace Game {

class BallRender;
class BallRenderRotator;
class BallSoundHolder;
class BallVisualBehaviour;

/// The ball: its body, its throw, what it runs into, and how it rolls from and to the rack.
class Ball : public Component {
public:
    // Set by the scene.
    Handle<Engine::Body> Body;
    Handle<BallRender> Render;
    Handle<SceneObject> Shadow;
    Handle<SceneObject> CritFX;    // the glow of a critical throw
    Handle<BallRenderRotator> RenderRotator;
    Handle<BallSoundHolder> SoundHolder;
    Handle<BallVisualBehaviour> Visual;

    Event<const Contact&> OnCollisionWithPin;
    Event<> OnCollisionWithTrack;
    Event<> OnCollisionWithGutter;
    Event<bool> OnRollAnimationEnded;    // true: it has rolled out of the rack

    void HideBall();
    void ShowBall();    // the glow stays as it is
    void SwitchCritFX(bool isShown) { CritFX->SetActive(isShown); }

    void ResetBall();    // at rest at the foul line
    void SwitchFreeze(bool isFrozen) { Body->SetKinematic(isFrozen); }
    void SwitchForAim(bool isAiming);    // hangs still where it is put
    void SetMass(float kilograms) { Body->SetMass(kilograms); }

    void SetAnimatedThrowSpeed(float metresPerSecond) { _throwSpeed = metresPerSecond; }
    /// Force is a speed in metres, torque one in radians a second.
    void ThrowBall(Vector3 force, Vector3 torque);
    Vector3 ThrowForce() const { return _throwForce; }    // of the last throw; zero after a reset
    Vector3 Velocity() const { return Body->Velocity(); }

    void RollOut();
    void RollIn();

    void Init(const Ref<Client::EntityTemplatesHolder>& templateHolder);
    void SetupVisual(const Text& ballTemplateId);

    void SetSoundMultiplier(float multiplier);
    void ToStopAllSounds();

    SceneObject& RotatedRoot() const;    // what the slingshot turns
    Replayer::ReplayObject ToReplayObject(Replayer::ReplayObjectType type);

    void OnCreated() override;
    void FixedUpdate() override;

private:
    void OnContact(const Contact& contact);
    void FitSpeed();
    Ref<Sequence> MakeRoll(float fromZ, float toZ, Ease ease, Callback<> turn, Callback<> end);
    void StartRoll(const Ref<Sequence>& roll, float fromZ);
    void TurnRoll(const Ref<Sequence>& roll, Ease ease, float degrees);
    void TurnOut();
    void TurnIn();
    void EndRoll(bool isRollOut);
    void EndOut() { EndRoll(true); }
    void EndIn() { EndRoll(false); }

    Handle<Client::EntityTemplatesHolder> _entityTemplatesHolder;
    int _pinLayer = 0, _trackLayer = 0, _gutterLayer = 0;
    Vector3 _throwForce;
    bool _fitSpeed = false;
    float _time = 0;          // physics steps of the fit so far
    float _throwSpeed = 0;    // that the slingshot showed at the release

    Ref<Sequence> _rollOutSequence, _rollInSequence;
    float _prevRollProgress = NoProgress;
    static constexpr float NoProgress = std::numeric_limits<float>::lowest();
};

}    // namespace Game
