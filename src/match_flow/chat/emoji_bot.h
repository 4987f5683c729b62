#pragma once

#include <vector>

#include "engine/core/event.h"
#include "engine/core/map.h"
#include "match_rules/records/frame_info.h"
#include "model/progression/emoji_chat.h"

namespace Game {

/// The opponent in the chat: now and then it has something to say about what happens, after a moment of thought.
class EmojiBot : public Object {
public:
    using EventType = Shared::Messages::EmojiChat::EventType;
    using FrameInfo = Shared::Messages::Models::FrameInfo;

    /// Without a profile one is chosen by chance.
    explicit EmojiBot(const Text& profileId = "");

    Event<const Text&> OnEmoji;

    void OnGameStarted() { React({EventType::game_start}); }
    void OnThrowEnded(const std::vector<FrameInfo>& frames, bool isPlayerTurn);
    void OnGameResult(bool isWon, bool isLost, int playerScore, int opponentScore);
    void OnPlayerEmoji(const Text& emojiId, bool isInGame);

private:
    using EventTrigger = Shared::Messages::EmojiChat::EventTrigger;

    void React(const std::vector<EventType>& happenings);    // to one of them at most
    void Answer();

    const Ref<Shared::Messages::EmojiChat::EmojiConfig> _config;
    Ref<Shared::Messages::EmojiChat::BotProfile> _profile;
    Ref<EventTrigger> _pending;    // being thought about
};

}    // namespace Game
