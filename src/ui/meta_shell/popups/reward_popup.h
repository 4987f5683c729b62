#pragma once

#include "ui/framework/windows/base_controller.h"

namespace UISystem {

class UIButton;

/// Says that a reward has come. So far only the showroom opens it.
class RewardPopupController : public BaseController {
public:
    void OnWindowDidShow() override;

private:
    void HandleClose(UIButton&);
};

}    // namespace UISystem
