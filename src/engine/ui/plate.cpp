#include "engine/ui/plate.h"

#include <algorithm>
#include <cmath>

#include "engine/render/paint.h"
#include "engine/ui/shared_pictures.h"

namespace Engine {

namespace {

/// What has to be drawn of a plate, in whole pixels: its left half, or where the middle stretches, the columns at its
/// end that differ and one of those between. The right half mirrors it.
struct Extent {
    float Side = 1, Above = 1, Below = 1;    // beyond the plate: shades, or one for its own soft edge
    float End = 0;                           // columns from the outermost to the middle
    bool Stretches = false;

    Extent(const PlateStyle& style, Vector2 size, float scale) {
        const auto widen = [scale](float& side, float units) { side = std::max(side, std::ceil(units * scale) + 1); };
        float inwards = 0;
        for (const Shade& shade : style.Inside) inwards = std::max(inwards, shade.Spread + shade.Blur);
        for (const Shade& shade : style.Behind) {
            widen(Side, shade.Spread + shade.Blur);
            widen(Above, shade.Spread + shade.Blur - shade.Drop);
            widen(Below, shade.Spread + shade.Blur + shade.Drop);
            inwards = std::max(inwards, shade.Blur);
        }
        const float half = std::ceil(size.X / 2), cap = std::ceil((style.Rounding + inwards) * scale) + 1;
        Stretches = half > cap;
        End = Side + std::min(half, cap);
    }
};

/// Draws a plate pixel by pixel; all measures are pixels, y downwards.
class PlateBrush {
public:
    PlateBrush(const PlateStyle& style, Vector2 size, float scale)
        : _style(style), _half(size * 0.5f), _scale(scale), _rounding(style.Rounding * scale) {}

    Color At(Vector2 point) const {    // from the middle
        const float face = Cover(point, {});
        Color behind = Color::Clear();
        if (face < 1)
            for (auto shade = _style.Behind.rbegin(); shade != _style.Behind.rend(); ++shade)
                behind = Paint::Over(shade->Tint.WithAlpha(shade->Tint.A * Cover(point, *shade)), behind);
        if (face == 0) return behind;

        Color front = Gradient((point.Y / _half.Y + 1) / 2);
        for (auto shade = _style.Inside.rbegin(); shade != _style.Inside.rend(); ++shade) {
            Shade hole = *shade;
            hole.Spread = -hole.Spread;
            front = Paint::Over(hole.Tint.WithAlpha(hole.Tint.A * (1 - Cover(point, hole))), front);
        }
        return Beside(front, behind, face);
    }

private:
    float Cover(Vector2 point, const Shade& copy) const {
        const float spread = copy.Spread * _scale, blur = copy.Blur * _scale;
        const Vector2 half{std::max(0.0f, _half.X + spread), std::max(0.0f, _half.Y + spread)};
        const float most = std::min(half.X, half.Y);
        const float rounding = Clamp(_rounding + spread + blur / 2, 0, most);
        const float distance = Paint::Box(point - Vector2{0, copy.Drop * _scale}, half, rounding);
        return blur > 0 ? 1 - Paint::Smooth(-blur, blur, distance) : Clamp01(0.5f - distance);
    }

    Color Gradient(float share) const {
        const float at = _style.MiddleAt;
        return share < at ? Lerp(_style.Top, _style.Middle, share / at)
                          : Lerp(_style.Middle, _style.Bottom, (share - at) / (1 - at));
    }

    /// Two colours that share a pixel without lying over each other.
    static Color Beside(Color a, Color b, float shareOfA) {
        const float weightA = a.A * shareOfA, weightB = b.A * (1 - shareOfA), opacity = weightA + weightB;
        return opacity > 0 ? Lerp(b, a, weightA / opacity).WithAlpha(opacity) : Color::Clear();
    }

