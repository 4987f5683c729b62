#include "ui/meta_shell/popups/alert_window.h"

#include <utility>

#include "ui/framework/windows/window_registry.h"
#include "ui/framework/windows/windows_pool.h"
#include "ui/kit/window.h"

using namespace Kit;

namespace UISystem {
namespace {

constexpr float PanelWidth = 940, Edge = 42;
constexpr float TitleTop = 120, TextTop = 320, TextEnd = 560;

}    // namespace

class BaseAlertWindowView : public BaseView {
public:
    ELEMENTS((TitleLbl, Engine::Label), (TextLbl, Engine::Label), (Buttons, BaseAlertButtons), (CloseBtn, UIButton),
             (ImgWarningSign, SceneObject))

    /// Without a title the text stands in the middle.
    void ShowTexts(const Text& title, const Text& text) {
        TitleLbl->Host().SetActive(!title.IsBlank());
        TitleLbl->SetText(title.OrEmpty());
        TextLbl->SetText(text.OrEmpty());
        const float top = title.IsBlank() ? TitleTop : TextTop;
        Rectangle::On(TextLbl->Host())->SetAnchoredPosition({Edge, -top});
        Rectangle::On(TextLbl->Host())->SetHeight(TextEnd - top);
    }

    void LayOut(SceneObject& root) {
        const Kit::Window window = AddWindow(root, {70, 560, PanelWidth, 780}, PersonalKind, "");
        SceneObject& panel = window.Panel->Host();
        CloseBtn = window.BtnClose;
        SceneObject& sign = AddArea(panel, {380, -90, 180, 180}, "Sign");
        AddCard(sign, {0, 0, 180, 180}, Orange);
        AddText(sign, {0, 0, 180, 180}, "!", Letters::Huge, Orange)->SetSize(150);
        ImgWarningSign = &sign;
        TitleLbl = AddText(panel, {Edge, TitleTop, PanelWidth - 2 * Edge, 190}, "", Letters::Title);
        TitleLbl->SetTint(WarmLetters);
        TextLbl = AddText(panel, {Edge, TextTop, PanelWidth - 2 * Edge, TextEnd - TextTop}, "", Letters::Text);
        TextLbl->SetSize(44);
        Buttons = BaseAlertButtons::Add(panel, {Edge, 590, PanelWidth - 2 * Edge, 128});
    }
};

void BaseAlertWindowController::AddButton(HSVButtonType type, const std::string& text, const Callback<>& action) {
    if (IsActive()) return LocalView<BaseAlertWindowView>().Buttons->AddButton(type, text, action);
    _buttons.push_back({type, text, action});
}

void BaseAlertWindowController::SwitchWarningSign(bool isEnabled) {
    _hasWarningSign = isEnabled;
    if (IsActive()) LocalView<BaseAlertWindowView>().ImgWarningSign->SetActive(isEnabled);
}

void BaseAlertWindowController::OnWindowDidShow() {
    auto& view = LocalView<BaseAlertWindowView>();
    view.Buttons->Clear();    // another alert may have had this view
    for (const AlertButton& button : std::exchange(_buttons, {}))
        view.Buttons->AddButton(button.Type, button.Text, button.Action);
    view.ImgWarningSign->SetActive(_hasWarningSign);
    view.ShowTexts(_title, _text);
    view.CloseBtn->Host().SetActive(IsCloseBtnEnable);
    Listen(view.CloseBtn->Command().OnClick(), Bind<&BaseAlertWindowController::HandleClose>(this));
}

void BaseAlertWindowController::OnWindowWillHide() { _hasWarningSign = false; }

void BaseAlertWindowController::HandleClose(UIButton&) { WindowsPool::Instance().HideWindow(this); }

namespace {
const RegisterWindow<BaseAlertWindowController, BaseAlertWindowView> window;
}

}    // namespace UISystem
