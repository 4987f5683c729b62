#pragma once

#include "match_rules/match_module.h"
#include "network/handlers/network_layer.h"
#include "player/player_data.h"

namespace Shared::Messages {
struct MatchCompleted;
}

namespace Game {

/// The client's side of one match. It shows each finished turn at once through a coordinator of its own,
/// reports the turn to the server, and then takes over what the server says.
class ClientMatchModule final : public Object {
public:
    using FrameInfo = Shared::Messages::Models::FrameInfo;
    using PlayerFrameData = Shared::Messages::Models::PlayerFrameData;
    using PlayerMatchData = Shared::Messages::Models::PlayerMatchData;
    using ReplayTurnData = Shared::Messages::Models::ReplayTurnData;
    using NetworkLayer = Client::Network::Handler::NetworkLayer;

    ClientMatchModule(Ref<NetworkLayer> network, Ref<Client::IPlayerData> playerData);

    void Setup(const Ref<Shared::Messages::MatchSyncResponse>& syncMessage);    // first of all
    void Destroy();    // hears no more answers, and counts nothing any more
    bool IsDestroyed() const { return _isDestroyed; }

    // As the local player sees the match.
    const std::vector<Ref<PlayerMatchData>>& GetPlayers() const { return _matchModule->Players; }
    Ref<PlayerMatchData> GetPlayerMatchData(const Text& forPlayerID) const;
    bool IsMatchCompleted() const;    // a router that stands in for the server hears of it, too
    Ref<PlayerFrameData> GetNextThrowData() const;
    Ref<PlayerFrameData> GetPlayerThrowData() const;
    std::vector<Text> GetBallsForThrow(const Text& fromPlayerID, const Text& forPlayerID) const;
    FrameInfo GetFrameInfoForFrameThrow(const Text& playerId, std::int32_t frameNumber, std::int32_t throwNumber) const;
    Map<Text, std::vector<FrameInfo>> GetMatchFrameInfos(const Text& playerId) const;
    Map<Text, std::int32_t> GetMatchFamePoints(const Text& playerId) const;
    Ref<ReplayTurnData> GetReplayFor(const PlayerFrameData& playerFrameData) const;    // or none

    /// A finished turn: the player's own or a watched one.
    void AddPlayerTurn(const Ref<ReplayTurnData>& replay);
    /// Asks for the opponent's recorded turns that will be needed and have not been asked for.
    void LoadOpponentReplays();
    void RequestOpponentsReplays(std::int32_t frameNumber);
    void LeaveMatch();

    std::int32_t RoomId = 0;
    Core::CustomNetworkMode CustomNetworkMode = Core::CustomNetworkMode::None;
    Event<> MatchEnded;    // somebody has left

private:
    void OnSyncMessageReceved(const Ref<Shared::Messages::MatchSyncResponse>& response);
    void ApplyOpponentsReplays(const Ref<Shared::Messages::OpponentReplayResponse>& response);
    void OnMatchLeaveRemoteResponse(const Ref<Shared::Messages::MatchCompleted>& response);
    void OnMatchLeaveLocalResponse(const Ref<Shared::Messages::LeaveMatchResponse>& response);
    void HandleAnswersLost();
    void EndMatch();
    const Text& LocalId() const { return _playerData->PlayerId.Value(); }

    Ref<NetworkLayer> _network;
    Ref<Client::IPlayerData> _playerData;
    Ref<Kesh::Match::IMatchModule> _matchModule;
    std::vector<std::int32_t> _requestedReplayFrames;
    bool _isLeaveRequested = false;
    bool _isDestroyed = false;
};

}    // namespace Game
