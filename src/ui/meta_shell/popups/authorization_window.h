#pragma once

#include "engine/render/picture.h"
#include "ui/framework/windows/base_controller.h"

namespace UISystem {

/// The loading screen.
class AuthorizationWindowController : public BaseController {
public:
    static std::vector<Ref<Picture>> Pictures();    // large ones, the first thing that a player sees
    void FadeIn();                                  // over what was seen last; the next ones as well

    // 0…1
    void SetProgress(float progress);
    void UpdateProgress(float fromProgress, float toProgress, float time);    // seconds
};

}    // namespace UISystem
