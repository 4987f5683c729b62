#include "icon_brush.h"

#include <algorithm>
#include <cmath>

#include "engine/math/curve.h"

using namespace Engine;

namespace {

Color Lit(Color color, float light) {
    const auto part = [&](float value) { return light > 0 ? value + (1 - value) * light : value * (1 + light); };
    return {part(color.R), part(color.G), part(color.B), color.A};
}

}    // namespace

IconBrush::IconBrush(Ref<Picture> ground) : _picture(std::move(ground)), _pixel(2.0f / _picture->Height) {}

IconBrush::IconBrush(int width, int height) : IconBrush(Make<Picture>("icon", width, height > 0 ? height : width)) {
    _picture->Pixels.assign(std::size_t(_picture->Width) * _picture->Height, 0);
}

template <class ColorAt>
void IconBrush::Each(const ColorAt& colorAt) {
    const float aspect = float(_picture->Width) / _picture->Height;
    for (int y = 0; y < _picture->Height; ++y)
        for (int x = 0; x < _picture->Width; ++x) {
            const Vector2 place{((x + 0.5f) / _picture->Width * 2 - 1) * aspect, 1 - (y + 0.5f) / _picture->Height * 2};
            const Vector2 point = _middle + place / _times;
            std::uint32_t& pixel = _picture->Pixels[std::size_t(y) * _picture->Width + x];
            const Color under = UnpackColor(pixel);
            const Color over = colorAt(point, under);
            if (over.A > 0) pixel = PackColor(Paint::Over(over, under));
        }
}

void IconBrush::LookCloser(Vector2 middle, float times) {
    _middle = middle;
    _times = times;
    _pixel = 2.0f / float(_picture->Height) / times;
}

void IconBrush::Draw(const Shape& shape, Color top, Color bottom, const Look& look) {
    const Color dark = Lit(Lerp(top, bottom, 0.5f), -0.72f);
    const auto cover = [&](float distance) { return Clamp01(0.5f - distance / _pixel); };
    Each([&](Vector2 p, Color) {
        const float distance = shape(p);
        if (distance > look.Edge + _pixel) return Color::Clear();
        const float within = cover(distance), whole = look.Edge > 0 ? cover(distance - look.Edge) : within;

        constexpr float Step = 0.01f;
        const Vector2 slope{shape(p + Vector2{Step, 0}) - distance, shape(p + Vector2{0, Step}) - distance};
        const Vector2 outward = slope.Normalized();
        const float rim = Paint::Smooth(-look.Bevel, 0, distance);
        const float light = Dot(outward, Vector2{-0.5f, 0.86f}) * rim * look.Gloss;
        const Color body = Lit(Lerp(bottom, top, Clamp01(p.Y * 0.5f + 0.5f)), light);
        return Lerp(dark, body, within).WithAlpha(whole * top.A);
    });
}

void IconBrush::Stain(const Shape& shape, Color color, float softness) {
    Each([&](Vector2 p, Color under) {
        const float share = Clamp01(0.5f - shape(p) / std::max(_pixel, softness));
        return color.WithAlpha(color.A * share * under.A);
    });
}

void IconBrush::Glow(const Shape& shape, Color color, float reach) {
    Each([&](Vector2 p, Color) {
        const float share = Paint::Smooth(reach, 0, shape(p));
        return color.WithAlpha(color.A * share * share);
    });
}

void IconBrush::Fill(const std::function<Color(Vector2)>& colorAt) {
    Each([&](Vector2 p, Color) { return colorAt(p); });
}

IconBrush::Shape Disc(Vector2 center, float radius) {
    return [=](Vector2 p) { return (p - center).Length() - radius; };
}
IconBrush::Shape Oval(Vector2 center, Vector2 half) {
    return [=](Vector2 p) {
        const Vector2 on = p - center;
        const Vector2 scaled{on.X / half.X, on.Y / half.Y};
        const float length = scaled.Length();
        return length < 1e-4f ? -std::min(half.X, half.Y) : (length - 1) * on.Length() / length;
    };
}
IconBrush::Shape Box(Vector2 center, Vector2 half, float rounding, float degrees) {
    return [=](Vector2 p) { return Paint::Box(Paint::Turned(p - center, degrees), half, rounding); };
}
IconBrush::Shape Bar(Vector2 from, Vector2 to, float radius) {
    return [=](Vector2 p) { return Paint::Segment(p, from, to, radius); };
}
IconBrush::Shape Area(std::vector<Vector2> corners, float rounding) {
    return [=](Vector2 p) { return Paint::Polygon(p, corners) - rounding; };
}
IconBrush::Shape Star(Vector2 center, int tips, float outer, float inner) {
    return [=](Vector2 p) { return Paint::Star({p.X - center.X, center.Y - p.Y}, tips, outer, inner) - 0.03f; };
}
IconBrush::Shape Ring(Vector2 center, float radius, float halfWidth) {
    return [=](Vector2 p) { return std::abs((p - center).Length() - radius) - halfWidth; };
}
IconBrush::Shape Above(float height) {
    return [=](Vector2 p) { return height - p.Y; };
}
IconBrush::Shape Below(float height) {
    return [=](Vector2 p) { return p.Y - height; };
}
IconBrush::Shape Both(IconBrush::Shape a, IconBrush::Shape b) {
    return [=](Vector2 p) { return std::max(a(p), b(p)); };
}
IconBrush::Shape Either(IconBrush::Shape a, IconBrush::Shape b) {
    return [=](Vector2 p) {
        constexpr float Melt = 0.05f;
        const float x = a(p), y = b(p), share = std::max(Melt - std::abs(x - y), 0.0f) / Melt;
        return std::min(x, y) - share * share * Melt * 0.25f;
    };
}
IconBrush::Shape Without(IconBrush::Shape a, IconBrush::Shape b) {
    return [=](Vector2 p) { return std::max(a(p), -b(p)); };
}
IconBrush::Shape Moved(IconBrush::Shape shape, Vector2 by, float scale, float degrees) {
    return [=](Vector2 p) { return shape(Paint::Turned(p - by, degrees) / scale) * scale; };
}

IconBrush::Shape PinShape() {
    static const std::vector<Vector2> outline = [] {
        // Half widths at heights, as the real pins have them, below a round head.
        const Curve widths = Curve::Smooth({{-1, 0.135f},
                                            {-0.9f, 0.19f},
                                            {-0.7f, 0.26f},
                                            {-0.55f, 0.3f},
                                            {-0.4f, 0.317f},
                                            {-0.22f, 0.304f},
                                            {-0.03f, 0.246f},
                                            {0.15f, 0.165f},
                                            {0.33f, 0.12f},
                                            {0.57f, 0.14f},
                                            {0.8f, 0.17f}});
        constexpr Vector2 Head{0.17f, 0.2f};
        constexpr int Steps = 36, HeadSteps = 12;
        std::vector<Vector2> all;
        for (int i = 0; i < Steps; ++i) {
            const float height = -1 + (2 - Head.Y) * float(i) / Steps;
            all.push_back({widths.At(height), height});
        }
        for (int i = 0; i <= HeadSteps; ++i) {
            const float angle = float(M_PI) / 2 * float(i) / HeadSteps;
            all.push_back({Head.X * std::cos(angle), 1 - Head.Y + Head.Y * std::sin(angle)});
        }
        for (int i = int(all.size()) - 2; i >= 0; --i) all.push_back({-all[i].X, all[i].Y});
        return all;
    }();
    return [](Vector2 p) { return Paint::Polygon(p, outline); };
}
