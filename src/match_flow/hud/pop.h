#pragma once

#include "ui/kit/movement.h"

namespace Game {

/// Lets something that is there already jump into its place once more, because it has changed.
inline void PopAgain(SceneObject& object) {
    const auto comesIn = object.GetOrAdd<Kit::ComesIn>();
    comesIn->By = Kit::Way::PopsUp;
    comesIn->OnActivated();
}

}    // namespace Game
