#pragma once

#include "ui/framework/windows/base_controller.h"

namespace Client {
class PlayerData;
}

namespace UISystem {

class UIButton;

/// Tells once that the player's account has been brought back.
class UpdateInfoPopupController : public BaseController {
public:
    explicit UpdateInfoPopupController(const Ref<Client::PlayerData>& player) : _player(player) {}

    void OnWindowDidShow() override;

private:
    void HandleSupportButtonClick(UIButton&);
    void HandleOkButtonClick(UIButton&);

    const Ref<Client::PlayerData> _player;
};

}    // namespace UISystem
