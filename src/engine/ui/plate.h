#pragma once

#include <vector>

#include "engine/ui/image.h"

namespace Engine {

/// A copy of a plate's outline. Behind the plate it is a foot, an edge or a shadow; inside, what the copy leaves free
/// is painted: a line of light, an edge, a hollow. In units, as style sheets name them.
struct Shade {
    Color Tint;
    float Drop = 0;      // so far down
    float Blur = 0;      // softens its edge
    float Spread = 0;    // grown by this on each side; inside: shrunk

    bool operator==(const Shade&) const = default;
};

/// How a plate looks. The first shades lie on top.
struct PlateStyle {
    float Rounding = 0;
    Color Top, Middle, Bottom;
    float MiddleAt = 0.42f;    // share of the height, from the top
    std::vector<Shade> Inside, Behind;

    bool operator==(const PlateStyle&) const = default;
};

/// An area with round corners, an upright gradient and shades. All of it is drawn once, for the height that it has on
/// the screen, and then shown as one picture at any width. So it may widen, move, grow and turn, but a plate whose
/// height changes in each frame is drawn in each frame.
class Plate final : public Image {
public:
    const PlateStyle& Style() const { return _style; }
    void SetStyle(PlateStyle style);

    void Paint(const Painting& painting) override;

private:
    PlateStyle _style;
    Ref<Sprite> _drawn;
    Vector2 _drawnSize;    // pixels
    float _drawnScale = 0;
};

}    // namespace Engine

using Engine::Plate;
using Engine::PlateStyle;
