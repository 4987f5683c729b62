#include "engine/ui/paint_list.h"

#include <algorithm>
#include <array>
#include <cmath>

namespace Engine {

void PaintList::Clear() {
    Vertices.clear();
    Indices.clear();
    Steps.clear();
    Sources.clear();
}

void PaintList::Open(const Ref<Picture>& source, const Rect& clip) {
    if (!Steps.empty() && Steps.back().Source == source.Get() && Steps.back().Clip == clip) return;

    if (source && std::find(Sources.begin(), Sources.end(), source) == Sources.end()) Sources.push_back(source);
    Steps.push_back({source.Get(), clip, std::uint32_t(Indices.size()), 0});
}

void PaintList::AddQuad(const Ref<Picture>& source, const Rect& clip, const PaintVertex (&corners)[4]) {
    Open(source, clip);
    const auto first = std::uint32_t(Vertices.size());
    Vertices.insert(Vertices.end(), corners, corners + 4);
    for (const std::uint32_t corner : {0, 1, 2, 0, 2, 3}) Indices.push_back(first + corner);
    Steps.back().IndexCount += 6;
}

void PaintList::AddTriangles(const Ref<Picture>& source, const Rect& clip, const std::vector<PaintVertex>& vertices,
                             const std::vector<std::uint32_t>& indices) {
    Open(source, clip);
    const auto first = std::uint32_t(Vertices.size());
    Vertices.insert(Vertices.end(), vertices.begin(), vertices.end());
    for (const std::uint32_t index : indices) Indices.push_back(first + index);
    Steps.back().IndexCount += std::uint32_t(indices.size());
}

namespace {

using Rgba = std::array<float, 4>;    // 0…255

Rgba Unpack(std::uint32_t color) {
    return {float(color & 255), float(color >> 8 & 255), float(color >> 16 & 255), float(color >> 24)};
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

class HandPainter {
public:
    HandPainter(const PaintList& list, Picture& target) : _list(list), _target(target) {}

    void Paint(const PaintStep& step) {
        for (std::uint32_t i = step.FirstIndex; i + 2 < step.FirstIndex + step.IndexCount; i += 3)
            Fill(step, _list.Vertices[_list.Indices[i]], _list.Vertices[_list.Indices[i + 1]],
                 _list.Vertices[_list.Indices[i + 2]]);
    }

private:
    static float Side(Vector2 a, Vector2 b, Vector2 p) { return (b.X - a.X) * (p.Y - a.Y) - (b.Y - a.Y) * (p.X - a.X); }

    /// A pixel whose middle lies on an edge belongs to the triangle on one side only.
    static bool Owns(Vector2 a, Vector2 b) { return a.Y == b.Y ? b.X < a.X : b.Y < a.Y; }

    void Fill(const PaintStep& step, PaintVertex a, PaintVertex b, PaintVertex c) {
        float area = Side(a.Position, b.Position, c.Position);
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

        const Rgba colorA = Unpack(a.Color), colorB = Unpack(b.Color), colorC = Unpack(c.Color);
        for (int y = bottom; y <= top; ++y) {
            for (int x = left; x <= right; ++x) {
                const Vector2 middle{x + 0.5f, y + 0.5f};
                const float ofA = Side(b.Position, c.Position, middle), ofB = Side(c.Position, a.Position, middle),
                            ofC = Side(a.Position, b.Position, middle);
                if (ofA < 0 || ofB < 0 || ofC < 0) continue;
                if ((ofA == 0 && !Owns(b.Position, c.Position)) || (ofB == 0 && !Owns(c.Position, a.Position)) ||
                    (ofC == 0 && !Owns(a.Position, b.Position)))
                    continue;

                const float shareA = ofA / area, shareB = ofB / area, shareC = ofC / area;
                Rgba color{255, 255, 255, 255};
                if (step.Source)
                    color = Sample(*step.Source, a.U * shareA + b.U * shareB + c.U * shareC,
                                   a.V * shareA + b.V * shareB + c.V * shareC);
                for (int part = 0; part < 4; ++part)
                    color[part] *= (colorA[part] * shareA + colorB[part] * shareB + colorC[part] * shareC) / 255;
                Blend(x, y, color);
            }
        }
    }

    void Blend(int x, int y, const Rgba& color) {
        std::uint32_t& pixel = _target.Pixels[std::size_t(_target.Height - 1 - y) * _target.Width + x];
        const Rgba under = Unpack(pixel);
        const float opacity = color[3] / 255;
        const auto mix = [&](int part) { return int(color[part] * opacity + under[part] * (1 - opacity) + 0.5f); };
        pixel = Picture::Pack(mix(0), mix(1), mix(2), 255);
    }

    const PaintList& _list;
    Picture& _target;
};

}    // namespace

Ref<Picture> PaintToPicture(const PaintList& list, Color background) {
    auto picture = Make<Picture>("screen", int(list.ScreenSize.X), int(list.ScreenSize.Y));
    picture->Pixels.assign(std::size_t(picture->Width) * picture->Height, PackColor(background.WithAlpha(1)));
    HandPainter painter(list, *picture);
    for (const PaintStep& step : list.Steps) painter.Paint(step);
    return picture;
}

}    // namespace Engine
