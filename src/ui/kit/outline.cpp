#include "ui/kit/outline.h"

#include <algorithm>

#include "engine/render/paint.h"

namespace Kit {

using Engine::Painting;
using Engine::PaintVertex;

namespace {

constexpr int StepsPerCorner = 8;

/// Where a corner goes when the line grows by one unit.
Vector2 Outwards(Vector2 before, Vector2 corner, Vector2 after) {
    constexpr float Sharpest = 0.3f;    // the tip of a tail would shoot far out
    const auto normal = [](Vector2 way) { return Vector2{way.Y, -way.X} / way.Length(); };
    const Vector2 first = normal(corner - before), second = normal(after - corner);
    return (first + second) / std::max(1 + first.X * second.X + first.Y * second.Y, Sharpest);
}

}    // namespace

Outline::Outline(const Rect& area, float rounding) : _middle(area.Center()) {
    const float round = std::max(1.0f, std::min(rounding, std::min(area.Width(), area.Height()) / 2 - 1));
    const Rect inner{area.Min + Vector2::One() * round, area.Max - Vector2::One() * round};
    const Vector2 centers[] = {inner.Max, {inner.Min.X, inner.Max.Y}, inner.Min, {inner.Max.X, inner.Min.Y}};
    for (int corner = 0; corner < 4; ++corner)
        for (int step = 0; step <= StepsPerCorner; ++step)
            _corners.push_back(centers[corner] +
                               Paint::Turned({round, 0}, -90 * (float(corner) + float(step) / StepsPerCorner)));
}

void Outline::AddTail(Vector2 tip, float width) {
    const auto lowerRight = _corners.begin() + 3 * (StepsPerCorner + 1);
    const float bottom = lowerRight->Y, left = (lowerRight - 1)->X + 1, right = lowerRight->X - 1 - width;
    const float start = Engine::Clamp(tip.X - width / 2, left, right);
    _middle.X = start + width / 2;
    _corners.insert(lowerRight, {{start, bottom}, tip, {start + width, bottom}});
}

void Outline::Fill(const Painting& painting, Color color, float grownBy) const {
    const float half = 0.5f / painting.Place.Scale();    // a soft pixel
    Paint(painting, color, {{grownBy - half, 1}, {grownBy + half, 0}}, true);
}

void Outline::FillBeyond(const Painting& painting, Color color, float softness) const {
    constexpr float EndOfScreen = 5000;
    Paint(painting, color, {{0, 0}, {softness, 1}, {EndOfScreen, 1}}, false);
}

void Outline::Paint(const Painting& painting, Color color, std::initializer_list<Ring> rings, bool isFilled) const {
    const auto count = std::uint32_t(_corners.size());
    std::vector<PaintVertex> points;
    std::vector<std::uint32_t> triangles;
    const auto add = [&](Vector2 point, float strength) {
        const Color tint = color.WithAlpha(color.A * strength * painting.Opacity);
        points.push_back({painting.Place(point), 0, 0, Engine::PackColor(tint)});
    };
    for (const Ring& ring : rings) {
        const auto first = std::uint32_t(points.size());
        for (std::uint32_t i = 0; i < count; ++i) {
            const std::uint32_t next = (i + 1) % count;
            const Vector2 way = Outwards(_corners[(i + count - 1) % count], _corners[i], _corners[next]);
            add(_corners[i] + way * ring.GrownBy, ring.Strength);
            if (first == 0) continue;
            const std::uint32_t inner = first - count;
            triangles.insert(triangles.end(),
                             {inner + i, first + i, first + next, inner + i, first + next, inner + next});
        }
    }
    if (isFilled) {
        const auto middle = std::uint32_t(points.size());
        add(_middle, 1);
        for (std::uint32_t i = 0; i < count; ++i) triangles.insert(triangles.end(), {middle, i, (i + 1) % count});
    }
    painting.List.AddTriangles(nullptr, painting.Clip, points, triangles);
}

void Darkness::Paint(const Painting& painting) {
    constexpr float Softness = 14;
    Outline(Hole, Rounding).FillBeyond(painting, Tint(), Softness);
}

void SpeechBubble::Paint(const Painting& painting) {
    constexpr float Rounding = 44, TailWidth = 52, Line = 7;
    const Rect area = Area().Area();
    Outline line(area, Rounding);
    line.AddTail({area.Min.X + Tip.X, area.Max.Y - Tip.Y}, TailWidth);
    line.Fill(painting, Ink, Line);
    line.Fill(painting, Tint());
}

}    // namespace Kit
