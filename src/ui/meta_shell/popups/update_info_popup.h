#pragma once

#include "common/services.h"
#include "ui/framework/windows/base_controller.h"

namespace UISystem {

class UIButton;

/// Tells once that the player's account has been brought back.
class UpdateInfoPopupController : public BaseController {
public:
    explicit UpdateInfoPopupController(const Ref<Client::Services>& services) : _services(services) {}

    void OnWindowDidShow() override;

private:
    void HandleSupportButtonClick(UIButton&);
    void HandleOkButtonClick(UIButton&);

    const Ref<Client::Services> _services;
};

}    // namespace UISystem
