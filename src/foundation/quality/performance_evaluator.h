#pragma once

#include <map>
#include <string>

#include "engine/scene/component.h"
#include "foundation/quality/level_of_quality.h"

namespace Client::Quality {

class QualityManager;

struct PerformanceEvaluatorSettings {
    FIELDS((StartDelayInSeconds, float),                   // after a reset, during which nothing is judged
           (MinimumAcceptableFPS, float),                  // 0: nothing is ever judged
           (MaximumPerformanceProblemsDuration, float),    // seconds of bad frames before problems are told
           (FPSLerpCoefficient, float))                    // 0…1: how fast the smoothed frame time follows

    bool IsValid() const { return MinimumAcceptableFPS > 0; }
};

using SecondsPerQuality = std::map<LevelOfQuality, float>;

/// Watches the frame rate and tells the manager when it stays too low for too long.
class PerformanceEvaluator : public Component {
public:
    enum class State { StartDelay, Normal, PerformanceProblemsPossibility, PerformanceProblems };

    struct Stats {
        std::string Environment, EnvironmentData;
        SecondsPerQuality BadDurations, TotalDurations;
        float MinFPS, MaxFPS, AvgFPS;
    };

    void SetManager(QualityManager* manager);
    void SetSettings(const PerformanceEvaluatorSettings& settings);
    void SetEnvironment(const std::string& environment);    // a new one starts the statistics anew
    void SetEnvironmentData(std::string data) { _environmentData = std::move(data); }
    State CurrentState() const { return _state; }

    void Reset();
    void LogStats();
    float GetAvgFPS() const;    // since the last reset

    void Update() override;
    void OnDestroy() override;

private:
    void Smooth();
    void Check();
    void Count();
    float Rate() const { return 1 / _delta; }    // infinite while nothing was measured
    void ReportPerformanceStats();
    void LogStatsToConsole() const;

    SecondsPerQuality _totalDurationPerQuality, _badFramesDurationPerQuality;
    float _minFPS = 0, _maxFPS = 0;
    std::int64_t _completeFrames = 0;
    float _completeTime = 0;
    State _state = State::StartDelay;
    float _startDelayTimeLeft = 0, _performanceProblemsTimeLeft = 0;
    float _delta = 0;    // smoothed seconds of a frame
    bool _performanceProblemsDetected = false;
    Handle<QualityManager> _manager;
    PerformanceEvaluatorSettings _settings;
    std::string _environment, _environmentData;
};

}    // namespace Client::Quality
