#pragma once

#include <vector>

#include "engine/scene/component.h"

namespace Engine {

/// The live components by the frame hooks that they have. A list changes only between its runs:
/// newcomers wait at its end, and those who leave put a gap there.
class FrameLists {
public:
    void Add(Component& component);
    void Remove(Component& component);

    void BeginFrame();          // newcomers join; those who have not started yet do
    void BeginPhysicsStep();    // the same, for FixedUpdate only
    void RunUpdates();
    void RunFixedUpdates();
    void RunAfterUpdates();

private:
    enum Kind { FirstFrame, Update, FixedUpdate, AfterUpdate };
    struct List {
        std::vector<Component*> Members;    // null where one has left
        std::size_t Joined = 0;             // how many of them take part already
        bool HasGaps = false;
        bool HasOrder = false;    // somebody asks for a place of its own
    };

    void Add(Kind kind, Component& component);
    void Join(Kind kind);
    void Renumber(Kind kind);
    void StartNewcomers();
    template <class Call>
    void Run(Kind kind, const char* hook, Call call);

    List _lists[4];
};

}    // namespace Engine
