/*
 * Matches a frame's events against a table of triggers. A trigger shows the frame to its
 * conditions, and each condition keeps the event it accepted. Once every condition holds one, the
 * trigger clears them and runs its actions with the kept events. That memory sits in the condition
 * objects and lasts from frame to frame until Reset.
 */
#include "gameplay/events/gameplay_event_data.h"

#include <algorithm>

#include "engine/core/log.h"
#include "engine/core/start_empty.h"
#include "engine/scene/data_asset.h"
#include "gameplay/events/event_context.h"

namespace Gameplay {

const RegisterDataAsset<GameplayEventData> Triggers;

void GameplayCondition::Execute(const Events& frameEvents) {
    // Searched from the back, so of several matches in one frame the last one posted wins. Without
    // a match, an event kept from an earlier frame stays.
    const auto latest = std::find_if(frameEvents.rbegin(), frameEvents.rend(),
                                     [&](const Ref<GameplayEvent>& event) { return IsMetBy(*event); });
    if (latest != frameEvents.rend()) _seen = *latest;
}

bool MatchCondition::IsMetBy(const GameplayEvent& event) const {
    const auto* match = dynamic_cast<const MatchEvent*>(&event);
    return match && match->EventType == Type;
}
bool PhysicEventCondition::IsMetBy(const GameplayEvent& event) const {
    const auto* physic = dynamic_cast<const PhysicEvent*>(&event);
    return physic && physic->EventType == TrackedEvent;
}
bool ThrowResultCondition::IsMetBy(const GameplayEvent& event) const {
    const auto* thrown = dynamic_cast<const ThrowEvent*>(&event);
    return thrown && (Type == Shared::Messages::ThrowResult::None || thrown->EventType == Type);
}

Trigger::Trigger() { StartEmpty(Conditions, GameplayActions); }

void Trigger::Execute(const Events& frameEvents, IEventContext& context) {
    Events seen;
    bool isComplete = true;
    for (const auto& condition : Conditions) {
        if (!IsThere(condition)) continue;
        condition->Execute(frameEvents);
        isComplete &= condition->IsComplete();
        // This is null for a condition that still waits, but then the return below keeps the list
        // from the actions. A skipped empty place adds nothing, so later events move up by one.
        seen.push_back(condition->Seen());
    }
    if (!isComplete) return;

    // The list already holds its own references, so clearing the conditions first does not take
    // the events from the actions.
    Reset();
    for (const auto& action : GameplayActions) action->Execute(seen, context);
}

void Trigger::Reset() {
    for (const auto& condition : Conditions)
        if (IsThere(condition)) condition->Reset();
}

/// An empty place is a slip in the table. The other conditions count without it.
bool Trigger::IsThere(const Ref<GameplayCondition>& condition) const {
    if (!condition) LogWarning("gameplay", "Condition is null: Trigger: ", Name);
    return condition != nullptr;
}

GameplayEventData::GameplayEventData() { StartEmpty(Triggers); }

}    // namespace Gameplay

using namespace Gameplay;

RECORDS((GameplayCondition), (MatchCondition, GameplayCondition), (PhysicEventCondition, GameplayCondition),
        (ThrowResultCondition, GameplayCondition), (Trigger), (GameplayEventData))
UNION(GameplayCondition, (1, MatchCondition), (2, PhysicEventCondition), (3, ThrowResultCondition))
