#include "ui/framework/controls/tab_holder.h"

#include "ui/framework/controls/button.h"

namespace UISystem {

void UITabHolder::SwitchToTab(int tabIndex) {
    if (tabIndex >= 0 && tabIndex < int(Tabs.size())) SwitchToTab(Tabs[tabIndex].Get());
}

int UITabHolder::SwitchToTab(const UIButton* tab) {
    int selected = -1;
    for (int i = 0; i < int(Tabs.size()); ++i) {
        const Ref<UIButton> button = Tabs[i].Lock();
        const bool isSelected = tab && button == tab;
        if (isSelected) selected = i;
        if (button) {
            button->SetEnable(!isSelected);
            button->SetState(isSelected ? ButtonState::Selected : ButtonState::Normal);
        }
        if (i < int(Contents.size()) && Contents[i]) Contents[i]->SetActive(isSelected);
    }
    SelectedTabIndex = selected;
    return selected;
}

void UITabHolder::OnActivated() {
    for (const Handle<UIButton>& tab : Tabs) {
        if (tab) tab->Command().OnClick().Attach(Bind<&UITabHolder::HandleClick>(this));
    }
    SwitchToTab(0);
}
void UITabHolder::OnDeactivated() {
    for (const Handle<UIButton>& tab : Tabs) {
        if (tab) tab->Command().OnClick().Detach(Bind<&UITabHolder::HandleClick>(this));
    }
}

void UITabHolder::HandleClick(UIButton& tab) {
    const int index = SwitchToTab(&tab);
    if (index >= 0) OnTabClicked.Raise(index);
}

}    // namespace UISystem
