#pragma once

#include <set>

#include "engine/core/object.h"

namespace Engine {

/// The keys that are held down. Letters, digits and the space bar go by their sign, letters by the small one.
class Keys : public Object {
public:
    enum Arrow { Left = 1001, Right, Up, Down };

    static Keys& Current();    // of the running game

    void Change(int key, bool isDown);    // a window's call, and a test's
    bool IsDown(int key) const { return _held.contains(key); }
    bool IsAnyDown() const { return !_held.empty(); }

private:
    std::set<int> _held;
};

}    // namespace Engine

using Engine::Keys;
