/*
 * Carries events from subjects to triggers. A subject raises OnNotify, PostEvent hands the event
 * to the context, and Update takes the collected list and runs the triggers on it in table order.
 */
#include "gameplay/events/gameplay_event_system.h"

#include <algorithm>

#include "engine/scene/catalogue.h"

namespace Gameplay {

GameplayEventSystem::GameplayEventSystem(Ref<IEventContext> eventContext)
    : GameplayEventSystem(std::move(eventContext),
                          Engine::Catalogue::Load<GameplayEventData>(GameplayEventData::DATA_PATH)) {}

GameplayEventSystem::GameplayEventSystem(Ref<IEventContext> eventContext, Ref<GameplayEventData> data)
    : _eventContext(std::move(eventContext)), _data(std::move(data)) {
    for (const auto& trigger : _data->Triggers) trigger->Reset();    // they may have served a match before
}

void GameplayEventSystem::AddSubject(const Ref<Subject>& subject) {
    _subjects.push_back(subject);
    subject->OnNotify.Append(Bind<&GameplayEventSystem::PostEvent>(this));
}

void GameplayEventSystem::RemoveSubject(const Ref<Subject>& subject) {
    const auto found = std::find(_subjects.begin(), _subjects.end(), subject);
    // A subject that was not added is left alone.
    if (found == _subjects.end()) return;
    subject->OnNotify.Detach(Bind<&GameplayEventSystem::PostEvent>(this));
    _subjects.erase(found);
}

void GameplayEventSystem::Update() {
    if (_subjects.empty()) return;
    // The list is swapped for an empty one before the triggers run, so no event is offered in two
    // frames, and what is added to FrameEvents meanwhile waits for the next Update.
    const Events frameEvents = std::exchange(_eventContext->FrameEvents, {});
    for (const auto& trigger : _data->Triggers) trigger->Execute(frameEvents, *_eventContext);
}

}    // namespace Gameplay
