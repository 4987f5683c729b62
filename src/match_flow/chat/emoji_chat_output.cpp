#include "match_flow/chat/emoji_chat_output.h"

#include "engine/scene/catalogue.h"
#include "engine/scene/time.h"
#include "match_flow/hud/pop.h"
#include "model/progression/emoji_chat.h"
#include "network/data/config_system.h"
#include "network/data/entity_templates_holder.h"

using namespace Kit;

namespace Game {

Ref<Sprite> PictureOf(const Shared::Messages::EmojiChat::Emoji& emoji) {
    if (emoji.Visual.IsBlank()) return nullptr;
    return Catalogue::Load<Sprite>(Client::EntityTemplatesHolder::GetPathToEmojiIcon(emoji.Visual));
}

// ---- A bubble

namespace {

constexpr float EmojiHeight = 170, PhraseHeight = 118, TipSize = 44, TipInset = 60;

void Place(const Component& thing, Box box) {
    Rectangle::On(thing.Host())->Place({0, 1}, {box.Left, -box.Top}, {box.Width, box.Height});
}

}    // namespace

Ref<InGameEmojiChatBubble> InGameEmojiChatBubble::Add(SceneObject& sheet, Vector2 tip, bool isPlayer) {
    SceneObject& layer = AddLayer(sheet, isPlayer ? "PlayerBubble" : "OpponentBubble");
    const Ref<InGameEmojiChatBubble> bubble = layer.Add<InGameEmojiChatBubble>();
    bubble->_tip = tip;
    bubble->_isPlayer = isPlayer;
    SceneObject& speech = AddArea(layer, {}, "Speech");    // grows out of the tip
    bubble->_all = speech.Add<ShrinksAway>();
    SceneObject& corner = AddPlate(speech, {}, Paper(8))->Host();
    Rectangle::On(corner)->Place({0.5f, 0.5f}, {0, -TipSize / 2}, {TipSize, TipSize});
    corner.SetLocalAngles({0, 0, 45});
    bubble->_paper = AddPlate(speech, {}, Paper(44));
    SceneObject& paper = bubble->_paper->Host();
    bubble->_imgEmoji = AddPicture(paper, {}, "Emojis/hello");
    bubble->_lblMessage = AddText(paper, {}, "", Letters::Text, Cream);
    bubble->_lblMessage->SetSize(50);
    bubble->_lblMessage->SetTint(BrownLetters);
    bubble->_sound = layer.Add<SoundBehaviour>();
    speech.SetActive(false);
    return bubble;
}

void InGameEmojiChatBubble::ShowEmoji(const Text& emojiId) {
    const auto config = Client::ConfigLocator::GetTypedConfig<Shared::Messages::EmojiChat::EmojiConfig>();
    const auto emoji = config ? config->GetEmoji(emojiId) : nullptr;
    if (!emoji || IsShown()) return;
    const Ref<Sprite> picture = PictureOf(*emoji);
    const float width = picture ? EMOJI_WIDTH : PHRASE_WIDTH, height = picture ? EmojiHeight : PhraseHeight;
    constexpr float Picture = 138;
    Place(*_all, {_tip.X - 2, _tip.Y, 4, 4});
    Place(*_paper, {_isPlayer ? -TipInset : TipInset - width, TipSize / 2, width, height});
    Place(*_imgEmoji, {(width - Picture) / 2, (height - Picture) / 2, Picture, Picture});
    Place(*_lblMessage, {14, 0, width - 28, height});
    _imgEmoji->Host().SetActive(static_cast<bool>(picture));
    if (picture) _imgEmoji->SetSource(picture);
    _lblMessage->SetText(picture ? Text("") : emoji->Message);
    _all->SwitchTo(true);
    PopAgain(_all->Host());
    _sound->Play(SoundTypes::EmojiChatBubble, false);
    constexpr float Opening = 0.15f;
    _timeLeft = Opening + SHOW_DURATION;
}

void InGameEmojiChatBubble::Update() {
    if (!IsShown()) return;
    _timeLeft -= Time::FrameSeconds();
    if (!IsShown()) _all->SwitchTo(false);
}

// ---- Both

Ref<InGameEmojiChatOutput> InGameEmojiChatOutput::Add(SceneObject& sheet, Vector2 playerTip, Vector2 opponentTip) {
    const Ref<InGameEmojiChatOutput> output = AddLayer(sheet, "EmojiChatOutput").Add<InGameEmojiChatOutput>();
    output->_playerBubble = InGameEmojiChatBubble::Add(output->Host(), playerTip, true);
    output->_oppBubble = InGameEmojiChatBubble::Add(output->Host(), opponentTip, false);
    return output;
}

}    // namespace Game
