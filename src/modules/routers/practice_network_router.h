#pragma once

#include "engine/core/text.h"
#include "match_rules/records/match_meta_data.h"
#include "network/handlers/network_router.h"

namespace Client {
class PlayerData;
}
namespace Shared::Messages {
struct MatchSyncRequest;
struct MatchSyncResponse;
}    // namespace Shared::Messages

namespace Client::Network::Handler {

/// Plays the server for a match against nobody: answers what the match asks, a moment later, from the player's own
/// data. Towers and lessons derive from it.
class PracticeNetworkRouter : public INetworkRouter {
public:
    using BaseMessage = Shared::Messages::BaseMessage;
    using MatchPinLayout = Shared::Messages::Models::MatchPinLayout;

    PracticeNetworkRouter(const Ref<PlayerData>& playerData, std::int32_t roomId);
    ~PracticeNetworkRouter() override;

    Text PinLayoutId = "";       // chosen by the player
    Text LayoutSequence = "";    // of the room; settled by the first answer when no layout was chosen

    bool RouteSendedMessage(const Ref<BaseMessage>& message) override;
    bool RouteRecevedMessage(const Ref<BaseMessage>&) override { return false; }
    void SendMatchComplete() override {}
    void SetMatchModule(Ref<Kesh::Match::MatchModule> matchModule) override;
    void SetNetworkReceiver(INetworkReceiver* receiver) override { _receiver = receiver; }
    Core::CustomNetworkMode CustomMode() const override { return Core::CustomNetworkMode::Practice; }

    /// The player as opponents would see him.
    static Ref<Shared::Messages::Models::ShortPlayerData> MakeCard(const PlayerData& player);

protected:
    /// The head of the match before there is a match module.
    virtual Ref<Shared::Messages::MatchSyncResponse> GetSyncMessage(const Shared::Messages::MatchSyncRequest& request);
    void Answer(const Ref<BaseMessage>& request, const Ref<BaseMessage>& answer);

    const Ref<PlayerData> _playerData;
    const std::int32_t _roomId;
    INetworkReceiver* _receiver = nullptr;    // the network layer, which holds this
    Ref<Kesh::Match::MatchModule> _matchModule;

private:
    List<Ref<MatchPinLayout>> ChoosePinLayouts();
    void HandToMatch(const Ref<BaseMessage>& message);
};

}    // namespace Client::Network::Handler
