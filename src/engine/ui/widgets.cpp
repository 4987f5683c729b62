#include "engine/ui/widgets.h"

#include "engine/scene/runtime.h"

namespace Engine {

namespace {
struct WidgetsPass : Object {
    Event<Widgets&> OnDraw;
};
}    // namespace

Event<Widgets&>& Widgets::OnDraw() { return Runtime::Current().Part<WidgetsPass>().OnDraw; }

}    // namespace Engine
