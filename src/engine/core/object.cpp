#include "engine/core/object.h"

namespace Engine {

WeakMark* Object::Mark() const {
    if (!_mark) _mark = new WeakMark{const_cast<Object*>(this), 1};    // the object watches its own mark
    return _mark;
}

void Object::DropMark() {
    _mark->Target = nullptr;
    if (--_mark->Watchers == 0) delete _mark;
}

}    // namespace Engine
