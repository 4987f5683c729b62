#include "engine/ui/paint_list.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <map>

#include "engine/render/paint.h"

namespace Engine {

void PaintClip::Narrow(const Rect& area, float rounding) {
    static_cast<Rect&>(*this) = Intersection(area);
    if (rounding <= 0) return;
    Rounded = area;
    Rounding = rounding;
}

void PaintList::Clear() {
    HidesWorld = false;
    Vertices.clear();
    Indices.clear();
    Steps.clear();
    Sources.clear();
}

bool PaintList::LooksLike(const PaintList& other, float pixels) const {
    const auto isNear = [pixels](Vector2 a, Vector2 b) {
        return std::abs(a.X - b.X) < pixels && std::abs(a.Y - b.Y) < pixels;
    };
    const auto isSameRect = [&](const Rect& a, const Rect& b) { return isNear(a.Min, b.Min) && isNear(a.Max, b.Max); };
    const auto isSameStep = [&](const PaintStep& a, const PaintStep& b) {
        return a.Source == b.Source && a.IndexCount == b.IndexCount && a.Clip.Rounding == b.Clip.Rounding &&
               isSameRect(a.Clip, b.Clip) && isSameRect(a.Clip.Rounded, b.Clip.Rounded);
    };
    const auto isSameColor = [shades = int(pixels * 8)](std::uint32_t a, std::uint32_t b) {    // of 256
        for (int part = 0; part < 32; part += 8)
            if (std::abs(int(a >> part & 255) - int(b >> part & 255)) > shades) return false;
        return true;
    };
    const auto isSameCorner = [&](const PaintVertex& a, const PaintVertex& b) {
        constexpr float Texel = 0.001f;
        return isNear(a.Position, b.Position) && isSameColor(a.Color, b.Color) && a.Light == b.Light &&
               std::abs(a.U - b.U) < Texel && std::abs(a.V - b.V) < Texel;
    };
    return ScreenSize == other.ScreenSize && HidesWorld == other.HidesWorld && Indices == other.Indices &&
           std::ranges::equal(Steps, other.Steps, isSameStep) &&
           std::ranges::equal(Vertices, other.Vertices, isSameCorner);
}

void PaintList::Open(const Ref<Picture>& source, const PaintClip& clip) {
    if (!Steps.empty() && Steps.back().Source == source.Get() && Steps.back().Clip == clip) return;

    if (source && std::find(Sources.begin(), Sources.end(), source) == Sources.end()) Sources.push_back(source);
    Steps.push_back({source.Get(), clip, std::uint32_t(Indices.size()), 0});
}

namespace {

/// Not the clear end of a gradient, nor a glow that has gone out.
bool Shows(const PaintVertex& corner) {
    const bool isBlack = (corner.Color & 0xffffff) == 0;
    return corner.Color >> 24 != 0 && !(corner.Light == 1 && isBlack);
}

}    // namespace

void PaintList::AddQuad(const Ref<Picture>& source, const PaintClip& clip, const PaintVertex (&corners)[4]) {
    if (std::ranges::none_of(corners, Shows)) return;
    Open(source, clip);
    const auto first = std::uint32_t(Vertices.size());
    Vertices.insert(Vertices.end(), corners, corners + 4);
    for (const std::uint32_t corner : {0, 1, 2, 0, 2, 3}) Indices.push_back(first + corner);
    Steps.back().IndexCount += 6;
}

void PaintList::AddTriangles(const Ref<Picture>& source, const PaintClip& clip,
                             const std::vector<PaintVertex>& vertices, const std::vector<std::uint32_t>& indices) {
    const auto first = std::uint32_t(Vertices.size());
    for (auto triangle = indices.begin(); triangle != indices.end(); triangle += 3) {
        if (std::none_of(triangle, triangle + 3, [&](std::uint32_t corner) { return Shows(vertices[corner]); }))
            continue;
        if (Vertices.size() == first) {
            Open(source, clip);
            Vertices.insert(Vertices.end(), vertices.begin(), vertices.end());
        }
        for (int corner = 0; corner < 3; ++corner) Indices.push_back(first + triangle[corner]);
        Steps.back().IndexCount += 3;
    }
}

void PaintList::Add(const PaintList& other) {
    const auto first = std::uint32_t(Vertices.size());
    Vertices.insert(Vertices.end(), other.Vertices.begin(), other.Vertices.end());
    for (const PaintStep& step : other.Steps) {
        const auto source = std::ranges::find_if(other.Sources, [&](const auto& s) { return s.Get() == step.Source; });
        Open(source == other.Sources.end() ? nullptr : *source, step.Clip);
        for (std::uint32_t i = 0; i < step.IndexCount; ++i)
            Indices.push_back(first + other.Indices[step.FirstIndex + i]);
        Steps.back().IndexCount += step.IndexCount;
    }
}

void PaintList::AddFading(PaintList picture, float size, float opacity) {
    const Rect inside{Vector2::One(), picture.ScreenSize - Vector2::One()};
    const Vector2 middle = inside.Center();
    const auto shrink = [&](Vector2& point) {
        if (inside.Contains(point)) point = middle + (point - middle) * size;
    };
    for (PaintVertex& corner : picture.Vertices) {
        shrink(corner.Position);
        const auto alpha = std::uint32_t(float(corner.Color >> 24) * opacity);
        corner.Color = (corner.Color & 0xffffff) | alpha << 24;
    }
    for (PaintStep& step : picture.Steps) {
        shrink(step.Clip.Min);
        shrink(step.Clip.Max);
    }
    Add(picture);
}

namespace {

using Rgba = std::array<float, 4>;    // 0…255

Rgba Unpack(std::uint32_t color) {
    return {float(color & 255), float(color >> 8 & 255), float(color >> 16 & 255), float(color >> 24)};
}

/// What a corner adds, 0…1, and how much it covers: colours that fade or shine blend right only when they are
/// multiplied with their opacity first.
Rgba Weighed(const PaintVertex& corner) {
    const Rgba color = Unpack(corner.Color);
    const float opacity = color[3] / 255;
    return {color[0] / 255 * opacity, color[1] / 255 * opacity, color[2] / 255 * opacity, opacity * (1 - corner.Light)};
}

/// The picture's colour at a point, blended from the four pixels around it as a renderer does.
Rgba Sample(const Picture& picture, float u, float v) {
    if (picture.Pixels.empty()) return {255, 255, 255, 255};
    const float x = u * picture.Width - 0.5f, y = v * picture.Height - 0.5f;
    const float left = std::floor(x), top = std::floor(y);
    const float right = x - left, bottom = y - top;

    Rgba sum{};
    for (int dy = 0; dy < 2; ++dy) {
        for (int dx = 0; dx < 2; ++dx) {
            const float share = (dx ? right : 1 - right) * (dy ? bottom : 1 - bottom);
            if (share == 0) continue;
            const int px = std::clamp(int(left) + dx, 0, picture.Width - 1);
            const int py = std::clamp(int(top) + dy, 0, picture.Height - 1);
            const Rgba pixel = Unpack(picture.Pixels[std::size_t(py) * picture.Width + px]);
            for (int part = 0; part < 4; ++part) sum[part] += pixel[part] * share;
        }
    }
    return sum;
}

/// A copy of half the size.
Ref<Picture> Halved(const Picture& picture) {
    auto half = Make<Picture>(picture.Name, std::max(1, picture.Width / 2), std::max(1, picture.Height / 2));
    half->Pixels.reserve(std::size_t(half->Width) * half->Height);
    for (int y = 0; y < half->Height; ++y) {
        for (int x = 0; x < half->Width; ++x) {
            const Rgba mean = Sample(picture, (x + 0.5f) / half->Width, (y + 0.5f) / half->Height);
            half->Pixels.push_back(
                Picture::Pack(int(mean[0] + 0.5f), int(mean[1] + 0.5f), int(mean[2] + 0.5f), int(mean[3] + 0.5f)));
        }
    }
    return half;
}

class HandPainter {
public:
    HandPainter(const PaintList& list, Picture& target) : _list(list), _target(target) {}

