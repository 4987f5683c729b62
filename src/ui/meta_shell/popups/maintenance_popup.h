#pragma once

#include "engine/core/text.h"
#include "ui/framework/windows/base_controller.h"

namespace UISystem {

/// Tells that the game is closed for a while, in the server's words, and where there is news of it.
class MaintenancePopupController : public BaseController {
public:
    explicit MaintenancePopupController(Text title) : _title(std::move(title)) {}

    void OnWindowDidShow() override;

private:
    const Text _title;
};

}    // namespace UISystem
