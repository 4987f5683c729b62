#pragma once

#include "engine/math/curve.h"
#include "engine/render/drawn.h"

namespace Engine {

/// A ribbon through points that always shows its broad side. Width and colour run along 0…1 of its
/// length.
class Line : public Drawn {
public:
    Curve Width = Curve::Linear(0, 1, 1, 1);
    float WidthMultiplier = 0.1f;    // metres
    Gradient Colors = Gradient::Between(Color::White(), Color::White());
    bool IsInWorldSpace = true;    // otherwise the points move with the object
    bool LiesFlat = false;         // its broad side shows upwards instead of to the viewer
    float PictureLength = 0;       // metres of one picture; 0: one picture over the whole length

    const std::vector<Vector3>& Points() const { return _points; }
    void SetPoints(std::vector<Vector3> points) { _points = std::move(points); }

    void SetColors(Color start, Color end) { Colors = Gradient::Between(start, end); }

    Space MeshSpace() const override { return IsInWorldSpace ? Space::World : Space::Object; }
    const Mesh* MeshFor(const View& view) override;

private:
    std::vector<Vector3> _points;
    Mesh _mesh{"line"};
};

/// Draws the way that its object has gone during the last seconds.
class Trail : public Line {
public:
    float Seconds = 0.5f;           // how long a point stays
    float LeastDistance = 0.05f;    // metres between points
    bool IsEmitting = true;

    void Clear();
    void AfterUpdate() override;

private:
    std::vector<double> _times;    // when each point was left behind, oldest first
};

}    // namespace Engine

using Engine::Line;
using Engine::Trail;
