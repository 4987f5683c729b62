#include "engine/ui/image.h"

#include <algorithm>
#include <cmath>
#include <optional>

#include "engine/scene/time.h"
#include "engine/ui/recolor.h"
#include "engine/ui/shared_pictures.h"

namespace Engine {

namespace {

Rect FitInside(const Rect& area, Vector2 shape) {
    if (shape.X <= 0 || shape.Y <= 0) return area;
    const float scale = std::min(area.Width() / shape.X, area.Height() / shape.Y);
    const Vector2 size = shape * scale;
    return Rect::FromSize(area.Center() - size * 0.5f, size);
}

}    // namespace

Rect Image::Filled(const Rect& area) const {
    // With round ends even the least amount is a full disc, which stays inside a round track.
    const float disc = _hasRoundEnds && SeenFill() > 0 ? std::min(area.Width(), area.Height()) : 0;
    const auto part = [&](float length) { return disc + (length - disc) * SeenFill(); };
    Rect filled = area;
    switch (_fill) {
        case ImageFill::FromLeft:
            filled.Max.X = area.Min.X + part(area.Width());
            break;
        case ImageFill::FromRight:
            filled.Min.X = area.Max.X - part(area.Width());
            break;
        case ImageFill::FromBottom:
            filled.Max.Y = area.Min.Y + part(area.Height());
            break;
        case ImageFill::FromTop:
            filled.Min.Y = area.Max.Y - part(area.Height());
            break;
        case ImageFill::Whole:
        case ImageFill::Round:
            break;
    }
    return filled;
}

void Image::Paint(const Painting& painting) {
    Rect area = Area().Area();
    Ref<Sprite> sprite = _sprite;
    if (!sprite && _keepsShape) return;    // the place of a picture that has not come yet
    const float grey = std::max(_grey, GreyShare());
    if (sprite && (grey > 0 || !_shift.IsNone())) sprite = Recolored(sprite, _shift, grey);
    if (sprite && _keepsShape) area = FitInside(area, sprite->OwnSize());

    if (_fill == ImageFill::Round && SeenFill() < 1) {
        PaintRound(painting, area, sprite.Get());
    } else if (sprite) {
        PaintParts(painting, sprite->HasBorders() ? Filled(area) : area, *sprite,
                   area);    // both ends keep their shape
    } else if (painting.IsLarge(area)) {
        AddPlainPart(painting, area, area, Color::White());
    } else {
        const SharedPictures::Place& white = SharedPictures::White();
        AddPart(painting, white.Source, area, white.Area, area);
    }
    if (_shine >= 0) PaintShine(painting, area);
}

namespace {

/// The colour between a sprite's borders; none when there is more than one.
std::optional<Color> ColorBetweenBorders(const Sprite& sprite) {
    constexpr int MostPixels = 8;
    const int left = int(sprite.Area.Min.X + sprite.Left), right = int(sprite.Area.Max.X - sprite.Right);
    const int top = int(sprite.Area.Min.Y + sprite.Top), bottom = int(sprite.Area.Max.Y - sprite.Bottom);
    const std::vector<std::uint32_t>& pixels = sprite.Source->NeedPixels();
    if (pixels.empty() || right <= left || bottom <= top || right - left > MostPixels || bottom - top > MostPixels)
        return std::nullopt;

    const auto at = [&](int x, int y) { return pixels[std::size_t(y) * sprite.Source->Width + x]; };
    const std::uint32_t color = at(left, top);
    for (int y = top; y < bottom; ++y) {
        for (int x = left; x < right; ++x)
            if (at(x, y) != color) return std::nullopt;
    }
    return UnpackColor(color);
}

}    // namespace

/// Nine parts when there are borders: the corners keep their size, shrinking only when the element is
/// smaller than both of them.
void Image::PaintParts(const Painting& painting, const Rect& area, const Sprite& sprite, const Rect& whole) const {
    if (!sprite.HasBorders()) return AddPart(painting, sprite.Source, area, sprite.Area, whole);
    if (area.Width() <= 0 || area.Height() <= 0) return;

    const float unit =
        _hasRoundEnds ? std::min(area.Width(), area.Height()) / (sprite.Top + sprite.Bottom) : sprite.UnitsPerPixel;
    const float shrink = std::min({1.0f, area.Width() / std::max(0.001f, (sprite.Left + sprite.Right) * unit),
                                   area.Height() / std::max(0.001f, (sprite.Top + sprite.Bottom) * unit)});
    const float across[] = {area.Min.X, area.Min.X + sprite.Left * unit * shrink,
                            area.Max.X - sprite.Right * unit * shrink, area.Max.X};
    const float down[] = {area.Max.Y, area.Max.Y - sprite.Top * unit * shrink,
                          area.Min.Y + sprite.Bottom * unit * shrink, area.Min.Y};
    const float pixelsAcross[] = {sprite.Area.Min.X, sprite.Area.Min.X + sprite.Left, sprite.Area.Max.X - sprite.Right,
                                  sprite.Area.Max.X};
    const float pixelsDown[] = {sprite.Area.Min.Y, sprite.Area.Min.Y + sprite.Top, sprite.Area.Max.Y - sprite.Bottom,
                                sprite.Area.Max.Y};
    for (int row = 0; row < 3; ++row) {
        for (int column = 0; column < 3; ++column) {
            const Rect part{{across[column], down[row + 1]}, {across[column + 1], down[row]}};
            const bool isMiddle = row == 1 && column == 1;
            if (part.Width() <= 0 || part.Height() <= 0 || (_isHollow && isMiddle)) continue;
            if (isMiddle && painting.IsLarge(part)) {
                if (const std::optional<Color> color = ColorBetweenBorders(sprite)) {
                    AddPlainPart(painting, part, whole, *color);
                    continue;
                }
            }
            AddPart(painting, sprite.Source, part,
                    {{pixelsAcross[column], pixelsDown[row]}, {pixelsAcross[column + 1], pixelsDown[row + 1]}}, whole);
        }
    }
}

/// Adds what the fill leaves of a part, cut from the picture in the same proportion.
void Image::AddPart(const Painting& painting, const Ref<Picture>& source, Rect area, Rect pixels,
                    const Rect& whole) const {
    const Rect filled = Filled(whole);
    const Rect left = area.Intersection(filled);
    if (left.Width() <= 0 || left.Height() <= 0) return;

    const Vector2 scale{pixels.Width() / area.Width(), pixels.Height() / area.Height()};
    for (const Rect& band : BetweenColors(left, whole)) {
        const Rect cut{
            {pixels.Min.X + (band.Min.X - area.Min.X) * scale.X, pixels.Min.Y + (area.Max.Y - band.Max.Y) * scale.Y},
            {pixels.Max.X - (area.Max.X - band.Max.X) * scale.X, pixels.Max.Y - (band.Min.Y - area.Min.Y) * scale.Y}};
        painting.AddQuad(source, band, cut,
                         {ColorAt(whole, band.Min), ColorAt(whole, {band.Min.X, band.Max.Y}), ColorAt(whole, band.Max),
                          ColorAt(whole, {band.Max.X, band.Min.Y})});
    }
}

void Image::AddPlainPart(const Painting& painting, const Rect& area, const Rect& whole, Color color) const {
    const Rect left = area.Intersection(Filled(whole));
    if (left.Width() <= 0 || left.Height() <= 0) return;
    for (const Rect& band : BetweenColors(left, whole))
        painting.AddPlain(band, {color * ColorAt(whole, band.Min), color * ColorAt(whole, {band.Min.X, band.Max.Y}),
                                 color * ColorAt(whole, band.Max), color * ColorAt(whole, {band.Max.X, band.Min.Y})});
}

/// Only corners have colours: cuts the area wherever an upright gradient has one of its own.
std::vector<Rect> Image::BetweenColors(const Rect& area, const Rect& whole) const {
    std::vector<Rect> bands{area};
    if (_gradientDegrees != 90 || _gradient.Colors.size() < 3) return bands;
    for (const Gradient::ColorKey& key : _gradient.Colors) {
        const float height = whole.Min.Y + key.Time * whole.Height();
        Rect& last = bands.back();
        if (height <= last.Min.Y || height >= last.Max.Y) continue;
        const Rect above{{last.Min.X, height}, last.Max};
        last.Max.Y = height;
        bands.push_back(above);
    }
    return bands;
}

Color Image::ColorAt(const Rect& whole, Vector2 point) const {
    Color color = Tint();
    if (!_gradient.Colors.empty()) {
        const float angle = _gradientDegrees * DegreesToRadians;
        const Vector2 along{std::cos(angle), std::sin(angle)};
        const Vector2 half = whole.Size() * 0.5f;
        const float reach = std::abs(half.X * along.X) + std::abs(half.Y * along.Y);
        const float share = reach > 0 ? Dot(point - whole.Center(), along) / reach * 0.5f + 0.5f : 0;
        color = color * _gradient.At(Clamp01(share));
    }
    return Recolored(color, _shift, std::max(_grey, GreyShare()));
}

/// A pie that grows clockwise from the top.
void Image::PaintRound(const Painting& painting, const Rect& area, const Sprite* sprite) const {
    if (SeenFill() <= 0) return;
    const SharedPictures::Place& white = SharedPictures::White();
    const Ref<Picture>& source = sprite ? sprite->Source : white.Source;
    const Rect pixels = sprite ? sprite->Area : white.Area;
    const Vector2 half = area.Size() * 0.5f;

    std::vector<PaintVertex> vertices;
    const auto add = [&](Vector2 shares) {    // each -1…1 from the middle
        const Vector2 point = area.Center() + shares * half;
        Color color = ColorAt(area, point);
        color.A *= painting.Opacity;
        vertices.push_back({painting.Place(point), (pixels.Min.X + (shares.X + 1) / 2 * pixels.Width()) / source->Width,
                            (pixels.Min.Y + (1 - shares.Y) / 2 * pixels.Height()) / source->Height, PackColor(color)});
    };
    const auto edge = [](float turn) {
        const Vector2 ray{std::sin(turn * 2 * 3.14159265f), std::cos(turn * 2 * 3.14159265f)};
        return ray / std::max(std::abs(ray.X), std::abs(ray.Y));
    };
    add({0, 0});
    add(edge(0));
    for (const float corner : {0.125f, 0.375f, 0.625f, 0.875f}) {
        if (corner < SeenFill()) add(edge(corner));
    }
    add(edge(SeenFill()));

    std::vector<std::uint32_t> indices;
    for (std::uint32_t i = 1; i + 1 < vertices.size(); ++i) indices.insert(indices.end(), {0, i, i + 1});
    painting.List.AddTriangles(source, painting.Clip, vertices, indices);
}

void Image::PaintShine(const Painting& painting, const Rect& area) const {
    const SharedPictures::Place& white = SharedPictures::White();
    const float width = area.Width() * 0.25f, middle = area.Min.X - width + (area.Width() + 2 * width) * _shine;
    const Color clear = Color::White().WithAlpha(0), bright = Color::White().WithAlpha(0.45f);
    const Rect left = Rect{{middle - width, area.Min.Y}, {middle, area.Max.Y}}.Intersection(area);
    const Rect right = Rect{{middle, area.Min.Y}, {middle + width, area.Max.Y}}.Intersection(area);
    const auto at = [&](float x) { return Lerp(bright, clear, std::abs(x - middle) / width); };
    for (const Rect& part : {left, right}) {
        if (part.Width() <= 0) continue;
        const Color from = at(part.Min.X), to = at(part.Max.X);
        painting.AddQuad(white.Source, part, white.Area, {from, from, to, to});
    }
}

void ShineSweep::Play() {
    _time = -DelaySeconds;
    _isPlaying = true;
}

void ShineSweep::Stop() {
    _isPlaying = false;
    if (const Ref<Image> image = Host().Find<Image>()) image->SetShinePlace(-1);
}

void ShineSweep::Update() {
    if (!_isPlaying) return;
    _time += Time::FrameSeconds();
    if (_time >= Seconds) {
        if (!Repeats) return Stop();
        _time = -DelaySeconds;
    }
    if (const Ref<Image> image = Host().Find<Image>()) image->SetShinePlace(_time < 0 ? -1 : _time / Seconds);
}

}    // namespace Engine
