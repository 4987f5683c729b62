#include "engine/ui/light.h"

#include <cmath>

#include "engine/scene/time.h"

namespace Engine {

namespace {

Vector2 Towards(float degrees) { return {std::cos(degrees * DegreesToRadians), std::sin(degrees * DegreesToRadians)}; }

}    // namespace

std::uint32_t LightMesh::AddCorner(Vector2 point, float strength) {
    const Color color = Tint.WithAlpha(Tint.A * strength * Place.Opacity);
    Corners.push_back({Place.Place(point), 0, 0, PackColor(color), Light});
    return std::uint32_t(Corners.size()) - 1;
}
void LightMesh::Finish() const {
    if (!Corners.empty()) Place.List.AddTriangles(nullptr, Place.Clip, Corners, Triangles);
}

void Glow::Paint(const Painting& painting) {
    constexpr int Sides = 40;
    const Rect area = Area().Area();
    LightMesh mesh{painting, Tint(), AddsLight ? 1.0f : 0.0f};
    mesh.AddCorner(area.Center(), 1);
    for (int side = 0; side < Sides; ++side) {
        mesh.AddCorner(area.Center() + Towards(side * 360.0f / Sides) * area.Size() * 0.5f, 0);
        mesh.AddTriangle(0, side + 1, (side + 1) % Sides + 1);
    }
    mesh.Finish();
}

void Rays::Update() { _degrees = std::fmod(_degrees + DegreesPerSecond * Time::FrameSeconds(), 360.0f); }

void Rays::Paint(const Painting& painting) {
    constexpr struct { float Distance, Strength; } rings[] = {{0.002f, 0.95f}, {0.35f, 0.6f}, {0.7f, 0.22f}, {1, 0}};
    constexpr float Widths[] = {0.76f, 0.47f};    // in turn: of a ray, as shares of it and its gap
    const Rect area = Area().Area();
    const float soft = 1.2f / painting.Place.Scale();    // a pixel on each side takes the edge away
    LightMesh mesh{painting, Tint()};
    for (int ray = 0; ray < Count; ++ray) {
        const float middle = _degrees + ray * 360.0f / Count, half = Widths[ray % 2] * 180 / Count;
        const Vector2 sides[] = {Towards(middle - half), Towards(middle + half)};
        const Vector2 across = Towards(middle + 90) * soft;
        for (const auto& ring : rings) {
            const auto first = std::uint32_t(mesh.Corners.size());
            const Vector2 reach = area.Size() * 0.5f * ring.Distance;
            const Vector2 from = area.Center() + sides[0] * reach, to = area.Center() + sides[1] * reach;
            mesh.AddCorner(from - across, 0);
            mesh.AddCorner(from, ring.Strength);
            mesh.AddCorner(to, ring.Strength);
            mesh.AddCorner(to + across, 0);
            if (&ring == rings) continue;
            for (std::uint32_t column = first; column < first + 3; ++column) {
                mesh.AddTriangle(column - 4, column, column + 1);
                mesh.AddTriangle(column - 4, column + 1, column - 3);
            }
        }
    }
    mesh.Finish();
}

}    // namespace Engine
