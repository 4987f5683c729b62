#include "gameplay/turn/ball_way.h"

#include <cmath>

#include "common/constants.h"
#include "engine/physics/physics_body.h"
#include "gameplay/ball/ball.h"
#include "gameplay/events/subject.h"

namespace Game {

void BallWay::Follow(Ball& ball, Gameplay::PhysicSubject& told) {
    using namespace Constants;
    const float place = std::floor(ball.Host().Position().Z / POSITION_STEP) * POSITION_STEP;
    if (place <= _place) return;
    _place = place;
    const auto isAt = [place](float mark) { return place >= mark && place < mark + POSITION_STEP; };
    if (isAt(SPIN_POINT_Z_POSITION)) told.OnBallPassSpinPoint();
    if (isAt(BALL_TRACK_END_Z_POSITION)) ball.ToStopAllSounds();
}

bool BallWay::NoteHit(const Contact& contact) {
    const auto* pin = dynamic_cast<const Body*>(contact.Other);
    return pin && _hitPins.insert(pin->Host().Number()).second;
}

}    // namespace Game
