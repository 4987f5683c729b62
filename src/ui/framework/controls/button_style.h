#pragma once

#include <cstdint>

#include "engine/core/describe.h"
#include "engine/math/color.h"
#include "engine/math/vector.h"

namespace UISystem {

/// A button is in one of these; sets of them say when a linked object is shown.
enum class ButtonState : std::int32_t { None = 0, Normal = 1, Pressed = 2, Selected = 4, Locked = 8, Disabled = 16 };

constexpr ButtonState operator|(ButtonState a, ButtonState b) { return ButtonState(int(a) | int(b)); }
constexpr bool Has(ButtonState set, ButtonState state) { return (int(set) & int(state)) != 0; }

/// Colours and sizes of a button in each state.
class UIButtonStyle : public Object {
public:
    static constexpr Color EmptyColor = Color::Clear();    // as a text colour: take the picture's

    struct Look {
        Color Image = Color::White();
        Color Text = EmptyColor;
    };
    Look Selected, Pressed, Normal, Locked, Disabled;
    Vector3 SelectedScale = Vector3::One(), NormalScale = Vector3::One(), PressedScale = Vector3::One(),
            DisabledScale = Vector3::One();

    const Look& For(ButtonState state) const;    // None counts as normal

    static const Ref<UIButtonStyle>& DefaultStyle();
};

}    // namespace UISystem

using UISystem::ButtonState;
using UISystem::UIButtonStyle;
