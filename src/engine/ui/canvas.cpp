#include "engine/ui/canvas.h"

#include <cmath>

#include "engine/ui/interface.h"

namespace Engine {

bool ScreenToLocal(const Rectangle& rectangle, Vector2 screenPoint, const InterfaceCamera* camera, Vector2& local) {
    const SceneObject& host = rectangle.Host();
    const auto onScreen = [&](Vector3 point) {
        const Vector3 world = host.ToWorld(point);
        return camera ? camera->ToScreen(world) : world.XY();
    };
    const Vector2 origin = onScreen({});
    const Affine place{onScreen({1, 0, 0}) - origin, onScreen({0, 1, 0}) - origin, origin};
    return place.Undo(screenPoint, local);
}

int SortingLayers::Rank(const std::string& layer) { return layer == UI ? 1 : layer == Hidden ? 2 : 0; }

bool Canvas::IsRoot() const {
    const SceneObject* parent = Host().Parent();
    return !parent || !parent->FindAbove<Canvas>();
}

const Ref<InterfaceCamera>& Canvas::Camera() const { return Interface::Current().Camera(); }

void Canvas::OnActivated() {
    Rectangle::On(Host())->Live.Sheet = this;
    Interface::Current().Enter(*this);
}

void Canvas::OnDeactivated() {
    if (const Ref<Rectangle> rectangle = Host().Find<Rectangle>()) rectangle->Live.Sheet = nullptr;
    Interface::Current().Leave(*this);
}

void CanvasScaler::SetReferenceResolution(Vector2 size) {
    _reference = size;
    Refit();
}

float CanvasScaler::PixelsPerUnit() const {
    const Vector2 screen = Interface::Current().ScreenSize();
    const float byWidth = screen.X / _reference.X, byHeight = screen.Y / _reference.Y;
    return byWidth < byHeight ? std::sqrt(byWidth * byHeight) : byHeight;
}

void CanvasScaler::OnActivated() { Refit(); }

void CanvasScaler::Refit() {
    if (!HasHost()) return;
    if (const Ref<Canvas> canvas = Host().Find<Canvas>()) Interface::Current().Fit(*canvas);
}

}    // namespace Engine
