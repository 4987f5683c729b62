/*
 * Models an aim that swings to and fro. Advance moves Progress between 0 and 1 at a pace set by
 * the power, while Grade and Astray compare Angle() with the snap window to rate the throw and to
 * find how far it strays.
 */
#include "gameplay/slingshot/aim_swing.h"

#include <cmath>

#include "common/game_parameters.h"
#include "foundation/util/math_extensions.h"

namespace Game {
namespace {

using Core::SlingshotThrowStatus;
using MathExtensions::MathExtensionMethods::MapValue;

constexpr float SwipeRange = 90, SwipeDivisor = 25;

}    // namespace

void AimSwing::Advance(float power, float seconds) {
    Progress += Step * Speed(power) * seconds;
    if (Progress >= 1) {
        // The part beyond the end is reflected, so no movement is lost: 1.03 becomes 0.97 on the
        // way back.
        Progress = 2 - Progress;
        Step = -1;
    }
    if (Progress <= 0) {
        Progress = -Progress;
        Step = 1;
    }
}

float AimSwing::Speed(float power) const {
    const Ref<GameParameters>& tuning = GameParameters::Default();
    const float speed =
        MapValue(power, {0, 1, tuning->AimOverpowerMaxMultiplier},
                 {tuning->AimMinAngleSpeed, tuning->AimMaxNormalAngleSpeed, tuning->AimMaxOverpowerAngleSpeed});
    // The range is 0 with focus or without aim; dividing by 1 then keeps the speed finite.
    const float divisor = Control == ControlType::Swipe ? SwipeDivisor : Range() > 0 ? Range() : 1;
    return 2 * speed * RoomSpeed * ThrowerSpeed * LessonSpeed / divisor;
}

float AimSwing::Range() const {
    if (Control == ControlType::Swipe) return SwipeRange;
    if (Control == ControlType::SlingshotWithoutAim || HasFocus) return 0;
    return GameParameters::Default()->AimThrowDirectionChangeAngle;
}

float AimSwing::SnapAngle(float power) const {
    const Ref<GameParameters>& tuning = GameParameters::Default();
    return (power > 1 ? tuning->AimOverpowerSpeedSnapAngle : tuning->AimNormalSpeedSnapAngle) * LessonSnap;
}

SlingshotThrowStatus AimSwing::Grade(float power) const {
    const float deviation = std::abs(Angle());
    if (deviation <= SnapAngle(power)) return SlingshotThrowStatus::Perfect;
    return deviation <= GameParameters::Default()->ThrowNiceStatusClampAngle ? SlingshotThrowStatus::Nice
                                                                             : SlingshotThrowStatus::Good;
}

/// Near the middle of the swing the ball goes where it was aimed; farther out it goes astray.
float AimSwing::Astray(float power) const {
    if (std::abs(Angle()) < SnapAngle(power)) return 0;
    const Ref<GameParameters>& tuning = GameParameters::Default();
    const float range = tuning->AimThrowDirectionChangeAngle, astray = tuning->ThrowMappedDirectionAngle;
    // Scaled over the full range, not from the snap edge: if the range were 30 and the greatest
    // deflection 6, an angle of 15 would give 3, with the sign kept.
    return MapValue(Angle(), -range, range, -astray, astray);
}

}    // namespace Game
