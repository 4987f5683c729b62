#pragma once

#include <vector>

#include "engine/core/callback.h"

namespace Engine {

/// The callbacks of an event, whatever its arguments are.
class EventHandlers {
public:
    struct List : Object {
        std::vector<AnyCallback> Items;
    };

    void Append(const AnyCallback& handler);
    void Detach(const AnyCallback& handler);
    void Clear() { _list = nullptr; }
    /// Those to call now, none lost; absent when nobody ever listened. A change makes another list.
    Ref<List> Present();
    std::size_t Count() const { return _list ? _list->Items.size() : 0; }
    bool IsAnyPresent() const;

private:
    Ref<List> CopyWithoutLost() const;

    Ref<List> _list;
};

/// An ordered list of callbacks. A raise runs the list as it stood when it began, whatever the
/// callbacks add or remove. Callbacks whose target has gone drop out by themselves.
template <class... Args>
class Event {
public:
    using Handler = Callback<Args...>;

    /// Adds the callback at the end; an equal one that is there already is taken away first.
    void Attach(const Handler& handler) {
        Detach(handler);
        Append(handler);
    }
    /// Adds the callback at the end. Added twice, it runs twice.
    void Append(const Handler& handler) { _handlers.Append(handler); }
    /// Takes away the latest equal callback.
    void Detach(const Handler& handler) { _handlers.Detach(handler); }
    void Clear() { _handlers.Clear(); }

    void Raise(Args... args) {
        const Ref<EventHandlers::List> running = _handlers.Present();
        if (!running) return;
        for (const AnyCallback& handler : running->Items) handler.Call<Args...>(args...);
    }

    bool HasHandlers() const { return _handlers.IsAnyPresent(); }
    std::size_t Count() const { return _handlers.Count(); }    // with those that are lost and have not dropped out yet

private:
    EventHandlers _handlers;
};

}    // namespace Engine

using Engine::Event;
