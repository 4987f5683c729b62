#pragma once

#include "engine/core/guid.h"
#include "match_rules/match_runtime_module.h"

namespace Kesh::Pylk::AnalyticEvents {
class IAnalyticEventReceiver;
}
namespace Kesh::Pylk::Serializer {
class Serializer;
}
namespace Shared::Messages {
struct AddPlayerTurnRequest;
struct BaseMessage;
struct LeaveMatchRequest;
struct LeaveMatchResponse;
struct MatchSyncRequest;
struct MatchSyncResponse;
struct OpponentReplayRequest;
struct OpponentReplayResponse;
}    // namespace Shared::Messages

namespace Kesh::Match {

/// The coordinator of one match: it owns the players' records and answers the match messages. The server
/// runs one for each match. The client runs its own, to show its turns at once, and takes over what the
/// server says. It belongs to one thread and knows no network; answers share their records with it.
class MatchModule : public Object {
public:
    using FrameInfo = Shared::Messages::Models::FrameInfo;
    using PlayerFrameData = Shared::Messages::Models::PlayerFrameData;
    using PlayerMatchData = Shared::Messages::Models::PlayerMatchData;
    using MatchMetaData = Shared::Messages::Models::MatchMetaData;
    using ShortPlayerData = Shared::Messages::Models::ShortPlayerData;

    /// What a coordinator works with. Without a serializer it reports no throws.
    struct Services {
        Ref<ILogger> Logger;
        Ref<Pylk::AnalyticEvents::IAnalyticEventReceiver> EventReceiver;
        Ref<Pylk::Serializer::Serializer> Serializer;
    };

    explicit MatchModule(Services services);

    /// The client's way in: the match as the server describes it.
    static Ref<MatchModule> Create(const Shared::Messages::MatchSyncResponse& syncMessage, Services services);
    /// Records in the order of turns, or in one that the seed decides. All must name the same room.
    static Ref<MatchModule> Create(List<Ref<PlayerMatchData>> playersMatchData, Services services,
                                   bool randomFirstPlayer, int32_t randomSeed);
    /// The server's way in: a new match. Everybody plays with the first characteristics and the first layouts.
    static Ref<MatchModule> Create(
        int32_t roomId, Shared::Messages::Models::ControlType controlType,
        const List<Ref<ShortPlayerData>>& shortPlayersMatchData,
        const List<Ref<Shared::Messages::Rpg::PlayerRpgCharacteristics>>& playersRpgCharacteristics,
        const List<List<Ref<Shared::Messages::Models::MatchPinLayout>>>& pinLayouts, const Text& sequenceId,
        Services services, bool randomFirstPlayer);

    // ---- What the client asks ----

    /// An unknown id gives the first player's record.
    Ref<PlayerMatchData> GetPlayerMatchData(const Text& forPlayerID) const;
    bool IsMatchCompleted(const Text& forPlayerID) const;
    std::vector<int32_t> GetReplayFramesForPlayer(const Text& playerId) const;
    Ref<PlayerFrameData> GetNextTurnForPlayer(const Text& playerId) const;
    Ref<PlayerFrameData> GetPlayerFrameData(const Text& playerID) const;
    std::vector<Text> GetBallsForThrow(const Text& fromPlayerID, const Text& forPlayerID) const;
    FrameInfo GetFrameInfoForFrameThrow(const Text& playerId, int32_t frameNumber, int32_t throwNumber) const;
    Map<Text, std::vector<FrameInfo>> GetMatchFrameInfosForPlayer(const Text& playerId) const;
    Map<Text, int32_t> GetMatchFamePointsForPlayer(const Text& playerId) const;

    // ---- What the client takes over. False or nothing when the answer is no use ----

    bool ApplySyncMessage(const Ref<Shared::Messages::MatchSyncResponse>& response, const Text& fromPlayerId);
    void ApplyOpponentsReplays(const Ref<Shared::Messages::OpponentReplayResponse>& response);
    void LeaveMatch() { Runtime.OnMatchLeaved(); }

    // ---- Requests and their answers ----

    /// Throws for a message that is no match request, and when a stranger wants to leave.
    Ref<Shared::Messages::BaseMessage> ProcessMessage(const Ref<Shared::Messages::BaseMessage>& baseMessage,
                                                      const Text& fromPlayerID);
    Ref<Shared::Messages::MatchSyncResponse> GetSyncMessage(const Shared::Messages::MatchSyncRequest& request,
                                                            const Text& forPlayerID) const;
    /// A finished turn, from the player who threw or from one who watched.
    Ref<Shared::Messages::MatchSyncResponse> AddPlayerTurn(const Shared::Messages::AddPlayerTurnRequest& request,
                                                           const Text& fromPlayerID);
    /// The turns of the first other player.
    Ref<Shared::Messages::OpponentReplayResponse> GetOpponentsReplays(
        const Shared::Messages::OpponentReplayRequest& request) const;
    Ref<Shared::Messages::LeaveMatchResponse> HandleLeaveRequest(const Shared::Messages::LeaveMatchRequest& request,
                                                                 const Text& fromPlayerID);

    // ---- What the server asks ----

    bool IsMatchCompletedForAllPlayers(const List<Text>& realPlayersId) const;    // of those that are in the match
    Ref<MatchMetaData> GetMatchEndData(const Text& playerID) const;               // none before the end

    std::vector<Ref<PlayerMatchData>> Players;    // in the order of turns
    MatchRuntimeModule Runtime;
    const Guid MatchId = Guid::New();

private:
    void ReportThrow(const Ref<Shared::Messages::Models::ReplayTurnData>& turn, const PlayerMatchData& player) const;
    void SendThrowEvent(Shared::Messages::Models::ReplayTurnData& turn, const PlayerMatchData& player) const;

    Services _services;
};

using IMatchModule = MatchModule;

}    // namespace Kesh::Match
