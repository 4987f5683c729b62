#include "app/pace.h"

#include <algorithm>

#include "engine/core/main_thread.h"
#include "engine/scene/runtime.h"
#include "ui/framework/windows/windows_pool.h"

int Pace::FramesPerSecond() const {
    constexpr int InBackground = 5, BeforeFirstWindow = 200;    // the next scene comes sooner
    if (_runtime.IsPaused()) return InBackground;
    if (WindowsPool::Instance().ActiveWindows().empty()) return BeforeFirstWindow;
    return _runtime.TargetFrameRate();
}

void Pace::RunFrame() {
    constexpr float LongestFrame = 0.3f;    // seconds; after a hitch the game goes on from there
    const Clock::time_point start = Clock::now();
    const float seconds = std::chrono::duration<float>(start - std::exchange(_lastStart, start)).count();
    _runtime.RunFrame(std::min(seconds, LongestFrame));

    // What other threads hand over meanwhile is done at once: a sign-in asks the server several times in turn.
    const auto next = start + std::chrono::microseconds(1'000'000 / FramesPerSecond());
    while (Clock::now() < next) {
        Engine::MainThread::WaitForPosted(next);
        Engine::MainThread::RunPosted();
    }
}
