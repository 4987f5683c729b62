/*
 * Guesses a quality level from what is known of the device. The designers' rules are tried first;
 * if none fits, the name of the graphics processor decides, with a step down for large screens.
 * The level and its description each run the whole prediction again, so they agree as long as the
 * device facts stay the same. The free functions at the end answer single questions about the
 * device, for the guess and for the statistics.
 */
#include "foundation/quality/quality_predictor.h"

#include <charconv>

#include "engine/core/device_facts.h"
#include "foundation/util/format.h"
#include "foundation/util/ui_utils.h"

namespace Client::Quality {
namespace {

struct GpuGuess {
    LevelOfQuality Quality;
    std::string Reason;
};

bool Contains(std::string_view text, std::string_view part) { return text.find(part) != std::string_view::npos; }

// Expects the name in lower case, since all comparisons are. The first number in the name serves
// as the model: "adreno (tm) 640" gives 640 and so Medium, while 650 is already High.
GpuGuess GuessByGraphicsName(const std::string& name) {
    const std::optional<int> model = TryParseModelNum(name);
    if (name.starts_with("mali")) {
        if (!Contains(name, "mali-g")) return {LevelOfQuality::Low, "mali other"};
        // An empty model compares as less than any number, so a "mali-g" without digits falls
        // through to Medium. "mali-g76" is High, "mali-g57" Medium.
        if (model > 75) return {LevelOfQuality::High, "mali high g 77"};
        return {LevelOfQuality::Medium, "mali-g"};
    }
    if (name.starts_with("adreno")) {
        if (!model) return {LevelOfQuality::Medium, "adreno unknown"};
        if (*model < 620) return {LevelOfQuality::Low, "adreno low"};
        if (*model < 650) return {LevelOfQuality::Medium, "adreno mid"};
        return {LevelOfQuality::High, "adreno high"};
    }
    if (name.starts_with("tegra") || name.starts_with("nvidia tegra")) return {LevelOfQuality::Medium, "tegra high"};
    if (name.starts_with("powervr")) {
        // Both parts may stand anywhere in the name: "powervr rogue ge8320" is Low, "powervr rogue
        // g6430" is Medium.
        if (Contains(name, "sgx") || Contains(name, "ge")) return {LevelOfQuality::Low, "powervr low"};
        return {LevelOfQuality::Medium, "powervr unknown"};
    }
    return {LevelOfQuality::Medium, "Supports OpenGL ES 3, vendor unknown"};
}

GpuGuess PredictQualityGPUBased() {
    const std::string& name = Device().GraphicsName;
    GpuGuess guess;
    if (SupportsOpenGLES3())
        guess = GuessByGraphicsName(UIUtils::GetLowerString(name));
    else if (Contains(name, "SGX 543") || Contains(name, "SGX 544") || Contains(name, "SGX 554"))
        guess = {LevelOfQuality::Medium, "exception rule for SGX devices"};
    else
        guess = {LevelOfQuality::Low, "no support for ES3"};

    // The step down touches this guess only; a designers' rule is taken as written. High becomes
    // Medium, and Low stays Low.
    return IsHDScreen() ? GpuGuess{LowerLevelOfQuality(guess.Quality), guess.Reason + " hd screen"} : guess;
}

bool RuleMatches(const DeviceQualityRule& rule) {
    switch (rule.Type) {
        case DeviceQualityRuleType::DeviceModel:
            return rule.Value == Device().Model;
        case DeviceQualityRuleType::GraphicsDeviceModel:
            return rule.Value == Device().GraphicsName;
        case DeviceQualityRuleType::AndroidVersion:
            // A part is enough here, unlike the full match above: the value "Android 1" fits
            // "Android 13" as well as "Android 10", so a rule has to be written precisely.
            return Contains(Device().OperatingSystem, rule.Value.OrEmpty());
        default:
            return false;
    }
}

}    // namespace

QualityPredictor::PredictionResult QualityPredictor::ComputePrediction() const {
    // The first match ends the search, so narrow rules have to stand before broad ones.
    for (const DeviceQualityRule& rule : _settings.Rules.OrEmpty())
        if (RuleMatches(rule)) return {rule, "", rule.Quality};
    const GpuGuess guess = PredictQualityGPUBased();
    return {std::nullopt, guess.Reason, guess.Quality};
}

std::string QualityPredictor::GeneratePredictionDescription() const {
    const PredictionResult result = ComputePrediction();
    const std::string quality = Format("Quality: {0}", result.Quality);
    if (!result.IsRuleBased()) return quality + Format(" formula: {0}", result.AdditionalData);
    return quality +
           Format(" rule: {0} = {1} quality = {2}", result.Rule->Type, result.Rule->Value, result.Rule->Quality);
}

std::string GenerateSystemInfo() {
    const DeviceFacts& device = Device();
    return Format("DeviceModel: {0}", device.Model) +
           Format(" GraphicsDeviceModel: {0} ({1})", device.GraphicsName, device.GraphicsIdentifier) +
           Format(" processorCount: {0}", device.ProcessorCount) +
           Format(" processorFrequency: {0}", device.ProcessorMegahertz) +
           Format(" systemMemorySize: {0}", device.SystemMemoryMegabytes) +
           Format(" graphicsMemorySize: {0}", device.GraphicsMemoryMegabytes) +
           Format(" graphicsMultiThreaded: {0}", device.HasGraphicsThread);
}

bool SupportsOpenGLES3() {
    const std::string& interface = Device().GraphicsInterface;
    // The interface in use may be the older one although the driver offers version 3; the version
    // text then decides.
    if (interface == "OpenGLES2") return Device().GraphicsVersion.starts_with("OpenGL ES 3.");
    return interface == "OpenGLES3" || interface == "Metal" || interface == "OpenGLCore";
}

// 1920 x 1080 makes 2,073,600 pixels and is not enough; 2560 x 1440 makes 3,686,400 and is.
bool IsHDScreen() { return Device().ScreenWidth * Device().ScreenHeight > 3'000'000; }
bool HasTextureCompression() { return Device().Platform != DevicePlatform::Android || Device().HasEtc2Textures; }

std::optional<int> TryParseModelNum(std::string_view deviceName) {
    const std::size_t start = deviceName.find_first_of("0123456789");
    if (start == std::string_view::npos) return std::nullopt;
    int number = 0;
    // Reading stops at the first character that is no digit, so "mali-t880 mp12" gives 880. A
    // number too large for an int gives none.
    const auto read = std::from_chars(deviceName.data() + start, deviceName.data() + deviceName.size(), number);
    return read.ec == std::errc() ? std::optional(number) : std::nullopt;
}

}    // namespace Client::Quality
