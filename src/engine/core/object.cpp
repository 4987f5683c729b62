#include "engine/core/object.h"

namespace Engine {

void WeakMark::Delete() { delete this; }

WeakMark* Object::Mark() const {
    if (!_mark) _mark = new WeakMark{const_cast<Object*>(this), 1};    // the object watches its own mark
    return _mark;
}

void Object::DropMark() {
    _mark->Target = nullptr;
    _mark->Unwatch();
}

}    // namespace Engine
