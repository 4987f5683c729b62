/*
 * Turns the finger's way into places of the ball, and the ball's distance from the slingshot into
 * power. Start must come first: PullBack, KeepInReach and Power measure from the Slingshot it
 * sets.
 */
#include "gameplay/slingshot/ball_pull.h"

#include <cmath>

#include "common/constants.h"
#include "common/game_parameters.h"
#include "engine/math/quaternion.h"
#include "foundation/util/math_extensions.h"

using namespace Engine;

namespace Game {
namespace {

constexpr float SidewaysShare = 0.65f;    // of the finger's way
constexpr float FarthestAside = 0.42f;

}    // namespace

void BallPull::Start(Vector3 ball) {
    Ball = {ball.X, Constants::BallPosition.Y, ball.Z};
    Slingshot = {ball.X, 0, ball.Z};
}

void BallPull::RollAside(float fingerStep) {
    Ball.X = Clamp(Ball.X + fingerStep * SidewaysShare, -FarthestAside, FarthestAside);
}

void BallPull::PullBack(float z, float aimDegrees) {
    Ball.Z = Clamp(z, -Constants::AIM_MAX_Z_OFFSET, Constants::BallPosition.Z);
    // Keeps the ball on the line of the aim through the slingshot: 1 m back at 10 degrees puts it
    // 0.18 m to the left.
    Ball.X = Slingshot.X - std::tan(aimDegrees * DegreesToRadians) * std::abs(Ball.Z);
}

void BallPull::KeepInReach() {
    constexpr float Reach = Constants::AIM_MAX_Z_OFFSET - Constants::BallPosition.Z;
    const Vector3 away{Ball.X - Slingshot.X, 0, Ball.Z - Slingshot.Z};
    // PullBack limits the depth alone, so a slanted pull can get longer than a straight one; the
    // excess is cut off along the same line.
    if (away.Length() <= Reach) return;
    const Vector3 edge = Slingshot + away.Normalized() * Reach;
    Ball = {edge.X, Ball.Y, edge.Z};
}

void BallPull::PutBack() {
    // Equal depths mean that the ball was rolled and not pulled, hence its X is kept.
    if (Ball.Z != Slingshot.Z) Ball.X = Slingshot.X;
    Ball.Z = Constants::BallPosition.Z;
}

float BallPull::Power() const {
    const GameParameters& tuning = *GameParameters::Default();
    const float share = ((Slingshot - Ball).Length() - Constants::AIM_START_Z_OFFSET) /
                        (Constants::AIM_MAX_Z_OFFSET - Constants::AIM_START_Z_OFFSET);
    // Power reaches 1 at the share AimProgressToOverpower, and its maximum at the whole pull.
    return MathExtensions::MathExtensionMethods::MapValue(share, {0, tuning.AimProgressToOverpower, 1},
                                                          {0, 1, tuning.AimOverpowerMaxMultiplier});
}

}    // namespace Game
