#include "ui/kit/stage.h"

#include <algorithm>
#include <cmath>

namespace Kit {

using Engine::PaintVertex;

namespace {

const Vector3 Lamp = Vector3{-0.45f, 0.75f, -0.6f}.Normalized();
const Color Ink = Color::FromHex(0x1a1030);

/// The corners of the line around these points, with the clock.
std::vector<Vector2> CornersAround(std::vector<Vector2> points) {
    std::ranges::sort(points, [](Vector2 a, Vector2 b) { return a.X != b.X ? a.X < b.X : a.Y < b.Y; });
    std::vector<Vector2> corners;
    const auto walk = [&corners](const auto& way) {
        const std::size_t start = corners.size();
        for (const Vector2 point : way) {
            while (corners.size() >= start + 2) {
                const Vector2 last = corners.back() - corners[corners.size() - 2], next = point - corners.back();
                if (last.X * next.Y - last.Y * next.X < 0) break;
                corners.pop_back();
            }
            corners.push_back(point);
        }
        corners.pop_back();    // the other way starts there
    };
    walk(points);
    std::ranges::reverse(points);
    walk(points);
    return corners;
}

/// A closed line with round corners, outside of these. Both its edges fade within a pixel: triangles end in steps, and
/// it covers theirs.
void PaintLine(const std::vector<Vector2>& corners, float width, float opacity, const Engine::Painting& painting) {
    constexpr float MostTurn = 0.3f;    // of one piece of a round corner
    const struct { float Out, Opacity; } rings[] = {{-1, 0}, {0, opacity}, {width, opacity}, {width + 1, 0}};
    constexpr std::uint32_t Rings = std::size(rings);
    std::vector<PaintVertex> vertices;
    const auto count = corners.size();
    for (std::size_t i = 0; i < count; ++i) {
        const Vector2 before = corners[i] - corners[(i + count - 1) % count],
                      after = corners[(i + 1) % count] - corners[i];
        const float from = std::atan2(before.X, -before.Y),
                    turn = std::remainder(std::atan2(after.X, -after.Y) - from, 2 * float(M_PI));
        const int pieces = 1 + int(std::abs(turn) / MostTurn);
        for (int piece = 0; piece <= pieces; ++piece) {
            const float angle = from + turn * float(piece) / float(pieces);
            const Vector2 out{std::cos(angle), std::sin(angle)};
            for (const auto& ring : rings)
                vertices.push_back(
                    {corners[i] + out * ring.Out, 0, 0, Engine::PackColor(Ink.WithAlpha(ring.Opacity)), 0});
        }
    }
    std::vector<std::uint32_t> triangles;
    const auto all = std::uint32_t(vertices.size());
    for (std::uint32_t i = 0; i < all; i += Rings)
        for (std::uint32_t ring = 0; ring + 1 < Rings; ++ring) {
            const std::uint32_t a = i + ring, b = (i + Rings) % all + ring;
            triangles.insert(triangles.end(), {a, a + 1, b, b, a + 1, b + 1});
        }
    painting.List.AddTriangles(nullptr, painting.Clip, vertices, triangles);
}

}    // namespace

/// From the stage to the units of the element.
struct Stage::Eye {
    Quaternion Pitch;
    float Distance, Scale;
    Vector2 Middle;

    Vector3 See(Vector3 point) const { return Pitch * point; }
    Vector2 Place(Vector3 seen) const { return Middle + seen.XY() * (Scale / std::max(0.1f, seen.Z + Distance)); }
};

void Stage::Paint(const Engine::Painting& painting) {
    const Rect area = Area().Area();
    const float half = FieldOfView / 2 * Engine::DegreesToRadians;
    const Eye eye{Quaternion::FromEuler({-FromAbove, 0, 0}), Distance, area.Height() / 2 / std::tan(half),
                  area.Center()};
    std::vector<const Thing*> seen;
    for (const Thing& thing : Things)
        if (thing.IsSeen && thing.Shape && thing.Look) seen.push_back(&thing);
    std::ranges::stable_sort(seen, {}, &Thing::Order);
    for (const Thing* thing : seen) PaintThing(*thing, eye, painting);
}

void Stage::PaintThing(const Thing& thing, const Eye& eye, const Engine::Painting& painting) const {
    const Engine::Mesh& mesh = thing.Shape->Need();
    const Ref<Picture>& picture = thing.Look->MainTexture();
    const Color tint = thing.Look->GetColor() * Tint();
    const auto count = mesh.Vertices.size();
    std::vector<PaintVertex> faces(count), shine(thing.Gloss > 0 ? count : 0);
    std::vector<Vector2> points(count);
    const float opacity = tint.A * painting.Opacity;
    for (std::size_t i = 0; i < count; ++i) {
        const Engine::MeshVertex& vertex = mesh.Vertices[i];
        const Vector3 place = (thing.Position + thing.Rotation * vertex.Position) * Stretch,
                      normal = eye.Pitch * (Rotation * (thing.Rotation * vertex.Normal));
        const float light = std::min(1.0f, Daylight + 0.62f * std::max(0.0f, Dot(normal, Lamp)));
        const Vector2 point = points[i] = painting.Place(eye.Place(eye.See(Position + Rotation * place)));
        const Color color{tint.R * light, tint.G * light, tint.B * light, opacity};
        faces[i] = {point, vertex.Uv.X, vertex.Uv.Y, Engine::PackColor(color), 0};
        if (!shine.empty()) {
            const Vector3 mirrored = normal * (2 * -normal.Z) - Vector3{0, 0, -1};
            const float strength = std::pow(std::max(0.0f, Dot(mirrored, Lamp)), 18.0f) * thing.Gloss;
            shine[i] = {point, 0, 0, Engine::PackColor(Color::White().WithAlpha(strength * opacity)), 1};
        }
    }
    const auto paint = [&](const std::vector<PaintVertex>& corners, const Ref<Picture>& source) {
        if (corners.empty()) return;
        std::vector<std::uint32_t> towardsEye;
        for (const std::vector<std::uint32_t>& part : mesh.Parts)
            for (std::size_t i = 0; i + 2 < part.size(); i += 3) {
                const Vector2 a = corners[part[i]].Position, ab = corners[part[i + 1]].Position - a,
                              ac = corners[part[i + 2]].Position - a;
                if (ab.X * ac.Y - ab.Y * ac.X > 0) towardsEye.insert(towardsEye.end(), &part[i], &part[i] + 3);
            }
        painting.List.AddTriangles(source, painting.Clip, corners, towardsEye);
    };
    paint(faces, picture);
    paint(shine, nullptr);
    if (thing.Outline <= 0 || points.empty()) return;
    const Vector2 width = painting.Place(eye.Place({thing.Outline, 0, 0})) - painting.Place(eye.Place({}));
    PaintLine(CornersAround(std::move(points)), width.Length(), opacity, painting);
}

}    // namespace Kit
