#include "ui/kit/stage.h"

#include <algorithm>
#include <cmath>

namespace Kit {

using Engine::PaintVertex;

namespace {

const Vector3 Lamp = Vector3{-0.45f, 0.75f, -0.6f}.Normalized();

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
    std::vector<PaintVertex> faces(count), edges(thing.Outline > 0 ? count : 0), shine(thing.Gloss > 0 ? count : 0);
    const auto placed = [&](Vector3 point) {
        return eye.See(Position + Rotation * ((thing.Position + thing.Rotation * point) * Stretch));
    };
    const float opacity = tint.A * painting.Opacity;
    for (std::size_t i = 0; i < count; ++i) {
        const Engine::MeshVertex& vertex = mesh.Vertices[i];
        const Vector3 seen = placed(vertex.Position),
                      normal = eye.Pitch * (Rotation * (thing.Rotation * vertex.Normal));
        const float light = std::min(1.0f, 0.5f + 0.62f * std::max(0.0f, Dot(normal, Lamp)));
        const Vector2 point = painting.Place(eye.Place(seen));
        const Color color{tint.R * light, tint.G * light, tint.B * light, opacity};
        faces[i] = {point, vertex.Uv.X, vertex.Uv.Y, Engine::PackColor(color), 0};
        if (!edges.empty()) {
            const Vector3 outer = placed(vertex.Position + vertex.Position.Normalized() * thing.Outline);
            edges[i] = {painting.Place(eye.Place(outer)), 0, 0,
                        Engine::PackColor(Color::FromHex(0x1a1030).WithAlpha(opacity)), 0};
        }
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
    if (!edges.empty()) {    // its own edge would be jagged: half of it reaches a little further
        std::vector<PaintVertex> soft = edges;
        for (std::size_t i = 0; i < count; ++i) {
            const Vector2 out = edges[i].Position - faces[i].Position;
            const float length = std::max(0.01f, out.Length());
            soft[i].Position = edges[i].Position + out * (0.7f / length);
            soft[i].Color = Engine::PackColor(Color::FromHex(0x1a1030).WithAlpha(opacity * 0.45f));
        }
        paint(soft, nullptr);
    }
    paint(edges, nullptr);
    paint(faces, picture);
    paint(shine, nullptr);
}

}    // namespace Kit
