#include "engine/scene/frame_lists.h"

#include <algorithm>

#include "engine/scene/guard.h"

namespace Engine {

void FrameLists::Add(Component& component) {
    const FrameHooks& hooks = component._hooks;
    if (hooks.HasFirstFrame && !component._hasStarted) Add(FirstFrame, component);
    if (hooks.HasUpdate) Add(Update, component);
    if (hooks.HasFixedUpdate) Add(FixedUpdate, component);
    if (hooks.HasAfterUpdate) Add(AfterUpdate, component);
}

void FrameLists::Add(Kind kind, Component& component) {
    List& list = _lists[kind];
    component._places[kind] = static_cast<std::int32_t>(list.Members.size());
    list.Members.push_back(&component);
    if (component._hooks.Order != 0) list.HasOrder = true;
}

void FrameLists::Remove(Component& component) {
    for (int kind = 0; kind < 4; ++kind) {
        std::int32_t& place = component._places[kind];
        if (place < 0) continue;
        _lists[kind].Members[place] = nullptr;
        _lists[kind].HasGaps = true;
        place = -1;
    }
}

void FrameLists::BeginFrame() {
    Join(Update);
    Join(AfterUpdate);
    StartNewcomers();
}

void FrameLists::BeginPhysicsStep() {
    Join(FixedUpdate);
    StartNewcomers();
}

void FrameLists::Join(Kind kind) {
    List& list = _lists[kind];
    if (list.Joined == list.Members.size() && !list.HasGaps) return;

    if (list.HasGaps) std::erase(list.Members, nullptr);
    if (list.HasOrder)
        std::stable_sort(list.Members.begin(), list.Members.end(),
                         [](const Component* a, const Component* b) { return a->_hooks.Order < b->_hooks.Order; });
    list.HasGaps = false;
    list.Joined = list.Members.size();
    Renumber(kind);
}

void FrameLists::Renumber(Kind kind) {
    std::int32_t place = 0;
    for (Component* member : _lists[kind].Members) member->_places[kind] = place++;
}

void FrameLists::StartNewcomers() {
    if (_lists[FirstFrame].Members.empty()) return;
    Join(FirstFrame);
    Run(FirstFrame, "OnFirstFrame", [](Component& component) {
        component._hasStarted = true;
        component.OnFirstFrame();
    });

    // Those who came meanwhile start next time.
    List& list = _lists[FirstFrame];
    for (std::size_t i = 0; i < list.Joined; ++i)
        if (list.Members[i]) list.Members[i]->_places[FirstFrame] = -1;
    list.Members.erase(list.Members.begin(), list.Members.begin() + list.Joined);
    list.Joined = 0;
    std::erase(list.Members, nullptr);
    list.HasGaps = false;
    Renumber(FirstFrame);
}

template <class Call>
void FrameLists::Run(Kind kind, const char* hook, Call call) {
    List& list = _lists[kind];
    for (std::size_t i = 0; i < list.Joined; ++i) {    // calls may add members, and so move them
        Component* member = list.Members[i];
        if (member) Guard(*member, hook, [&] { call(*member); });
    }
}

void FrameLists::RunUpdates() {
    Run(Update, "Update", [](Component& component) { component.Update(); });
}
void FrameLists::RunFixedUpdates() {
    Run(FixedUpdate, "FixedUpdate", [](Component& component) { component.FixedUpdate(); });
}
void FrameLists::RunAfterUpdates() {
    Run(AfterUpdate, "AfterUpdate", [](Component& component) { component.AfterUpdate(); });
}

}    // namespace Engine
