#pragma once

#include <cstdint>

#include "model/configs/match/rooms_config.h"
#include "model/configs/match/throw_tuning.h"

/// Turns the whole-number stats of players and balls into what a throw uses. The curves come from the
/// server. Behind its last key a curve stays level; before the first it has no value, and asking throws.
namespace Kesh::Match::StatsConversionHelper {

using Shared::Messages::Configs::CurveData;
using Shared::Messages::Configs::FloatPair;
using Shared::Messages::Configs::StatConversionConfig;

float SpeedStatToSpeed(int32_t speedStat, const StatConversionConfig& config);    // metres a second
float MassStatToBallMass(int32_t massStat, const StatConversionConfig& config);
float LoftStatToPinMultiplier(int32_t loftStat, const StatConversionConfig& config);              // of the pins' mass
float TrajectoryStatToDrawPercent(int32_t trajectoryStat, const StatConversionConfig& config);    // 0 to 1
float AccuracyStatToAimAngleMultiplier(int32_t accuracyStat, const StatConversionConfig& config);
float PowerStatToBallMassForRoom(int32_t powerStat, const CurveData& curveData);
float TossStatToTossAngle(int32_t tossStat);    // degrees

// A spin stat has a sign, which only the rotation keeps.
float SpinStatToRPM(int32_t spinStat, const StatConversionConfig& config);
float SpinStatToRotation(int32_t spinStat, const StatConversionConfig& config);    // degrees
float SpinStatToTilt(int32_t spinStat, const StatConversionConfig& config);        // degrees

// Chances of the extra effects, 0 to 1.
float CriticalStatToCriticalChance(int32_t criticalStat, const StatConversionConfig& config);
float ConcentrationStatToFocusChance(int32_t concentrationStat, const StatConversionConfig& config);
float StaminaStatToLuckChance(int32_t staminaStat, const StatConversionConfig& config);

}    // namespace Kesh::Match::StatsConversionHelper
