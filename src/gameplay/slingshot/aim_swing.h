#pragma once

#include "gameplay/slingshot/slingshot_throw_status.h"
#include "match_rules/records/match_meta_data.h"

namespace Game {

/// The arrow that swings from side to side while the ball is held back, and what it makes of a throw. Degrees; power is
/// that of the pull, above 1 with overpower: it makes the arrow fast and the perfect middle narrow.
struct AimSwing {
    using ControlType = Shared::Messages::Models::ControlType;

    ControlType Control = ControlType::Slingshot;
    float RoomSpeed = 1, ThrowerSpeed = 1, LessonSpeed = 1;    // factors
    float LessonSnap = 1;                                      // a factor, too
    bool HasFocus = false;                                     // a guaranteed perfect throw: the arrow stands still
    float Progress = 0;                                        // from 0 at the left end to 1 at the right one
    float Step = 1;                                            // -1 on the way back

    void Start() { Progress = 0, Step = 1; }
    void Advance(float power, float seconds);

    float Range() const;    // to each side
    float Angle() const { return Range() * (2 * Progress - 1); }
    float SnapAngle(float power) const;    // up to here a throw is perfect
    Core::SlingshotThrowStatus Grade(float power) const;
    float Astray(float power) const;    // how far from its aim the ball goes

private:
    float Speed(float power) const;    // of the progress, a second
};

}    // namespace Game
