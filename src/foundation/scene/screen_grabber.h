#pragma once

#include <vector>

#include "engine/render/camera.h"

/// Pictures of what cameras see at this moment, in any size, sharp or blurred.
namespace Toolbox::CameraTools::ScreenGrabber {

using Cameras = std::vector<Camera*>;    // in drawing order; all live ones unless told

/// A picture of that size.
Ref<Picture> Grab(int width, int height, const Cameras& cameras = Camera::All());
Ref<Picture> GrabWithBlur(int width, int height, float strength, int iterations,
                          const Cameras& cameras = Camera::All());
/// Into a picture that is there, in its own size.
void Grab(Picture& texture, const Cameras& cameras = Camera::All());
void GrabWithBlur(Picture& texture, float strength, int iterations, const Cameras& cameras = Camera::All());

}    // namespace Toolbox::CameraTools::ScreenGrabber
