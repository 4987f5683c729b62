#pragma once

#include <chrono>

namespace Engine {
class Runtime;
}    // namespace Engine

/// Frames in real time, as many a second as there is something to see for.
class Pace {
public:
    explicit Pace(Engine::Runtime& runtime) : _runtime(runtime) {}

    /// The next frame, and the time until the one after it.
    void RunFrame();

private:
    using Clock = std::chrono::steady_clock;

    int FramesPerSecond() const;

    Engine::Runtime& _runtime;
    Clock::time_point _lastStart = Clock::now();
};
