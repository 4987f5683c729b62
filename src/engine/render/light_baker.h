#pragma once

#include <memory>
#include <vector>

#include "engine/math/ray.h"
#include "engine/render/mesh.h"
#include "engine/render/picture.h"

namespace Engine {

/// A flat, one-sided piece of a place that never moves. It is lit once, by following light through the
/// whole place, and keeps its light in a part of a picture.
struct LitPatch {
    Vector3 Corner, Right, Up;    // as in AddPatch
    int Surface = 0;              // the material's place in the mesh
    PatchUv Uv;
    Color Tint;
    Ref<Picture> Paint;     // what lies on it; none: only the tint
    float Glow = 0;         // shines with this strength in its own colours
    float Grain = 0.12f;    // metres between points that are lit

    // Its part of the picture of light, set by LightPlan.
    int X = 0, Y = 0, Columns = 0, Rows = 0;

    Vector3 Front() const { return Cross(Up, Right).Normalized(); }
};

/// All the patches of a place, each with its part of the picture of light. Two plans made of the same
/// patches agree, so the game finds the light that was baked before.
class LightPlan {
public:
    LightPlan(std::vector<LitPatch> patches, int pictureWidth);

    const std::vector<LitPatch>& Patches() const { return _patches; }
    int PictureWidth() const { return _width; }
    int PictureHeight() const { return _height; }

    void AddTo(Mesh& mesh) const;

private:
    std::vector<LitPatch> _patches;
    int _width, _height = 0;
};

/// Follows light through a place. Pictures hold square roots of light, half of it at full white, so that
/// lamps stay brighter than paper: shown = paint * light * 2.
class LightBaker {
public:
    explicit LightBaker(const LightPlan& plan);
    ~LightBaker();

    struct Quality {
        int PathsPerPoint = 256;
        int Threads = 3;
    };
    Ref<Picture> BakePatches(const Quality& quality) const;
    /// All that can be seen from a point, folded to a square: up in the middle, down in the corners.
    Ref<Picture> BakeView(Vector3 from, int size, const Quality& quality) const;
    /// The light that falls on a surface at the point, for each direction that it may face. The more gloss, the closer
    /// around that direction it comes from: 1 is chalk, some hundreds are lacquer.
    static Ref<Picture> Soften(const Picture& view, int size, float gloss = 1);

private:
    struct Impl;
    std::unique_ptr<Impl> _impl;
};

/// The direction that a point of a folded picture shows, and back. Points are 0…1 from the top left.
Vector3 Unfold(Vector2 point);
Vector2 Fold(Vector3 direction);

}    // namespace Engine
