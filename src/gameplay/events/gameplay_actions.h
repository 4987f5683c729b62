#pragma once

#include "engine/core/type_name.h"
#include "gameplay/events/gameplay_event_data.h"

namespace Gameplay {

/// Adds what the throw has earned so far. It records one entry a run, so its trigger has one condition.
struct FamePointsGameplayAction : GameplayAction {
    void Execute(const Events& savedEvents, IEventContext& context) const override;
};

/// Effects and vibration.
struct FXGameplayAction : GameplayAction {
    void Execute(const Events& savedEvents, IEventContext& context) const override;
};

struct ShakeOnBallHitLaneAction : GameplayAction {
    void Execute(const Events& savedEvents, IEventContext& context) const override;
};

/// Helps to write triggers.
struct LogGameplayAction : GameplayAction {
    FIELDS((Name, Text))
    LogGameplayAction() { Name = TypeName<LogGameplayAction>(); }
    void Execute(const Events& savedEvents, IEventContext& context) const override;
};

}    // namespace Gameplay
