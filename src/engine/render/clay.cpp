#include "engine/render/clay.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <map>

#include "engine/render/picture.h"

namespace Engine {

namespace {

constexpr float EdgeRounding = 0.01f;    // of cuts; sharper edges would look torn

}    // namespace

Clay& Clay::Egg(Vector3 center, Vector3 half, Vector3 angles) {
    _lumps.push_back({Kind::Egg, false, center, half, Quaternion::FromEuler(angles).Inverse(), 0, 0});
    return *this;
}

Clay& Clay::Roll(Vector3 from, float fromRadius, Vector3 to, float toRadius) {
    _lumps.push_back({Kind::Roll, false, from, to, {}, fromRadius, toRadius});
    return *this;
}

Clay& Clay::CutEgg(Vector3 center, Vector3 half, Vector3 angles) {
    Egg(center, half, angles);
    _lumps.back().IsCut = true;
    return *this;
}

Clay& Clay::CutFlat(Vector3 on, Vector3 normal) {
    _lumps.push_back({Kind::Flat, true, on, normal.Normalized(), {}, 0, 0});
    return *this;
}

float Clay::Lump::Distance(Vector3 at) const {
    if (Form == Kind::Flat) return -Dot(at - Center, Half);
    if (Form == Kind::Roll) {
        const Vector3 along = Half - Center;
        const float share = Clamp01(Dot(at - Center, along) / std::max(along.SquaredLength(), 1e-9f));
        return (at - Center - along * share).Length() - Lerp(Radius, EndRadius, share);
    }
    const Vector3 on = Back * (at - Center);
    const Vector3 scaled{on.X / Half.X, on.Y / Half.Y, on.Z / Half.Z};
    const float slope = Vector3{scaled.X / Half.X, scaled.Y / Half.Y, scaled.Z / Half.Z}.Length();
    const float length = scaled.Length();
    if (slope < 1e-6f) return -std::min({Half.X, Half.Y, Half.Z});
    return length * (length - 1) / slope;
}

float Clay::Distance(Vector3 at) const {
    float nearest = 1;
    for (const Lump& lump : _lumps) {
        const float other = lump.IsCut ? -lump.Distance(at) : lump.Distance(at);
        const float blend = lump.IsCut ? EdgeRounding : _blend;
        const float both = std::max(blend - std::abs(nearest - other), 0.0f);
        const float rounding = both * both / (4 * blend);
        nearest = lump.IsCut ? std::max(nearest, other) + rounding : std::min(nearest, other) - rounding;
    }
    return nearest;
}

Vector3 Clay::NormalAt(Vector3 at) const {
    constexpr float Step = 0.004f;
    const Vector3 x{Step, 0, 0}, y{0, Step, 0}, z{0, 0, Step};
    return Vector3{Distance(at + x) - Distance(at - x), Distance(at + y) - Distance(at - y),
                   Distance(at + z) - Distance(at - z)}
        .Normalized();
}

/// Less where something stands in front of the surface.
float Clay::LightAt(Vector3 at, Vector3 normal, const Look& look) const {
    float hidden = 0, weight = 1;
    for (const float reach : {0.015f, 0.035f, 0.07f}) {
        float free = Distance(at + normal * reach);
        for (const Clay* other : look.Beside) free = std::min(free, other->Distance(at + normal * reach));
        hidden += weight * Clamp01((reach - free) / reach);
        weight *= 0.6f;
    }
    return 1 - 0.26f * std::min(hidden, 1.8f);
}

// ------------------------------------------------------------------ the mesh

/// Lays a grid through the clay. Each of its cells that the surface runs through gets one corner of the mesh,
/// and each line of the grid that runs through the surface one square.
class Clay::Mesher {
public:
    Mesher(const Clay& clay, const Look& look, Mesh& mesh) : _clay(clay), _look(look), _mesh(mesh) {}

    void Run() {
        LayGrid();
        ForEach(0, [this](int x, int y, int z) { AddCorner(x, y, z); });
        ForEach(1, [this](int x, int y, int z) { AddSquares(x, y, z); });
    }

private:
    struct Corner {
        std::uint32_t Vertex = None;
        bool IsHidden = false;    // inside a neighbour
    };
    static constexpr std::uint32_t None = ~0u;

    std::size_t At(int x, int y, int z) const { return (std::size_t(z) * _sizeY + y) * _sizeX + x; }
    Vector3 Place(int x, int y, int z) const { return _low + Vector3{float(x), float(y), float(z)} * _look.Cell; }
    template <class Work>
    void ForEach(int first, const Work& work) const {
        for (int z = first; z + 1 < _sizeZ; ++z)
            for (int y = first; y + 1 < _sizeY; ++y)
                for (int x = first; x + 1 < _sizeX; ++x) work(x, y, z);
    }

    void LayGrid();
    void AddCorner(int x, int y, int z);
    void AddSquares(int x, int y, int z);
    void AddTriangle(std::array<Corner, 3> corners, bool isTurned);
    std::uint32_t OnePictureFurther(std::uint32_t vertex);

