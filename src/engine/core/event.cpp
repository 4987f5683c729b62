#include "engine/core/event.h"

#include <algorithm>

namespace Engine {

void EventHandlers::Append(const AnyCallback& handler) {
    const Ref<List> before = _list;    // goes last: what it kept may change this event too
    const Ref<List> changed = CopyWithoutLost();
    changed->Items.push_back(handler);
    _list = changed;
}

void EventHandlers::Detach(const AnyCallback& handler) {
    if (!_list || std::ranges::find(_list->Items, handler) == _list->Items.end()) return;
    const Ref<List> before = _list;
    const Ref<List> changed = CopyWithoutLost();
    const auto latest = std::find(changed->Items.rbegin(), changed->Items.rend(), handler);
    if (latest != changed->Items.rend()) changed->Items.erase(latest.base() - 1);
    _list = changed;
}

Ref<EventHandlers::List> EventHandlers::Present() {
    const Ref<List> before = _list;    // what goes with a lost callback may end the event together with its owner
    if (before && std::ranges::any_of(before->Items, &AnyCallback::IsLost)) _list = CopyWithoutLost();
    return _list;
}

bool EventHandlers::IsAnyPresent() const { return _list && !std::ranges::all_of(_list->Items, &AnyCallback::IsLost); }

Ref<EventHandlers::List> EventHandlers::CopyWithoutLost() const {
    const Ref<List> copy = Make<List>();
    if (!_list) return copy;
    for (const AnyCallback& handler : _list->Items) {
        if (!handler.IsLost())
            copy->Items.push_back(handler);
        else if (!handler.HasEnded())
            handler.ReportLoss();
    }
    return copy;
}

}    // namespace Engine
