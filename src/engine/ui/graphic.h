#pragma once

#include "engine/math/color.h"
#include "engine/render/material.h"
#include "engine/ui/affine.h"
#include "engine/ui/paint_list.h"
#include "engine/ui/rectangle.h"

namespace Engine {

/// Where and how an element is being painted.
struct Painting {
    PaintList& List;
    Affine Place;               // from the element's units to pixels
    PaintClip Clip;             // pixels
    float Opacity = 1;          // of all groups above
    float PixelsPerUnit = 1;    // of the layout, whatever is animated in it

    void AddQuad(const Ref<Picture>& source, const Rect& area, const Rect& pixels, const Color (&corners)[4]) const;
    void AddQuad(const Ref<Picture>& source, const Rect& area, const Rect& pixels, const Color& color) const;
    /// Without a picture: software draws such areas in half the time.
    void AddPlain(const Rect& area, const Color (&corners)[4]) const;
    /// Nothing around it grows, shrinks or turns just now: what was drawn for its size can be shown pixel by pixel.
    bool IsAtRest() const;
    /// So large that drawing it by itself is quicker than looking its colour up in a picture.
    bool IsLarge(const Rect& area) const;
};

/// Something that can be seen, touched or both. With the hit flag it catches fingers wherever its
/// rectangle is, also when it is transparent.
class Graphic : public Component {
public:
    Color Tint() const { return _tint; }
    void SetTint(Color tint) { _tint = tint; }
    void SetAlpha(float alpha) { _tint.A = alpha; }
    bool IsHitTarget() const { return _isHitTarget; }
    void SetHitTarget(bool isHitTarget) { _isHitTarget = isHitTarget; }
    /// Nothing shines through it. While it fills the screen, the world behind is not drawn.
    bool HidesWorld() const { return _hidesWorld; }
    void SetHidesWorld(bool hidesWorld) { _hidesWorld = hidesWorld; }
    const Ref<Material>& Look() const { return _look; }    // none: the usual one
    void SetLook(Ref<Material> look) { _look = std::move(look); }

    Rectangle& Area() const;
    virtual void Paint(const Painting& painting) = 0;

    void OnActivated() override;
    void OnDeactivated() override;

protected:
    /// How grey the material wants it, 0…1.
    float GreyShare() const;

private:
    Color _tint;
    Ref<Material> _look;
    bool _isHitTarget = false;
    bool _hidesWorld = false;
};

/// Catches fingers and draws nothing.
class Touchable : public Graphic {
public:
    Touchable() { SetHitTarget(true); }
    void Paint(const Painting&) override {}
};

/// Cuts drawing and touches of its object and everything below to its rectangle.
class Clip final : public Component {
public:
    float Rounding = 0;    // of the corners; only drawing heeds it

    void OnActivated() override;
    void OnDeactivated() override;
};

/// Multiplies the opacity of its object and everything below.
class GroupOpacity final : public Component {
public:
    float Alpha() const { return _alpha; }
    void SetAlpha(float alpha) { _alpha = alpha; }

    void OnActivated() override;
    void OnDeactivated() override;

private:
    float _alpha = 1;
};

/// How its object and everything below are seen while they move: for the eye alone. Places, sizes and touches are
/// those of the rectangles. Movements derive from it; several on one object add up.
class Appearance : public Component {
public:
    Vector2 Shift;     // units
    float Size = 1;    // around the middle of the element
    float Alpha = 1;
    bool IsAway = false;    // moved out of sight: takes no touches either

    void OnActivated() override;
    void OnDeactivated() override;
};

/// Beside a canvas: when it is switched off, a picture of it shrinks and fades where it was. The object itself is gone
/// at once, and the picture catches no touch.
class LeavesSoftly final : public Component {
public:
    PaintList Picture;    // how it was last seen; written by the interface

    void OnActivated() override;
    void OnDeactivated() override;
};

}    // namespace Engine

using Engine::Clip;
using Engine::Graphic;
using Engine::GroupOpacity;
using Engine::Touchable;
