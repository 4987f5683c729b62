#pragma once

#include <string>

#include "engine/ui/affine.h"
#include "engine/ui/rectangle.h"

namespace Engine {

/// Looks at the interface from the front: world points of the interface are screen pixels.
class InterfaceCamera : public Object {
public:
    Vector2 ToScreen(Vector3 worldPoint) const { return worldPoint.XY(); }
    Vector3 ToWorld(Vector2 screenPoint, float depth = 0) const { return {screenPoint.X, screenPoint.Y, depth}; }
};

/// A point of the screen in the rectangle's own units, from its pivot. False when it is seen from the
/// side or has no size.
bool ScreenToLocal(const Rectangle& rectangle, Vector2 screenPoint, const InterfaceCamera* camera, Vector2& local);

/// Sorting layers from below to above. Nothing on the hidden one is drawn.
namespace SortingLayers {
inline constexpr const char* Default = "Default";
inline constexpr const char* UI = "UI";
inline constexpr const char* Hidden = "HiddenUI";
int Rank(const std::string& layer);    // unknown names count as the default layer
}    // namespace SortingLayers

/// A sheet that elements are drawn on. The topmost one fills the screen. One below another belongs to
/// its sheet, unless it overrides the sorting: then it is drawn by its own layer and order.
/// Equal orders are drawn as they stand in the tree.
class Canvas final : public Component {
public:
    bool OverridesSorting() const { return _overridesSorting; }
    void SetOverridesSorting(bool overrides) { _overridesSorting = overrides; }
    int SortingOrder() const { return _order; }
    void SetSortingOrder(int order) { _order = order; }
    const std::string& SortingLayer() const { return _layer; }
    void SetSortingLayer(std::string layer) { _layer = std::move(layer); }

    bool IsRoot() const;                           // no other canvas above it
    const Ref<InterfaceCamera>& Camera() const;    // the same for all of them

    void OnActivated() override;
    void OnDeactivated() override;

private:
    std::string _layer = SortingLayers::Default;
    int _order = 0;
    bool _overridesSorting = false;
};

/// Beside a topmost canvas: lets it measure in units of a reference screen. A broader screen has its height and more
/// room at the sides; a narrower one is measured half by its width, half by its height.
class CanvasScaler final : public Component {
public:
    Vector2 ReferenceResolution() const { return _reference; }
    void SetReferenceResolution(Vector2 size);
    float PixelsPerUnit() const;

    void OnActivated() override;

private:
    void Refit();

    Vector2 _reference{1080, 1920};
};

}    // namespace Engine

using Engine::Canvas;
using Engine::CanvasScaler;
using Engine::InterfaceCamera;
