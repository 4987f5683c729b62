#pragma once

#include "engine/core/text.h"
#include "ui/framework/windows/base_controller.h"

namespace UISystem {

class UIButton;

/// A title and a few lines that explain something.
class InfoPopupController : public BaseController {
public:
    void Setup(const Text& title, const Text& message);

    void OnWindowDidShow() override;

private:
    void ShowWords();
    void HandleClose(UIButton&);

    Text _title = "", _message = "";
};

}    // namespace UISystem
