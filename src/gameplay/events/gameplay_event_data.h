#pragma once

#include "gameplay/events/gameplay_event.h"

namespace Gameplay {

class IEventContext;

using Events = std::vector<Ref<GameplayEvent>>;

/// Waits for one kind of event. Once it has seen one it stays complete until its trigger fires, over
/// frames and turns; a newer event takes the place of the one it remembers.
struct GameplayCondition : Record {
    void Execute(const Events& frameEvents);
    bool IsComplete() const { return _seen != nullptr; }
    const Ref<GameplayEvent>& Seen() const { return _seen; }
    void Reset() { _seen = nullptr; }

protected:
    virtual bool IsMetBy(const GameplayEvent& event) const = 0;

private:
    Ref<GameplayEvent> _seen;
};

struct MatchCondition : GameplayCondition {
    FIELDS((Type, MatchEventType))

protected:
    bool IsMetBy(const GameplayEvent& event) const override;
};

struct PhysicEventCondition : GameplayCondition {
    FIELDS((TrackedEvent, PhysicEvent::Type))

protected:
    bool IsMetBy(const GameplayEvent& event) const override;
};

/// The end of a turn with that result; None takes every result.
struct ThrowResultCondition : GameplayCondition {
    FIELDS((Type, Shared::Messages::ThrowResult))

protected:
    bool IsMetBy(const GameplayEvent& event) const override;
};

/// What happens when a trigger fires. It gets the events that its conditions have seen, in their order.
struct GameplayAction : Record {
    virtual void Execute(const Events& savedEvents, IEventContext& context) const = 0;
};

struct Trigger : Record {
    FIELDS((Name, Text), (Conditions, List<Ref<GameplayCondition>>), (GameplayActions, List<Ref<GameplayAction>>))
    Trigger();

    /// Fires in the frame in which the last of its conditions is met; without conditions in every frame.
    void Execute(const Events& frameEvents, IEventContext& context);
    void Reset();

private:
    bool IsThere(const Ref<GameplayCondition>& condition) const;
};

/// How the game answers to events: a table that designers write.
struct GameplayEventData : Record {
    static constexpr const char* DATA_PATH = "Assets/AssetBundles/Data/GameplayEventData.asset";

    FIELDS((Triggers, List<Ref<Trigger>>))
    GameplayEventData();
};

}    // namespace Gameplay
