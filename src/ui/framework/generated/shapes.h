#pragma once

#include "engine/render/picture.h"

namespace Theme {

/// White shapes that take the image's tint. All but the signs and the glow, which is brightest in its middle,
/// stretch without distorting their corners.
enum class Shape {
    Panel,
    Pill,      // round at both ends
    Button,    // stands on a foot
    Card,      // raised: rows and tiles
    Well,      // sunk: what holds cards, tracks and typed text
    Header,    // the upper end of a panel
    Shadow,
    Ring,
    Glow,
    Cross,
    Check,
    Star,
    Arrow,
    Hand
};
const Ref<Sprite>& ShapeOf(Shape shape);
/// A coloured tile with a faint star, for a picture that is missing; so many kinds that neighbours differ.
const Ref<Sprite>& PlainTile(unsigned number);

}    // namespace Theme
