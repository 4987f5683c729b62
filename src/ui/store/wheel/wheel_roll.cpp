#include "ui/store/wheel/wheel_roll.h"

#include <algorithm>
#include <cmath>

namespace UISystem {

namespace {

constexpr float Speed = 1800;    // degrees a second
constexpr float StepSeconds = 0.0075f;
constexpr float AccelerationSeconds = 0.3f, FullSpeedSeconds = 3, DecelerationSeconds = 1.5f;

// Shares of the full speed.
float Accelerating(float share) { return 0.05f + 0.95f * share; }
float Decelerating(float share) { return std::max(0.01f, (1 - share) * (1 - share)); }

float Distance(float (*speed)(float), float seconds) {
    const int steps = int(std::lround(seconds / StepSeconds));
    float degrees = 0;
    for (int i = 0; i < steps; ++i) degrees += speed(float(i) / float(steps)) * Speed * StepSeconds;
    return degrees;
}

}    // namespace

void WheelRoll::Start(int index) {
    _accelerationEnd = Distance(&Accelerating, AccelerationSeconds);
    const float beforeSlowing = _accelerationEnd + Speed * FullSpeedSeconds;
    const float slowing = Distance(&Decelerating, DecelerationSeconds);
    float rest = std::fmod(float(index) * SegmentDegrees - std::fmod(beforeSlowing + slowing, 360.0f), 360.0f);
    if (rest < 0) rest += 360;
    _target = beforeSlowing + slowing + rest;
    _fullSpeedEnd = beforeSlowing + rest;
    _degrees = _time = _leftOver = 0;
    _isRolling = true;
}

void WheelRoll::Advance(float seconds) {
    for (_leftOver += seconds; _leftOver >= StepSeconds && _isRolling; _leftOver -= StepSeconds) Step();
}

void WheelRoll::Step() {
    if (_degrees < _accelerationEnd) {
        _degrees += Accelerating(std::min(1.0f, _time / AccelerationSeconds)) * Speed * StepSeconds;
        _time += StepSeconds;
    } else if (_degrees < _fullSpeedEnd) {
        _degrees += Speed * StepSeconds;
        _time = 0;
    } else {
        _degrees += Decelerating(_time / DecelerationSeconds) * Speed * StepSeconds;
        _time += StepSeconds;
        // Rounding may leave it a little short.
        if (_degrees >= _target || _time >= DecelerationSeconds) {
            _degrees = _target;
            _isRolling = false;
        }
    }
}

}    // namespace UISystem
