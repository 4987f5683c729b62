#include "match_rules/stats_conversion_helper.h"

#include <cstdlib>

#include "match_rules/records/constants.h"

namespace Kesh::Match::StatsConversionHelper {

namespace {

/// Along the line through the points (key(i), value(i)); 0 without points.
template <class Key, class Value>
float Interpolate(int32_t stat, std::size_t count, Key key, Value value) {
    if (count == 0) return 0;

    const auto x = static_cast<float>(stat);
    std::size_t next = 0;
    while (next < count && x >= key(next)) ++next;
    if (next == count) return value(count - 1);
    if (next == 0) throw Error("stat " + std::to_string(stat) + " lies before the start of its curve");

    const float share = (x - key(next - 1)) / (key(next) - key(next - 1));
    return value(next - 1) + share * (value(next) - value(next - 1));
}

float GetValueForStat(int32_t stat, const List<FloatPair>& pairs) {
    return Interpolate(
        stat, pairs.Count(), [&](std::size_t i) { return pairs[i].Key; },
        [&](std::size_t i) { return pairs[i].Value; });
}

}    // namespace

float SpeedStatToSpeed(int32_t speedStat, const StatConversionConfig& config) {
    return GetValueForStat(speedStat, config.Speed);
}
float MassStatToBallMass(int32_t massStat, const StatConversionConfig& config) {
    return GetValueForStat(massStat, config.Mass);
}
float LoftStatToPinMultiplier(int32_t loftStat, const StatConversionConfig& config) {
    return GetValueForStat(loftStat, config.LoftToPinMultiplier);
}
float TrajectoryStatToDrawPercent(int32_t trajectoryStat, const StatConversionConfig& config) {
    return GetValueForStat(trajectoryStat, config.Trajectory);
}
float AccuracyStatToAimAngleMultiplier(int32_t accuracyStat, const StatConversionConfig& config) {
    return GetValueForStat(accuracyStat, config.Accuracy);
}
float PowerStatToBallMassForRoom(int32_t powerStat, const CurveData& curveData) {
    return Interpolate(
        powerStat, curveData.Keys.Count(), [&](std::size_t i) { return curveData.Keys[i]; },
        [&](std::size_t i) { return curveData.Values[i]; });
}
float TossStatToTossAngle(int32_t tossStat) {
    return static_cast<float>(tossStat) / 100 * Shared::Messages::Constants::BALL_TOSS_MAX_ANGLE;
}

float SpinStatToRPM(int32_t spinStat, const StatConversionConfig& config) {
    return GetValueForStat(std::abs(spinStat), config.SpinToRPM);
}
float SpinStatToRotation(int32_t spinStat, const StatConversionConfig& config) {
    const int sign = (spinStat > 0) - (spinStat < 0);
    return sign * GetValueForStat(std::abs(spinStat), config.SpinToRotation);
}
float SpinStatToTilt(int32_t spinStat, const StatConversionConfig& config) {
    return GetValueForStat(std::abs(spinStat), config.SpinToTilt);
}

float CriticalStatToCriticalChance(int32_t criticalStat, const StatConversionConfig& config) {
    return GetValueForStat(criticalStat, config.Critical);
}
float ConcentrationStatToFocusChance(int32_t concentrationStat, const StatConversionConfig& config) {
    return GetValueForStat(concentrationStat, config.Focus);
}
float StaminaStatToLuckChance(int32_t staminaStat, const StatConversionConfig& config) {
    return GetValueForStat(staminaStat, config.Luck);
}

}    // namespace Kesh::Match::StatsConversionHelper
