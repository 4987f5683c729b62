/*
 * Holds the throw's tuning as one shared object, loaded from its asset on first use and then
 * overwritten in place by the server's config. ApplyConfig changes the object it is called on, so
 * readers of Default() see new values only when it is called on that one.
 */
#include "common/game_parameters.h"

#include "engine/core/log.h"
#include "engine/scene/data_asset.h"
#include "foundation/util/math_extensions.h"
#include "model/configs/match/throw_tuning.h"

namespace Game {

const RegisterDataAsset<GameParameters> Tuning;

const Ref<GameParameters>& GameParameters::Default() {
    static Ref<GameParameters> loaded;
    // A load that yields nothing is not remembered: the next call tries again.
    if (!loaded) loaded = Engine::Catalogue::Load<GameParameters>(DATA_PATH);
    return loaded;
}

// AimThrowDirectionChangeAngle, AimNormalColor, AimOverpowerColor and BallMass are not copied and
// keep their present values. A null config changes nothing.
void GameParameters::ApplyConfig(const Ref<Shared::Messages::Configs::GameParametersConfig>& config) {
    if (!config) return LogWarning("game", "Game parameters config is NULL !");

    AimNormalSpeedSnapAngle = config->AimNormalSpeedSnapAngle;
    AimOverpowerSpeedSnapAngle = config->AimOverpowerSpeedSnapAngle;
    ThrowNiceStatusClampAngle = config->ThrowNiceStatusClampAngle;
    ThrowMappedDirectionAngle = config->ThrowMappedDirectionAngle;
    AimMinAngleSpeed = config->AimMinAngleSpeed;
    AimMaxNormalAngleSpeed = config->AimMaxNormalAngleSpeed;
    AimMaxOverpowerAngleSpeed = config->AimMaxOverpowerAngleSpeed;
    AimProgressToOverpower = config->AimProgressToOverpower;
    AimOverpowerMaxMultiplier = config->AimOverpowerMaxMultiplier;
    ThrowMinSpeed = config->ThrowMinSpeed;
    FamePointMinSpeed = config->FamePointMinSpeed;
    SkipOpponentReplay = config->SkipOpponentReplay;
    PinMass = config->PinMass;
    CriticalEffectSpeedIncreasePercent = config->CriticalEffectSpeedIncreasePercent;
    AimMinPinWeightMultiplier = config->AimMinPinWeightMultiplier;
    AimMaxNormalPinWeightMultiplier = config->AimMaxNormalPinWeightMultiplier;
    AimMaxOverpowerPinWeightMultiplier = config->AimMaxOverpowerPinWeightMultiplier;
}

Color GameParameters::GetColorForAimProgress(float progress) {
    const GameParameters& tuning = *Default();
    // A progress of exactly 1 already takes the overpower colour; 0.99 still takes the normal one.
    return ColorExtensions::ParseColor(*(progress < 1 ? tuning.AimNormalColor : tuning.AimOverpowerColor));
}

}    // namespace Game

using namespace Game;

RECORDS((GameParameters))
