#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "foundation/quality/level_of_quality.h"

namespace Client::Quality {

ENUM(DeviceQualityRuleType, std::int32_t, DeviceModel, GraphicsDeviceModel, iOSDeviceGeneration, AndroidVersion)

/// What a designer knows of one kind of device.
struct DeviceQualityRule {
    FIELDS((Type, DeviceQualityRuleType), (Value, Text), (Quality, LevelOfQuality))
};

struct QualityPredictorSettings {
    FIELDS((Rules, List<DeviceQualityRule>))    // the first that fits counts
};

/// Chooses the first quality level for a device: by the designers' rules, else by the name of its graphics
/// processor and the size of its screen. Every call reads the device afresh.
class QualityPredictor {
public:
    explicit QualityPredictor(QualityPredictorSettings settings) : _settings(std::move(settings)) {}

    struct PredictionResult {
        std::optional<DeviceQualityRule> Rule;
        std::string AdditionalData;    // the reason, when no rule fitted
        LevelOfQuality Quality = LevelOfQuality::Default;

        bool IsRuleBased() const { return Rule.has_value(); }
    };
    PredictionResult ComputePrediction() const;
    LevelOfQuality Quality() const { return ComputePrediction().Quality; }
    std::string GeneratePredictionDescription() const;

private:
    QualityPredictorSettings _settings;
};

std::string GenerateSystemInfo();
bool SupportsOpenGLES3();
bool HasTextureCompression();
bool IsHDScreen();    // more than three million pixels
/// The first whole number in the name, or none.
std::optional<int> TryParseModelNum(std::string_view deviceName);

/// One step down; there is none between Ultra and Low.
constexpr LevelOfQuality LowerLevelOfQuality(LevelOfQuality level) {
    return level == LevelOfQuality::High ? LevelOfQuality::Medium : LevelOfQuality::Low;
}

}    // namespace Client::Quality
