#include "match_flow/windows/pin_layout_tabs.h"

#include <algorithm>

#include "match_flow/windows/pin_layout_cell.h"
#include "model/configs/match/pin_layouts.h"
#include "ui/kit/pieces.h"

using namespace Kit;

namespace UISystem {

Ref<SelectPinLayoutTabHolder> SelectPinLayoutTabHolder::Add(SceneObject& parent, Box box) {
    return AddArea(parent, box, "Tabs").Add<SelectPinLayoutTabHolder>();
}

void SelectPinLayoutTabHolder::SetupPatterns(const List<Ref<Shared::Messages::Configs::RoomPinLayout>>& layouts,
                                             const Ref<Shared::Messages::Configs::PinLayoutConfig>& config) {
    constexpr float Gap = 24, Widest = 300, Height = 280;
    const auto old = Host().Children();
    for (const auto& tab : old) tab->DestroyNow();
    _tabs.clear();
    SelectedPinLayoutId = "";
    if (layouts.OrEmpty().empty()) return;

    const auto count = static_cast<float>(layouts.Count());
    const float whole = Rectangle::On(Host())->Width(), width = std::min((whole + Gap) / count - Gap, Widest);
    float left = (whole - (width + Gap) * count + Gap) / 2;
    for (const auto& layout : layouts) {
        const Ref<FaceButton> tab = AddShortcut(Host(), {left, 10, width, Height}, Blue);
        PinLayoutCell::Add(tab->Face->Host(), width * 0.087f)->SetupPattern(layout->LayoutID, config);
        tab->Command().OnClick().Attach(Bind<&SelectPinLayoutTabHolder::SwitchToTab>(this));
        _tabs.push_back({tab, layout->LayoutID});
        left += width + Gap;
    }
    SwitchToTab(*_tabs.front().Button);
}

void SelectPinLayoutTabHolder::SwitchToTab(UIButton& button) {
    for (const SelectPinLayoutTab& tab : _tabs) {
        const bool isChosen = tab.Button.Get() == &button;
        tab.Button->Dress(isChosen ? Gold : Blue, ShortcutRelief);
        if (isChosen) SelectedPinLayoutId = tab.PinLayoutId;
    }
}

}    // namespace UISystem
