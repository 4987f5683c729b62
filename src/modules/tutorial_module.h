#pragma once

#include <string>

#include "engine/core/describe.h"

namespace Client {
class PlayerData;
namespace Network::Handler {
class NetworkLayer;
}
}    // namespace Client

namespace Tutorial {

/// A new player's way into the game, in this order. Empty: not started yet.
ENUM(TutorialStage, std::int32_t, Empty, First, Second, Third, Fourth, Fifth, Six, Seven, Eight, Last)

/// Knows how far the player has come, remembers it on the device, and goes on there after every login. Whoever owns
/// what a stage shows says when it is complete.
class TutorialModule final : public Object {
public:
    TutorialModule(const Ref<Client::PlayerData>& player, const Ref<Client::Network::Handler::NetworkLayer>& network);

    TutorialStage CurrentTutorialStage() const { return _currentStage; }
    bool IsActive() const;    // started and not over
    bool IsEnded() const;     // also when this build has none
    bool IsStageActive(TutorialStage stage) const { return stage == _currentStage; }
    bool IsStageCompleted(TutorialStage stage) const { return stage < _currentStage; }

    // After every login, in this order.
    void CheckAndStart();
    void OnAuthorisationCompleted();    // the server may know that it is over

    /// Goes on to the stage after this one, whichever was current.
    void CompleteStage(TutorialStage stage);
    void Skip() { CompleteStage(TutorialStage::Eight); }
    /// After each match, however it has ended: the next one is the server's, unless a lesson is due.
    void PrepareNextMatch();

    /// Where the recorded match lies that the opponent plays; empty outside the scripted matches.
    static inline std::string ReplayDirectoryPath;
    /// The next match's opponent chats like this profile; empty: chosen by chance.
    static inline std::string PredefinedEmojiChatBotProfileId;

private:
    void ActivateState();
    void ActivateTutorialRouter();
    void DeactivateTutorialRouter();
    void SaveTutorialComplition();

    Ref<Client::PlayerData> _playerData;
    Ref<Client::Network::Handler::NetworkLayer> _networkLayer;
    TutorialStage _lastCompletedStage = TutorialStage::Empty;
    TutorialStage _currentStage = TutorialStage::Empty;
};

}    // namespace Tutorial
