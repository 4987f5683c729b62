#include "engine/render/still_watch.h"

#include <cmath>
#include <utility>

#include "engine/render/graphics.h"
#include "engine/scene/scene_object.h"

namespace Engine {

void StillWatch::Look(const Camera& camera) {
    const bool hasMoved = HasMoved(camera);
    _stillFrames = hasMoved ? 0 : _stillFrames + 1;
    _movingFrames = hasMoved ? _movingFrames + 1 : 0;
}

StillWatch::Setting StillWatch::SettingOf(const Camera& camera) {
    Setting setting{camera.PictureMatrix(),
                    camera.PixelArea(),
                    camera.SeenLayers,
                    camera.StillLayers,
                    {},
                    camera.BeforeDrawing.HasHandlers()};
    for (const Ref<ImageEffect>& effect : camera.Host().FindAll<ImageEffect>())
        if (effect->IsLive()) setting.Effects.push_back(effect.Get());
    return setting;
}

StillWatch::Sight StillWatch::SightOf(Drawn& drawn, const View& view) {
    constexpr float Size = 0.4f;    // of a pin, or half a spectator
    const Mesh* shape = drawn.MeshFor(view);
    if (!shape || shape->Parts.empty()) return {};
    const SceneObject& object = drawn.Host();
    Sight sight{object.Position(), object.ToWorld({Size, 0, 0}), object.ToWorld({0, Size, 0}), shape, shape->Version};
    for (const Ref<Material>& look : drawn.Materials)
        if (look) sight.Looks.emplace_back(look.Get(), look->Version());
    return sight;
}

bool StillWatch::HasMoved(const Camera& camera) {
    Setting setting = SettingOf(camera);
    bool hasMoved = setting != _setting;
    _setting = std::move(setting);

    // Spectators breathe, far away.
    const View view{camera.Host().Position(), camera.Host().Rotation()};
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
        Sight now = SightOf(*drawn, view);
        Sight& last = _seen[drawn];
        const bool isSame = now.Shape == last.Shape && now.ShapeVersion == last.ShapeVersion && now.Looks == last.Looks;
        if (isSame && !isSeen(last.Place, now.Place) && !isSeen(last.Side, now.Side) && !isSeen(last.Top, now.Top))
            continue;
        last = std::move(now);
        hasMoved = true;
    }
    if (_seen.size() != count) {    // something has gone
        _seen.clear();
        hasMoved = true;
    }
    return hasMoved;
}

}    // namespace Engine
