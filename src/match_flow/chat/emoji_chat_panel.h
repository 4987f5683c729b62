#pragma once

#include <vector>

#include "engine/core/event.h"
#include "engine/core/text.h"
#include "ui/kit/pieces.h"

namespace Game {

class ShrinksAway;

/// The emojis and phrases that one may choose from. It closes after each.
class InGameEmojiChatPanel : public Component {
public:
    static Ref<InGameEmojiChatPanel> Add(SceneObject& sheet, float top);

    Event<const Text&> OnEmojiClicked;    // the emoji's id

    void ShowPanel();
    void HidePanel();
    bool IsShown() const;

private:
    void AddWord(const Ref<UISystem::UIButton>& button, const std::string& emojiId);
    void Choose(UISystem::UIButton& pressed);
    void Close(UISystem::UIButton&) { HidePanel(); }

    Handle<ShrinksAway> _shown;
    std::vector<std::pair<Handle<UISystem::UIButton>, Text>> _words;    // with the emojis' ids
};

}    // namespace Game
