#pragma once

#include "model/configs/base_config.h"

namespace Shared::Messages::Configs {

/// How aiming and throwing feel. Once delivered it replaces the built-in tuning, except for SkipComix.
struct GameParametersConfig : BaseConfig {
    FIELDS((AimNormalSpeedSnapAngle, float), (AimOverpowerSpeedSnapAngle, float),    // a throw within flies straight
           (ThrowNiceStatusClampAngle, float), (ThrowMappedDirectionAngle, float), (AimMinAngleSpeed, float),
           (AimMaxNormalAngleSpeed, float), (AimMaxOverpowerAngleSpeed, float),
           (AimProgressToOverpower, float),    // share of the full drag at which overpower begins
           (AimOverpowerMaxMultiplier, float), (ThrowMinSpeed, float), (FamePointMinSpeed, float), (PinMass, float),
           (CriticalEffectSpeedIncreasePercent, float),    // a fraction: 0.2 is a fifth more
           (SkipOpponentReplay, bool), (SkipComix, bool), (AimMinPinWeightMultiplier, float),
           (AimMaxNormalPinWeightMultiplier, float), (AimMaxOverpowerPinWeightMultiplier, float))
    GameParametersConfig() { SkipComix = true; }
};

/// A point of a piecewise linear table; held by value and never absent.
struct FloatPair {
    FIELDS((Key, float), (Value, float))
};

/// Turns the whole-number stats of players and balls into physics values and chances. Keys ascend from 0.
struct StatConversionConfig : BaseConfig {
    FIELDS((Speed, List<FloatPair>), (Mass, List<FloatPair>), (SpinToRPM, List<FloatPair>),
           (SpinToTilt, List<FloatPair>), (SpinToRotation, List<FloatPair>), (Trajectory, List<FloatPair>),
           (Accuracy, List<FloatPair>), (Critical, List<FloatPair>), (Focus, List<FloatPair>), (Luck, List<FloatPair>),
           (LoftToPinMultiplier, List<FloatPair>))
};

/// What a throw earns in followers: percentages of its budget, and a factor for its result.
struct FamePointsConfig : BaseConfig {
    FIELDS((TossFamePoints, int32_t), (SpinFamePoints, int32_t), (SpeedFamePoints, int32_t),
           (AccuracyFamePoints, int32_t), (MissModifier, float), (NiceModifier, float), (OpenModifier, float),
           (SpareModifier, float), (SplitSpareModifier, float),
           (StrikeModifier, float))    // also divides the audience into the budget: must be above 0

    /// The followers that a throw shares out, before its result multiplies them. Charisma is in percent.
    int32_t GetThrowBudget(int32_t audience, float charisma) const;
    static int32_t GetShare(float percent, int32_t budget);
    /// What the best throw earns.
    int32_t GetMostFamePoints(int32_t audience, float charisma) const;
};

}    // namespace Shared::Messages::Configs
