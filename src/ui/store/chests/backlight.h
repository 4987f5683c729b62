#pragma once

#include "engine/ui/light.h"

namespace UISystem {

/// What shines behind the things of an opening: golden behind the chest, in the colour of its rarity behind a card. It
/// changes softly.
class Backlight : public Component {
public:
    static Ref<Backlight> Add(SceneObject& sheet);

    void GoOut();                                                 // at once
    void Shine(Color color, float height, float strength = 1);    // of its middle, on the sheet

    void Update() override;

private:
    struct State {
        Color Tint;
        float Height = 960, Strength = 0;
    };
    void Show();

    Handle<Engine::Rays> _rays;
    Handle<Engine::Glow> _glow;
    State _now, _goal;
};

}    // namespace UISystem
