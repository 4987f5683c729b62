#pragma once

#include "common/services.h"
#include "ui/framework/windows/base_controller.h"

namespace UISystem {

class BuyGoldPopupView;
class UIButton;

/// Tells how much gold is missing. Call Setup, then show it.
class BuyGoldPopupController : public BaseController {
public:
    explicit BuyGoldPopupController(const Ref<Client::Services>& services);

    void Setup(std::uint64_t neededGold);

    void OnWindowDidShow() override;

private:
    BuyGoldPopupView& Shown() const;
    void ShowNeeded();
    void HandleClose(UIButton&);

    const Ref<Client::Services> _services;
    std::uint64_t _neededGold = 0;
};

}    // namespace UISystem
