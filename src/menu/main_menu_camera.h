#pragma once

#include "engine/scene/scene_object.h"

namespace UISystem {

/// Carries the camera of the menu's hall along as the pages slide. Sits on the object that holds the camera.
class MainMenuCameraControl : public Component {
public:
    void ToProgress(float progress);    // 0 at the first page, 1 at the last
};

}    // namespace UISystem

using UISystem::MainMenuCameraControl;
