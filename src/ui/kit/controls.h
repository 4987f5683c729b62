#pragma once

#include <string_view>
#include <vector>

#include "engine/ui/controls.h"
#include "ui/framework/controls/tab_holder.h"
#include "ui/kit/pieces.h"

namespace UISystem {
class TooltipButton;
}

namespace Kit {

/// Only the content of the chosen tab is shown, so lay the contents out first.
struct Tab {
    std::string_view Name;
    SceneObject* Content = nullptr;
};
Ref<UITabHolder> AddTabs(SceneObject& parent, Box box, const std::vector<Tab>& tabs, const Tone& chosen = Gold);

/// 150 × 80. The whole box of a line takes the tap.
Ref<Toggle> AddSwitch(SceneObject& parent, Vector2 corner);
Ref<Toggle> AddSwitchLine(SceneObject& parent, Box box, std::string_view picture, std::string_view words);

/// A line to type in; the hint is seen while it is empty.
Ref<TextInput> AddField(SceneObject& parent, Box box, std::string_view hint);

/// How many of something: the buttons tell the game, which writes the number.
struct Counter {
    Ref<FaceButton> Less, More;
    Ref<Engine::Label> Number;
};
Counter AddCounter(SceneObject& parent, Box box);

/// A question mark that explains; its Title and Description are set on it.
Ref<UISystem::TooltipButton> AddHelp(SceneObject& parent, Vector2 middle);

}    // namespace Kit
