#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/core/event.h"
#include "foundation/quality/performance_evaluator.h"
#include "foundation/quality/quality_predictor.h"

namespace Client::Quality {

class QualityChangeNotifier;

/// Thresholds and rules, a data asset.
struct QualitySettings : Record {
    FIELDS((EvaluatorSettings, PerformanceEvaluatorSettings), (PredictorSettings, QualityPredictorSettings))

    bool IsValid() const { return EvaluatorSettings.IsValid(); }
};

class IQualityStatisticsListener : public Object {
public:
    virtual void OnInitialQualitySet(LevelOfQuality level, const std::string& description, bool supportsOpenGLES3,
                                     bool supportsTextureCompression) = 0;
    virtual void OnPerformanceProblems(const PerformanceEvaluator::Stats& stats, LevelOfQuality initialQuality,
                                       const std::string& initialQualityDescription) = 0;
};

/// Holds the one graphics level of the game: chosen from the device on the first run, kept between runs,
/// and told to everybody when it changes.
class QualityManager : public Object {
public:
    QualityManager();

    Event<LevelOfQuality> OnShouldChangeQuality;
    bool ShouldAdaptQuality = false;    // lower the level when the frame rate stays low; nothing turns it on yet
    bool AutoQualityAdjustmentEnabled = true;
    Ref<IQualityStatisticsListener> StatisticsListener;

    LevelOfQuality Quality() const;    // High until one was ever set
    void SetQuality(LevelOfQuality level);
    void Reset(bool resetPrefs);
    void ApplySettings(const QualitySettings& settings);

    /// Each environment, "main_menu" or "game", has a level of its own; the lowest one counts.
    void SetEnvironmentLevelOfQuality(const std::string& environment, LevelOfQuality level);
    bool HasEnvironmentLevelOfQuality(const std::string& environment) const;
    LevelOfQuality GetEnvironmentLevelOfQuality(const std::string& environment) const;
    void DecreaseLevelOfQuality(const std::string& environment);
    void CalculateOverallQuality();

    void EnablePerformanceEvaluation(const std::string& environment, const std::string& additionalEnvironmentData);
    void DisablePerformanceEvaluation();
    void PrintStats();
    float GetAvgFPS() const;    // 0 without an evaluation
    bool HasDetectedPerformanceProblems() const;
    LevelOfQuality PerformanceProblemsQuality() const;    // at which they were last detected

    Ref<QualityChangeNotifier> CreateNotifier();
    void SubscribeNotifier(QualityChangeNotifier& notifier);

    // Calls of evaluator and notifiers.
    void PerformanceProblemsDetected(const std::string& environment);
    void SendPerformanceProblemsEvent(const PerformanceEvaluator::Stats& stats);
    void EvaluatorDestroyed() { _performanceEvaluator = nullptr; }
    void NotifierDestroyed(QualityChangeNotifier& notifier);

private:
    void SetInitialQualityFromPredictorIfNotSet();

    Ref<QualitySettings> _settings;
    std::optional<QualityPredictor> _predictor;
    Handle<PerformanceEvaluator> _performanceEvaluator;
    std::vector<Handle<QualityChangeNotifier>> _qualityChangeNotifiers;
};

namespace QualityManagerSource {

inline constexpr const char* MAIN_MENU_ENVIRONMENT = "main_menu";
inline constexpr const char* GAME_ENVIRONMENT = "game";

QualityManager& Instance();    // of the running game

}    // namespace QualityManagerSource

namespace QualityManagerYtils {

/// The level that a measured frame rate is worth.
LevelOfQuality GetRealQuality(float fps);

}    // namespace QualityManagerYtils

}    // namespace Client::Quality
