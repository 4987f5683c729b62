#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <vector>

#include "engine/core/object.h"
#include "engine/math/color.h"

namespace Engine {

struct MeshVertex {
    Vector3 Position;
    Vector3 Normal;
    Vector2 Uv;                          // 0, 0 is the picture's top left corner
    Vector2 LightUv;                     // where its light lies in a picture of baked light
    std::uint32_t Color = 0xffffffff;    // bytes in memory order R, G, B, A
};

/// Triangles, corners against the clock as one looks at their front. A mesh made with a function is built
/// when somebody first needs it; a headless run seldom does.
class Mesh : public Object {
public:
    explicit Mesh(std::string name, std::function<void(Mesh&)> build = nullptr);

    std::string Name;
    std::vector<MeshVertex> Vertices;
    std::vector<std::vector<std::uint32_t>> Parts;    // corners of triangles; one part for each material
    std::uint32_t Version = 1;                        // goes up when the content has changed

    const Mesh& Need();
    void Clear();

    std::uint32_t AddVertex(const MeshVertex& vertex);
    void AddTriangle(std::uint32_t a, std::uint32_t b, std::uint32_t c, int part = 0);

private:
    std::function<void(Mesh&)> _build;
};

// Shapes to put meshes together from. `part` is the material's place.

/// A flat patch. Who looks at its front sees the corner at the lower left; the part `uv` of the
/// picture lies upright on it.
struct PatchUv {
    Vector2 Min{0, 0}, Max{1, 1};
};
void AddPatch(Mesh& mesh, Vector3 corner, Vector3 right, Vector3 up, int part = 0, PatchUv uv = {},
              std::uint32_t color = 0xffffffff);
void AddBox(Mesh& mesh, Vector3 center, Vector3 size, int part = 0, std::uint32_t color = 0xffffffff);
/// A shape turned about the y axis: its outline from bottom to top as (radius, height).
void AddTurned(Mesh& mesh, const std::vector<Vector2>& outline, int segments, int part = 0, Vector3 foot = {});
void AddBall(Mesh& mesh, Vector3 center, float radius, int segments, int part = 0);

}    // namespace Engine

using Engine::Mesh;
