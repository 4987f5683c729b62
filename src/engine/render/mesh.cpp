/*
 * Collects vertices and triangles, and builds simple shapes from them. Every shape ends in
 * AddVertex and AddTriangle: a box is six patches, a ball is a turned outline. Shapes append to
 * what the mesh already holds, so their indices start from its present vertex count. Adding leaves
 * Version as it is; only Clear raises it here.
 */
#include "engine/render/mesh.h"

#include <cmath>
#include <utility>

namespace Engine {

Mesh::Mesh(std::string name, std::function<void(Mesh&)> build) : Name(std::move(name)), _build(std::move(build)) {}

const Mesh& Mesh::Need() {
    // The function is taken out before it runs, so it runs at most once and may itself call Need
    // without starting over.
    if (_build) std::exchange(_build, nullptr)(*this);
    return *this;
}

void Mesh::Clear() {
    Vertices.clear();
    Parts.clear();
    ++Version;
}

std::uint32_t Mesh::AddVertex(const MeshVertex& vertex) {
    Vertices.push_back(vertex);
    return std::uint32_t(Vertices.size() - 1);
}

void Mesh::AddTriangle(std::uint32_t a, std::uint32_t b, std::uint32_t c, int part) {
    // Parts in between come into being empty: part 2 in a mesh without parts makes 0, 1 and 2.
    if (int(Parts.size()) <= part) Parts.resize(part + 1);
    Parts[part].insert(Parts[part].end(), {a, b, c});
}

// The patch faces along Cross(up, right), so swapping the two turns it round. V runs downwards:
// the corner gets uv.Max.Y and the edge at up gets uv.Min.Y.
void AddPatch(Mesh& mesh, Vector3 corner, Vector3 right, Vector3 up, int part, PatchUv uv, std::uint32_t color) {
    const Vector3 normal = Cross(up, right).Normalized();
    const auto add = [&](Vector3 position, float u, float v) {
        return mesh.AddVertex({position, normal, {u, v}, {}, color});
    };
    const auto a = add(corner, uv.Min.X, uv.Max.Y), b = add(corner + right, uv.Max.X, uv.Max.Y),
               c = add(corner + right + up, uv.Max.X, uv.Min.Y), d = add(corner + up, uv.Min.X, uv.Min.Y);
    mesh.AddTriangle(a, b, c, part);
    mesh.AddTriangle(a, c, d, part);
}

void AddBox(Mesh& mesh, Vector3 center, Vector3 size, int part, std::uint32_t color) {
    const Vector3 low = center - size * 0.5f, high = center + size * 0.5f;
    const Vector3 x{size.X, 0, 0}, y{0, size.Y, 0}, z{0, 0, size.Z};
    // Right and up are chosen for each face so that the normal points out of the box; here z cross
    // x gives +y.
    AddPatch(mesh, {low.X, high.Y, low.Z}, x, z, part, {}, color);      // top
    AddPatch(mesh, {low.X, low.Y, high.Z}, x, -z, part, {}, color);     // bottom
    AddPatch(mesh, low, x, y, part, {}, color);                         // towards the bowler
    AddPatch(mesh, {high.X, low.Y, high.Z}, -x, y, part, {}, color);    // towards the pins
    AddPatch(mesh, {low.X, low.Y, high.Z}, -z, y, part, {}, color);     // left
    AddPatch(mesh, {high.X, low.Y, low.Z}, z, y, part, {}, color);      // right
}

void AddTurned(Mesh& mesh, const std::vector<Vector2>& outline, int segments, int part, Vector3 foot) {
    const std::size_t rings = outline.size();
    const auto first = std::uint32_t(mesh.Vertices.size());
    float length = 0;
    for (std::size_t i = 1; i < rings; ++i) length += (outline[i] - outline[i - 1]).Length();

    float passed = 0;
    for (std::size_t i = 0; i < rings; ++i) {
        if (i) passed += (outline[i] - outline[i - 1]).Length();
        const Vector2 slope = outline[i + 1 < rings ? i + 1 : i] - outline[i ? i - 1 : i];
        // The slope turned by a quarter. It points away from the axis only if the outline runs
        // from bottom to top: a slope of (0, 1) gives (1, 0).
        const Vector2 outward = Vector2{slope.Y, -slope.X}.Normalized();
        for (int s = 0; s <= segments; ++s) {
            const float angle = 2 * float(M_PI) * s / segments;
            const Vector3 around{std::cos(angle), 0, std::sin(angle)};
            mesh.AddVertex({foot + around * outline[i].X + Vector3{0, outline[i].Y, 0},
                            around * outward.X + Vector3{0, outward.Y, 0},
                            {float(s) / segments, 1 - passed / length}});
        }
    }
    // One more than the segments, since the last column repeats the first place with u = 1 instead
    // of 0 and the picture can close there.
    const auto row = std::uint32_t(segments + 1);
    for (std::uint32_t i = 0; i + 1 < rings; ++i) {
        for (std::uint32_t s = 0; s + 1 < row; ++s) {
            const std::uint32_t a = first + i * row + s, b = a + 1, c = a + row, d = c + 1;
            // At radius 0 a whole ring falls into one point, so the triangle with two corners on
            // it would have no area and is left out.
            if (outline[i].X > 0) mesh.AddTriangle(a, b, c, part);
            if (outline[i + 1].X > 0) mesh.AddTriangle(b, d, c, part);
        }
    }
}

void AddBall(Mesh& mesh, Vector3 center, float radius, int segments, int part) {
    std::vector<Vector2> outline;
    const int rings = segments / 2;
    for (int i = 0; i <= rings; ++i) {
        const float angle = float(M_PI) * i / rings;
        // The ends are set to exactly 0, as the sine of a rounded pi is not, and AddTurned tests
        // for it. Starting at -radius keeps the outline running upwards.
        outline.push_back({i == 0 || i == rings ? 0 : radius * std::sin(angle), -radius * std::cos(angle)});
    }
    AddTurned(mesh, outline, segments, part, center);
}

}    // namespace Engine
