#pragma once

#include <vector>

#include "engine/render/camera.h"
#include "engine/render/drawn.h"

namespace Engine {

class ImageEffect;

/// Looks for what moves before a camera, in some of its layers. Where the processor draws, because there is no graphics
/// card, each pixel costs time, and only what has changed is drawn:
///
///     in the still layers (Camera::StillLayers)     what is drawn
///     something moves for the first time, or        they, and are kept as a picture, and the others over it
///     nothing does any more
///     something goes on moving                      all layers at once; with fewer pixels after some frames
///     nothing moves                                 only the others, over the kept picture, which is drawn once more
///                                                   with smooth edges when it has lasted for a moment
///     nothing, nor in the others and the interface  nothing: the window stays as it is
///
/// What moves by less than a pixel has not moved. With the camera and its effects everything does.
class StillWatch {
public:
    /// Once a frame, before it is drawn. So many pixels still count as none.
    void Look(const Camera& camera, std::uint32_t layers, float pixels = 1);

    int MovingFrames() const { return _movingFrames; }    // in a row, in which something moved
    int StillFrames() const { return _stillFrames; }      // in a row, in which nothing did
    bool IsKept() const { return _isKept; }               // the layers are to be seen in a picture of their own
    bool IsToBeKept() const { return _isToBeKept; }       // which is drawn in this frame

private:
    struct Setting {
        Rect Area;
        std::vector<Vector3> Corners;    // of the picture, out in the world
        std::uint32_t SeenLayers = 0;
        std::vector<const ImageEffect*> Effects;
        bool HasMirror = false;
    };
    struct Sight {
        const Drawn* Source = nullptr;
        const Mesh* Shape = nullptr;    // none: there is nothing to see
        std::uint32_t ShapeVersion = 0;
        std::size_t Look = 0;        // of its materials
        Vector3 Place, Side, Top;    // the last two are points on it, which tell how it is turned and how large it is
    };
    static Setting SettingOf(const Camera& camera);
    static Sight SightOf(Drawn& drawn, const View& view);
    bool IsSameSetting(const Camera& camera, const Setting& now, float pixels) const;

    Setting _setting;            // as it was when something moved,
    std::vector<Sight> _seen;    // and what was seen
    int _movingFrames = 0, _stillFrames = 0;
    bool _isKept = false, _isToBeKept = false;
};

}    // namespace Engine
