#pragma once

#include <algorithm>
#include <vector>

#include "engine/core/callback.h"

namespace Engine {

void ReportLostTarget(const std::string& callback);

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
    void Append(const Handler& handler) {
        Change([&](std::vector<Handler>& handlers) { handlers.push_back(handler); });
    }
    /// Takes away the latest equal callback.
    void Detach(const Handler& handler) {
        if (!_handlers || std::ranges::find(_handlers->Items, handler) == _handlers->Items.end()) return;
        Change([&](std::vector<Handler>& handlers) {
            const auto latest = std::find(handlers.rbegin(), handlers.rend(), handler);
            if (latest != handlers.rend()) handlers.erase(latest.base() - 1);
        });
    }
    void Clear() { _handlers = nullptr; }

    void Raise(Args... args) {
        if (!_handlers) return;
        // What goes with a lost callback, or a callback itself, may end the event together with its owner.
        const Ref<Handlers> before = _handlers;
        if (before->HasLost) Change([](std::vector<Handler>&) {});
        const Ref<Handlers> running = _handlers;
        for (const Handler& handler : running->Items) {
            if (handler.IsLost())
                running->HasLost = true;    // the next raise or change drops it
            else
                handler(args...);
        }
    }

    bool HasHandlers() const { return _handlers && !_handlers->Items.empty(); }
    std::size_t Count() const { return _handlers ? _handlers->Items.size() : 0; }

private:
    struct Handlers : Object {
        std::vector<Handler> Items;
        bool HasLost = false;
    };

    /// A raise may be walking the present list, so a change works on a copy, without those that are lost. The
    /// old list goes last: what it kept may change this event too.
    template <class Edit>
    void Change(Edit edit) {
        const Ref<Handlers> before = _handlers;
        const Ref<Handlers> changed = Make<Handlers>();
        if (before) {
            for (const Handler& handler : before->Items) {
                if (!handler.IsLost())
                    changed->Items.push_back(handler);
                else if (!handler.HasEnded())
                    ReportLostTarget(handler.Describe());
            }
        }
        edit(changed->Items);
        _handlers = changed;
    }

    Ref<Handlers> _handlers;
};

}    // namespace Engine

using Engine::Event;
