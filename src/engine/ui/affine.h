#pragma once

#include <algorithm>
#include <cmath>

#include "engine/math/rect.h"

namespace Engine {

/// Turns points of one element's plane into another's: a shift, a turn, a scale and a slant.
struct Affine {
    Vector2 X{1, 0}, Y{0, 1}, Origin;    // where the two axes and the zero point go

    constexpr Vector2 operator()(Vector2 p) const { return X * p.X + Y * p.Y + Origin; }
    constexpr Affine operator*(const Affine& inner) const {    // inner first
        return {X * inner.X.X + Y * inner.X.Y, X * inner.Y.X + Y * inner.Y.Y, (*this)(inner.Origin)};
    }
    constexpr float Determinant() const { return X.X * Y.Y - X.Y * Y.X; }
    float Scale() const { return std::sqrt(std::abs(Determinant())); }

    /// False when the plane is seen from the side or has no size: then no point is under a finger.
    bool Undo(Vector2 point, Vector2& local) const {
        const float determinant = Determinant();
        if (std::abs(determinant) < 1e-12f) return false;
        const Vector2 p = point - Origin;
        local = Vector2{p.X * Y.Y - p.Y * Y.X, p.Y * X.X - p.X * X.Y} / determinant;
        return true;
    }

    /// The upright rectangle around a turned one.
    Rect Bounds(const Rect& area) const {
        const Vector2 corners[] = {(*this)(area.Min), (*this)(area.Max), (*this)({area.Min.X, area.Max.Y}),
                                   (*this)({area.Max.X, area.Min.Y})};
        Rect bounds{corners[0], corners[0]};
        for (const Vector2 corner : corners) {
            bounds.Min = {std::min(bounds.Min.X, corner.X), std::min(bounds.Min.Y, corner.Y)};
            bounds.Max = {std::max(bounds.Max.X, corner.X), std::max(bounds.Max.Y, corner.Y)};
        }
        return bounds;
    }
};

}    // namespace Engine
