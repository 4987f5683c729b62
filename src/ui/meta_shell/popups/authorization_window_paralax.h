#pragma once

#include <vector>

#include "engine/ui/rectangle.h"

namespace UISystem {

/// Moves the layers of a picture apart as the player looks at it from another side: here, by the pointer.
class AuthorizationWindowParalax : public Component {
public:
    struct LayerData {
        Handle<Rectangle> Layer;
        Vector2 Multiplier;    // nearer ones move further
        Vector2 Position{};
    };
    std::vector<LayerData> Layers;

    void OnActivated() override;
    void Update() override;

private:
    Vector2 _passiveMotionTranslation;
    int _skippedUpdates = 0;
};

}    // namespace UISystem
