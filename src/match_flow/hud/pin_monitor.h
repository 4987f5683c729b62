#pragma once

#include "engine/core/list.h"
#include "ui/kit/pieces.h"

namespace Game {

/// The pins from above, as the bowler sees them: white stands, dark has fallen.
class PinMonitorScreen : public Component {
public:
    static Ref<PinMonitorScreen> Add(SceneObject& parent, Kit::Box box);

    void SetupPinLayout(const Text& pattern);    // with its name
    void SetupPins(const std::vector<int>& upIndices);

private:
    std::vector<Ref<SceneObject>> _pins;
    Handle<SceneObject> _pinRoot;
    Handle<Label> _lblPinLayout;
    float _pinSize = 0;
};

}    // namespace Game
