#pragma once

#include <vector>

#include "engine/core/event.h"
#include "engine/scene/scene_object.h"

namespace UISystem {

class UIButton;

/// Turns a row of buttons into tabs: one is selected, and only its content is shown.
class UITabHolder : public Component {
public:
    std::vector<Handle<UIButton>> Tabs;
    std::vector<Handle<SceneObject>> Contents;    // by tab; may be shorter
    Event<int> OnTabClicked;                      // the player chose a tab
    int SelectedTabIndex = -1;

    void SwitchToTab(int tabIndex);
    int SwitchToTab(const UIButton* tab);    // gives its index, -1 when it is none of the tabs

    void OnActivated() override;
    void OnDeactivated() override;

private:
    void HandleClick(UIButton& tab);
};

}    // namespace UISystem

using UISystem::UITabHolder;
