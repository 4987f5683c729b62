#pragma once

#include <vector>

#include "gameplay/turn/turn_state_machine.h"
#include "match_rules/records/frame_info.h"
#include "model/progression/emoji_chat.h"
#include "protocol/messages/match_completed.h"

namespace Game {

/// Notices what happens in a match, and now and then announces it after a moment of thought: the opponent's cue to say
/// something. While it thinks about one thing, all others pass by.
class InGameEmojiChatTriggerHelper : public Object {
public:
    using EventType = Shared::Messages::EmojiChat::EventType;
    using FrameInfo = Shared::Messages::Models::FrameInfo;
    using CompletedState = Shared::Messages::MatchCompleted::CompletedState;
    static constexpr int MIN_BALL_CHANGE_COUNT = 2;
    static constexpr float PLAYER_TURN_DURATION_WAITING = 15;    // seconds, until a turn is slow

    explicit InGameEmojiChatTriggerHelper(const TurnParts& lane);

    Event<const Text&> OnEventTriggered;    // the trigger's id

    void Setup();    // from now on
    void Clear();
    void ToIngameState() { _isIngame = true; }
    void ToPostgameState() { _isIngame = false; }

    void OnGameStarted() { React(EventType::game_start); }
    void PlayerStartTurn(bool isPlayerTurn);    // or the opponent
    void OnThrowEnded(const Map<Text, std::vector<FrameInfo>>& infos, const Text& playerId);
    void OnPlayerEmoji(const Text& emojiId);
    void OnGameResultShowed(CompletedState result, int playerScore, int opponentScore);

private:
    using EventTrigger = Shared::Messages::EmojiChat::EventTrigger;

    void OnThrowStatus(Core::SlingshotThrowStatus status);
    void OnExtraEffect(ExtraEffectHelper::ExtraEffectType effect);
    void OnBallSelected(const Text& ballId);
    void OnLongTurn() { React(EventType::player_long_turn); }

    void React(EventType happening) { React({happening}, "Trigger: {0}, Check chance: {1}, Is Success: {2}"); }
    /// To the most important one, when chance has it.
    void React(const std::vector<EventType>& happenings,
               const char* told = "Triggers: {0}, Check chance: {1}, is Success: {2}");
    void Announce();

    const Ref<Shared::Messages::EmojiChat::EmojiConfig> _config;
    const Handle<ISlingshot> _slingshot;
    const Ref<ExtraEffectHelper> _effects;
    const Ref<BallSelectModule> _balls;
    Ref<EventTrigger> _delayedTrigger;    // being thought about
    int _ballChangeCount = 0;             // in this turn
    bool _isPlayerTurn = true;
    bool _isIngame = true;
};

}    // namespace Game
