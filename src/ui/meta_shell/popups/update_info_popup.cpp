#include "ui/meta_shell/popups/update_info_popup.h"

#include "foundation/config/call_support.h"
#include "player/player_data.h"
#include "ui/framework/windows/window_registry.h"
#include "ui/framework/windows/windows_pool.h"
#include "ui/kit/window.h"

using namespace Kit;

namespace UISystem {

class UpdateInfoPopupView : public BaseView {
public:
    ELEMENTS((BtnSupport, UIButton), (BtnOk, UIButton))

    void LayOut(SceneObject& root) {
        const Kit::Window window = AddWindow(root, {90, 620, 900, 640}, PersonalKind, "WELCOME BACK!");
        if (window.BtnClose) window.BtnClose->Host().SetActive(false);
        SceneObject& panel = window.Panel->Host();
        AddText(panel, {50, 110, 800, 300},
                "Your account has been recovered.\nIs anything missing?\nOur support will help you.", Letters::Text)
            ->SetSize(44);
        BtnSupport = AddButton(panel, {50, 470, 370, 120}, Blue, "SUPPORT");
        BtnOk = AddButton(panel, {450, 470, 400, 120}, Green, "OK");
    }
};

void UpdateInfoPopupController::OnWindowDidShow() {
    auto& view = LocalView<UpdateInfoPopupView>();
    Listen(view.BtnSupport->Command().OnClick(), Bind<&UpdateInfoPopupController::HandleSupportButtonClick>(this));
    Listen(view.BtnOk->Command().OnClick(), Bind<&UpdateInfoPopupController::HandleOkButtonClick>(this));
}

void UpdateInfoPopupController::HandleSupportButtonClick(UIButton&) {
    UIUtils::CallSupport(_player->PlayerId.Value().OrEmpty());
}
void UpdateInfoPopupController::HandleOkButtonClick(UIButton&) { WindowsPool::Instance().HideWindow(this); }

namespace {
const RegisterWindow<UpdateInfoPopupController, UpdateInfoPopupView> window;
}

}    // namespace UISystem
