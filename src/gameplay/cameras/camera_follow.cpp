/*
 * Moves and turns the camera after the ball, once per update. The controller resets the outgoing
 * follow, prepares the next one and gives it target and source; from then on it runs that follow
 * alone. Each update places the camera first and turns it second, because the direction is worked
 * out from the new position. Past ZEndPosition the camera no longer moves.
 */
#include "gameplay/cameras/camera_follow.h"

#include <algorithm>
#include <cmath>

namespace Game {
namespace {

// Takes a share of what is left at each call: from 0 to 10 with 0.25 gives 2.5, then 4.375. Shares
// above 1 are cut, so it cannot overshoot.
float Approach(float from, float to, float damping) { return from + (to - from) * Engine::Clamp01(damping); }

/// A ball that falls off the lane does not take the view below the floor.
float HeightOf(Vector3 target) { return std::max(target.Y, 0.0f); }

/// Where the camera looks, turned towards the target's yaw by the damped difference.
Vector3 ForwardTurnedTo(const SceneObject& target, const SceneObject& camera, float damping) {
    const float cameraYaw = camera.Angles().Y;
    // Finds the short way round. From 350 to 10 degrees gives 20; from 10 to 350 gives 340, which
    // the next line makes -20.
    float difference = std::fmod(target.Angles().Y - cameraYaw + 360, 360.0f);
    if (difference > 180) difference -= 360;
    const float yaw = cameraYaw + difference * Engine::Clamp01(damping);
    return Quaternion::AngleAxis(yaw, Vector3::Up()) * Vector3::Forward();
}

Quaternion LookAt(const SceneObject& camera, Vector3 point) {
    return Quaternion::LookRotation(point - camera.Position());
}

}    // namespace

// ---- All follows

void BaseFollow::Prepare() {
    _initialIsLooking = IsLooking;
    _initialIsFollow = IsFollow;
    OnPrepare();
}

void BaseFollow::ResetFollow() {
    IsLooking = _initialIsLooking;
    IsFollow = _initialIsFollow;
    OnResetFollow();
}

void BaseFollow::Update() {
    if (!Source || !Target || !Source->IsActive()) return;
    if (IsFollow) FollowTarget();
    if (IsLooking) LookAtTarget();
}

// ---- The own turn

void PlayerTurnFollow::FollowTarget() {
    const Vector3 target = Target->Position();
    if (target.Z > ZEndPosition) return;

    const Vector3 forward = ForwardTurnedTo(*Target, *Source, YRotationDamping);
    const Vector3 now = Source->Position();
    // X and Y are damped, but Z keeps up with the ball at once. With the camera facing straight
    // down the lane, a ball at 5, no offset and a distance of 3 put it at 2.
    Source->SetPosition({Approach(now.X, target.X + Offset.X, PositionDamping.X),
                         Approach(now.Y, HeightOf(target) + Offset.Y, PositionDamping.Y),
                         target.Z + Offset.Z - forward.Z * ZDistance});
}

void PlayerTurnFollow::LookAtTarget() {
    const Vector3 target = Target->Position();
    if (target.Y < 0 || target.Z > ZEndPosition) return;

    const Vector3 angles = LookAt(*Source, target + LookOffset).ToEuler();
    // Yaw is held at 0, so a ball that curves sideways does not swing the view.
    Source->SetAngles({angles.X, 0, angles.Z});
}

// ---- The opponent's turn

void OpponentTurnFollow::FollowTarget() {
    const Vector3 target = Target->Position();
    if (target.Z > ZEndPosition) return;

    // With a fade length of 10, a ball at 4 leaves 0.6 of the sideways offset; before 0 the offset
    // is whole.
    const float fade = Engine::Clamp01(target.Z / XOffsetToZeroByTargetZPosition);
    const Vector3 forward = ForwardTurnedTo(*Target, *Source, YRotationDamping);
    const Vector3 now = Source->Position();
    Source->SetPosition({Approach(now.X, target.X + Offset.X * (1 - fade), PositionDamping.X),
                         Approach(now.Y, HeightOf(target) + Offset.Y, PositionDamping.Y),
                         target.Z + Offset.Z - forward.Z * ZDistance.At(target.Z)});
}

void OpponentTurnFollow::LookAtTarget() {
    const Vector3 target = Target->Position();
    // There is no check of the end position here: the camera stands still past it but goes on
    // turning.
    if (target.Y < 0) return;

    const Vector3 now = Source->Angles();
    Source->SetAngles({now.X, LookAt(*Source, target + LookOffset).ToEuler().Y, now.Z});
}

// ---- Trying out

void TestFollow::OnPrepare() {
    YAngle = 0;
    _previousTargetPosition = {};
}

void TestFollow::FollowTarget() {
    const Vector3 target = Target->Position();
    if (target.Z > ZEndPosition) return;
    if (IsNear(_previousTargetPosition, Vector3::Zero())) _previousTargetPosition = target;

    // The damping works on a followed point, not on the camera, so the turned offset is added
    // whole and does not feed into the next step.
    const Vector3 from = _previousTargetPosition;
    const Vector3 place{Approach(from.X, target.X, PositionDamping.X), Approach(from.Y, target.Y, PositionDamping.Y),
                        Approach(from.Z, target.Z, PositionDamping.Z)};
    Source->SetPosition(place + Quaternion::AngleAxis(YAngleApply.At(place.Z) * YAngle, Vector3::Up()) * Offset);
    _previousTargetPosition = place;
}

void TestFollow::LookAtTarget() {
    const Vector3 target = Target->Position();
    if (target.Y < 0 || target.Z > ZEndPosition) return;
    Source->SetRotation(LookAt(*Source, target + LookOffset));
}

// ---- The controller

void CameraFollowController::Activate(const Ref<BaseFollow>& follow) {
    // Resetting comes first, so that activating the same follow again stores its original flags,
    // not those changed during the turn.
    if (_activeFollow) _activeFollow->ResetFollow();
    _activeFollow = follow;
    _activeFollow->Prepare();
    _activeFollow->Target = Target;
    _activeFollow->Source = &Host();
}

void CameraFollowController::AfterUpdate() {
    if (_activeFollow) _activeFollow->Update();
}

}    // namespace Game