    void Paint(const PaintStep& step) {
        for (std::uint32_t i = step.FirstIndex; i + 2 < step.FirstIndex + step.IndexCount; i += 3)
            Fill(step, _list.Vertices[_list.Indices[i]], _list.Vertices[_list.Indices[i + 1]],
                 _list.Vertices[_list.Indices[i + 2]]);
    }

private:
    /// Exact, so that two triangles agree about the pixels on the edge that they share.
    static double Side(Vector2 a, Vector2 b, Vector2 p) {
        return (double(b.X) - a.X) * (double(p.Y) - a.Y) - (double(b.Y) - a.Y) * (double(p.X) - a.X);
    }

    /// A pixel whose middle lies on an edge belongs to the triangle on one side only.
    static bool Owns(Vector2 a, Vector2 b) { return a.Y == b.Y ? b.X < a.X : b.Y < a.Y; }

    /// The picture, or the smaller copy of it that is nearest to the size that it is drawn in.
    const Picture* SourceFor(const PaintStep& step, const PaintVertex& a, const PaintVertex& b, const PaintVertex& c,
                             float area) {
        if (!step.Source || !step.Source->IsShrunkSmoothly || step.Source->Pixels.empty()) return step.Source;
        const float drawnFrom = std::abs((b.U - a.U) * (c.V - a.V) - (b.V - a.V) * (c.U - a.U)) *
                                float(step.Source->Width) * float(step.Source->Height);
        const Picture* source = step.Source;
        for (float pixels = drawnFrom / area; pixels > 4; pixels /= 4) {
            Ref<Picture>& half = _halves[source];
            if (!half) half = Halved(*source);
            source = half.Get();
        }
        return source;
    }

