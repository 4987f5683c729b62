/*
 * Turns the steps of a match into triggers for the camera animator and watches the ball roll to
 * set the later ones. OnStartTurn clears the flags of the turn; FixedUpdate then fires OnTurnEnded
 * at the follow line and OnThrowEnded at the end line, so the one called OnTurnEnded comes early
 * in the roll. OnStartMove leaves the throw's progress for the zoom at the follow line. Shake and
 * StopShake share a map of saved noise settings, filled by one and emptied by the other.
 */
#include "gameplay/cameras/game_animations_state_controller.h"

#include "engine/animation/tween.h"
#include "engine/scene/scene_object.h"
#include "foundation/quality/quality_manager.h"
#include "foundation/scheduling/director.h"
#include "gameplay/cameras/match_cameras.h"
#include "gameplay/cameras/pins_view.h"
#include "gameplay/looks/pindeck_glow_blink.h"
#include "gameplay/scene/object_holder.h"

using namespace Client::Quality;

namespace Game {
namespace {

constexpr float MinShakeAmount = 1.1f, MaxShakeAmount = 2.4f;
constexpr float ShakeSeconds = 0.3f;
constexpr float ThrowCameraFOVDelta = 10;
// A little longer than the blend of 1 second that BuildMatchCameras gives both aiming cameras, so
// the view has arrived by then.
constexpr float TurnTransitionSeconds = 1.1f;

}    // namespace

void GameAnimationsStateController::Setup(const Ref<ObjectHolder>& objectHolder,
                                          const Ref<PindeckGlowBlink>& pindeckGlowBlink) {
    _objectHolder = objectHolder;
    _pindeckGlowBlink = pindeckGlowBlink;
    const Ref<CameraNoise> noise = ThrowCamera->Host().Find<CameraNoise>();
    if (!noise) return;
    const bool isFine = QualityManagerSource::Instance().Quality() >= LevelOfQuality::High;
    // BuildMatchCameras starts the noises at gain 0; here the throw camera alone gets its sway,
    // and below High quality it stays still.
    noise->AmplitudeGain = noise->FrequencyGain = isFine ? 0.5f : 0;
}

void GameAnimationsStateController::PlayIntro(bool introEnable, Callback<> introEnded) {
    IntroCamera->OnIntroEnded = std::move(introEnded);
    IntroCamera->PlayIntro(introEnable);
}

// ---- A turn

void GameAnimationsStateController::OnStartTurn(bool isMyPlayer) {
    _isMyPlayer = isMyPlayer;
    _isBallOnEndLine = _isBallOnFollowPosition = _isTurnTransitionEnded = false;
    // Told by a ball that was still rolling, they would lead the view away from the new turn.
    for (const char* late : {"OnTurnEnded", "OnThrowEnded"}) AnimationController->ResetTrigger(late);
    AnimationController->SetTrigger(isMyPlayer ? "OnPlayerTurnStarted" : "OnOpponentTurnStarted");
    _turnTransition.Stop();    // that of a turn that was soon over
    _turnTransition = StartRoutine(EndTurnTransition());
}

Routine GameAnimationsStateController::EndTurnTransition() {
    co_await Seconds(TurnTransitionSeconds);
    // The flag turns true only after the event has been raised, so a listener should not rely on
    // IsTurnTransitionEnded.
    OnTurnTransitionEnded.Raise();
    _isTurnTransitionEnded = true;
}

void GameAnimationsStateController::OnStartMove(ThrowVisualVariant variant, float throwProgress) {
    if (!_isMyPlayer) return;
    _throwProgress = throwProgress;
    if (variant == ThrowVisualVariant::WithAnimation) return AnimationController->SetTrigger("OnPlayerMoveStarted_1");

    // PlayerMove_2 has a blend of 0 seconds, a plain cut, so it takes over the aiming camera's
    // present pose to keep the picture from jumping.
    Move2Camera->Host().SetPosition(AimCamera->Host().Position());
    Move2Camera->Host().SetRotation(AimCamera->Host().Rotation());
    Move2Camera->FieldOfView = AimCamera->FieldOfView;
    AnimationController->SetTrigger("OnPlayerMoveStarted_2");
}

void GameAnimationsStateController::FixedUpdate() {
    const SceneObject* ball = _objectHolder ? _objectHolder->BallObject() : nullptr;
    if (!ball) return;

    const float z = ball->Position().Z;
    // Later the ball is hidden by pins and floor, and may not be drawn over them.
    _objectHolder->InGameCamera->StillLayers = z < StartFollowLineZPosition ? ~(1u << AimLayer()) : ~0u;
    // The flag is touched only once the ball is there: at 13.2 the exchange returns false and the
    // trigger fires, at the next step it returns true and nothing happens.
    if (z >= EndLineZPosition && !std::exchange(_isBallOnEndLine, true)) {
        AnimationController->SetTrigger("OnThrowEnded");
        OnCameraMovementEnded.Raise();
    }
    if (z >= StartFollowLineZPosition && !std::exchange(_isBallOnFollowPosition, true)) {
        AnimationController->SetTrigger("OnTurnEnded");
        ZoomThrowCamera();
    }
}

/// A fast throw widens the view, a slow one narrows it.
void GameAnimationsStateController::ZoomThrowCamera() {
    // Progress 0 gives -10 degrees, 0.5 gives 0 and 1 gives +10; 0.75 on a start of 46 ends at 51.
    const float change = Engine::Clamp01(_throwProgress) * 2 * ThrowCameraFOVDelta - ThrowCameraFOVDelta;
    VirtualCamera* camera = ThrowCamera.Get();
    const auto zoom = TweenValue<float>(
        camera, [camera] { return camera->FieldOfView; }, [camera](float degrees) { camera->FieldOfView = degrees; },
        InitialThrowCameraFOV + change, 0.25f, Ease::InCirc);
    // The last throw left its own angle behind, so the start is set outright.
    zoom->SetStart(InitialThrowCameraFOV);
    zoom->Play();
}

void GameAnimationsStateController::MakeRoomBelowPins() { PinsCamera->DrawBack(); }

// ---- Scenes

void GameAnimationsStateController::ShowCharacter() {
    AnimationController->SetTrigger("CharacterAnimationStarted");
    if (CharacterCameraAnimator) CharacterCameraAnimator->Restart();
}

void GameAnimationsStateController::ShowEndGame() { AnimationController->SetTrigger("EndGame"); }

void GameAnimationsStateController::BlinkSceneGLow() {
    if (_pindeckGlowBlink) _pindeckGlowBlink->Blink();
}

Ref<VirtualCamera> GameAnimationsStateController::GetLiveCamera() const {
    return CameraBrain && CameraBrain->Active ? CameraBrain->Active->LiveChild() : nullptr;
}

// ---- Shaking

std::vector<Ref<CameraNoise>> GameAnimationsStateController::Noises() const {
    // Not just the live camera's, so that a change of view during a shake goes on shaking.
    return CameraBrain && CameraBrain->Active ? CameraBrain->Active->Host().FindAllBelow<CameraNoise>()
                                              : std::vector<Ref<CameraNoise>>{};
}

void GameAnimationsStateController::Shake(float intensity) {
    StopShake();    // a second one within the first must not take its values for the usual ones
    for (const Ref<CameraNoise>& noise : Noises()) {
        // insert keeps the first entry of a name, so each camera's object needs a name of its own
        // to get its own values back.
        _basedCamerasNoise.insert({noise->Host().Name(), {noise->AmplitudeGain, noise->FrequencyGain, noise->Profile}});
        noise->AmplitudeGain = Engine::Mix(MinShakeAmount, MaxShakeAmount, Engine::Clamp01(intensity));
        noise->FrequencyGain = 0.5f;
        noise->Profile = ShakeNoise;
    }
    Director::Instance().StateScheduler().Schedule(Bind<&GameAnimationsStateController::StopShake>(this), ShakeSeconds);
}

void GameAnimationsStateController::StopShake() {
    for (const Ref<CameraNoise>& noise : Noises()) {
        const auto saved = _basedCamerasNoise.find(noise->Host().Name());
        if (saved == _basedCamerasNoise.end()) continue;
        noise->AmplitudeGain = saved->second.AmplitudeGain;
        noise->FrequencyGain = saved->second.FrequencyGain;
        noise->Profile = saved->second.Profile;
    }
    // Emptied, so that a later call finds nothing and leaves alone what was set meanwhile.
    _basedCamerasNoise.clear();
}

}    // namespace Game
