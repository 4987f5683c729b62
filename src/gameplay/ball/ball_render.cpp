/*
 * Turns the visible ball with a delay that shrinks along the lane, and lets another object follow
 * the ball's position. Each physics step of the rotator starts from the rotation shown in the step
 * before.
 */
#include "gameplay/ball/ball_render.h"

#include <algorithm>

#include "common/constants.h"
#include "engine/animation/ease.h"
#include "gameplay/ball/ball_sound_holder.h"

using namespace Engine;

namespace Game {
namespace {

constexpr float FirstShare = 0.15f;    // of the way to the full spin, up to the point where spin takes effect
constexpr float FullSpinDistance = 0.8f * Constants::TRACK_LENGTH - Constants::SPIN_POINT_Z_POSITION;
constexpr float SoundedTurn = 540;    // degrees

}    // namespace

void BallRenderRotator::SetUpdated(bool isUpdated) {
    _isUpdated = isUpdated;
    // Takes the present rotation as the start, so that the first step does not blend from an old
    // one.
    if (isUpdated) _previousRotation = Host().Rotation();
}

void BallRenderRotator::ResetRotator() {
    _isUpdated = false;
    if (HasHost()) Host().SetLocalRotation(Quaternion::Identity());
    _cummulativeAngle = 0;
}

void BallRenderRotator::FixedUpdate() {
    if (!_isUpdated) return;

    const float progress = (Host().Position().Z - Constants::SPIN_POINT_Z_POSITION) / FullSpinDistance;
    // Before the spin point the cubed share is about 0.003, so the ball hardly turns; halfway it
    // is 0.575 cubed, about 0.19, and at the end 1.
    const float share = progress < 0 ? FirstShare : FirstShare + (1 - FirstShare) * std::min(progress, 1.0f);
    const Quaternion shown = Slerp(_previousRotation, Host().Rotation(), Eased(Ease::InCubic, share));
    Host().SetRotation(shown);

    _cummulativeAngle += AngleBetween(_previousRotation, shown);
    // The rest is kept: 600 degrees sound once and leave 60.
    for (; _cummulativeAngle >= SoundedTurn; _cummulativeAngle -= SoundedTurn) SoundHolder->OnBallRotated();
    _previousRotation = shown;
}

void BallFollow::ApplyYRotation(float degrees) {
    if (IgnoresRotation) return;
    const Vector3 angles = Host().LocalAngles();
    Host().SetLocalAngles({angles.X, degrees, angles.Z});
}

void BallFollow::AfterUpdate() {
    if (!Ball) return;
    const Vector3 ball = Ball->Position();
    Host().SetPosition({FreezeXPosition ? XPosition : ball.X, IgnoresYPosition ? 0 : ball.Y, ball.Z});
}

}    // namespace Game
