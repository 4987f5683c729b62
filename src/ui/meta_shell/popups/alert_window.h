#pragma once

#include <string>
#include <vector>

#include "engine/core/text.h"
#include "ui/framework/windows/base_controller.h"
#include "ui/meta_shell/popups/alert_buttons.h"

namespace UISystem {

class UIButton;

/// Asks the player something. A button only runs its action: whoever opened the alert hides it there.
class BaseAlertWindowController : public BaseController {
public:
    BaseAlertWindowController(Text title, Text text) : _title(std::move(title)), _text(std::move(text)) {}

    // Before it is shown or while it is open.
    void AddButton(HSVButtonType type, const std::string& text, const Callback<>& action);
    void SwitchWarningSign(bool isEnabled);

    bool IsCloseBtnEnable = false;    // settled before it is shown

    void OnWindowDidShow() override;
    void OnWindowWillHide() override;

private:
    void HandleClose(UIButton&);

    const Text _title, _text;
    bool _hasWarningSign = false;
    std::vector<AlertButton> _buttons;    // until it is shown
};

}    // namespace UISystem
