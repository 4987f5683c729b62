#pragma once

#include "engine/core/start_empty.h"
#include "model/configs/base_config.h"

/// Which match events set off a reaction in the emoji chat, and what each bot opponent may send.
/// Look-ups give the first match in list order, or none.
namespace Shared::Messages::EmojiChat {

/// The results of the player (1 to 10) and of the opponent (11 to 20) run in the same order, and so do
/// the chat events in a match (27 to 36) and after it (50 to 59).
ENUM(EventType, int32_t, game_start, player_strike, player_2_strike, player_3_strike, player_spare, player_split,
     player_split_converted, player_1_pin, player_miss, player_nice, player_open, opp_strike, opp_2_strike,
     opp_3_strike, opp_spare, opp_split, opp_split_converted, opp_1_pin, opp_miss, opp_nice, opp_open, player_good,
     player_great, player_perfect, opp_good, opp_great, opp_perfect, chat_angry, chat_cool, chat_cry, chat_lol,
     chat_thanks, chat_ns, chat_gg, chat_gl, chat_hello, chat_oops, player_luck, player_focus, player_crit,
     player_ball_change, player_long_turn, post_player_win, post_player_lose, post_player_70, post_player_90,
     post_opp_70, post_opp_90, post_player_30, post_opp_30, post_chat_angry, post_chat_cool, post_chat_cry,
     post_chat_lol, post_chat_thanks, post_chat_ns, post_chat_gg, post_chat_gl, post_chat_hello, post_chat_oops)

struct EventTrigger : Record {
    FIELDS((Id, Text), (Event, EventType), (TriggerChance, float), (Priority, int32_t),    // lowest first
           (MinReactionTime, float), (MaxReactionTime, float))                             // seconds
};

struct Emoji : Record {
    FIELDS((Id, Text), (Visual, Text), (Message, Text))
};

struct BotReaction : Record {
    FIELDS((Id, Text), (TriggerId, Text), (AvailableEmojis, List<Text>), (ReactionsCount, int32_t))
    BotReaction() { StartEmpty(AvailableEmojis); }
};

struct BotProfile : Record {
    FIELDS((Id, Text), (Reactions, List<Ref<BotReaction>>))

    Ref<BotReaction> GetReaction(const EventTrigger& trigger) const;
};

struct EmojiConfig : Configs::BaseConfig, Configs::IValidableConfig {
    FIELDS((EventTriggers, List<Ref<EventTrigger>>), (Emojis, List<Ref<Emoji>>), (BotProfiles, List<Ref<BotProfile>>))
    EmojiConfig() { StartEmpty(EventTriggers, Emojis, BotProfiles); }

    Ref<EventTrigger> GetTrigger(EventType eventType) const;
    Ref<Emoji> GetEmoji(const Text& id) const;

    /// Names each reaction whose emojis or trigger do not exist.
    bool IsValid(const IConfigProvider* configProvider, std::string& errorMessage) const override;
};

}    // namespace Shared::Messages::EmojiChat
