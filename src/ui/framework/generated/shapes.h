#pragma once

#include "engine/render/picture.h"

namespace Theme {

/// White shapes that take the image's tint. All but the signs and the glow, which is brightest in its middle,
/// stretch without distorting their corners.
enum class Shape {
    Panel,
    Pill,    // round at both ends
    Shadow,
    Ring,
    Glow,
    Cross,
    Check,
    Star,
    Arrow,
    Hand,
    Button    // no picture of its own: Theme::Paint makes it a plate of the kit
};
const Ref<Sprite>& ShapeOf(Shape shape);
/// A coloured tile with a faint star, for a picture that is missing; so many kinds that neighbours differ.
const Ref<Sprite>& PlainTile(unsigned number);

}    // namespace Theme
