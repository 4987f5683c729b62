/*
 * Lowers the time scale and the physics step together, lets both climb back along a curve in real
 * time, and restores them at the end or on deactivation.
 */
#include "gameplay/scene/slowdown_manager.h"

#include <algorithm>

#include "engine/scene/time.h"

void SlowdownManager::Slowdown() {
    if (_currentSlowdownDuration < 0) _unscaledFixedDeltaTime = Time::PhysicsStep();    // else it is a short one
    _currentSlowdownDuration = slowdownDuration;
}

void SlowdownManager::Update() {
    if (_currentSlowdownDuration < 0) return;
    if (_currentSlowdownDuration == 0) return End();

    // With the defaults and 0.5 s of 2 s left, the curve gives 0.75 and the scale becomes 0.5 +
    // 0.5 * 0.75 = 0.875.
    const float back = Engine::Clamp01(curve.At(1 - _currentSlowdownDuration / slowdownDuration));
    const float scale = slowdown + (1 - slowdown) * back;
    Time::SetScale(scale);
    Time::SetPhysicsStep(_unscaledFixedDeltaTime * scale);
    _currentSlowdownDuration = std::max(_currentSlowdownDuration - Time::RealFrameSeconds(), 0.0f);
}

void SlowdownManager::OnDeactivated() {
    if (_currentSlowdownDuration >= 0) End();
}

void SlowdownManager::End() {
    Time::SetScale(1);
    Time::SetPhysicsStep(_unscaledFixedDeltaTime);
    _currentSlowdownDuration = -1;
}
