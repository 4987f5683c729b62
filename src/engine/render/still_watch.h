#pragma once

#include <unordered_map>
#include <vector>

#include "engine/render/camera.h"
#include "engine/render/drawn.h"

namespace Engine {

class ImageEffect;

/// Says how much of a camera's picture is drawn in a frame where the processor draws, as there is no graphics card.
/// Each pixel costs time there, so the camera's still layers (Camera::StillLayers) are kept as a picture:
///
///     frames since something moved in them    what is drawn
///     none                                     all layers; with fewer pixels when that goes on
///     one                                      the still layers, to be kept, and the others over them
///     more                                     only the others, over the kept picture
///
/// The camera itself moves all of them, and so do its size and its effects.
class StillWatch {
public:
    /// Once a frame, before it is drawn.
    void Look(const Camera& camera);

    int StillFrames() const { return _stillFrames; }      // since something moved
    int MovingFrames() const { return _movingFrames; }    // in a row, in which something did

private:
    struct Setting {
        Matrix Picture{};
        Rect Area;
        std::uint32_t SeenLayers = 0, StillLayers = 0;
        std::vector<const ImageEffect*> Effects;
        bool HasMirror = false;

        bool operator==(const Setting&) const = default;
    };
    struct Sight {
        Vector3 Place, Side, Top;    // the last two are points on it, which tell how it is turned and how large it is
        const Mesh* Shape = nullptr;    // none: there is nothing to see
        std::uint32_t ShapeVersion = 0;
        std::vector<std::pair<const Material*, std::uint32_t>> Looks;    // each with its version
    };
    static Setting SettingOf(const Camera& camera);
    static Sight SightOf(Drawn& drawn, const View& view);
    bool HasMoved(const Camera& camera);

    std::unordered_map<const Drawn*, Sight> _seen;
    Setting _setting;
    int _stillFrames = 0, _movingFrames = 0;
};

}    // namespace Engine
