#pragma once

#include "engine/ui/label.h"

namespace Game {

/// Is seen as far aside as its words need to be read whole, wherever the thing is that they stand above.
class StaysOnScreen : public Engine::Appearance {
public:
    Handle<Label> Words;

    void Update() override;
};

}    // namespace Game
