/*
 * Watches the smoothed frame time, tells the quality manager when the frame rate stays too low for
 * too long, and adds up the time spent at each quality level. After a start delay each frame is
 * smoothed, checked and counted in that order, since counting uses the state that the check has
 * set. The statistics belong to one environment. They go to the manager when that changes, on
 * request or on destruction, but only if a problem was detected since the last Reset.
 */
#include "foundation/quality/performance_evaluator.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <numeric>

#include "engine/math/vector.h"
#include "engine/scene/time.h"
#include "foundation/logging/logger.h"
#include "foundation/quality/quality_manager.h"

namespace Client::Quality {
namespace {

float Sum(const SecondsPerQuality& durations) {
    return std::accumulate(durations.begin(), durations.end(), 0.0f,
                           [](float sum, const auto& entry) { return sum + entry.second; });
}

}    // namespace

void PerformanceEvaluator::SetManager(QualityManager* manager) { _manager = manager; }

void PerformanceEvaluator::SetSettings(const PerformanceEvaluatorSettings& settings) {
    _settings = settings;
    SetEnabled(settings.IsValid());
    // Comes after the assignment, because it takes the start delay from the new settings. The
    // durations per quality stay; only a change of environment clears them.
    Reset();
}

void PerformanceEvaluator::SetEnvironment(const std::string& environment) {
    // Naming the same environment again must not restart the delay or drop its statistics.
    if (environment == _environment) return;
    // The report reads the name, the durations and the extremes, so it has to come before they are
    // replaced.
    ReportPerformanceStats();    // of the old one
    _environment = environment;
    _totalDurationPerQuality.clear();
    _badFramesDurationPerQuality.clear();
    Reset();
}

void PerformanceEvaluator::Reset() {
    _state = State::StartDelay;
    _startDelayTimeLeft = _settings.IsValid() ? _settings.StartDelayInSeconds : 0;
    _delta = 0;
    _completeTime = 0;
    _completeFrames = 0;
    // Starting at the opposite ends lets the first finite rate replace both.
    _minFPS = std::numeric_limits<float>::max();
    _maxFPS = std::numeric_limits<float>::lowest();
    _performanceProblemsDetected = false;
}

// ---- Each frame

void PerformanceEvaluator::Update() {
    // Smoothing also runs during the delay, so that _delta has moved away from 0 before the first
    // check.
    Smooth();
    if (_state == State::StartDelay) {
        _startDelayTimeLeft -= Time::FrameSeconds();
        if (_startDelayTimeLeft < 0) _state = State::Normal;
        return;
    }
    Smooth();    // once more: the coefficient was tuned for two steps a frame
    Check();
    Count();
}

void PerformanceEvaluator::Smooth() {
    // Moves _delta a share of the way to the latest frame time. With a coefficient of 0.1, a
    // _delta of 0.02 and a frame of 0.03 s, one step gives 0.021 and a second one 0.0219. The
    // clamp prevents overshooting.
    _delta += (Time::FrameSeconds() - _delta) * Engine::Clamp01(_settings.FPSLerpCoefficient);
}

void PerformanceEvaluator::Check() {
    const bool isBad = Rate() < _settings.MinimumAcceptableFPS;
    if (_state == State::Normal) {
        if (!isBad) return;
        // The first bad frame only sets the countdown; the following ones use it up. With 2 s
        // allowed and frames of 0.5 s, the next four bring it to 0, which is still accepted, and
        // the sixth bad frame in a row reports. A single good frame ends the countdown, and the
        // next bad one starts it in full.
        _performanceProblemsTimeLeft = _settings.MaximumPerformanceProblemsDuration;
        _state = State::PerformanceProblemsPossibility;
        return;
    }
    if (!isBad) {
        _state = State::Normal;
        return;
    }
    _performanceProblemsTimeLeft -= Time::FrameSeconds();
    if (_performanceProblemsTimeLeft >= 0) return;

    _state = State::PerformanceProblems;
    // Stays set until Reset, and lets ReportPerformanceStats send anything at all.
    _performanceProblemsDetected = true;
    if (_manager) _manager->PerformanceProblemsDetected(_environment);
    _state = State::Normal;    // the next report needs as long again
}

void PerformanceEvaluator::Count() {
    const float seconds = Time::FrameSeconds();
    // Without a manager the time is booked under Default.
    const LevelOfQuality level = _manager ? _manager->Quality() : LevelOfQuality::Default;
    _totalDurationPerQuality[level] += seconds;
    if (_state == State::PerformanceProblemsPossibility) _badFramesDurationPerQuality[level] += seconds;
    // An infinite rate would otherwise stay the maximum until the next Reset.
    if (std::isfinite(Rate())) {
        _minFPS = std::min(_minFPS, Rate());
        _maxFPS = std::max(_maxFPS, Rate());
    }
    ++_completeFrames;
    _completeTime += seconds;
}

// ---- Statistics

float PerformanceEvaluator::GetAvgFPS() const {
    // Taken from the counted frames, not from the smoothed value: 120 frames in 4 s give 30. The
    // start delay is not part of it.
    return _completeTime > 0 ? static_cast<float>(_completeFrames) / _completeTime : 0;
}

void PerformanceEvaluator::OnDestroy() {
    // The report needs the manager, so it goes out before the manager hears that the evaluator is
    // gone.
    ReportPerformanceStats();
    if (_manager) _manager->EvaluatorDestroyed();
}

void PerformanceEvaluator::LogStats() {
    LogStatsToConsole();
    ReportPerformanceStats();
}

void PerformanceEvaluator::ReportPerformanceStats() {
    if (!_performanceProblemsDetected) return;
    LogStatsToConsole();
    if (_manager)
        _manager->SendPerformanceProblemsEvent({_environment, _environmentData, _badFramesDurationPerQuality,
                                                _totalDurationPerQuality, _minFPS, _maxFPS, GetAvgFPS()});
}

void PerformanceEvaluator::LogStatsToConsole() const {
    const float total = Sum(_totalDurationPerQuality), bad = Sum(_badFramesDurationPerQuality);
    std::string text =
        Format("Performance problems: Environment {0} Bad FPS Time: {1}% ({2}s/{3}s) FPS(avg={4}, min={5}, max={6})\n",
               _environment, bad / total * 100, bad, total, GetAvgFPS(), _minFPS, _maxFPS);
    for (const LevelOfQuality level : {LevelOfQuality::High, LevelOfQuality::Medium, LevelOfQuality::Low}) {
        const auto found = _badFramesDurationPerQuality.find(level);
        if (found == _badFramesDurationPerQuality.end()) continue;
        // The entry must exist: Count adds to the total of a level before its bad time, and both
        // maps are cleared together. 3 bad seconds out of 12 show as 25%.
        const float ofLevel = _totalDurationPerQuality.at(level);
        text += Format("{0}: {1}% ({2}s/{3}s)\n", level, found->second / ofLevel * 100, found->second, ofLevel);
    }
    Logger::CreateLocalLogger(this)->Log(text);
}

}    // namespace Client::Quality
