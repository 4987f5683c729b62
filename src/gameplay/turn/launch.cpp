#include "gameplay/turn/launch.h"

#include <algorithm>

#include "common/constants.h"
#include "common/game_parameters.h"
#include "engine/math/quaternion.h"
#include "match_rules/stats_conversion_helper.h"

namespace Game {

float Launch::Speed(float ownSpeed, const ExtraEffectHelper& effects,
                    const Ref<ExtraEffectHelper::MatchBallState>& ball) {
    const float speed = effects.TryModifyPlayerThrowSpeed(ownSpeed, ball ? ball->BallTemplateId : Text());
    return std::max(speed, GameParameters::Default()->ThrowMinSpeed);
}

Vector3 Launch::Velocity(Vector3 direction, float speed, float loftDegrees) {
    const Vector3 level = direction.Normalized() * speed;
    return Quaternion::AngleAxis(loftDegrees, Cross(level, Vector3::Up())) * level;
}

Vector3 Launch::Spin(std::int32_t spin, const Shared::Messages::Configs::StatConversionConfig& config) {
    namespace Stats = Kesh::Match::StatsConversionHelper;
    const Quaternion tilt = Quaternion::AngleAxis(-Stats::SpinStatToTilt(spin, config), Vector3::Forward());
    const Quaternion turn = Quaternion::AngleAxis(Stats::SpinStatToRotation(spin, config), Vector3::Up());
    return turn * (tilt * Vector3::Right()) *
           (Stats::SpinStatToRPM(spin, config) * Constants::ANGULAR_SPEED_MULTIPLIER);
}

}    // namespace Game
