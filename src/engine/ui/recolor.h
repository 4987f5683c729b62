#pragma once

#include "engine/math/color.h"
#include "engine/render/picture.h"

namespace Engine {

/// A shift of hue, saturation and value, each -1…1, for the colours near a given hue only.
struct ColorShift {
    float Hue = 0, Saturation = 0, Value = 0;
    Color Target = Color::FromHex(0xff0000);    // the colour that the range lies around
    float Range = 1;                            // 1 takes every colour

    bool IsNone() const { return Hue == 0 && Saturation == 0 && Value == 0; }
    bool operator==(const ColorShift&) const = default;
};

Color Recolored(Color color, const ColorShift& shift, float greyShare);

/// The sprite with every pixel changed. A sprite of greys stays as it is: its colour comes from the
/// tint, which changes too. Changed copies are kept while the sprite lives.
Ref<Sprite> Recolored(const Ref<Sprite>& sprite, const ColorShift& shift, float greyShare);

}    // namespace Engine

using Engine::ColorShift;
