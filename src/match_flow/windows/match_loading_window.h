#pragma once

#include "ui/framework/windows/base_controller.h"

namespace UISystem {

/// Covers the screen while the lane is made ready, with a bar and a word of advice.
class MatchLoadingController : public BaseController {
public:
    void UpdateLoadingProgress(float percent);    // 0 to 1
};

}    // namespace UISystem
