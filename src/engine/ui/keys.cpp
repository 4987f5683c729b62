#include "engine/ui/keys.h"

#include "engine/scene/runtime.h"

namespace Engine {

Keys& Keys::Current() { return Runtime::Current().Part<Keys>(); }

void Keys::Change(int key, bool isDown) {
    if (isDown)
        _held.insert(key);
    else
        _held.erase(key);
}

}    // namespace Engine
