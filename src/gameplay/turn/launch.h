#pragma once

#include <cstdint>

#include "engine/math/vector.h"
#include "gameplay/turn/extra_effect_helper.h"

/// How a throw starts. The real ball and the predicted one are launched by the same rules.
namespace Game::Launch {

/// Metres a second: the player's own, or more with a critical ball; never less than the slowest throw.
float Speed(float ownSpeed, const ExtraEffectHelper& effects, const Ref<ExtraEffectHelper::MatchBallState>& ball);
/// Metres a second, raised by the loft. Zero without a direction.
Vector3 Velocity(Vector3 direction, float speed, float loftDegrees);
/// Radians a second, from the ball's spin stat.
Vector3 Spin(std::int32_t spin, const Shared::Messages::Configs::StatConversionConfig& config);

}    // namespace Game::Launch
