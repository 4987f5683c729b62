#pragma once

#include "gameplay/events/event_context.h"
#include "gameplay/events/gameplay_event_data.h"
#include "gameplay/events/subject.h"

namespace Gameplay {

/// Collects what its subjects tell during a frame, and then lets the triggers answer. One a match.
class GameplayEventSystem : public Object {
public:
    explicit GameplayEventSystem(Ref<IEventContext> eventContext);    // with the triggers of the game
    GameplayEventSystem(Ref<IEventContext> eventContext, Ref<GameplayEventData> data);

    void AddSubject(const Ref<Subject>& subject);    // added twice, each of its events counts twice
    void RemoveSubject(const Ref<Subject>& subject);
    void PostEvent(const Ref<GameplayEvent>& gameplayEvent) { _eventContext->PostEvent(gameplayEvent); }

    /// Once a frame, after the match. Without subjects the events wait.
    void Update();

private:
    Ref<IEventContext> _eventContext;
    Ref<GameplayEventData> _data;
    std::vector<Ref<Subject>> _subjects;
};

}    // namespace Gameplay
