#pragma once

#include <set>

#include "engine/physics/body.h"

namespace Gameplay {
class PhysicSubject;
}

namespace Game {

class Ball;

/// How far the ball has come down the lane and which pins it has hit, in a live turn and in a recorded one.
class BallWay {
public:
    /// Each frame. Tells when the ball grips, and lets it fall silent at the end of the lane.
    void Follow(Ball& ball, Gameplay::PhysicSubject& told);

    bool NoteHit(const Contact& contact);    // false for a pin that was hit before
    bool HasHitPins() const { return !_hitPins.empty(); }

private:
    float _place = 0;          // in steps
    std::set<int> _hitPins;    // by the numbers of their objects
};

}    // namespace Game
