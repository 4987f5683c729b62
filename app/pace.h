#pragma once

#include <chrono>

namespace Engine {
class Runtime;
class Window;
}    // namespace Engine

/// Frames in real time, as many a second as there is something to see for.
class Pace {
public:
    Pace(Engine::Runtime& runtime, const Engine::Window& window) : _runtime(runtime), _window(window) {}

    /// The next frame, and the time until the one after it.
    void RunFrame();

private:
    using Clock = std::chrono::steady_clock;

    int FramesPerSecond() const;

    Engine::Runtime& _runtime;
    const Engine::Window& _window;
    Clock::time_point _lastStart = Clock::now();
};
