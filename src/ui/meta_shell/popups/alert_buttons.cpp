#include "ui/meta_shell/popups/alert_buttons.h"

#include <algorithm>

#include "ui/kit/pieces.h"

using namespace Kit;

namespace UISystem {
namespace {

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

Ref<BaseAlertButtons> BaseAlertButtons::Add(SceneObject& panel, Box box) {
    return AddArea(panel, box, "Buttons").Add<BaseAlertButtons>();
}

void BaseAlertButtons::AddButton(HSVButtonType type, const std::string& text, const Callback<>& action) {
    _buttons.push_back({type, text, action});
    LayOutAll();
}

void BaseAlertButtons::Clear() {
    _buttons.clear();
    LayOutAll();
}

void BaseAlertButtons::LayOutAll() {
    constexpr float Gap = 32, Single = 560;
    while (!Host().Children().empty()) Host().Children().back()->DestroyNow();

    const Vector2 size = Rectangle::On(Host())->Size();
    const auto count = static_cast<float>(_buttons.size());
    const float room = size.X - Gap * (count - 1);
    const float widest = count < 2 ? Single : room / count * 1.14f;
    const auto green = std::ranges::find(_buttons, HSVButtonType::Green, &AlertButton::Type);
    const std::size_t main = green == _buttons.end() ? _buttons.size() - 1 : green - _buttons.begin();
    float left = count < 2 ? (size.X - widest) / 2 : 0;
    for (std::size_t i = 0; i < _buttons.size(); ++i) {
        const AlertButton& data = _buttons[i];
        const float width = i == main ? widest : (room - widest) / (count - 1);
        const auto button = Kit::AddButton(Host(), {left, 0, width, size.Y}, ToneOf(data.Type), data.Text);
        button->Command().OnClick().Attach(Bind(button.Get(), [action = data.Action](UIButton&) { action(); }));
        left += width + Gap;
    }
}

}    // namespace UISystem
