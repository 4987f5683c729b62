#pragma once

#include <map>

#include "engine/animation/camera_rig.h"
#include "gameplay/cameras/game_intro_camera_variants.h"
#include "gameplay/slingshot/throw_visual_variant.h"

namespace Game {

class ObjectHolder;
class PindeckGlowBlink;
class PinsView;

/// Drives the match's cameras and the bowler's scenes through the animator's triggers, and tells when
/// the view has arrived.
class GameAnimationsStateController : public Component {
public:
    // Set by the scene.
    Handle<VirtualCamera> AimCamera;
    Handle<VirtualCamera> Move2Camera;    // for throws without the bowler's figure
    Handle<VirtualCamera> ThrowCamera;
    Handle<PinsView> PinsCamera;
    Handle<Animator> AnimationController;
    Handle<Animator> CharacterCameraAnimator;
    Handle<GameIntroCameraVariants> IntroCamera;
    Handle<CameraRig> CameraBrain;
    Ref<NoiseProfile> ShakeNoise;
    float EndLineZPosition = 13;
    float StartFollowLineZPosition = 1.5f;
    float InitialThrowCameraFOV = 64;    // degrees

    Event<> OnTurnTransitionEnded;
    Event<> OnCameraMovementEnded;
    bool IsTurnTransitionEnded() const { return _isTurnTransitionEnded; }

    void Setup(const Ref<ObjectHolder>& objectHolder, const Ref<PindeckGlowBlink>& pindeckGlowBlink);
    void PlayIntro(bool introEnable, Callback<> introEnded);
    void OnStartTurn(bool isMyPlayer);
    void OnStartAim(bool) {}
    void OnStartMove(ThrowVisualVariant variant, float throwProgress);
    void MakeRoomBelowPins();    // for words on the throw
    void ShowCharacter();
    void ShowEndGame();
    void BlinkSceneGLow();
    Ref<VirtualCamera> GetLiveCamera() const;

    /// Shakes the view for a moment; intensity 0…1.
    void Shake(float intensity);
    void StopShake();

    void FixedUpdate() override;

private:
    struct NoiseCameraSettings {
        float AmplitudeGain, FrequencyGain;
        Ref<NoiseProfile> Profile;
    };

    Routine EndTurnTransition();
    void ZoomThrowCamera();
    std::vector<Ref<CameraNoise>> Noises() const;

    Handle<ObjectHolder> _objectHolder;
    Handle<PindeckGlowBlink> _pindeckGlowBlink;
    std::map<std::string, NoiseCameraSettings> _basedCamerasNoise;    // by the camera's object
    RoutineHandle _turnTransition;
    bool _isBallOnEndLine = false;
    bool _isBallOnFollowPosition = false;
    bool _isTurnTransitionEnded = false;
    bool _isMyPlayer = false;
    float _throwProgress = 0;
};

}    // namespace Game
