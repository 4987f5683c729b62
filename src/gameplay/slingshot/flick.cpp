#include "gameplay/slingshot/flick.h"

#include <algorithm>

namespace Game {

void Flick::Note(Vector3 onScreen, float power) {
    constexpr float Steepness = 0.45f;
    const Vector3 step = onScreen - _last;
    const bool isUpwards = Dot(step.Normalized(), Vector3::Up()) > Steepness;
    if (!isUpwards || step.SquaredLength() < LeastStep * LeastStep) Clear();
    if (_places == 0) _powerBefore = power;
    ++_places;
    _last = onScreen;
}

void Flick::Assume() {
    if (_places == 0) _powerBefore = 0;
    _places = std::max(_places, 2);
}

}    // namespace Game
