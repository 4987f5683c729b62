#pragma once

#include <cstdint>
#include <vector>

#include "engine/math/rect.h"
#include "engine/render/picture.h"

namespace Engine {

/// A corner of something painted. Positions are screen pixels, x to the right and y up from the lower
/// left corner, as everywhere in the interface. U and V run 0…1 from the picture's top left corner.
struct PaintVertex {
    Vector2 Position;
    float U = 0, V = 0;
    std::uint32_t Color = 0xffffffff;    // bytes in memory order R, G, B, A; straight opacity
    float Light = 0;                     // 0 covers what lies below, 1 is added to it as light
};

/// Where painting is allowed, in screen pixels; whole pixels are not promised. Inside the rectangle there may be
/// an area with round corners.
struct PaintClip : Rect {
    Rect Rounded;
    float Rounding = 0;    // 0: there is none

    PaintClip() = default;
    PaintClip(const Rect& area) : Rect(area) {}
    /// Leaves only what lies in this area too. Of several rounded areas the last one counts, and the others'
    /// rectangles.
    void Narrow(const Rect& area, float rounding = 0);
    bool operator==(const PaintClip&) const = default;
};

/// A run of triangles with one picture and one clip.
struct PaintStep {
    const Picture* Source = nullptr;    // kept alive by the list; none: plain colours
    PaintClip Clip;
    std::uint32_t FirstIndex = 0, IndexCount = 0;
};

/// All that the interface shows in one frame, flat and in drawing order: paint the steps from the
/// first to the last, blending by opacity and light. Texts are already quads: their letters lie in a picture of
/// the interface's own (Picture::Version tells when to load it anew), so what a headless run measures
/// is what a window shows.
struct PaintList {
    Vector2 ScreenSize;         // pixels
    bool HidesWorld = false;    // nothing behind the interface is to be seen
    std::vector<PaintVertex> Vertices;
    std::vector<std::uint32_t> Indices;
    std::vector<PaintStep> Steps;
    std::vector<Ref<Picture>> Sources;    // those of the steps, each once

    void Clear();
    /// The same, but for what has moved by fewer pixels and changed its colour little.
    bool LooksLike(const PaintList& other, float pixels) const;
    /// Four corners in the order lower left, upper left, upper right, lower right.
    void AddQuad(const Ref<Picture>& source, const PaintClip& clip, const PaintVertex (&corners)[4]);
    void AddTriangles(const Ref<Picture>& source, const PaintClip& clip, const std::vector<PaintVertex>& vertices,
                      const std::vector<std::uint32_t>& indices);
    void Add(const PaintList& other);
    /// A picture of something that has gone, drawn around the middle of the screen. What reaches the screen's edge,
    /// as the veil behind a window does, keeps its size.
    void AddFading(PaintList picture, float size, float opacity);

private:
    void Open(const Ref<Picture>& source, const PaintClip& clip);
};

/// Paints the list by hand, without a renderer, onto an opaque background: for pictures of a headless run.
Ref<Picture> PaintToPicture(const PaintList& list, Color background = Color::Black());

}    // namespace Engine

using Engine::PaintList;
