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
        if (!_handlers) return;
        const auto& now = _handlers->Items;
        const auto found = std::find(now.rbegin(), now.rend(), handler);
        if (found == now.rend()) return;

        const auto index = now.rend() - found - 1;
        auto& changed = Change();
        changed.erase(changed.begin() + index);
    }
    void Clear() { _handlers = nullptr; }

    void Raise(Args... args) {
        if (!_handlers) return;
        if (_handlers->HasLost) DropLost();

        const Ref<Handlers> running = _handlers;    // a callback may end the event together with its owner
        for (const Handler& handler : running->Items) {
            if (handler.IsLost())
                running->HasLost = true;    // the next raise drops it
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

    /// A raise may be walking the present list, so a change works on a copy.
    std::vector<Handler>& Change() {
        Ref<Handlers> changed = Make<Handlers>();
        if (_handlers) changed->Items = _handlers->Items;
        _handlers = changed;
        return changed->Items;
    }
    void DropLost() {
        std::erase_if(Change(), [](const Handler& handler) {
            if (handler.IsLost()) ReportLostTarget(handler.Describe());
            return handler.IsLost();
        });
    }

    Ref<Handlers> _handlers;
};

}    // namespace Engine

using Engine::Event;