    const Clay& _clay;
    const Look& _look;
    Mesh& _mesh;
    Vector3 _low;
    int _sizeX = 0, _sizeY = 0, _sizeZ = 0;
    std::vector<float> _distances;    // at the grid's points
    std::vector<Corner> _corners;
    std::map<std::uint32_t, std::uint32_t> _further;
};

void Clay::Mesher::LayGrid() {
    Vector3 high{-1e9f, -1e9f, -1e9f};
    _low = -high;
    const auto hold = [&](Vector3 center, float radius) {
        _low = {std::min(_low.X, center.X - radius), std::min(_low.Y, center.Y - radius),
                std::min(_low.Z, center.Z - radius)};
        high = {std::max(high.X, center.X + radius), std::max(high.Y, center.Y + radius),
                std::max(high.Z, center.Z + radius)};
    };
    for (const Lump& lump : _clay._lumps) {
        if (lump.IsCut) continue;
        hold(lump.Center, lump.Form == Kind::Egg ? std::max({lump.Half.X, lump.Half.Y, lump.Half.Z}) : lump.Radius);
        if (lump.Form == Kind::Roll) hold(lump.Half, lump.EndRadius);
    }
    _low -= Vector3::One() * (2 * _look.Cell);
    const Vector3 span = (high - _low) / _look.Cell;
    _sizeX = int(span.X) + 4;
    _sizeY = int(span.Y) + 4;
    _sizeZ = int(span.Z) + 4;

    _distances.resize(At(0, 0, _sizeZ));
    _corners.resize(_distances.size());
    for (int z = 0; z < _sizeZ; ++z)
        for (int y = 0; y < _sizeY; ++y)
            for (int x = 0; x < _sizeX;) {
                const float distance = _clay.Distance(Place(x, y, z));
                // Far from the surface the next points are on the same side.
                for (int same = 1 + int(std::abs(distance) / (2 * _look.Cell)); same && x < _sizeX; --same)
                    _distances[At(x++, y, z)] = distance;
            }
}

void Clay::Mesher::AddCorner(int x, int y, int z) {
    Vector3 sum;
    int crossings = 0;
    for (int line = 0; line < 12; ++line) {
        const int axis = line / 4;
        std::array<int, 3> from{}, to{};
        from[(axis + 1) % 3] = to[(axis + 1) % 3] = line & 1;
        from[(axis + 2) % 3] = to[(axis + 2) % 3] = line >> 1 & 1;
        to[axis] = 1;
        const float start = _distances[At(x + from[0], y + from[1], z + from[2])],
                    end = _distances[At(x + to[0], y + to[1], z + to[2])];
        if ((start < 0) == (end < 0)) continue;
        sum += Lerp(Place(x + from[0], y + from[1], z + from[2]), Place(x + to[0], y + to[1], z + to[2]),
                    start / (start - end));
        ++crossings;
    }
    if (!crossings) return;

    Vector3 place = sum / float(crossings);
    place -= _clay.NormalAt(place) * Clamp(_clay.Distance(place), -_look.Cell / 2, _look.Cell / 2);
    const Vector3 normal = _clay.NormalAt(place);
    const float light = _clay.LightAt(place, normal, _look);
    const Color tint = _look.Tint * Color{std::sqrt(light), light, light, 1};    // shadows stay warm
    const Vector2 uv = _look.UvOf ? _look.UvOf(place) : Vector2{};
    _corners[At(x, y, z)] = {
        _mesh.AddVertex({place, normal, uv, {}, PackColor(tint)}),
        std::ranges::any_of(_look.Beside, [place](const Clay* other) { return other->Distance(place) < -0.002f; })};
}

void Clay::Mesher::AddSquares(int x, int y, int z) {
    const bool isInside = _distances[At(x, y, z)] < 0;
    for (int axis = 0; axis < 3; ++axis) {
        std::array<int, 3> next{x, y, z}, sideways{}, upwards{};
        ++next[axis];
        if (isInside == (_distances[At(next[0], next[1], next[2])] < 0)) continue;
        sideways[(axis + 1) % 3] = 1;
        upwards[(axis + 2) % 3] = 1;
        const auto corner = [&](int a, int b) {
            return _corners[At(x - a * sideways[0] - b * upwards[0], y - a * sideways[1] - b * upwards[1],
                               z - a * sideways[2] - b * upwards[2])];
        };
        AddTriangle({corner(0, 0), corner(1, 0), corner(1, 1)}, isInside);
        AddTriangle({corner(0, 0), corner(1, 1), corner(0, 1)}, isInside);
    }
}

/// Turned, it faces the way in which the grid's lines run. The corners' normals would not tell at a thin edge.
void Clay::Mesher::AddTriangle(std::array<Corner, 3> corners, bool isTurned) {
    if (std::ranges::all_of(corners, &Corner::IsHidden)) return;
    if (std::ranges::any_of(corners, [](const Corner& corner) { return corner.Vertex == None; })) return;

    std::array<std::uint32_t, 3> t{corners[0].Vertex, corners[1].Vertex, corners[2].Vertex};
    const auto vertex = [&](int i) -> const MeshVertex& { return _mesh.Vertices[t[i]]; };
    if (isTurned) std::swap(t[1], t[2]);

    const float right = std::max({vertex(0).Uv.X, vertex(1).Uv.X, vertex(2).Uv.X});
    for (std::uint32_t& one : t)
        if (right - _mesh.Vertices[one].Uv.X > 0.5f) one = OnePictureFurther(one);
    _mesh.AddTriangle(t[0], t[1], t[2]);
}

/// Where the picture's edges meet, a triangle lies on the end of one and the start of the next.
std::uint32_t Clay::Mesher::OnePictureFurther(std::uint32_t vertex) {
    const auto [found, isNew] = _further.try_emplace(vertex, 0);
    if (isNew) {
        MeshVertex copy = _mesh.Vertices[vertex];
        copy.Uv.X += 1;
        found->second = _mesh.AddVertex(copy);
    }
    return found->second;
}

void Clay::AddTo(Mesh& mesh, const Look& look) const { Mesher(*this, look, mesh).Run(); }

}    // namespace Engine
