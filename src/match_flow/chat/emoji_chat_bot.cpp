#include "match_flow/chat/emoji_chat_bot.h"

#include "engine/core/log.h"
#include "engine/math/random.h"
#include "foundation/scheduling/director.h"
#include "match_flow/constants.h"
#include "model/progression/emoji_chat.h"
#include "network/data/config_system.h"
#include "services/client_analytic.h"

namespace Game {

using namespace Shared::Messages::EmojiChat;

InGameEmojiChatBotOpponentInput::InGameEmojiChatBotOpponentInput(const Text& profileId,
                                                                 const Ref<Client::ClientAnalytic>& analytics)
    : _analytics(analytics) {
    const auto config = Client::ConfigLocator::GetTypedConfig<EmojiConfig>();
    if (config && !profileId.IsBlank())
        for (const auto& profile : config->BotProfiles.OrEmpty())
            if (!_botProfile && profile->Id == profileId) _botProfile = profile;
    LogInfo("chat", _botProfile ? "Selected chat bot: " + *_botProfile->Id : "None chat bot selected");
}

void InGameEmojiChatBotOpponentInput::OnEventTriggered(const Text& triggerId) {
    if (_isLockedAfterEmojiSended || _isOppLeft || !_botProfile) return;
    for (const auto& reaction : _botProfile->Reactions.OrEmpty()) {
        if (reaction->TriggerId != triggerId) continue;
        if (reaction->AvailableEmojis.IsBlank()) return;
        const Text emoji =
            reaction->AvailableEmojis[Random::Below(static_cast<int>(reaction->AvailableEmojis.Count()))];
        if (_analytics)
            _analytics->TrackEvent("emoji_received", {{"emoji_profile_id", _botProfile->Id},
                                                      {"emoji_trigger_id", triggerId},
                                                      {"emoji_id", emoji},
                                                      {"emoji_source", _isIngame ? "ingame" : "postmatch"}});
        _isLockedAfterEmojiSended = true;
        Director::Instance().StateScheduler().Schedule(Bind<&InGameEmojiChatBotOpponentInput::Unlock>(this),
                                                       Constants::DELAY_AFTER_EMOJI_SENDED);
        return OnEmojiClicked.Raise(emoji);
    }
}

void InGameEmojiChatBotOpponentInput::ToPostgameState() {
    constexpr float Soonest = 5, Latest = 30;
    _isIngame = false;
    Director::Instance().StateScheduler().Schedule(Bind<&InGameEmojiChatBotOpponentInput::Leave>(this),
                                                   Random::Between(Soonest, Latest));
}

void InGameEmojiChatBotOpponentInput::Clear() {
    Director::Instance().StateScheduler().UnscheduleAllByTarget(this);
    _isLockedAfterEmojiSended = false;    // nobody is left to take the lock off
}

}    // namespace Game
