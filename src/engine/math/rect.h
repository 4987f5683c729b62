/*
 * An upright rectangle held as two corners, with its measures and tests for points and other
 * rectangles. Nothing puts the corners in order, so Min has to be the lower one on both axes.
 */
#pragma once

#include "engine/math/vector.h"

namespace Engine {

/// An upright rectangle; y points up, so Min is the lower left corner.
struct Rect {
    Vector2 Min, Max;

    static constexpr Rect FromSize(Vector2 min, Vector2 size) { return {min, min + size}; }

    constexpr float Width() const { return Max.X - Min.X; }
    constexpr float Height() const { return Max.Y - Min.Y; }
    constexpr Vector2 Size() const { return Max - Min; }
    constexpr Vector2 Center() const { return (Min + Max) * 0.5f; }
    // The left and lower edges belong to it, the right and upper ones do not, so a point on a
    // shared edge falls into one neighbour only.
    constexpr bool Contains(Vector2 p) const { return p.X >= Min.X && p.X < Max.X && p.Y >= Min.Y && p.Y < Max.Y; }
    constexpr bool Overlaps(const Rect& b) const {    // touching is no overlap
        return Min.X < b.Max.X && b.Min.X < Max.X && Min.Y < b.Max.Y && b.Min.Y < Max.Y;
    }
    constexpr Rect Intersection(const Rect& b) const {
        const Vector2 low{Min.X > b.Min.X ? Min.X : b.Min.X, Min.Y > b.Min.Y ? Min.Y : b.Min.Y};
        const Vector2 high{Max.X < b.Max.X ? Max.X : b.Max.X, Max.Y < b.Max.Y ? Max.Y : b.Max.Y};
        // Rectangles apart give an empty one, not a negative size: 0…1 and 3…4 become 3…3.
        return {low, {high.X > low.X ? high.X : low.X, high.Y > low.Y ? high.Y : low.Y}};
    }
    constexpr bool operator==(const Rect&) const = default;
};

}    // namespace Engine

using Engine::Rect;