    const PlateStyle& _style;
    Vector2 _half;
    float _scale, _rounding;
};

Ref<Sprite> Draw(const PlateStyle& style, Vector2 size, float scale, bool isShared) {
    const Extent extent(style, size, scale);
    const int width = int(extent.End) + 1;    // between two pixels the edge shows what follows it
    const int height = int(extent.Above + size.Y + extent.Below);
    std::vector<std::uint32_t> pixels;
    pixels.reserve(std::size_t(width) * height);
    const PlateBrush brush(style, size, scale);
    const Vector2 middle = Vector2{extent.Side, extent.Above} + size * 0.5f;
    for (int y = 0; y < height; ++y)
        for (int x = 0; x < width; ++x) pixels.push_back(PackColor(brush.At(Vector2{x + 0.5f, y + 0.5f} - middle)));

    SharedPictures::Place place;
    if (isShared) {
        place = SharedPictures::Add(width, height, pixels);
    } else {
        place = {Make<Picture>("plate", width, height), {{}, {float(width), float(height)}}};
        place.Source->Pixels = std::move(pixels);
    }
    return Make<Sprite>(place.Source, place.Area);
}

struct DrawnPlate {
    PlateStyle Style;
    Vector2 Size;    // without a width where the middle stretches
    float Scale = 0;
    Handle<Sprite> Picture;
    Ref<Sprite> Kept;    // one on a shared picture, whose room is never given back
};

/// Plates that look alike share what is drawn.
Ref<Sprite> FindOrDraw(const PlateStyle& style, Vector2 size, float scale) {
    constexpr float MostShared = 400;    // pixels high; larger ones would soon fill the shared pictures
    static std::vector<DrawnPlate> plates;
    const Vector2 kind{Extent(style, size, scale).Stretches ? 0 : size.X, size.Y};
    for (const DrawnPlate& plate : plates)
        if (plate.Size == kind && plate.Scale == scale && plate.Picture && plate.Style == style)
            return plate.Picture.Lock();

    std::erase_if(plates, [](const DrawnPlate& plate) { return plate.Picture.IsLost(); });
    const bool isShared = size.Y <= MostShared;
    const Ref<Sprite> drawn = Draw(style, size, scale, isShared);
    plates.push_back({style, kind, scale, drawn, isShared ? drawn : nullptr});
    return drawn;
}

Vector2 Rounded(Vector2 point) { return {std::round(point.X), std::round(point.Y)}; }

}    // namespace

void Plate::SetStyle(PlateStyle style) {
    _style = std::move(style);
    _drawnScale = 0;
}

void Plate::Paint(const Painting& painting) {
    const Rect area = Filled(Area().Area());
    const float scale = painting.PixelsPerUnit, unit = 1 / scale;
    const Vector2 size = Rounded(area.Size() * scale);
    if (size.X < 1 || size.Y < 1) return;
    if (_drawnSize != size || _drawnScale != scale) {
        _drawn = FindOrDraw(_style, size, scale);
        _drawnSize = size;
        _drawnScale = scale;
    }
    const float grey = std::max(Grey(), GreyShare());
    const Ref<Sprite> drawn = grey > 0 || !Shift().IsNone() ? Recolored(_drawn, Shift(), grey) : _drawn;

    Vector2 corner{area.Min.X, area.Max.Y};
    if (painting.IsAtRest()) {    // on whole pixels its lines stay sharp
        const Vector2 pixel = painting.Place(corner);
        corner += (Rounded(pixel) - pixel) * unit;
    }
    const Extent extent(_style, size, scale);
    const float top = corner.Y + extent.Above * unit, bottom = top - drawn->Area.Height() * unit;
    const float left = corner.X - extent.Side * unit, right = corner.X + (size.X + extent.Side) * unit;
    const Rect& from = drawn->Area;
    const auto add = [&](float start, float end, float fromStart, float fromEnd) {
        painting.AddQuad(drawn->Source, {{start, bottom}, {end, top}},
                         {{from.Min.X + fromStart, from.Min.Y}, {from.Min.X + fromEnd, from.Max.Y}}, Tint());
    };
    const float end = extent.End, rightEnd = extent.Stretches ? end : size.X + 2 * extent.Side - end;
    add(left, left + end * unit, 0, end);
    if (extent.Stretches) add(left + end * unit, right - end * unit, end + 0.5f, end + 0.5f);
    add(right - rightEnd * unit, right, rightEnd, 0);
}

}    // namespace Engine
