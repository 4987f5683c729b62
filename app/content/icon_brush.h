#pragma once

#include <functional>
#include <vector>

#include "engine/render/paint.h"

/// Paints small pictures with a common look: plump shapes in bright colours, lit from the upper left, with a
/// dark edge. Points run -1…1, y up; distances are below 0 inside a shape.
class IconBrush {
public:
    using Shape = std::function<float(Vector2)>;
    struct Look {
        float Edge = 0.05f;     // width of the dark edge; 0: none
        float Bevel = 0.14f;    // how far the rounding reaches in from the rim
        float Gloss = 0.35f;    // how strongly the light plays on it
    };

    explicit IconBrush(int width, int height = 0);
    explicit IconBrush(Ref<Picture> ground);    // goes on painting on it

    void Draw(const Shape& shape, Color color) { Draw(shape, color, color, Look{}); }
    void Draw(const Shape& shape, Color color, const Look& look) { Draw(shape, color, color, look); }
    void Draw(const Shape& shape, Color top, Color bottom, const Look& look);
    /// Flat paint that stays within what is there already: stripes, shadows, light.
    void Stain(const Shape& shape, Color color, float softness = 0);
    /// A soft light or shadow behind or over everything.
    void Glow(const Shape& shape, Color color, float reach);
    /// Every point its own colour.
    void Fill(const std::function<Color(Vector2)>& colorAt);

    /// What is drawn from now on is so much larger, and this point of it lies in the middle.
    void LookCloser(Vector2 middle, float times);

    const Ref<Picture>& Result() const { return _picture; }

private:
    template <class ColorAt>
    void Each(const ColorAt& colorAt);

    Ref<Picture> _picture;
    float _pixel;    // in the units of points
    Vector2 _middle;
    float _times = 1;
};

// Shapes to put icons together from.
IconBrush::Shape Disc(Vector2 center, float radius);
IconBrush::Shape Oval(Vector2 center, Vector2 half);
IconBrush::Shape Box(Vector2 center, Vector2 half, float rounding = 0.06f, float degrees = 0);
IconBrush::Shape Bar(Vector2 from, Vector2 to, float radius);
IconBrush::Shape Area(std::vector<Vector2> corners, float rounding = 0.03f);
IconBrush::Shape Star(Vector2 center, int tips, float outer, float inner);
IconBrush::Shape Ring(Vector2 center, float radius, float halfWidth);
IconBrush::Shape Above(float height);    // all that lies higher
IconBrush::Shape Below(float height);
IconBrush::Shape Both(IconBrush::Shape a, IconBrush::Shape b);       // where both are
IconBrush::Shape Either(IconBrush::Shape a, IconBrush::Shape b);     // melted together a little
IconBrush::Shape Without(IconBrush::Shape a, IconBrush::Shape b);    // a, but not b
IconBrush::Shape Moved(IconBrush::Shape shape, Vector2 by, float scale = 1, float degrees = 0);
/// A bowling pin, standing around the middle, two units high at scale 1.
IconBrush::Shape PinShape();
