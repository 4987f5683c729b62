/*
 * Builds and runs the chat's controls: a shortcut button, a panel of emojis and phrases, and a
 * bubble for each player. A press on a word goes to Send, which closes the panel, starts a pause,
 * shows the player's bubble and raises OnSent; the opponent's words come in through Answer. Both
 * components count their time down in Update, the bubble to hide its paper and the chat to enable
 * its button again.
 */
#include "match_flow/chat/emoji_chat.h"

#include "engine/scene/catalogue.h"
#include "engine/scene/time.h"
#include "foundation/config/settings.h"
#include "match_flow/constants.h"
#include "match_flow/hud/pop.h"
#include "model/progression/emoji_chat.h"
#include "network/data/config_system.h"
#include "network/data/entity_templates_holder.h"

using namespace Kit;

namespace Game {
namespace {

Ref<Shared::Messages::EmojiChat::Emoji> FindEmoji(const Text& id) {
    const auto config = Client::ConfigLocator::GetTypedConfig<Shared::Messages::EmojiChat::EmojiConfig>();
    return config ? config->GetEmoji(id) : nullptr;
}

Ref<Sprite> PictureOf(const Shared::Messages::EmojiChat::Emoji& emoji) {
    // Null tells Say to show the emoji's message instead of a picture.
    if (emoji.Visual.IsBlank()) return nullptr;
    return Catalogue::Load<Sprite>(Client::EntityTemplatesHolder::GetPathToEmojiIcon(emoji.Visual));
}

}    // namespace

// ---- A bubble

Ref<EmojiBubble> EmojiBubble::Add(SceneObject& sheet, Vector2 corner) {
    const Ref<EmojiBubble> bubble = AddLayer(sheet, "EmojiBubble").Add<EmojiBubble>();
    const Ref<Plate> paper = AddPlate(bubble->Host(), {corner.X, corner.Y, 300, 150}, Paper(38));
    bubble->_paper = &paper->Host();
    // Centred on the 300 by 150 paper: (300 - 130) / 2 = 85 and (150 - 130) / 2 = 10. Picture and
    // words share this space, so Say fills one of them at a time.
    bubble->_emoji = AddPicture(paper->Host(), {85, 10, 130, 130}, "Emojis/hello");
    bubble->_words = AddText(paper->Host(), {14, 20, 272, 110}, "", Letters::Text, Cream);
    bubble->_words->SetTint(BrownLetters);
    bubble->_paper->SetActive(false);
    return bubble;
}

void EmojiBubble::Say(const Text& emojiId) {
    const auto emoji = FindEmoji(emojiId);
    // An unknown id is ignored, and a word that comes too early is dropped, not kept for later.
    if (!emoji || _timeLeft > 0) return;
    const Ref<Sprite> picture = PictureOf(*emoji);
    _emoji->Host().SetActive(static_cast<bool>(picture));
    if (picture) _emoji->SetSource(picture);
    _words->SetText(picture ? Text("") : emoji->Message);
    _paper->SetActive(true);
    PopAgain(*_paper);
    _timeLeft = ShowSeconds;
}

void EmojiBubble::Update() {
    if (_timeLeft <= 0) return;
    _timeLeft -= Time::FrameSeconds();
    if (_timeLeft <= 0) _paper->SetActive(false);
}

// ---- Button and panel

Ref<EmojiChat> EmojiChat::Add(SceneObject& sheet, Vector2 button, Vector2 playerBubble, Vector2 opponentBubble) {
    const Ref<EmojiChat> chat = AddLayer(sheet, "EmojiChat").Add<EmojiChat>();
    SceneObject& root = chat->Host();
    chat->_button = AddShortcut(root, {button.X, button.Y, 132, 132}, Pink);
    AddPicture(chat->_button->Face->Host(), {14, 12, 104, 104}, "Emojis/hello");
    chat->_button->Command().OnClick().Attach(Bind<&EmojiChat::OpenPanel>(chat.Get()));
    chat->_player = EmojiBubble::Add(root, playerBubble);
    chat->_opponent = EmojiBubble::Add(root, opponentBubble);
    chat->AddPanel(root);
    // Comes last because it uses both _button and _panel. The chat stays hidden until somebody
    // calls SwitchInput(true).
    chat->SwitchInput(false);
    return chat;
}

void EmojiChat::AddPanel(SceneObject& sheet) {
    SceneObject& panel = Kit::AddPanel(sheet, {24, 1460, 1032, 380}, Plum)->Host();
    _panel = &panel;
    float left = 32;
    for (const std::string& id : Constants::DefaultChatEmojiIds) {
        const Ref<FaceButton> button = AddShortcut(panel, {left, 44, 148, 148}, Violet);
        const auto emoji = FindEmoji(id);
        const auto picture = AddPicture(button->Face->Host(), {12, 10, 124, 124}, "Emojis/hello");
        if (emoji) picture->SetSource(PictureOf(*emoji));
        AddWord(button, id);
        // A width of 148 and a gap of 16. Six buttons fill the panel: 32 + 6 * 148 + 5 * 16 =
        // 1000, which leaves 32 of 1032 on the right.
        left += 164;
    }
    left = 34;
    for (const std::string& id : Constants::DefaultChatPhraseIds) {
        const auto phrase = FindEmoji(id);
        AddWord(AddButton(panel, {left, 230, 223, 96}, Blue, phrase ? phrase->Message.OrEmpty() : ""), id);
        // A width of 223 and a gap of 24, so four phrases end at 34 + 4 * 223 + 3 * 24 = 998, with
        // 34 left over.
        left += 247;
    }
    AddCloseButton(panel, {962, 0})->Command().OnClick().Attach(Bind<&EmojiChat::ClosePanel>(this));
}

void EmojiChat::AddWord(const Ref<UISystem::UIButton>& button, const std::string& emojiId) {
    button->Command().OnClick().Attach(Bind<&EmojiChat::Send>(this));
    // The handler is the same for each word, so Send needs this pair to find which id belongs to
    // the pressed button.
    _words.emplace_back(button, emojiId);
}

void EmojiChat::SwitchInput(bool isAvailable) {
    // The setting is read here and not watched: a change to it shows at the next call. The panel
    // closes either way, so it is never open without its button.
    _isAvailable = isAvailable && Settings::IsChatEnabled();
    _button->Host().SetActive(_isAvailable);
    _panel->SetActive(false);
}

void EmojiChat::Send(UISystem::UIButton& pressed) {
    _panel->SetActive(false);
    for (const auto& [button, emojiId] : _words) {
        if (button.Get() != &pressed) continue;
        // The pause and the bubble are set before OnSent is raised, so listeners find the chat
        // already waiting.
        _pause = Constants::DELAY_AFTER_EMOJI_SENDED;
        _button->SetEnable(false);
        _player->Say(emojiId);
        return OnSent.Raise(Text(emojiId));
    }
}

void EmojiChat::Update() {
    if (_pause <= 0) return;
    _pause -= Time::FrameSeconds();
    // Runs once for each pause, in the frame that takes it to zero or below; after that the check
    // at the top returns early.
    if (_pause <= 0) _button->SetEnable(true);
}

}    // namespace Game
