#pragma once

#include <string>
#include <vector>

#include "engine/render/camera.h"
#include "engine/scene/scene_object.h"

/// Small tools for what is seen.
namespace Toolbox {

namespace CameraTools::ViewResizer {
/// So many pixels of content span the screen's width.
void Resize(Camera& camera, float targetWidth, float pixelsPerUnit);
}    // namespace CameraTools::ViewResizer

namespace Rendering {
/// Lets pictures drift over the surface of its object.
class Panner : public Component {
public:
    Vector2 Speed;                            // of the picture's size in a second
    std::vector<std::string> TextureNames;    // none: the main one

    void FixedUpdate() override;
};
}    // namespace Rendering

}    // namespace Toolbox
