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
    void Append(const Handler& handler) { Change().push_back(handler); }
    /// Takes away the latest equal callback.
    void Detach(const Handler& handler) {
        if (!_handlers || std::ranges::find(_handlers->Items, handler) == _handlers->Items.end()) return;
        auto& changed = Change();
        const auto latest = std::find(changed.rbegin(), changed.rend(), handler);
        if (latest != changed.rend()) changed.erase(latest.base() - 1);
    }
    void Clear() { _handlers = nullptr; }

    void Raise(Args... args) {
        if (!_handlers) return;
        if (_handlers->HasLost) Change();

        const Ref<Handlers> running = _handlers;    // a callback may end the event together with its owner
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

    /// A raise may be walking the present list, so a change works on a copy, without those that are lost.
    std::vector<Handler>& Change() {
        Ref<Handlers> changed = Make<Handlers>();
        if (_handlers) {
            for (const Handler& handler : _handlers->Items) {
                if (handler.IsLost())
                    ReportLostTarget(handler.Describe());
                else
                    changed->Items.push_back(handler);
            }
        }
        _handlers = changed;
        return changed->Items;
    }

    Ref<Handlers> _handlers;
};

}    // namespace Engine

using Engine::Event;
