#include "match_flow/chat/emoji_chat_trigger_helper.h"

#include <algorithm>

#include "engine/math/random.h"
#include "foundation/scheduling/director.h"
#include "foundation/util/format.h"
#include "match_flow/chat/emoji_chat_bot.h"
#include "match_rules/records/constants.h"
#include "network/data/config_system.h"

namespace Game {
namespace {

using namespace Shared::Messages::EmojiChat;
using Shared::Messages::ThrowResult;
using Shared::Messages::Models::FrameInfo;
using Shared::Messages::Models::ThrowInfo;

/// Events of the player and of the opponent, in the match and after it, have the same order.
EventType Shifted(EventType event, int by) { return static_cast<EventType>(static_cast<int>(event) + by); }
constexpr int ToOpponentResult = 10, ToOpponentThrow = 3, ToAfterMatch = 23;

/// What a row of throws looks like after its last one, from the player's side.
std::vector<EventType> HappeningsOf(const std::vector<FrameInfo>& frames) {
    constexpr int All = Shared::Messages::Constants::PIN_COUNT;
    int standing = All, strikes = 0;
    ThrowResult last = ThrowResult::None;
    for (const FrameInfo& frame : frames) {
        standing = All;
        for (const ThrowInfo& ball : frame.Throws) {
            if (ball.Type != ThrowInfo::ThrowScoreType::CurrentFrame) continue;
            standing = ball.Score == standing ? All : standing - ball.Score;
            strikes = ball.Result == ThrowResult::Strike ? strikes + 1 : 0;
            if (ball.Result != ThrowResult::None) last = ball.Result;
        }
    }
    std::vector<EventType> happenings;
    if (standing == 1) happenings.push_back(EventType::player_1_pin);
    if (strikes == 2) happenings.push_back(EventType::player_2_strike);
    if (strikes >= 3) happenings.push_back(EventType::player_3_strike);
    static constexpr std::pair<ThrowResult, EventType> Results[] = {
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
    return happenings;
}

}    // namespace

InGameEmojiChatTriggerHelper::InGameEmojiChatTriggerHelper(const TurnParts& lane)
    : _config(Client::ConfigLocator::GetTypedConfig<EmojiConfig>()),
      _slingshot(lane.Slingshot),
      _effects(lane.EffectHelper),
      _balls(lane.BallSelectModule) {}

void InGameEmojiChatTriggerHelper::Setup() {
    Clear();
    if (_slingshot) _slingshot->ThrowStatus().Bind(Bind<&InGameEmojiChatTriggerHelper::OnThrowStatus>(this), true);
    _effects->EffectType().Bind(Bind<&InGameEmojiChatTriggerHelper::OnExtraEffect>(this), true);
    _balls->OnBallSelected.Attach(Bind<&InGameEmojiChatTriggerHelper::OnBallSelected>(this));
}

void InGameEmojiChatTriggerHelper::Clear() {
    if (_slingshot) _slingshot->ThrowStatus().Detach(Bind<&InGameEmojiChatTriggerHelper::OnThrowStatus>(this));
    _effects->EffectType().Detach(Bind<&InGameEmojiChatTriggerHelper::OnExtraEffect>(this));
    _balls->OnBallSelected.Detach(Bind<&InGameEmojiChatTriggerHelper::OnBallSelected>(this));
    _delayedTrigger = nullptr;
    Director::Instance().StateScheduler().UnscheduleAllByTarget(this);
}

// ---- One thing at a time

void InGameEmojiChatTriggerHelper::React(const std::vector<EventType>& happenings, const char* told) {
    if (_delayedTrigger || !_config) return;
    std::vector<Ref<EventTrigger>> candidates;
    for (const EventType happening : happenings)
        if (const auto trigger = _config->GetTrigger(happening)) candidates.push_back(trigger);
    if (candidates.empty()) return;
    std::ranges::stable_sort(candidates, {}, [](const auto& candidate) { return candidate->Priority; });

    const Ref<EventTrigger>& first = candidates.front();
    const float chance = Random::Fraction();
    const bool isSuccess = chance <= first->TriggerChance;
    std::string names = first->Id.OrEmpty();
    for (std::size_t i = 1; i < candidates.size(); ++i) names += "," + candidates[i]->Id.OrEmpty();
    TellDevelopers(Format(told, names, chance, isSuccess));
    if (!isSuccess) return;
    _delayedTrigger = first;
    Director::Instance().StateScheduler().Schedule(Bind<&InGameEmojiChatTriggerHelper::Announce>(this),
                                                   Random::Between(first->MinReactionTime, first->MaxReactionTime));
}

void InGameEmojiChatTriggerHelper::Announce() {
    if (const auto trigger = std::exchange(_delayedTrigger, nullptr)) OnEventTriggered.Raise(trigger->Id);
}

// ---- What happens

void InGameEmojiChatTriggerHelper::PlayerStartTurn(bool isPlayerTurn) {
    _isPlayerTurn = isPlayerTurn;
    if (!isPlayerTurn) return;
    _ballChangeCount = 0;
    Director::Instance().StateScheduler().Schedule(Bind<&InGameEmojiChatTriggerHelper::OnLongTurn>(this),
                                                   PLAYER_TURN_DURATION_WAITING);
}

void InGameEmojiChatTriggerHelper::OnThrowStatus(Core::SlingshotThrowStatus status) {
    Director::Instance().StateScheduler().Unschedule(Bind<&InGameEmojiChatTriggerHelper::OnLongTurn>(this));
    const EventType grade = Shifted(EventType::player_good, static_cast<int>(status));
    React(_isPlayerTurn ? grade : Shifted(grade, ToOpponentThrow));
}

void InGameEmojiChatTriggerHelper::OnExtraEffect(ExtraEffectHelper::ExtraEffectType effect) {
    using Effect = ExtraEffectHelper::ExtraEffectType;
    if (!_isPlayerTurn || effect == Effect::None) return;
    React(effect == Effect::Luck    ? EventType::player_luck
          : effect == Effect::Focus ? EventType::player_focus
                                    : EventType::player_crit);
}

/// The first choice of a turn is none to speak of.
void InGameEmojiChatTriggerHelper::OnBallSelected(const Text& ballId) {
    if (!ballId.Has() || !_isPlayerTurn || _delayedTrigger) return;
    if (++_ballChangeCount >= MIN_BALL_CHANGE_COUNT) React(EventType::player_ball_change);
}

void InGameEmojiChatTriggerHelper::OnThrowEnded(const Map<Text, std::vector<FrameInfo>>& infos, const Text& playerId) {
    for (const auto& entry : infos.OrEmpty()) {
        if ((entry.Key == playerId) != _isPlayerTurn) continue;
        std::vector<EventType> happenings = HappeningsOf(entry.Value);
        if (!_isPlayerTurn)
            for (EventType& happening : happenings) happening = Shifted(happening, ToOpponentResult);
        return React(happenings);
    }
}

void InGameEmojiChatTriggerHelper::OnPlayerEmoji(const Text& emojiId) {
    static constexpr std::pair<std::string_view, EventType> Words[] = {
        {"emoji_angry", EventType::chat_angry},   {"emoji_cool", EventType::chat_cool},
        {"emoji_cry", EventType::chat_cry},       {"emoji_lol", EventType::chat_lol},
        {"emoji_thanks", EventType::chat_thanks}, {"emoji_nice_shot", EventType::chat_ns},
        {"emoji_good_game", EventType::chat_gg},  {"emoji_good_luck", EventType::chat_gl},
        {"emoji_hello", EventType::chat_hello},   {"emoji_oops", EventType::chat_oops},
    };
    for (const auto& [word, happening] : Words)
        if (emojiId.OrEmpty() == word) React(_isIngame ? happening : Shifted(happening, ToAfterMatch));
}

void InGameEmojiChatTriggerHelper::OnGameResultShowed(CompletedState result, int playerScore, int opponentScore) {
    std::vector<EventType> happenings;
    if (result == CompletedState::Win) happenings.push_back(EventType::post_player_win);
    if (result == CompletedState::Loose) happenings.push_back(EventType::post_player_lose);
    const auto addScore = [&](int score, EventType perfect, EventType good, EventType poor) {
        if (score == 90) happenings.push_back(perfect);
        if (score >= 70) happenings.push_back(good);
        if (score <= 30) happenings.push_back(poor);
    };
    addScore(playerScore, EventType::post_player_90, EventType::post_player_70, EventType::post_player_30);
    addScore(opponentScore, EventType::post_opp_90, EventType::post_opp_70, EventType::post_opp_30);
    React(happenings);
}

}    // namespace Game
