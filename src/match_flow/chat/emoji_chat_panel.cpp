#include "match_flow/chat/emoji_chat_panel.h"

#include "common/constants.h"
#include "match_flow/chat/emoji_chat_output.h"
#include "match_flow/hud/pop.h"
#include "model/progression/emoji_chat.h"
#include "network/data/config_system.h"

using namespace Kit;

namespace Game {

Ref<InGameEmojiChatPanel> InGameEmojiChatPanel::Add(SceneObject& sheet, float top) {
    SceneObject& root = AddPanel(sheet, {24, top, 1032, 380}, Plum)->Host();
    const Ref<InGameEmojiChatPanel> panel = root.Add<InGameEmojiChatPanel>();
    panel->_shown = root.Add<ShrinksAway>([](ShrinksAway& shrinks) { shrinks.Seconds = 0.2f; });
    const auto config = Client::ConfigLocator::GetTypedConfig<Shared::Messages::EmojiChat::EmojiConfig>();
    const auto find = [&](const std::string& id) { return config ? config->GetEmoji(id) : nullptr; };
    float left = 32;
    for (const std::string& id : Constants::DefaultChatEmojiIds) {
        const auto emoji = find(id);
        if (!emoji) continue;
        const Ref<FaceButton> button = AddShortcut(root, {left, 44, 148, 148}, Violet);
        AddPicture(button->Face->Host(), {12, 10, 124, 124}, "Emojis/hello")->SetSource(PictureOf(*emoji));
        panel->AddWord(button, id);
        left += 164;
    }
    left = 34;
    for (const std::string& id : Constants::DefaultChatPhraseIds) {
        const auto phrase = find(id);
        if (!phrase) continue;
        panel->AddWord(AddButton(root, {left, 230, 223, 96}, Blue, phrase->Message.OrEmpty()), id);
        left += 247;
    }
    AddCloseButton(root, {1000, 10})->Command().OnClick().Attach(Bind<&InGameEmojiChatPanel::Close>(panel.Get()));
    ComeIn(root, Way::Grows);
    root.SetActive(false);
    return panel;
}

void InGameEmojiChatPanel::AddWord(const Ref<UISystem::UIButton>& button, const std::string& emojiId) {
    button->Command().OnClick().Attach(Bind<&InGameEmojiChatPanel::Choose>(this));
    _words.emplace_back(button, emojiId);
}

void InGameEmojiChatPanel::ShowPanel() { _shown->SwitchTo(true); }
void InGameEmojiChatPanel::HidePanel() { _shown->SwitchTo(false); }
bool InGameEmojiChatPanel::IsShown() const { return _shown->IsShown(); }

void InGameEmojiChatPanel::Choose(UISystem::UIButton& pressed) {
    HidePanel();
    for (const auto& [button, emojiId] : _words)
        if (button.Get() == &pressed) return OnEmojiClicked.Raise(emojiId);
}

}    // namespace Game
