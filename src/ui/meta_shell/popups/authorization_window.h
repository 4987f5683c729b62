#pragma once

#include "ui/framework/windows/base_controller.h"

namespace UISystem {

/// The loading screen.
class AuthorizationWindowController : public BaseController {
public:
    // 0…1
    void SetProgress(float progress);
    void UpdateProgress(float fromProgress, float toProgress, float time);    // seconds
};

}    // namespace UISystem
