#include "ui/meta_shell/popups/alert_window.h"

#include <algorithm>

#include "ui/framework/windows/window_registry.h"
#include "ui/framework/windows/windows_pool.h"
#include "ui/kit/window.h"

using namespace Kit;

namespace UISystem {
namespace {

constexpr float PanelWidth = 940, Edge = 42, Gap = 32, ButtonHeight = 128;
constexpr float TitleTop = 120, TextTop = 320, TextEnd = 560;

const Tone& ToneOf(HSVButtonType color) {
    switch (color) {
        case HSVButtonType::Red:
            return Kit::Red;
        case HSVButtonType::Green:
            return Kit::Green;
        case HSVButtonType::Blue:
            return Kit::Blue;
        case HSVButtonType::Violet:
            return Kit::Violet;
        case HSVButtonType::Grayscale:
            return Kit::Grey;
    }
    return Kit::Grey;
}

}    // namespace

class BaseAlertWindowView : public BaseView {
public:
    ELEMENTS((TitleLbl, Engine::Label), (TextLbl, Engine::Label), (Buttons, SceneObject), (CloseBtn, UIButton),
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
        Buttons = &AddArea(panel, {0, 590, PanelWidth, ButtonHeight}, "Buttons");
    }
};

void BaseAlertWindowController::AddButton(HSVButtonType color, const std::string& text, const Callback<>& action) {
    _buttons.push_back({color, text, action});
    if (IsActive()) ShowButtons();
}

void BaseAlertWindowController::SwitchWarningSign(bool isEnabled) {
    _hasWarningSign = isEnabled;
    if (IsActive()) LocalView<BaseAlertWindowView>().ImgWarningSign->SetActive(isEnabled);
}

void BaseAlertWindowController::OnWindowDidShow() {
    auto& view = LocalView<BaseAlertWindowView>();
    ShowButtons();
    view.ImgWarningSign->SetActive(_hasWarningSign);
    view.ShowTexts(_title, _text);
    view.CloseBtn->Host().SetActive(IsCloseBtnEnable);
    Listen(view.CloseBtn->Command().OnClick(), Bind<&BaseAlertWindowController::HandleClose>(this));
}

void BaseAlertWindowController::OnWindowWillHide() {
    _hasWarningSign = false;
    _buttons.clear();
}

/// In the order in which they were added; the green one, which goes on, is the widest.
void BaseAlertWindowController::ShowButtons() {
    SceneObject& row = *LocalView<BaseAlertWindowView>().Buttons;
    while (!row.Children().empty()) row.Children().back()->DestroyNow();

    const auto count = static_cast<float>(_buttons.size());
    const float room = PanelWidth - 2 * Edge - Gap * (count - 1);
    const float widest = count < 2 ? 560 : room / count * 1.14f;
    const auto green = std::ranges::find(_buttons, HSVButtonType::Green, &ButtonData::Color);
    const std::size_t main = green == _buttons.end() ? _buttons.size() - 1 : green - _buttons.begin();
    float left = count < 2 ? (PanelWidth - widest) / 2 : Edge;
    for (std::size_t i = 0; i < _buttons.size(); ++i) {
        const ButtonData& data = _buttons[i];
        const float width = i == main ? widest : (room - widest) / (count - 1);
        const auto button = Kit::AddButton(row, {left, 0, width, ButtonHeight}, ToneOf(data.Color), data.Text);
        button->Command().OnClick().Attach(Bind(button.Get(), [action = data.Action](UIButton&) { action(); }));
        left += width + Gap;
    }
}

void BaseAlertWindowController::HandleClose(UIButton&) { WindowsPool::Instance().HideWindow(this); }

namespace {
const RegisterWindow<BaseAlertWindowController, BaseAlertWindowView> window;
}

}    // namespace UISystem
