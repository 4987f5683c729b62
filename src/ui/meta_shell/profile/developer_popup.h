#pragma once

#include "common/services.h"
#include "engine/core/task.h"
#include "ui/framework/controls/button.h"
#include "ui/framework/windows/base_controller.h"
#include "ui/framework/windows/base_view.h"
#include "ui/framework/windows/fields.h"

namespace Shared::Messages {
struct CheatRatingResponse;
struct CheatSilverResponse;
struct WipePlayerResponse;
}    // namespace Shared::Messages

namespace UISystem {

class DeveloperPopupView : public BaseView {
public:
    ELEMENTS((BtnClose, UIButton), (DebugUIToggle, Engine::Toggle), (BtnUnlock, UIButton), (BtnGetMoney, UIButton),
             (BtnResetAccount, UIButton), (BtnSendLog, UIButton))
    void LayOut(SceneObject& root);
};

/// Shortcuts for whoever develops the game. The settings lead here in a developer's build only, and the server helps
/// only those it knows.
class DeveloperPopupController : public BaseController {
public:
    explicit DeveloperPopupController(const Ref<Client::Services>& services) : _services(services) {}

    void OnWindowDidShow() override;

private:
    void HandleClose(UIButton&);
    void HandleDebugUI(bool isOn);
    void HandleUnlock(UIButton&);
    void HandleGetMoney(UIButton&);
    void HandleResetAccount(UIButton&);
    void HandleSendLog(UIButton&);
    void HandleReset(const Ref<Shared::Messages::WipePlayerResponse>& answer);

    const Ref<Client::Services> _services;
    Task<> _leaving;
};

}    // namespace UISystem
