#pragma once

#include "modules/routers/practice_network_router.h"

namespace Shared::Messages {
struct OpponentReplayResponse;
}
namespace Shared::Messages::Models {
struct PlayerMatchData;
struct PlayerSharedModel;
}    // namespace Shared::Messages::Models
namespace Tutorial {
enum class TutorialStage : std::int32_t;
}

namespace Client::Network::Handler {

/// Plays the server for a new player's first matches. The opponent is the match recorded at
/// TutorialModule::ReplayDirectoryPath, under a name and a card of his own; without one the player is alone. The
/// first match is always won.
class TutorialNetworkRouter final : public PracticeNetworkRouter {
public:
    using MatchSyncRequest = Shared::Messages::MatchSyncRequest;
    using MatchSyncResponse = Shared::Messages::MatchSyncResponse;
    using PlayerMatchData = Shared::Messages::Models::PlayerMatchData;

    static constexpr std::int32_t TUTORIAL_ROOM_ID = 1;

    TutorialNetworkRouter(const Ref<PlayerData>& playerData, Tutorial::TutorialStage stage,
                          std::int32_t roomId = TUTORIAL_ROOM_ID);

    Core::CustomNetworkMode Mode = Core::CustomNetworkMode::Tutorial;

    bool RouteSendedMessage(const Ref<BaseMessage>& message) override;
    void SendMatchComplete() override;    // delivers the result, once
    Core::CustomNetworkMode CustomMode() const override { return Mode; }

    static Ref<PlayerMatchData> GetOpponentMatchData();    // or none

protected:
    Ref<MatchSyncResponse> GetSyncMessage(const MatchSyncRequest& request) override;

private:
    static Ref<Shared::Messages::OpponentReplayResponse> GetReplayResponse(const Ref<PlayerMatchData>& opponent);
    Ref<Shared::Messages::Models::PlayerSharedModel> MakePlayerModel() const;
    std::int32_t FamePoints() const;

    const Tutorial::TutorialStage _stage;
    bool _isResultSent = false;
};

}    // namespace Client::Network::Handler
