#pragma once

#include "common/services.h"
#include "ui/framework/windows/base_controller.h"

class GameTimer;

namespace UISystem {

class SeasonPassBuyPopupView;
class UIButton;

/// What the paid track of the present season gives, and how long the season runs.
class SeasonPassBuyPopupController : public BaseController {
public:
    explicit SeasonPassBuyPopupController(const Ref<Client::Services>& services);
    ~SeasonPassBuyPopupController() override;

    void OnWindowDidShow() override;
    void OnWindowWillHide() override;

private:
    SeasonPassBuyPopupView& Shown() const;
    void Setup();
    void ShowExtraPass();
    void ShowTimeLeft();
    void Close();
    void HandleClose(UIButton&) { Close(); }
    void HandleInfo(UIButton&);

    const Ref<Client::Services> _services;
    const Ref<GameTimer> _seasonPassTimer;
};

/// Explains the season pass.
class SeasonPassInfoController : public BaseController {
public:
    void OnWindowDidShow() override;

private:
    void HandleClose(UIButton&);
};

}    // namespace UISystem
