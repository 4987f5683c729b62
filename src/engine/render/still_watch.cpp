#include "engine/render/still_watch.h"

#include <cmath>

#include "engine/render/camera.h"
#include "engine/scene/runtime.h"
#include "engine/scene/scene_object.h"

namespace Engine {

void StillWatch::OnActivated() { Runtime::Current().At(FrameStage::Layout).Attach(Bind<&StillWatch::Look>(this)); }
void StillWatch::OnDeactivated() { Runtime::Current().At(FrameStage::Layout).Detach(Bind<&StillWatch::Look>(this)); }

StillWatch::Sight StillWatch::SightOf(Drawn& drawn, const View& view) {
    constexpr float Size = 0.4f;    // of a pin, or half a spectator
    const SceneObject& object = drawn.Host();
    Sight sight{object.Position(), object.ToWorld({Size, 0, 0}), object.ToWorld({0, Size, 0})};
    const Mesh* shape = drawn.MeshFor(view);
    if (shape && !shape->Parts.empty()) {
        sight.Shape = shape;
        sight.ShapeVersion = shape->Version;
    }
    if (const Ref<Material>& look = drawn.SharedMaterial()) sight.LookVersion = look->Version();
    return sight;
}

void StillWatch::Look() {
    Camera& camera = *Host().Find<Camera>();
    if (camera.Still.Frames == 0) return;    // a graphics card draws all of it anyway

    const View view{Host().Position(), Host().Rotation()};
    bool hasChanged =
        view.Position != _view.Position || view.Rotation != _view.Rotation || camera.FieldOfView != _fieldOfView;
    _view = view;
    _fieldOfView = camera.FieldOfView;

    // Spectators breathe, far away.
    const float pixelsAtOneMetre =
        camera.PixelArea().Height() / 2 / std::tan(camera.FieldOfView / 2 * DegreesToRadians);
    const auto isSeen = [&](Vector3 from, Vector3 to) {
        return (to - from).Length() * pixelsAtOneMetre > (to - view.Position).Length();
    };
    std::size_t count = 0;
    for (Drawn* drawn : DrawnThings::Current().Things) {
        const int layer = drawn->Host().Layer() & 31;
        if (drawn->IsInInterface || !(camera.SeenLayers & camera.StillLayers & 1u << layer)) continue;
        ++count;
        const Sight now = SightOf(*drawn, view);
        Sight& last = _seen[drawn];
        if (now.Shape == last.Shape && now.ShapeVersion == last.ShapeVersion && now.LookVersion == last.LookVersion &&
            !isSeen(last.Place, now.Place) && !isSeen(last.Side, now.Side) && !isSeen(last.Top, now.Top))
            continue;
        last = now;
        hasChanged = true;
    }
    if (_seen.size() != count) {    // something has gone
        _seen.clear();
        hasChanged = true;
    }
    if (hasChanged) camera.LookAgain();
}

}    // namespace Engine
