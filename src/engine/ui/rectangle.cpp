#include "engine/ui/rectangle.h"

#include <algorithm>

#include "engine/ui/layout.h"

namespace Engine {

Ref<Rectangle> Rectangle::On(SceneObject& object) {
    if (Ref<Rectangle> found = object.Find<Rectangle>()) return found;

    const Ref<Rectangle> rectangle = object.Add<Rectangle>();
    object.SetPlacement(rectangle.Get());
    return rectangle;
}

Ref<Rectangle> Rectangle::Create(std::string name, SceneObject* parent) {
    const Ref<Rectangle> rectangle = On(*SceneObject::Create(std::move(name), parent));
    rectangle->Stretch();
    return rectangle;
}

void Rectangle::SetAnchorMax(Vector2 anchor) { SetAnchors(_anchorMin, anchor); }
void Rectangle::SetAnchors(Vector2 min, Vector2 max) {
    _anchorMin = min;
    _anchorMax = max;
    TellIfResized();
}
void Rectangle::SetSizeDelta(Vector2 size) {
    _sizeDelta = size;
    TellIfResized();
}
void Rectangle::SetOffsetMin(Vector2 offset) {
    const Vector2 max = OffsetMax();
    _sizeDelta = max - offset;
    _position = offset + _sizeDelta * _pivot;
    TellIfResized();
}
void Rectangle::SetOffsetMax(Vector2 offset) {
    const Vector2 min = OffsetMin();
    _sizeDelta = offset - min;
    _position = min + _sizeDelta * _pivot;
    TellIfResized();
}

void Rectangle::Stretch(float left, float bottom, float right, float top) {
    _anchorMin = {0, 0};
    _anchorMax = {1, 1};
    _sizeDelta = {-left - right, -bottom - top};
    _position = Vector2{left, bottom} + _sizeDelta * _pivot;
    TellIfResized();
}
void Rectangle::Place(Vector2 anchorAndPivot, Vector2 position, Vector2 size) {
    _anchorMin = _anchorMax = _pivot = anchorAndPivot;
    _position = position;
    _sizeDelta = size;
    TellIfResized();
}
void Rectangle::SetSize(Vector2 size) { SetSizeDelta(size - (_anchorMax - _anchorMin) * ParentSize()); }

Vector2 Rectangle::Size() const {
    const Vector2 span = _anchorMax - _anchorMin;
    return span == Vector2::Zero() ? _sizeDelta : span * ParentSize() + _sizeDelta;
}

Rect Rectangle::Area() const {
    const Vector2 size = Size();
    return Rect::FromSize(-(size * _pivot), size);
}

std::array<Vector3, 4> Rectangle::WorldCorners() const {
    const Rect area = Area();
    const SceneObject& host = Host();
    return {host.ToWorld({area.Min.X, area.Min.Y, 0}), host.ToWorld({area.Min.X, area.Max.Y, 0}),
            host.ToWorld({area.Max.X, area.Max.Y, 0}), host.ToWorld({area.Max.X, area.Min.Y, 0})};
}

Rect Rectangle::WorldArea() const {
    const auto corners = WorldCorners();
    Rect bounds{corners[0].XY(), corners[0].XY()};
    for (const Vector3 corner : corners) {
        bounds.Min = {std::min(bounds.Min.X, corner.X), std::min(bounds.Min.Y, corner.Y)};
        bounds.Max = {std::max(bounds.Max.X, corner.X), std::max(bounds.Max.Y, corner.Y)};
    }
    return bounds;
}

Vector3 Rectangle::WorldCenter() const {
    const Vector2 center = Area().Center();
    return Host().ToWorld({center.X, center.Y, 0});
}

void Rectangle::OnActivated() {
    _toldSize = Size();
    if (Host().Parent()) {
        if (const Ref<Rectangle> parent = Host().Parent()->Find<Rectangle>()) Layouts::Touch(*parent);
    }
}
void Rectangle::OnDeactivated() {
    if (!Host().Parent()) return;
    if (const Ref<Rectangle> parent = Host().Parent()->Find<Rectangle>()) Layouts::Touch(*parent);
}
void Rectangle::OnParentChanged() {
    TellIfResized();
    OnDeactivated();    // the new parent has one more
}

Vector2 Rectangle::ParentSize() const {
    if (!HasHost() || !Host().Parent()) return {};
    const Ref<Rectangle> parent = Host().Parent()->Find<Rectangle>();
    return parent ? parent->Size() : Vector2::Zero();
}

Vector2 Rectangle::AnchorPoint() const {
    if (!HasHost() || !Host().Parent()) return {};
    const Ref<Rectangle> parent = Host().Parent()->Find<Rectangle>();
    if (!parent) return {};
    return (_anchorMin + (_anchorMax - _anchorMin) * _pivot - parent->_pivot) * parent->Size();
}

Vector3 Rectangle::LocalPosition() const {
    const Vector2 place = AnchorPoint() + _position;
    return {place.X, place.Y, _depth};
}
void Rectangle::SetLocalPosition(Vector3 position) {
    _position = position.XY() - AnchorPoint();
    _depth = position.Z;
}

void Rectangle::TellIfResized() {
    if (_toldSize.X < 0) return;    // still being built
    const Vector2 size = Size();
    if (size == _toldSize) return;

    _toldSize = size;
    const Ref<Rectangle> kept = this;
    _onResized.Raise();
    if (!HasHost()) return;
    Layouts::Touch(*this);
    const std::vector<Ref<SceneObject>> children = Host().Children();    // a handler may add some
    for (const Ref<SceneObject>& child : children) {
        const Ref<Rectangle> inner = child->Find<Rectangle>();
        if (inner && inner->_anchorMin != inner->_anchorMax) inner->TellIfResized();
    }
}

}    // namespace Engine
