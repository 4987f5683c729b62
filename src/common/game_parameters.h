#pragma once

#include "engine/core/describe.h"
#include "engine/math/color.h"

namespace Shared::Messages::Configs {
struct GameParametersConfig;
}

namespace Game {

/// The numbers of the throw. Power is 1 at a normal full pull; beyond it lies the overpower zone.
/// They come with the game; the server replaces most of them after each login.
struct GameParameters : Record {
    static constexpr const char* DATA_PATH = "Assets/AssetBundles/Data/GameParameters.asset";

    // Angles in degrees.
    FIELDS((AimNormalSpeedSnapAngle, float),         // a release within is perfect …
           (AimOverpowerSpeedSnapAngle, float),      // … with overpower within this
           (ThrowNiceStatusClampAngle, float),       // a release within is nice
           (AimThrowDirectionChangeAngle, float),    // the aim swings so far to each side …
           (ThrowMappedDirectionAngle, float),       // … and the ball then goes so far astray
           (AimMinAngleSpeed, float), (AimMaxNormalAngleSpeed, float),
           (AimMaxOverpowerAngleSpeed, float),    // a quarter of the swing's speed at power 0, 1 and the most
           (AimProgressToOverpower, float),       // share of the pull at which overpower begins
           (AimOverpowerMaxMultiplier, float),    // the most power
           (ThrowMinSpeed, float),                // metres a second
           (FamePointMinSpeed, float),            // earns nothing
           (AimNormalColor, Text), (AimOverpowerColor, Text), (SkipOpponentReplay, bool), (BallMass, float),
           (PinMass, float),                               // kilograms
           (CriticalEffectSpeedIncreasePercent, float),    // a fraction: 0.2 is a fifth more
           (AimMinPinWeightMultiplier, float), (AimMaxNormalPinWeightMultiplier, float),
           (AimMaxOverpowerPinWeightMultiplier, float))    // of a pin's mass at power 0, 1 and the most

    /// The one that all read, and that may be changed for all. None without its file.
    static const Ref<GameParameters>& Default();

    void ApplyConfig(const Ref<Shared::Messages::Configs::GameParametersConfig>& config);
    static Color GetColorForAimProgress(float progress);
};

}    // namespace Game
