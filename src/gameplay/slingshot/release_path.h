#pragma once

#include <optional>

#include "engine/math/vector.h"

namespace Game {

/// The way of a ball that was let go, until physics takes it over: back to the slingshot, and from there up a
/// short arc. It is told the ball's place in each frame.
class ReleasePath {
public:
    struct Release {
        Vector3 Held;         // where the finger let go
        Vector3 Slingshot;    // where the arc begins
        Vector3 Direction;
        float Power = 0;
        float Loft = 0;      // of the thrower, 0 to 1
        float Height = 0;    // from which the ball comes down on its way back
    };

    void Start(const Release& release);
    /// The share of the way back that lies behind the ball; none once it has reached the slingshot.
    std::optional<float> GoBack(Vector3 ball, float seconds);
    void StartArc();    // with the speed and from the point that the ball has reached
    /// The ball's next place on the arc, of which it goes this share.
    Vector3 GoUp(Vector3 ball, float share, float seconds);
    bool IsAtEnd() const { return _progress >= 1 || !(_speed > 0); }

    Vector3 Slingshot() const { return _slingshot; }
    Vector3 PreviousPlace() const { return _previousPlace; }

private:
    Vector3 _previousPlace;

    // The way back.
    Vector3 _slingshot;
    float _seconds = 0, _duration = 0;
    float _wayLength = 0;      // of both parts
    float _returnShare = 0;    // of the whole way
    float _overshoot = 0;      // the share by which the last step went past the slingshot
    float _stepSeconds = 0;    // of the step before
    float _speed = 0;          // metres a second

    // The arc.
    Vector3 _center, _arm, _axis;
    float _degrees = 0, _arcLength = 0, _arcSeconds = 0;
    float _progress = 0;
};

}    // namespace Game
