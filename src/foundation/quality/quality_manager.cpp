/*
 * Keeps the graphics level in the player storage rather than in a member, so that it outlives the
 * run. A level comes from the predictor when none is stored, from a caller, or from the lowest of
 * the environments' levels; each way goes through SetQuality, which stores it and then tells
 * controls and notifiers. The predictor exists only after ApplySettings, which Reset calls when
 * the loaded settings are valid. Detected performance problems are recorded here and, if adapting
 * is turned on, lower the level of the environment concerned.
 */
#include "foundation/quality/quality_manager.h"

#include <algorithm>

#include "engine/core/type_name.h"
#include "engine/scene/data_asset.h"
#include "engine/scene/runtime.h"
#include "engine/scene/scene_object.h"
#include "foundation/config/player_storage.h"
#include "foundation/logging/logger.h"
#include "foundation/quality/quality_controls.h"

namespace Client::Quality {
namespace {

const RegisterDataAsset<QualitySettings> SettingsAsset;

// Keys of the stored values; an environment's is the prefix and its name.
const std::string Prefix = "default";
// These keys share the prefix with the environments, so an environment must not be named
// "Overall", "Problems" or "Problems_level": its level would overwrite the value kept there.
const std::string OverallKey = Prefix + "Overall";
const std::string ProblemsKey = Prefix + "Problems";
const std::string ProblemsLevelKey = Prefix + "Problems_level";
const std::string Environments[] = {QualityManagerSource::MAIN_MENU_ENVIRONMENT,
                                    QualityManagerSource::GAME_ENVIRONMENT};

// A missing key reads as High, so the result cannot tell a stored High from nothing stored. Where
// that matters, ask HasKey first.
LevelOfQuality StoredLevel(const std::string& key) {
    return static_cast<LevelOfQuality>(PlayerStorage::GetInt(key, static_cast<int>(LevelOfQuality::High)));
}
void StoreLevel(const std::string& key, LevelOfQuality level) { PlayerStorage::SetInt(key, static_cast<int>(level)); }

}    // namespace

QualityManager& QualityManagerSource::Instance() { return Runtime::Current().Part<QualityManager>(); }

// Loads the settings without applying them; no level is predicted until Reset or ApplySettings is
// called.
QualityManager::QualityManager() : _settings(Catalogue::Load<QualitySettings>("QualitySettings")) {}

// ---- The level

LevelOfQuality QualityManager::Quality() const { return StoredLevel(OverallKey); }

void QualityManager::SetQuality(LevelOfQuality level) {
    const bool hasKey = PlayerStorage::HasKey(OverallKey);
    // An equal level is skipped only if one is stored. With an empty storage Quality() already
    // answers High, and a first High would otherwise be neither saved nor told.
    if (hasKey && Quality() == level) return;
    if (hasKey) Logger::Global().LogWarning("Level of quality {0} -> {1}", Quality(), level);
    StoreLevel(OverallKey, level);
    PlayerStorage::Save();

    // Raised after storing, because a control created by a listener reads its level back from the
    // storage.
    OnShouldChangeQuality.Raise(Quality());
    // Goes over a copy: a receiver may destroy a notifier or create one, and both change the list
    // during the loop.
    for (const Handle<QualityChangeNotifier>& notifier : std::vector(_qualityChangeNotifiers))
        if (notifier) notifier->SendQualityChangedEvent(Quality());
    if (_performanceEvaluator) _performanceEvaluator->Reset();    // frames of the old level do not count
}

void QualityManager::Reset(bool resetPrefs) {
    Logger::Global().Log("QualityManager: Reset");
    // Deleting the keys has the device judged anew, as ApplySettings then finds no overall level
    // and asks the predictor. Without valid settings nothing is predicted, and Quality() answers
    // High until a level is set.
    if (resetPrefs) {
        PlayerStorage::DeleteKey(OverallKey);
        for (const std::string& environment : Environments) PlayerStorage::DeleteKey(Prefix + environment);
        PlayerStorage::DeleteKey(ProblemsKey);
        PlayerStorage::Save();
    }
    if (_settings && _settings->IsValid()) ApplySettings(*_settings);
}

void QualityManager::ApplySettings(const QualitySettings& settings) {
    Logger::Global().Log("QualityManager: ApplySettings");
    // Has to come before the lines below, which dereference the predictor.
    _predictor.emplace(settings.PredictorSettings);
    Logger::Global().LogWarning("QUALITY PREDICTOR {0}", _predictor->GeneratePredictionDescription());
    SetInitialQualityFromPredictorIfNotSet();
    if (_performanceEvaluator) _performanceEvaluator->SetSettings(settings.EvaluatorSettings);
}

void QualityManager::SetInitialQualityFromPredictorIfNotSet() {
    // A stored level, whether predicted or set by a caller, wins over the prediction. The listener
    // therefore hears of an initial level only when the storage held none.
    if (PlayerStorage::HasKey(OverallKey)) return;
    SetQuality(_predictor->Quality());
    const std::string description = _predictor->GeneratePredictionDescription();
    Logger::Global().LogInfo("QualityManager: Set quality to {0}. {1} {2}", Quality(), description,
                             GenerateSystemInfo());
    if (StatisticsListener)
        StatisticsListener->OnInitialQualitySet(Quality(), description, SupportsOpenGLES3(), HasTextureCompression());
}

// ---- Environments

void QualityManager::SetEnvironmentLevelOfQuality(const std::string& environment, LevelOfQuality level) {
    StoreLevel(Prefix + environment, level);
    CalculateOverallQuality();
}
bool QualityManager::HasEnvironmentLevelOfQuality(const std::string& environment) const {
    return PlayerStorage::HasKey(Prefix + environment);
}
LevelOfQuality QualityManager::GetEnvironmentLevelOfQuality(const std::string& environment) const {
    return StoredLevel(Prefix + environment);
}
void QualityManager::DecreaseLevelOfQuality(const std::string& environment) {
    // Steps down from the overall level, not from the environment's own: with Medium overall, an
    // environment that stands at High goes straight to Low.
    SetEnvironmentLevelOfQuality(environment, LowerLevelOfQuality(Quality()));
}

void QualityManager::CalculateOverallQuality() {
    if (!AutoQualityAdjustmentEnabled) return;
    // High is the starting value, so it is also the result when no environment has a level. With
    // "main_menu" at High and "game" at Medium the result is Medium; an environment without a
    // stored level has no say.
    LevelOfQuality lowest = LevelOfQuality::High;
    std::string description;
    for (const std::string& environment : Environments) {
        if (!HasEnvironmentLevelOfQuality(environment)) continue;
        const LevelOfQuality level = GetEnvironmentLevelOfQuality(environment);
        lowest = std::min(lowest, level);
        description += Format("({0}, {1}) ", environment, level);
    }
    // Comes before the log line, so that a recalculation without effect leaves no trace in the
    // log.
    if (lowest == Quality()) return;
    Logger::Global().LogInfo("Auto Quality Adjustment {0}", description + Format("= {0}", lowest));
    SetQuality(lowest);
}

// ---- Watching the frame rate

void QualityManager::EnablePerformanceEvaluation(const std::string& environment,
                                                 const std::string& additionalEnvironmentData) {
    // One evaluator serves all environments. A further call only renames what it measures and
    // leaves its settings and manager as they are.
    if (_performanceEvaluator) {
        _performanceEvaluator->SetEnvironment(environment);
        _performanceEvaluator->SetEnvironmentData(additionalEnvironmentData);
        return;
    }
    const auto evaluator = SceneObject::Create("PerformanceEvaluator_" + environment)->Add<PerformanceEvaluator>();
    _performanceEvaluator = evaluator;
    evaluator->SetEnvironment(environment);
    evaluator->SetEnvironmentData(additionalEnvironmentData);
    evaluator->SetSettings(_settings ? _settings->EvaluatorSettings : PerformanceEvaluatorSettings{});
    evaluator->SetManager(this);
}

void QualityManager::DisablePerformanceEvaluation() {
    // The host was created just to carry the evaluator, so it goes as a whole.
    if (_performanceEvaluator) _performanceEvaluator->Host().Destroy();
}

void QualityManager::PrintStats() {
    if (_performanceEvaluator) _performanceEvaluator->LogStats();
}
float QualityManager::GetAvgFPS() const { return _performanceEvaluator ? _performanceEvaluator->GetAvgFPS() : 0; }
bool QualityManager::HasDetectedPerformanceProblems() const { return PlayerStorage::GetInt(ProblemsKey) > 0; }
LevelOfQuality QualityManager::PerformanceProblemsQuality() const { return StoredLevel(ProblemsLevelKey); }

void QualityManager::PerformanceProblemsDetected(const std::string& environment) {
    PlayerStorage::SetInt(ProblemsKey, 1);
    // Noted before the level is lowered, so that PerformanceProblemsQuality() names the level at
    // which the frames were bad.
    StoreLevel(ProblemsLevelKey, Quality());
    if (ShouldAdaptQuality) DecreaseLevelOfQuality(environment);
}

void QualityManager::SendPerformanceProblemsEvent(const PerformanceEvaluator::Stats& stats) {
    LogInfo("quality", "SendPerformanceProblemsEvent ",
            StatisticsListener ? Engine::ShortTypeName(typeid(*StatisticsListener)) : "to nobody");
    if (!StatisticsListener) return;
    // The initial level is predicted again, not remembered, so it can differ from the one first
    // stored if the settings have changed. Before ApplySettings there is no predictor, and the
    // present level takes its place.
    StatisticsListener->OnPerformanceProblems(stats, _predictor ? _predictor->Quality() : Quality(),
                                              _predictor ? _predictor->GeneratePredictionDescription() : "No config");
}

// ---- Notifiers

Ref<QualityChangeNotifier> QualityManager::CreateNotifier() {
    const auto notifier = SceneObject::Create("QualityChangeNotifier")->Add<QualityChangeNotifier>();
    SubscribeNotifier(*notifier);
    return notifier;
}

void QualityManager::SubscribeNotifier(QualityChangeNotifier& notifier) {
    // Gives the notifier its way back to this list, which its OnDestroy uses to be taken off.
    notifier.SetManager(this);
    _qualityChangeNotifiers.push_back(&notifier);
}

void QualityManager::NotifierDestroyed(QualityChangeNotifier& notifier) {
    notifier.SetManager(nullptr);
    std::erase(_qualityChangeNotifiers, Handle<QualityChangeNotifier>(&notifier));
}

LevelOfQuality QualityManagerYtils::GetRealQuality(float fps) {
    // Each limit belongs to the lower level: 15 is Low, 25 is Medium, 45 is still High, and only
    // more than 45 is Ultra.
    if (fps <= 15) return LevelOfQuality::Low;
    if (fps <= 25) return LevelOfQuality::Medium;
    return fps > 45 ? LevelOfQuality::Ultra : LevelOfQuality::High;
}

}    // namespace Client::Quality

using namespace Client::Quality;
RECORDS((DeviceQualityRule), (QualityPredictorSettings), (PerformanceEvaluatorSettings), (QualitySettings))
