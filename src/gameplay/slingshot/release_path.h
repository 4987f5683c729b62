#pragma once

#include "engine/core/callback.h"
#include "engine/math/vector.h"

namespace Game {

class Ball;
class BallFollow;
class SlingshotObject;
class UnitAnimator;

/// What a throw moves on the lane.
struct LaneThings {
    Handle<SlingshotObject> Slingshot;
    Handle<Game::Ball> Ball;
    Handle<Game::BallFollow> BallFollow;    // may be missing, as may
    Handle<UnitAnimator> Bowler;
};

/// How one sees the ball until physics takes it over: held back by the power, brought forward to the slingshot when it
/// is let go, and from there tossed up a short arc.
class ReleasePath {
public:
    explicit ReleasePath(const LaneThings& lane) : _lane(lane) {}

    void ShowHeld(float power, float aimDegrees);

    struct Release {
        Vector3 Held;    // where the finger let go
        Vector3 Direction;
        float AimDegrees = 0;
        float Power = 0;
        float Loft = 0;    // of the thrower, 0 to 1
    };
    void Start(const Release& release);
    /// The bowler's hand brings the ball, and calls when it opens.
    void StartInHand(float power, const Callback<>& onOpened);
    bool GoForward(float seconds);    // false once it has reached the slingshot

    void StartArc();
    bool GoUp(float seconds);    // false at the end of the arc

    float Speed() const;    // on the screen, metres a second

private:
    void HideSlingshot();

    const LaneThings& _lane;
    float _power = 0, _aimDegrees = 0;
    Vector3 _previousPlace;

    // The way forward.
    Callback<> _onHandOpened;    // set while the bowler has the ball
    Vector3 _slingshot;
    float _seconds = 0, _duration = 0;
    float _wayLength = 0;       // of both parts
    float _forwardShare = 0;    // of the whole way
    float _overshoot = 0;       // the share by which the last step went past the slingshot
    float _stepSeconds = 0;     // of the step before
    float _speed = 0;           // metres a second

    // The arc.
    Vector3 _center, _arm, _axis;
    float _degrees = 0, _arcLength = 0, _arcSeconds = 0;
    float _progress = 0;
};

}    // namespace Game
