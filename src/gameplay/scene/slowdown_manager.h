#pragma once

#include "engine/math/curve.h"
#include "engine/scene/component.h"

/// Slow motion that passes by itself. Physics takes shorter steps meanwhile, so a throw that is recorded
/// is no place for it.
class SlowdownManager : public Component {
public:
    float slowdown = 0.5f;                      // the slowest time scale
    float slowdownDuration = 2;                 // real seconds
    Curve curve = Curve::Linear(0, 0, 1, 1);    // back to the usual speed, over the share of the duration

    void Slowdown();

    void Update() override;
    void OnDeactivated() override;

private:
    void End();

    float _unscaledFixedDeltaTime = 0;
    float _currentSlowdownDuration = -1;    // what is left; below 0: not running
};
