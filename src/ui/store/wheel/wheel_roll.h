#pragma once

namespace UISystem {

/// How the wheel turns: it gains speed, runs, and comes to rest exactly with the won segment on top. Degrees clockwise.
class WheelRoll {
public:
    static constexpr int Segments = 10;
    static constexpr float SegmentDegrees = 360.0f / Segments;

    void Start(int index);
    void Advance(float seconds);

    bool IsRolling() const { return _isRolling; }
    float Degrees() const { return _degrees; }

private:
    void Step();

    bool _isRolling = false;
    float _degrees = 0, _target = 0;
    float _accelerationEnd = 0, _fullSpeedEnd = 0;
    float _time = 0;        // of the present phase
    float _leftOver = 0;    // seconds that were less than a step
};

}    // namespace UISystem
