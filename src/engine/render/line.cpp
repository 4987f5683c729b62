/*
 * Turns a row of points into a ribbon of triangles, built anew on each call because its sides
 * depend on where the viewer is. A trail feeds that ribbon: each update drops points that are too
 * old, moves or adds the newest one and hands the row back through SetPoints for the next MeshFor.
 * Its times run parallel to the points, so both must change together.
 */
#include "engine/render/line.h"

#include <algorithm>

#include "engine/scene/scene_object.h"
#include "engine/scene/time.h"

namespace Engine {

const Mesh* Line::MeshFor(const View& view) {
    _mesh.Clear();
    if (_points.size() < 2) return nullptr;

    float length = 0;
    for (std::size_t i = 1; i < _points.size(); ++i) length += (_points[i] - _points[i - 1]).Length();
    // Points that all coincide would make the shares below divide by zero.
    if (length <= 0) return nullptr;

    const Vector3 viewer = IsInWorldSpace ? view.Position : Host().ToLocal(view.Position);
    float passed = 0;
    for (std::size_t i = 0; i < _points.size(); ++i) {
        if (i) passed += (_points[i] - _points[i - 1]).Length();
        const float share = passed / length;
        // Taken across both neighbours, so that the pieces on either side of a bend share one
        // edge; an end uses itself for the missing neighbour.
        const Vector3 way = _points[std::min(i + 1, _points.size() - 1)] - _points[i ? i - 1 : 0];
        const Vector3 towards = LiesFlat ? Vector3::Up() : viewer - _points[i];
        const Vector3 side = Cross(towards, way).Normalized() * (Width.At(share) * WidthMultiplier * 0.5f);
        const float u = PictureLength > 0 ? passed / PictureLength : share;
        const std::uint32_t color = PackColor(Colors.At(share));
        const Vector3 normal = towards.Normalized();
        _mesh.AddVertex({_points[i] - side, normal, {u, 0}, {}, color});
        _mesh.AddVertex({_points[i] + side, normal, {u, 1}, {}, color});
        if (i == 0) continue;
        // Two vertices for each point: point 1 closes the piece with triangles 0 1 2 and 1 3 2.
        const auto a = std::uint32_t(2 * i - 2);
        _mesh.AddTriangle(a, a + 1, a + 2);
        _mesh.AddTriangle(a + 1, a + 3, a + 2);
    }
    return &_mesh;
}

void Trail::Clear() {
    SetPoints({});
    _times.clear();
}

void Trail::AfterUpdate() {
    const double now = Time::Now();
    std::vector<Vector3> points = Points();
    std::size_t gone = 0;
    while (gone < _times.size() && now - _times[gone] > Seconds) ++gone;
    points.erase(points.begin(), points.begin() + gone);
    _times.erase(_times.begin(), _times.begin() + gone);

    const Vector3 here = Host().Position();
    if (IsEmitting) {
        // The newest point rides with the object until it is far enough from the one before.
        const bool isRiding =
            points.size() >= 2 && (points.back() - points[points.size() - 2]).Length() < LeastDistance;
        if (isRiding) {
            points.back() = here;
            // Renewed, so the riding point does not age while the object rests.
            _times.back() = now;
        } else {
            points.push_back(here);
            _times.push_back(now);
        }
    }
    SetPoints(std::move(points));
}

}    // namespace Engine
