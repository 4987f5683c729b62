#pragma once

#include "engine/math/vector.h"

namespace Game {

/// What the finger does with the ball: it rolls it aside along the foul line, or pulls it back out of the slingshot.
/// The farther back, the more power: 1 is full, and above it comes overpower.
struct BallPull {
    Vector3 Ball;
    Vector3 Slingshot;    // on the floor where the finger took the ball

    void Start(Vector3 ball);
    void RollAside(float fingerStep);
    void PullBack(float z, float aimDegrees);    // along the line of the aim
    void KeepInReach();                          // also where that line is slanted
    void PutBack();                              // a ball that was rolled stays where it is

    float Power() const;
};

}    // namespace Game
