#pragma once

#include "engine/ui/plate.h"
#include "ui/kit/tones.h"

namespace Kit {

/// How a thing stands out from what it lies on. Units.
struct Relief {
    float Rounding;
    float Light;         // the light line along its upper edge
    float Foot;          // so much of its side is seen below
    float Line;          // around it, in the tone's outline
    float Drop, Blur;    // of its shadow
    float Rim = 0;       // a bright band between it and its line

    /// Pressed into its foot by so much.
    constexpr Relief Sunk(float by) const {
        Relief sunk = *this;
        sunk.Foot -= by;
        sunk.Drop -= by;
        return sunk;
    }
};

inline constexpr Relief PlayRelief{64, 7, 18, 7, 44, 40, 7};
inline constexpr Relief ButtonRelief{34, 5, 12, 5, 26, 26};
inline constexpr Relief SmallButtonRelief{26, 5, 12, 5, 26, 26};
inline constexpr Relief ShortcutRelief{44, 5, 9, 5, 24, 22};
inline constexpr Relief CardRelief{32, 4, 8, 4, 20, 26};
inline constexpr Relief LargeCardRelief{56, 7, 14, 7, 40, 50, 9};    // one that fills the screen
inline constexpr Relief RibbonRelief{28, 5, 8, 5, 20, 20};
inline constexpr Relief CloseRelief{32, 5, 9, 5, 20, 20};
inline constexpr Relief AvatarRelief{40, 4, 7, 4, 14, 18};
inline constexpr Relief MarkRelief{28, 4, 0, 4, 8, 12};
inline constexpr Relief TagRelief{16, 3, 0, 4, 8, 10};

/// Without any shades.
PlateStyle Flat(float rounding, Color top, Color bottom);
/// Bright things, with an outline.
PlateStyle Raised(const Tone& tone, const Relief& relief);
/// Deep things, with a light edge: panels, cards on panels, slots.
PlateStyle Framed(const Tone& tone, float rounding, float edge, float foot);
/// The title on the upper edge of a panel, and the end that lies behind it on either side.
PlateStyle Ribbon(const Tone& tone);
PlateStyle RibbonEnd(const Tone& tone);
/// Lines of a list.
PlateStyle Row(const Tone& tone);
/// Sunk into a panel: what holds cards, tabs, counters and switches.
PlateStyle Well(float rounding = 30);
/// The chosen one of a row of tabs.
PlateStyle ChosenTab(const Tone& tone);
/// Bright, with an outline, for brown letters: news and explanations.
PlateStyle Paper(float rounding);
/// Where one types.
PlateStyle TypedLine();
/// Round, with a white edge: marks that something is new, or how many.
PlateStyle Spot(float size, const Tone& tone);
/// What one moves on a switch or a slider.
PlateStyle Knob(float height);
/// Dark and half transparent: what holds figures over a picture.
PlateStyle Pill(float height);
/// The track and the fill of a progress bar, and of a switch.
PlateStyle Track(float height);
PlateStyle Fill(const Tone& tone, float height);

}    // namespace Kit
