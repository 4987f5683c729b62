#include "engine/ui/mouse_wheel.h"

#include "engine/ui/interface.h"
#include "engine/ui/pointers.h"

namespace Engine {

void TurnWheel(Vector2 notches) {
    const std::vector<SceneObject*> hits = Interface::Current().HitsAt(Pointers::Current().MousePosition());
    if (hits.empty()) return;
    for (const Vector2 way : {notches, Vector2{-notches.Y, 0}}) {
        for (SceneObject* object = hits.front(); object; object = object->Parent()) {
            for (TakesWheel* const taker : object->FindAll<TakesWheel>()) {
                const auto* component = dynamic_cast<Component*>(taker);
                if (component && component->IsLive() && taker->OnWheel(way)) return;
            }
        }
    }
}

}    // namespace Engine
