#include "engine/render/soft_shadow.h"

#include <algorithm>

#include "engine/render/paint.h"
#include "engine/scene/scene_object.h"

namespace Engine {

SoftShadow::SoftShadow() {
    static const Ref<Material> dark = [] {
        auto material = Make<Material>("Shadow");
        material->SetMainTexture(Make<Picture>("soft disc", 64, 64, [](Picture& picture) {
            Paint::Fill(picture, [](Vector2 at) {
                const float out = (at - Vector2{0.5f, 0.5f}).Length() * 2;
                return Color{0, 0, 0, Paint::Smooth(1, 0.12f, out)};
            });
        }));
        return material;
    }();
    Materials = {dark};
}

const Mesh* SoftShadow::MeshFor(const View& view) {
    if (view.Position.Y < 0) return nullptr;    // from below, as a mirror is drawn, the floor hides it
    constexpr float Above = 0.002f, Wider = 1.75f;
    const Vector3 foot = Host().Position(), up = Host().Up() * std::max(0.0f, Height);
    const float lowest = std::min(foot.Y, foot.Y + up.Y) - (Height > 0 ? 0 : Radius);
    const float share =
        1 - Clamp01(lowest > 0 ? lowest / Reach : -lowest / Radius);    // sinking, it leaves the floor, too
    if (share <= 0) return nullptr;

    const bool isSame = !_mesh.Vertices.empty() && foot == _foot && up == _up;
    if (isSame) return &_mesh;
    _foot = foot;
    _up = up;
    _mesh.Clear();
    const Vector3 along{up.X, 0, up.Z};
    const Vector3 way = along.SquaredLength() > 1e-6f ? along.Normalized() : Vector3::Forward();
    const float radius = Radius * (Wider + 1.5f * (1 - share));
    const Vector3 side = Cross(Vector3::Up(), way) * radius;
    const Vector3 start{foot.X, Above, foot.Z};
    const std::uint32_t color = PackColor({1, 1, 1, Strength * share});

    // A half disc, the length between, and the other half.
    const Vector3 middles[] = {start - way * radius, start, start + along, start + along + way * radius};
    constexpr float V[] = {1, 0.5f, 0.5f, 0};
    for (int row = 0; row < 4; ++row) {
        const auto left = _mesh.AddVertex({middles[row] - side, Vector3::Up(), {0, V[row]}, {}, color});
        const auto right = _mesh.AddVertex({middles[row] + side, Vector3::Up(), {1, V[row]}, {}, color});
        if (row == 0) continue;
        _mesh.AddTriangle(left - 2, right - 2, right);
        _mesh.AddTriangle(left - 2, right, left);
    }
    return &_mesh;
}

}    // namespace Engine
