#include "ui/meta_shell/popups/info_popup.h"

#include "foundation/util/ui_utils.h"
#include "ui/framework/controls/button.h"
#include "ui/framework/windows/window_registry.h"
#include "ui/framework/windows/windows_pool.h"
#include "ui/kit/window.h"

using namespace Kit;

namespace UISystem {

class InfoPopupView : public BaseView {
public:
    ELEMENTS((LblTitle, Engine::Label), (LblMessage, Engine::Label), (BtnClose, UIButton), (BtnOk, UIButton))

    void LayOut(SceneObject& root) {
        const Kit::Window window = AddWindow(root, {90, 620, 900, 640}, ArsenalKind, " ");
        LblTitle = window.Title;
        BtnClose = window.BtnClose;
        SceneObject& panel = window.Panel->Host();
        SceneObject& paper = AddPlate(panel, {40, 110, 820, 330}, Paper(40))->Host();
        LblMessage = AddText(paper, {40, 20, 740, 290}, "", Letters::Text, Cream);
        LblMessage->SetSize(42);
        LblMessage->SetTint(BrownLetters);
        BtnOk = AddButton(panel, {270, 476, 360, 120}, Green, "OK");
    }
};

void InfoPopupController::Setup(const Text& title, const Text& message) {
    _title = title;
    _message = message;
    if (IsActive()) ShowWords();
}

void InfoPopupController::OnWindowDidShow() {
    auto& view = LocalView<InfoPopupView>();
    Listen(view.BtnClose->Command().OnClick(), Bind<&InfoPopupController::HandleClose>(this));
    Listen(view.BtnOk->Command().OnClick(), Bind<&InfoPopupController::HandleClose>(this));
    ShowWords();
}

void InfoPopupController::ShowWords() {
    auto& view = LocalView<InfoPopupView>();
    view.LblTitle->SetText(UIUtils::GetUpperString(_title.OrEmpty()));
    view.LblMessage->SetText(_message);
}
void InfoPopupController::HandleClose(UIButton&) { WindowsPool::Instance().HideWindow(this); }

namespace {
const RegisterWindow<InfoPopupController, InfoPopupView> window;
}

}    // namespace UISystem
