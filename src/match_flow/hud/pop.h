#pragma once

#include "ui/kit/movement.h"

namespace Game {

/// Lets something that is there already jump into its place once more, because it has changed.
inline void PopAgain(SceneObject& object) {
    const auto comesIn = object.GetOrAdd<Kit::ComesIn>();
    comesIn->By = Kit::Way::PopsUp;
    comesIn->OnActivated();
}

/// Switches its object on at once, and off when it has been seen shrinking away. Until then it takes no touches.
class ShrinksAway : public Engine::Appearance {
public:
    float Seconds = 0.15f;

    void SwitchTo(bool isShown);
    bool IsShown() const { return Host().IsActiveSelf() && !IsAway; }

    void OnCreated() override;
    void Update() override;
};

}    // namespace Game
