/*
 * Answers the gameplay events of a frame with fame points, effects, camera shakes or a line in the
 * log. Apart from the logging one, an action walks the saved events in their order, picks the
 * kinds it knows and passes over the rest. What it does goes through IEventContext, and what
 * lasts, such as the turn's total, is kept there, so several actions can answer the same event
 * without knowing of each other.
 */
#include "gameplay/events/gameplay_actions.h"

#include <cstdlib>

#include "common/game_parameters.h"
#include "engine/core/log.h"
#include "foundation/util/format.h"
#include "foundation/util/math_extensions.h"
#include "gameplay/events/event_context.h"

namespace Gameplay {

using Game::Constants::FamePointsValuesTypes;
using PhysicType = PhysicEvent::Type;

namespace {

/// The share of the longest pull that gives this power, in percent.
float PullPercent(float throwPower) {
    // Power 0 gives 0, power 1 gives AimProgressToOverpower times 100, and
    // AimOverpowerMaxMultiplier gives 100, so the part beyond power 1 has a scale of its own.
    const Game::GameParameters& tuning = *Game::GameParameters::Default();
    return 100 * MathExtensions::MathExtensionMethods::MapValue(throwPower, {0, 1, tuning.AimOverpowerMaxMultiplier},
                                                                {0, tuning.AimProgressToOverpower, 1});
}

void ShowThrowResult(const ThrowEvent& event, IEventContext& context) {
    context.Effects().StopBallTrailFX();
    context.StopSpeedFX();
    if (event.IsPlayerTurn) context.SwitchFPTableState(false);
    // The opponent's result is passed on as None, while the trail and the speed effect end for
    // both.
    context.PlayThrowResultFX(event.IsPlayerTurn ? event.EventType : Shared::Messages::ThrowResult::None);
    context.StopFullScreenExtraFX();
}

void ShowPhysics(const PhysicEvent& event, IEventContext& context) {
    IThrowEffects& effects = context.Effects();
    switch (event.EventType) {
        case PhysicType::OnThrow:
            effects.PlayBlowFX();
            effects.StartBallTrailFX();
            return context.PlaySpeedFX(event.ThrowPower);
        case PhysicType::OnBallHitLane:
            effects.PlayBallHitLaneFX();
            return effects.ContinuousTaptic(0.76f, 0.27f, 0.25f);
        case PhysicType::OnBallPassSpinPoint:
            // Nothing to show here; FamePointsGameplayAction counts the spin at this event.
            return;
        case PhysicType::OnBallHitFirstPin:
            effects.StopBallTrailFX();
            effects.PlayBallHitPinFX();
            return context.StopSpeedFX();
        case PhysicType::OnBallHitPin:
            return effects.ContinuousTaptic(0.67f, 0.27f, 0.21f);
        case PhysicType::OnBallHitGutter:
            return context.StopFamepointPrediction();
        case PhysicType::OnLuckyPinTossed:
            return effects.PlayPinTossed(event.TossedPinIndex);
    }
}

}    // namespace

void FamePointsGameplayAction::Execute(const Events& savedEvents, IEventContext& context) const {
    // Read once and written back once after the loop: from 20, a toss worth 5 and an accuracy
    // worth 3 in the same call make 28, while kind and value are those of the latest.
    int32_t total = context.GetFamePoints();
    int32_t value = 0;
    auto kind = FamePointsValuesTypes::None;
    const auto earn = [&](FamePointsValuesTypes earned, float measured) {
        kind = earned;
        value = context.CalculateFamepointValue(earned, measured);
        total += value;
    };
    for (const auto& event : savedEvents) {
        const auto physic = event.As<PhysicEvent>();
        if (!physic) continue;
        if (physic->EventType == PhysicType::OnThrow)
            earn(FamePointsValuesTypes::Toss, PullPercent(physic->ThrowPower));
        else if (physic->EventType == PhysicType::OnBallHitLane)
            earn(FamePointsValuesTypes::Accuracy, context.GetFamepointForCurrentThrowStatus());
        else if (physic->EventType == PhysicType::OnBallPassSpinPoint)
            earn(FamePointsValuesTypes::Spin, std::abs(static_cast<float>(context.BallSpin())));
    }
    // No event that counts, so the total is not written and no entry is added.
    if (kind == FamePointsValuesTypes::None) return;

    context.AddThrowFamepoints(kind, value,
                               Format("+{0} {1}", value, Game::Vocabulary::GetFPConditionNameByType(kind)));
    context.SetFamePoints(total);
}

void FXGameplayAction::Execute(const Events& savedEvents, IEventContext& context) const {
    for (const auto& event : savedEvents) {
        // An event that is neither of the two kinds goes by without effect.
        if (const auto thrown = event.As<ThrowEvent>()) ShowThrowResult(*thrown, context);
        if (const auto physic = event.As<PhysicEvent>()) ShowPhysics(*physic, context);
    }
}

void ShakeOnBallHitLaneAction::Execute(const Events& savedEvents, IEventContext& context) const {
    for (const auto& event : savedEvents) {
        const auto physic = event.As<PhysicEvent>();
        if (!physic) continue;
        if (physic->EventType == PhysicType::OnBallHitLane) {
            // The lane hit shakes by the toss, the first pin by the throw, and only the lane hit
            // makes the scene blink.
            context.Effects().Shake(physic->TossPower);
            context.Effects().BlinkSceneGLow();
        } else if (physic->EventType == PhysicType::OnBallHitFirstPin) {
            context.Effects().Shake(physic->ThrowPower);
        }
    }
}

void LogGameplayAction::Execute(const Events&, IEventContext&) const {
    LogWarning("gameplay", "GAMEPLAY LOG ACTION ", Name);
}

}    // namespace Gameplay

using namespace Gameplay;

// Each action has a number of its own in the union; a new one needs an entry in both lists.
RECORDS((GameplayAction), (FamePointsGameplayAction, GameplayAction), (FXGameplayAction, GameplayAction),
        (ShakeOnBallHitLaneAction, GameplayAction), (LogGameplayAction, GameplayAction))
UNION(GameplayAction, (1, FamePointsGameplayAction), (2, FXGameplayAction), (3, ShakeOnBallHitLaneAction),
      (4, LogGameplayAction))
