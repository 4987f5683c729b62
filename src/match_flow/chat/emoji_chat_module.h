#pragma once

#include "match_flow/chat/emoji_chat_bot.h"
#include "match_flow/chat/emoji_chat_output.h"
#include "match_flow/chat/emoji_chat_player_input.h"
#include "match_flow/chat/emoji_chat_trigger_helper.h"

namespace Game {

/// The chat of one match and of its result: brings together who speaks and where it is shown, and keeps the player's
/// button away while something else needs the screen. The match's window and the result's each lend it their own
/// button and bubbles.
class InGameEmojiChatModule : public Object {
public:
    explicit InGameEmojiChatModule(const Ref<Client::ClientAnalytic>& analytics) : _analytics(analytics) {}

    /// Who chats in the coming match.
    static inline Text SelectedBotProfileId = "";
    static void ChooseBotProfileId();

    void SetOpponent(const TurnParts& lane);    // once the lane has its controls
    const Ref<InGameEmojiChatTriggerHelper>& TriggerHelper() const { return _triggerHelper; }    // none before

    void Prepare(const Ref<InGameEmojiChatPlayerInput>& input, const Ref<InGameEmojiChatOutput>& output);
    void ToPostgameState();
    void Clear();

    // The button is there while the chat is enabled and available, and neither banner nor rack is in the way.
    void SwitchEnabled(bool isEnabled);    // in this match at all
    void SwitchInput(bool isAvailable);
    void OnTurnNotifierLabelChanged(bool isShowed);
    void OnBallSelectMenuSwitched(bool isOpened);
    void SwitchPlayerState(bool isPlayerTurn);    // a turn begins

    std::int32_t EmojiIngameSended = 0, EmojiIngameReceived = 0;
    std::int32_t EmojiPostgameSended = 0, EmojiPostgameReceived = 0;

private:
    void UpdateInputLockedState(bool isAvailable);
    void OnPlayerEmoji(const Text& emojiId);
    void OnEventTriggered(const Text& triggerId);
    void OnOpponentEmoji(const Text& emojiId);

    const Ref<Client::ClientAnalytic> _analytics;
    Ref<InGameEmojiChatTriggerHelper> _triggerHelper;
    Ref<InGameEmojiChatBotOpponentInput> _opponentInput;
    Handle<InGameEmojiChatPlayerInput> _playerInput;
    Handle<InGameEmojiChatOutput> _output;
    bool _isEnabled = true;
    bool _isIngame = true;
    bool _isPlayerTurn = true;
    bool _isTouchNotifierShowed = false;
    bool _isBallSelectMenuShowed = false;
};

}    // namespace Game
