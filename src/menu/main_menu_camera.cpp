#include "menu/main_menu_camera.h"

#include "engine/render/camera.h"

namespace UISystem {

void MainMenuCameraControl::ToProgress(float progress) {
    constexpr float WayMetres = 0.9f,
                    TurnDegrees = 9;    // to either side: the bowler stays in the picture's middle part
    const float aside = 2 * progress - 1;
    Host().SetLocalPosition({WayMetres * aside, 0, 0});
    Host().SetLocalAngles({0, TurnDegrees * aside, 0});
}

}    // namespace UISystem
