/*
 * Passes the events of a throw on to the parts that show them: the camera's image effects, the
 * effects manager, the animation controller, the crowd and the device's vibration. No state of an
 * effect is kept here; the methods reach their target through the scene when they are called. The
 * constructor ties the blur to the camera, so that it goes back to 0 when the camera's movement
 * ends.
 */
#include "match_flow/lane_event_context.h"

#include "engine/scene/scene.h"
#include "gameplay/cameras/game_animations_state_controller.h"
#include "gameplay/hall/crowd.h"
#include "gameplay/input/vibration.h"
#include "gameplay/looks/custom_image_effects.h"
#include "gameplay/looks/ingame_fx_manager.h"

namespace Game {

LaneEventContext::LaneEventContext(const TurnParts& parts)
    : _scene(parts.ObjectHolder), _player(parts.PlayerData), _turn(parts.StateContext) {
    _scene->GameAnimationController->OnCameraMovementEnded.Attach(Bind<&LaneEventContext::StopSpeedFX>(this));
    Blur().ApplyCurrentQualitySettings();
}

// The in-game camera has to carry this component, already when the constructor runs.
CustomImageEffects& LaneEventContext::Blur() const { return *_scene->InGameCamera->Host().Find<CustomImageEffects>(); }

void LaneEventContext::PlaySpeedFX(float throwPower) { Blur().ChangeBlurPower(throwPower, _turn->IsPlayerTurn); }
void LaneEventContext::StopSpeedFX() { Blur().ChangeBlurPower(0, _turn->IsPlayerTurn); }

void LaneEventContext::PlayBlowFX() { _scene->IngameFXManager->PlayBlowFX(); }
void LaneEventContext::StartBallTrailFX() { _scene->IngameFXManager->StartBallTrailFX(); }
void LaneEventContext::StopBallTrailFX() { _scene->IngameFXManager->StopBallTrailFX(); }
void LaneEventContext::PlayBallHitLaneFX() { _scene->IngameFXManager->PlayBallHitLaneFX(); }
void LaneEventContext::PlayBallHitPinFX() {
    _scene->IngameFXManager->PlayBallHitPinFX();
    // Looked up on each hit; a hall without a crowd is fine.
    if (const auto crowd = Scenes::FindFirst<Gameplay::Crowd>()) crowd->Jump();
}
void LaneEventContext::PlayPinTossed(std::int32_t pinIndex) { _scene->IngameFXManager->PlayPinTossed(pinIndex); }
void LaneEventContext::Shake(float power) { _scene->GameAnimationController->Shake(power); }
void LaneEventContext::BlinkSceneGLow() { _scene->GameAnimationController->BlinkSceneGLow(); }
void LaneEventContext::ContinuousTaptic(float intensity, float sharpness, float seconds) {
    Vibration::ContinuousTaptic(intensity, sharpness, seconds);
}

}    // namespace Game
