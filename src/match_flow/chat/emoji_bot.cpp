/*
 * Plays the opponent's side of the chat by turning match events into at most one delayed emoji.
 * The public handlers collect the event types that apply and pass them to React, which picks one
 * trigger, rolls its chance and schedules Answer. Answer then draws an emoji from the profile's
 * reaction and raises OnEmoji. While _pending is set an answer is on its way, and new events are
 * dropped rather than queued.
 */
#include "match_flow/chat/emoji_bot.h"

#include <algorithm>
#include <utility>

#include "engine/math/random.h"
#include "foundation/scheduling/director.h"
#include "match_rules/records/constants.h"
#include "network/data/config_system.h"

namespace Game {

using namespace Shared::Messages::EmojiChat;
using Shared::Messages::ThrowResult;
using Shared::Messages::Models::ThrowInfo;

EmojiBot::EmojiBot(const Text& profileId) : _config(Client::ConfigLocator::GetTypedConfig<EmojiConfig>()) {
    if (!_config || _config->BotProfiles.IsBlank()) return;
    // A random profile is taken first and replaced if the loop finds the wanted id, so an unknown
    // id still leaves a bot that talks. Without a config or profiles _profile stays empty, and
    // React returns at once.
    _profile = _config->BotProfiles[Random::Below(static_cast<int>(_config->BotProfiles.Count()))];
    for (const auto& profile : _config->BotProfiles)
        if (profile->Id == profileId) _profile = profile;
}

void EmojiBot::React(const std::vector<EventType>& happenings) {
    if (_pending || !_profile) return;
    Ref<EventTrigger> first;
    for (const EventType happening : happenings) {
        const auto trigger = _config->GetTrigger(happening);
        // The lowest Priority number wins; on a tie the event listed earlier keeps its place,
        // because the comparison is strict.
        if (trigger && (!first || trigger->Priority < first->Priority)) first = trigger;
    }
    // The chance is rolled for the chosen trigger alone: with a TriggerChance of 0.3 a draw of 0.5
    // means silence, and no trigger of lesser priority is tried instead.
    if (!first || Random::Fraction() > first->TriggerChance) return;
    _pending = first;
    Director::Instance().StateScheduler().Schedule(
        Bind<&EmojiBot::Answer>(this), Random::Between(first->MinReactionTime, first->MaxReactionTime));
}

void EmojiBot::Answer() {
    // _pending is cleared before anything can return, so a trigger without a reaction does not
    // leave the bot mute for good.
    const auto trigger = std::exchange(_pending, nullptr);
    const auto reaction = _profile->GetReaction(*trigger);
    if (!reaction || reaction->AvailableEmojis.IsBlank()) return;
    OnEmoji.Raise(reaction->AvailableEmojis[Random::Below(static_cast<int>(reaction->AvailableEmojis.Count()))]);
}

// ---- What happens

void EmojiBot::OnThrowEnded(const std::vector<FrameInfo>& frames, bool isPlayerTurn) {
    int standing = Shared::Messages::Constants::PIN_COUNT, strikes = 0;
    ThrowResult last = ThrowResult::None;
    for (const FrameInfo& frame : frames) {
        // The rack starts anew with each frame, so standing ends up describing the last one. The
        // strikes are not reset here, which lets a run go on across frames.
        standing = Shared::Messages::Constants::PIN_COUNT;
        for (const ThrowInfo& ball : frame.Throws) {
            if (ball.Type != ThrowInfo::ThrowScoreType::CurrentFrame) continue;
            // A ball that takes all that stands brings a full rack. After PIN_COUNT - 1 pins one
            // is left; a next ball that scores 1 makes it PIN_COUNT again, not 0.
            standing = ball.Score == standing ? Shared::Messages::Constants::PIN_COUNT : standing - ball.Score;
            strikes = ball.Result == ThrowResult::Strike ? strikes + 1 : 0;
            if (ball.Result != ThrowResult::None) last = ball.Result;
        }
    }
    std::vector<EventType> happenings;
    if (standing == 1) happenings.push_back(EventType::player_1_pin);
    // Exactly two here and three or more below, so a run of three does not count as two as well.
    if (strikes == 2) happenings.push_back(EventType::player_2_strike);
    if (strikes >= 3) happenings.push_back(EventType::player_3_strike);
    // One result may give several events: SpareAfterSplit adds both player_spare and
    // player_split_converted, and React chooses between them by priority.
    static const std::pair<ThrowResult, EventType> Results[] = {
        {ThrowResult::Strike, EventType::player_strike},
        {ThrowResult::Spare, EventType::player_spare},
        {ThrowResult::SpareAfterSplit, EventType::player_spare},
        {ThrowResult::SpareAfterSplit, EventType::player_split_converted},
        {ThrowResult::Split, EventType::player_split},
        {ThrowResult::Open, EventType::player_open},
        {ThrowResult::AnyPin, EventType::player_nice},
        {ThrowResult::OpenMiss, EventType::player_miss},
        {ThrowResult::Miss, EventType::player_miss},
    };
    for (const auto& [result, happening] : Results)
        if (result == last) happenings.push_back(happening);
    // The cast needs each player event to have its opponent twin exactly ten values further on;
    // changing the order or number of either group in EventType breaks this.
    constexpr int ToOpponent = 10;    // the same events in the same order
    if (!isPlayerTurn)
        for (EventType& happening : happenings)
            happening = static_cast<EventType>(static_cast<int>(happening) + ToOpponent);
    React(happenings);
}

void EmojiBot::OnGameResult(bool isWon, bool isLost, int playerScore, int opponentScore) {
    std::vector<EventType> happenings;
    if (isWon) happenings.push_back(EventType::post_player_win);
    if (isLost) happenings.push_back(EventType::post_player_lose);
    const auto addScore = [&](int score, EventType perfect, EventType good, EventType poor) {
        // The bounds overlap on purpose of the lists: 90 adds both perfect and good, 70 to 89 only
        // good, 31 to 69 nothing, and 30 or less poor.
        if (score == 90) happenings.push_back(perfect);
        if (score >= 70) happenings.push_back(good);
        if (score <= 30) happenings.push_back(poor);
    };
    addScore(playerScore, EventType::post_player_90, EventType::post_player_70, EventType::post_player_30);
    addScore(opponentScore, EventType::post_opp_90, EventType::post_opp_70, EventType::post_opp_30);
    React(happenings);
}

void EmojiBot::OnPlayerEmoji(const Text& emojiId, bool isInGame) {
    static const std::pair<const char*, EventType> Words[] = {
        {"emoji_angry", EventType::chat_angry},      {"emoji_cool", EventType::chat_cool},
        {"emoji_cry", EventType::chat_cry},          {"emoji_lol", EventType::chat_lol},
        {"emoji_thanks", EventType::chat_thanks},    {"emoji_nice_shot", EventType::chat_ns},
        {"emoji_good_game", EventType::chat_gg},     {"emoji_good_luck", EventType::chat_gl},
        {"emoji_hello", EventType::chat_hello},      {"emoji_oops", EventType::chat_oops},
    };
    // The after-match chat events must follow the in-game ones in the same order, 23 values on. An
    // id missing from the table gets no reaction.
    constexpr int ToAfterMatch = 23;
    for (const auto& [word, happening] : Words)
        if (emojiId == word)
            React({isInGame ? happening : static_cast<EventType>(static_cast<int>(happening) + ToAfterMatch)});
}

}    // namespace Game
