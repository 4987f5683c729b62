#pragma once

#include "engine/core/event.h"
#include "engine/core/text.h"

namespace Client {
class ClientAnalytic;
}
namespace Shared::Messages::EmojiChat {
struct BotProfile;
}

namespace Game {

/// In the log and on the debug console.
void TellDevelopers(const std::string& line);

/// The opponent in the chat, whoever played the recorded turns: has something to say about some things, each profile in
/// its own way, and leaves a while after the match.
class InGameEmojiChatBotOpponentInput : public Object {
public:
    InGameEmojiChatBotOpponentInput(const Text& profileId, const Ref<Client::ClientAnalytic>& analytics);

    Event<const Text&> OnEmojiClicked;    // the emoji's id

    void OnEventTriggered(const Text& triggerId);
    void ToPostgameState();
    void Clear();

private:
    void Unlock() { _isLockedAfterEmojiSended = false; }
    void Leave();

    const Ref<Client::ClientAnalytic> _analytics;
    Ref<Shared::Messages::EmojiChat::BotProfile> _botProfile;    // without one the opponent is silent
    bool _isIngame = true;
    bool _isOppLeft = false;
    bool _isLockedAfterEmojiSended = false;
};

}    // namespace Game
