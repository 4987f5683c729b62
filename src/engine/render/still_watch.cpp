#include "engine/render/still_watch.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/render/graphics.h"
#include "engine/scene/scene_object.h"

namespace Engine {

StillWatch::Setting StillWatch::SettingOf(const Camera& camera) {
    Setting setting{
        .Area = camera.PixelArea(), .SeenLayers = camera.SeenLayers, .HasMirror = camera.BeforeDrawing.HasHandlers()};
    for (const float distance : {2.0f, 20.0f})
        for (const float x : {setting.Area.Min.X, setting.Area.Max.X})
            for (const float y : {setting.Area.Min.Y, setting.Area.Max.Y})
                setting.Corners.push_back(camera.ScreenToWorldPoint({x, y, distance}));
    for (const Ref<ImageEffect>& effect : camera.Host().FindAll<ImageEffect>())
        if (effect->IsLive()) setting.Effects.push_back(effect.Get());
    return setting;
}

bool StillWatch::IsSameSetting(const Camera& camera, const Setting& now, float pixels) const {
    const auto isNear = [&](Vector3 a, Vector3 b) {
        return (camera.WorldToScreenPoint(a) - camera.WorldToScreenPoint(b)).XY().Length() <= pixels;
    };
    return now.Area == _setting.Area && now.SeenLayers == _setting.SeenLayers && now.Effects == _setting.Effects &&
           now.HasMirror == _setting.HasMirror && std::ranges::equal(now.Corners, _setting.Corners, isNear);
}

StillWatch::Sight StillWatch::SightOf(Drawn& drawn, const View& view) {
    constexpr float Size = 0.4f;    // of a pin, or half a spectator
    const Mesh* shape = drawn.MeshFor(view);
    if (!shape || shape->Parts.empty()) return {&drawn};
    std::size_t look = 0;
    for (const Ref<Material>& material : drawn.Materials)
        if (material) look = look * 31 + std::hash<const Material*>()(material.Get()) + material->Version();
    const SceneObject& object = drawn.Host();
    return {&drawn,
            shape,
            shape->Version,
            look,
            object.Position(),
            object.ToWorld({Size, 0, 0}),
            object.ToWorld({0, Size, 0})};
}

void StillWatch::Look(const Camera& camera, std::uint32_t layers, float pixels) {
    const View view{camera.Host().Position(), camera.Host().Rotation()};
    std::vector<Sight> seen;
    for (Drawn* drawn : DrawnThings::Current().Things)
        if (!drawn->IsInInterface && camera.SeenLayers & layers & 1u << (drawn->Host().Layer() & 31))
            seen.push_back(SightOf(*drawn, view));

    const float pixelsAtOneMetre =
        camera.PixelArea().Height() / 2 / std::tan(camera.FieldOfView / 2 * DegreesToRadians);
    const auto isNear = [&](Vector3 from, Vector3 to) {
        return (to - from).Length() * pixelsAtOneMetre <= pixels * (to - view.Position).Length();
    };
    const auto isSame = [&](const Sight& a, const Sight& b) {
        return a.Source == b.Source && a.Shape == b.Shape && a.ShapeVersion == b.ShapeVersion && a.Look == b.Look &&
               isNear(a.Place, b.Place) && isNear(a.Side, b.Side) && isNear(a.Top, b.Top);
    };
    Setting setting = SettingOf(camera);
    const bool hasMoved = !IsSameSetting(camera, setting, pixels) || !std::ranges::equal(_seen, seen, isSame);
    _movingFrames = hasMoved ? _movingFrames + 1 : 0;
    _stillFrames = hasMoved ? 0 : _stillFrames + 1;
    const bool wasKept = std::exchange(_isKept, _movingFrames <= 1);
    _isToBeKept = _isKept && (hasMoved || !wasKept);
    if (!hasMoved) return;
    _setting = std::move(setting);
    _seen = std::move(seen);
}

}    // namespace Engine
