/*
 * Moves ready-made effect objects to the ball or to a pin and restarts them there, while the
 * trail's object follows the ball in physics steps. SetTrackedBall must come before the effects
 * that play at the ball, and SetPinHolder before PlayPinTossed, because both positions are read
 * without a check.
 */
#include "gameplay/looks/ingame_fx_manager.h"

#include "engine/math/quaternion.h"
#include "gameplay/ball/ball.h"
#include "gameplay/pins/pin_holder.h"

namespace Game {
namespace {

constexpr float MarkHeight = 0.0001f;    // just above the lane

void PlayAt(const Handle<SceneObject>& effect, Vector3 position) {
    if (!effect) return;
    effect->SetPosition(position);
    effect->SetActive(false);    // one that still plays begins anew
    effect->SetActive(true);
}

}    // namespace

// ---- Trail ----

void BallTrail::Show() {
    if (!TrackedObject) return Hide();
    // Starting from the ball's present place keeps the first FixedUpdate from taking the way from
    // the last throw's end as one huge step.
    _previousPosition = TrackedObject->Position();
    Host().SetPosition(_previousPosition);
    Host().SetRotation({});
    Host().SetActive(true);
    SetEnabled(true);
}

void BallTrail::Hide() { Host().SetActive(false); }

void BallTrail::FixedUpdate() {
    if (!TrackedObject) return;
    const Vector3 position = TrackedObject->Position();
    // A resting ball gives no direction to look along, so the trail keeps its last place and
    // rotation. A ball that went from z = 1.0 to 1.2 puts it at 1.4.
    if (!IsNear(position, _previousPosition)) {
        const Vector3 step = position - _previousPosition;
        Host().SetRotation(Quaternion::LookRotation(step));
        Host().SetPosition(position + step);
    }
    _previousPosition = position;
}

// ---- Effects ----

void IngameFXManager::SetTrackedBall(Ball& ball) {
    _trackedBall = &ball.Host();
    BallTrail->TrackedObject = _trackedBall;
}
void IngameFXManager::SetPinHolder(Game::PinHolder& pinHolder) { PinHolder = &pinHolder; }

void IngameFXManager::PlayBlowFX() { PlayAt(BlowFX, _trackedBall->Position()); }
void IngameFXManager::PlayBallHitPinFX() { PlayAt(BallHitPinFX, _trackedBall->Position()); }
void IngameFXManager::PlayBallHitLaneFX() {
    const Vector3 position = _trackedBall->Position();
    PlayAt(BallHitLaneFX, {position.X, MarkHeight, position.Z});
}
void IngameFXManager::PlayPinTossed(int pinIndex) {
    const Vector3 position = PinHolder->GetPinPosition(pinIndex);
    // The effect keeps its own height and takes only X and Z from the pin. The height is read
    // before PlayAt can check the handle, hence the check here.
    PlayAt(LuckyPinTossedFX, {position.X, LuckyPinTossedFX ? LuckyPinTossedFX->Position().Y : 0, position.Z});
}

}    // namespace Game
