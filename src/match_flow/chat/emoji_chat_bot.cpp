/*
 * Answers named triggers with a random emoji from one bot profile and notes its decisions for
 * developers. OnEventTriggered does the work: it finds the reaction, tracks it, locks itself for a
 * while and raises OnEmojiClicked. The lock and the bot's departure both run on the state
 * scheduler, and Clear cancels the two together. ToPostgameState changes the reported source and
 * sets the time of leaving.
 */
#include "match_flow/chat/emoji_chat_bot.h"

#include <algorithm>

#include "common/constants.h"
#include "engine/core/log.h"
#include "engine/math/random.h"
#include "foundation/console/console.h"
#include "foundation/scheduling/director.h"
#include "foundation/util/format.h"
#include "integrations/client_analytic.h"
#include "model/progression/emoji_chat.h"
#include "network/data/config_system.h"

namespace Game {

using namespace Shared::Messages::EmojiChat;

void TellDevelopers(const std::string& line) {
    LogInfo("chat", line);
    Director::Instance().Console().ShowMessage(line);
}

InGameEmojiChatBotOpponentInput::InGameEmojiChatBotOpponentInput(const Text& profileId,
                                                                 const Ref<Client::ClientAnalytic>& analytics)
    : _analytics(analytics) {
    const auto config = Client::ConfigLocator::GetTypedConfig<EmojiConfig>();
    // The first profile with the wanted id is taken. A blank or unknown id leaves none, and the
    // bot then stays silent instead of getting one by chance.
    if (config && !profileId.IsBlank())
        for (const auto& profile : config->BotProfiles.OrEmpty())
            if (!_botProfile && profile->Id == profileId) _botProfile = profile;
    TellDevelopers(_botProfile ? "Selected chat bot: " + *_botProfile->Id : "None chat bot selected");
}

void InGameEmojiChatBotOpponentInput::OnEventTriggered(const Text& triggerId) {
    if (_isLockedAfterEmojiSended || _isOppLeft || !_botProfile) return;
    const auto& reactions = _botProfile->Reactions.OrEmpty();
    const auto reaction = std::ranges::find(reactions, triggerId, [](const auto& known) { return known->TriggerId; });
    // This returns before the lock is set, so a trigger without a reaction does not hold up the
    // next one.
    if (reaction == reactions.end() || (*reaction)->AvailableEmojis.IsBlank())
        return TellDevelopers(Format("[{0}] has no reaction on trigger: {1}", *_botProfile->Id, triggerId.OrEmpty()));

    const auto& emojis = (*reaction)->AvailableEmojis;
    const Text emoji = emojis[Random::Below(static_cast<int>(emojis.Count()))];
    if (_analytics)
        _analytics->TrackEvent("emoji_received", {{"emoji_profile_id", _botProfile->Id},
                                                  {"emoji_trigger_id", triggerId},
                                                  {"emoji_id", emoji},
                                                  {"emoji_source", _isIngame ? "ingame" : "postmatch"}});
    TellDevelopers(Format("[{0}] reacted on trigger: {1} with emoji: {2}", *_botProfile->Id, triggerId.OrEmpty(),
                          emoji.OrEmpty()));
    // Locked before the event is raised, so a trigger that a listener sets off in turn is ignored.
    _isLockedAfterEmojiSended = true;
    Director::Instance().StateScheduler().Schedule(Bind<&InGameEmojiChatBotOpponentInput::Unlock>(this),
                                                   Constants::DELAY_AFTER_EMOJI_SENDED);
    OnEmojiClicked.Raise(emoji);
}

void InGameEmojiChatBotOpponentInput::Leave() {
    // Nothing sets this back: an opponent who has left stays silent for the life of this object.
    _isOppLeft = true;
    TellDevelopers("Bot left game");
}

void InGameEmojiChatBotOpponentInput::ToPostgameState() {
    constexpr float Soonest = 5, Latest = 30;
    _isIngame = false;
    // The bot goes on answering after the match until a random moment between 5 and 30 on the
    // scheduler.
    Director::Instance().StateScheduler().Schedule(Bind<&InGameEmojiChatBotOpponentInput::Leave>(this),
                                                   Random::Between(Soonest, Latest));
}

void InGameEmojiChatBotOpponentInput::Clear() {
    // This also cancels a Leave that is still waiting, so the bot does not leave after a Clear.
    Director::Instance().StateScheduler().UnscheduleAllByTarget(this);
    _isLockedAfterEmojiSended = false;    // nobody is left to take the lock off
}

}    // namespace Game
