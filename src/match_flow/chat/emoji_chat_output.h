#pragma once

#include "engine/core/text.h"
#include "foundation/sound/sound_behaviour.h"
#include "ui/kit/pieces.h"

namespace Shared::Messages::EmojiChat {
struct Emoji;
}

namespace Game {

class ShrinksAway;

Ref<Sprite> PictureOf(const Shared::Messages::EmojiChat::Emoji& emoji);    // none of a phrase

/// What somebody says, for two seconds beside his plate.
class InGameEmojiChatBubble : public Component {
public:
    static constexpr float EMOJI_WIDTH = 214, PHRASE_WIDTH = 374, SHOW_DURATION = 2;

    /// Below the tip, which points up to whoever speaks; an opponent's bubble grows to the left.
    static Ref<InGameEmojiChatBubble> Add(SceneObject& sheet, Vector2 tip, bool isPlayer);

    void PointAt(Vector2 tip) { _tip = tip; }    // from the next word on
    void ShowEmoji(const Text& emojiId);         // nothing while the last word still stands
    bool IsShown() const { return _timeLeft > 0; }

    void Update() override;

private:
    Handle<ShrinksAway> _all;
    Handle<Plate> _paper;
    Handle<Image> _imgEmoji;
    Handle<Label> _lblMessage;
    Handle<SoundBehaviour> _sound;
    Vector2 _tip;
    bool _isPlayer = true;
    float _timeLeft = 0;
};

/// The bubbles of both players.
class InGameEmojiChatOutput : public Component {
public:
    static Ref<InGameEmojiChatOutput> Add(SceneObject& sheet, Vector2 playerTip, Vector2 opponentTip);

    void ShowPlayerEmoji(const Text& emojiId) { _playerBubble->ShowEmoji(emojiId); }
    void ShowOpponentEmoji(const Text& emojiId) { _oppBubble->ShowEmoji(emojiId); }
    void PointOpponentAt(Vector2 tip) { _oppBubble->PointAt(tip); }

private:
    Handle<InGameEmojiChatBubble> _playerBubble, _oppBubble;
};

}    // namespace Game
