#pragma once

#include <vector>

#include "engine/core/text.h"
#include "engine/ui/rectangle.h"

namespace Shared::Messages::Configs {
struct PinLayoutConfig;
}

namespace UISystem {

/// Where the pins of a layout stand, as dots in the middle of their place.
class PinLayoutCell : public Component {
public:
    static Ref<PinLayoutCell> Add(SceneObject& parent, float dotSize);

    void SetupPattern(const Text& layoutId, const Ref<Shared::Messages::Configs::PinLayoutConfig>& config);

private:
    std::vector<Handle<SceneObject>> _pinDots;
};

}    // namespace UISystem