    void Fill(const PaintStep& step, PaintVertex a, PaintVertex b, PaintVertex c) {
        double area = Side(a.Position, b.Position, c.Position);
        if (area == 0) return;
        if (area < 0) {
            std::swap(b, c);
            area = -area;
        }
        const auto [lowX, highX] = std::minmax({a.Position.X, b.Position.X, c.Position.X});
        const auto [lowY, highY] = std::minmax({a.Position.Y, b.Position.Y, c.Position.Y});
        const int left = std::max({0, int(std::floor(lowX)), int(std::ceil(step.Clip.Min.X - 0.5f))});
        const int right =
            std::min({_target.Width - 1, int(std::ceil(highX)), int(std::ceil(step.Clip.Max.X - 0.5f)) - 1});
        const int bottom = std::max({0, int(std::floor(lowY)), int(std::ceil(step.Clip.Min.Y - 0.5f))});
        const int top =
            std::min({_target.Height - 1, int(std::ceil(highY)), int(std::ceil(step.Clip.Max.Y - 0.5f)) - 1});

        const Picture* source = SourceFor(step, a, b, c, float(area));
        const Rgba colorA = Weighed(a), colorB = Weighed(b), colorC = Weighed(c);
        for (int y = bottom; y <= top; ++y) {
            for (int x = left; x <= right; ++x) {
                const Vector2 middle{x + 0.5f, y + 0.5f};
                const double ofA = Side(b.Position, c.Position, middle), ofB = Side(c.Position, a.Position, middle),
                             ofC = Side(a.Position, b.Position, middle);
                if (ofA < 0 || ofB < 0 || ofC < 0) continue;
                if ((ofA == 0 && !Owns(b.Position, c.Position)) || (ofB == 0 && !Owns(c.Position, a.Position)) ||
                    (ofC == 0 && !Owns(a.Position, b.Position)))
                    continue;

                const float shareA = float(ofA / area), shareB = float(ofB / area), shareC = float(ofC / area);
                Rgba color{255, 255, 255, 255};
                if (source)
                    color = Sample(*source, a.U * shareA + b.U * shareB + c.U * shareC,
                                   a.V * shareA + b.V * shareB + c.V * shareC);
                const float opacity = color[3] / 255 * Inside(step.Clip, middle);
                for (int part = 0; part < 4; ++part)
                    color[part] = (part < 3 ? color[part] : 1) * opacity *
                                  (colorA[part] * shareA + colorB[part] * shareB + colorC[part] * shareC);
                Blend(x, y, color);
            }
        }
    }

    /// The share of a pixel that a rounded clip leaves.
    static float Inside(const PaintClip& clip, Vector2 point) {
        if (clip.Rounding <= 0) return 1;
        return Clamp01(0.5f - Paint::Box(point - clip.Rounded.Center(), clip.Rounded.Size() * 0.5f, clip.Rounding));
    }

    /// Three parts to add, 0…255, and how much of what lies below they cover, 0…1.
    void Blend(int x, int y, const Rgba& color) {
        std::uint32_t& pixel = _target.Pixels[std::size_t(_target.Height - 1 - y) * _target.Width + x];
        const Rgba under = Unpack(pixel);
        const auto mix = [&](int part) {
            return std::min(255, int(color[part] + under[part] * (1 - color[3]) + 0.5f));
        };
        pixel = Picture::Pack(mix(0), mix(1), mix(2), 255);
    }

    const PaintList& _list;
    Picture& _target;
    std::map<const Picture*, Ref<Picture>> _halves;
};

}    // namespace

Ref<Picture> PaintToPicture(const PaintList& list, Color background) {
    auto picture = Make<Picture>("screen", int(list.ScreenSize.X), int(list.ScreenSize.Y));
    picture->Pixels.assign(std::size_t(picture->Width) * picture->Height, PackColor(background.WithAlpha(1)));
    for (const Ref<Picture>& source : list.Sources) source->NeedPixels();
    HandPainter painter(list, *picture);
    for (const PaintStep& step : list.Steps) painter.Paint(step);
    return picture;
}

}    // namespace Engine
