#pragma once

#include <array>
#include <string>
#include <vector>

#include "engine/core/event.h"
#include "engine/math/rect.h"
#include "engine/scene/scene_object.h"

namespace Engine {

class Appearance;
class Canvas;
class Clip;
class Graphic;
class GroupOpacity;
class LeavesSoftly;

/// The place of an interface element inside its parent's rectangle. Anchors are shares of the parent:
/// where they differ the element stretches with it. y points up. A parent without a rectangle counts
/// as having no size. Everything is worked out when asked, so corners are right at once.
///
/// Writing anchors or pivot keeps the stored position and size delta.
class Rectangle final : public Component, private Placement {
public:
    /// The object's rectangle; made when it has none. Use this rather than Add.
    static Ref<Rectangle> On(SceneObject& object);
    /// A new object with a rectangle that fills its parent.
    static Ref<Rectangle> Create(std::string name, SceneObject* parent);

    Vector2 AnchorMin() const { return _anchorMin; }
    Vector2 AnchorMax() const { return _anchorMax; }
    Vector2 Pivot() const { return _pivot; }
    Vector2 AnchoredPosition() const { return _position; }    // of the pivot, from its anchor point
    Vector2 SizeDelta() const { return _sizeDelta; }          // size beyond what the anchors span
    Vector2 OffsetMin() const { return _position - _sizeDelta * _pivot; }
    Vector2 OffsetMax() const { return _position + _sizeDelta * (Vector2::One() - _pivot); }

    void SetAnchorMax(Vector2 anchor);
    void SetAnchors(Vector2 min, Vector2 max);
    void SetAnchors(Vector2 both) { SetAnchors(both, both); }
    void SetPivot(Vector2 pivot) { _pivot = pivot; }
    void SetAnchoredPosition(Vector2 position) { _position = position; }
    void SetSizeDelta(Vector2 size);
    void SetOffsetMin(Vector2 offset);
    void SetOffsetMax(Vector2 offset);

    // Common settings in one call.
    void Stretch(float left = 0, float bottom = 0, float right = 0, float top = 0);
    void Place(Vector2 anchorAndPivot, Vector2 position, Vector2 size);
    /// Makes the element so large, whatever its anchors.
    void SetSize(Vector2 size);
    void SetWidth(float width) { SetSize({width, Size().Y}); }
    void SetHeight(float height) { SetSize({Size().X, height}); }

    Vector2 Size() const;
    float Width() const { return Size().X; }
    float Height() const { return Size().Y; }
    Rect Area() const;                              // around the pivot, in its own units
    std::array<Vector3, 4> WorldCorners() const;    // lower left, upper left, upper right, lower right
    Rect WorldArea() const;                         // the upright rectangle around them
    Vector3 WorldCenter() const;

    /// Raised when the size has changed, also through a parent or the layout.
    Event<>& OnResized() { return _onResized; }

    /// What live components of this object take part in drawing and hit testing; they enter themselves.
    struct Parts {
        std::vector<Graphic*> Graphics;
        Canvas* Sheet = nullptr;
        Clip* Cut = nullptr;
        GroupOpacity* Opacity = nullptr;
        std::vector<Appearance*> Seen;
        LeavesSoftly* Leaving = nullptr;
        bool IsFitted = false;    // its scale fits it to the screen and is no movement: letters are drawn for it
    };
    Parts Live;

    void OnActivated() override;
    void OnDeactivated() override;
    void OnParentChanged() override;

private:
    Vector3 LocalPosition() const override;
    void SetLocalPosition(Vector3 position) override;
    Vector2 ParentSize() const;
    Vector2 AnchorPoint() const;    // from the parent's pivot
    void TellIfResized();

    Vector2 _anchorMin{0.5f, 0.5f}, _anchorMax{0.5f, 0.5f}, _pivot{0.5f, 0.5f};
    Vector2 _position, _sizeDelta{100, 100};
    float _depth = 0;
    Vector2 _toldSize{-1, -1};
    Event<> _onResized;
};

}    // namespace Engine

using Engine::Rectangle;
