/*
 * Counts the places in a run of long upward steps; the second place, after one such step, already
 * makes a flick.
 */
#include "gameplay/slingshot/flick.h"

namespace Game {

void Flick::Note(Vector3 onScreen, float power) {
    constexpr float Steepness = 0.45f;
    const Vector3 step = onScreen - _last;
    const bool isUpwards = Dot(step.Normalized(), Vector3::Up()) > Steepness;
    if (!isUpwards) _rising = 0;
    if (_rising++ == 0) _powerBeforeRising = power;
    if (!isUpwards || step.SquaredLength() < LeastStep * LeastStep) _places = 0;
    if (_places++ == 0) _powerBefore = power;
    _last = onScreen;
}

void Flick::Overrule(bool isOne, float power) {
    if (isOne == IsOne()) return;
    // Ruled a flick, it takes the power from before the rise; ruled a drag, the present one.
    _powerBefore = !isOne ? power : _rising > 0 ? _powerBeforeRising : 0;
    _places = isOne ? 2 : 1;
}

}    // namespace Game
