#include "match_flow/client_match_module.h"

#include <algorithm>

#include "foundation/logging/logger.h"
#include "match_rules/analytic_events.h"
#include "match_rules/records/replay_turn_data.h"
#include "protocol/messages/match.h"
#include "protocol/messages/match_completed.h"

using namespace Shared::Messages;
using namespace Shared::Messages::Models;

namespace Game {
namespace {

/// Recorded turns travel packed. One that cannot be shown is left out, and seen by its score.
void Unpack(List<Ref<ReplayTurnData>>& turns) {
    std::erase_if(turns.Edit(), [](const Ref<ReplayTurnData>& turn) {
        try {
            if (turn) turn->DeserializeInternals(*Client::Network::Handler::NetworkLayer::SerializerInstance());
            return !turn;
        } catch (const std::exception& error) {
            LogError("match", "frame ", int(turn->Frame), " of the opponent cannot be shown: ", error.what());
            return true;
        }
    });
}

}    // namespace

ClientMatchModule::ClientMatchModule(Ref<NetworkLayer> network, Ref<Client::IPlayerData> playerData)
    : _network(std::move(network)), _playerData(std::move(playerData)) {
    _network->RegisterHandler(Bind<&ClientMatchModule::OnSyncMessageReceved>(this));
    _network->RegisterHandler(Bind<&ClientMatchModule::ApplyOpponentsReplays>(this));
    _network->RegisterHandler(Bind<&ClientMatchModule::OnMatchLeaveRemoteResponse>(this));
    _network->RegisterHandler(Bind<&ClientMatchModule::OnMatchLeaveLocalResponse>(this));
    _network->OnAnswersLost.Attach(Bind<&ClientMatchModule::HandleAnswersLost>(this));
}

void ClientMatchModule::Setup(const Ref<MatchSyncResponse>& syncMessage) {
    _matchModule = Kesh::Match::IMatchModule::Create(
        *syncMessage,
        {Logger::CreateLocalLogger(this), Make<Kesh::Pylk::AnalyticEvents::AnalyticEventReceiverStub>(), nullptr});
    OnSyncMessageReceved(syncMessage);
    RoomId = syncMessage->RoomId;

    if (const auto& router = _network->GetRouter()) {
        router->SetMatchModule(_matchModule);
        CustomNetworkMode = router->CustomMode();
    }
}

void ClientMatchModule::Destroy() {
    _network->UnRegisterAllHandlers(this);
    _isDestroyed = true;
}

// ---- Queries ----

Ref<PlayerMatchData> ClientMatchModule::GetPlayerMatchData(const Text& forPlayerID) const {
    return _matchModule->GetPlayerMatchData(forPlayerID);
}

bool ClientMatchModule::IsMatchCompleted() const {
    if (!_matchModule->IsMatchCompleted(LocalId())) return false;
    if (const auto& router = _network->GetRouter()) router->SendMatchComplete();
    return true;
}

Ref<PlayerFrameData> ClientMatchModule::GetNextThrowData() const {
    return _matchModule->GetNextTurnForPlayer(LocalId());
}
Ref<PlayerFrameData> ClientMatchModule::GetPlayerThrowData() const {
    return _matchModule->GetPlayerFrameData(LocalId());
}
std::vector<Text> ClientMatchModule::GetBallsForThrow(const Text& fromPlayerID, const Text& forPlayerID) const {
    return _matchModule->GetBallsForThrow(fromPlayerID, forPlayerID);
}
FrameInfo ClientMatchModule::GetFrameInfoForFrameThrow(const Text& playerId, std::int32_t frameNumber,
                                                       std::int32_t throwNumber) const {
    return _matchModule->GetFrameInfoForFrameThrow(playerId, frameNumber, throwNumber);
}
Map<Text, std::vector<FrameInfo>> ClientMatchModule::GetMatchFrameInfos(const Text& playerId) const {
    return _matchModule->GetMatchFrameInfosForPlayer(playerId);
}
Map<Text, std::int32_t> ClientMatchModule::GetMatchFamePoints(const Text& playerId) const {
    return _matchModule->GetMatchFamePointsForPlayer(playerId);
}

Ref<ReplayTurnData> ClientMatchModule::GetReplayFor(const PlayerFrameData& playerFrameData) const {
    const auto player = Kesh::Match::MatchRuntimeModule::FindPlayer(_matchModule->Players, playerFrameData.PlayerID);
    return player ? player->GetReplayTurnData(playerFrameData.Frame, playerFrameData.Throw) : nullptr;
}

// ---- Commands ----

void ClientMatchModule::AddPlayerTurn(const Ref<ReplayTurnData>& replay) {
    if (_isLeaveRequested || IsMatchCompleted()) return;
    auto request = Make<AddPlayerTurnRequest>();
    request->Data = replay;
    _matchModule->AddPlayerTurn(*request, LocalId());
    _network->Send(request);
}

void ClientMatchModule::LoadOpponentReplays() {
    for (const std::int32_t frame : _matchModule->GetReplayFramesForPlayer(LocalId()))
        if (std::find(_requestedReplayFrames.begin(), _requestedReplayFrames.end(), frame) ==
            _requestedReplayFrames.end())
            RequestOpponentsReplays(frame);
}

void ClientMatchModule::RequestOpponentsReplays(std::int32_t frameNumber) {
    if (_isLeaveRequested || IsMatchCompleted()) return;
    auto request = Make<OpponentReplayRequest>();
    request->RequestingPlayerId = LocalId();
    request->ReplayFrame = frameNumber;
    _network->Send(request);
    _requestedReplayFrames.push_back(frameNumber);
}

void ClientMatchModule::LeaveMatch() {
    if (_isLeaveRequested || IsMatchCompleted()) return;
    _isLeaveRequested = true;
    _network->Send(Make<LeaveMatchRequest>());
}
void ClientMatchModule::HandleAnswersLost() {
    if (_isLeaveRequested && !_isDestroyed && !IsMatchCompleted()) _network->Send(Make<LeaveMatchRequest>());
}

// ---- What the server says. Before Setup that is about an earlier match. ----

void ClientMatchModule::OnSyncMessageReceved(const Ref<MatchSyncResponse>& response) {
    if (!_matchModule) return;
    if (response->InitialOpponentReplays) Unpack(response->InitialOpponentReplays->Replays);
    _matchModule->ApplySyncMessage(response, LocalId());
}

void ClientMatchModule::ApplyOpponentsReplays(const Ref<OpponentReplayResponse>& response) {
    if (!_matchModule) return;
    Unpack(response->Replays);
    if (!response->Replays.IsBlank()) {
        const auto answered =
            std::find(_requestedReplayFrames.begin(), _requestedReplayFrames.end(), response->Replays[0]->Frame);
        if (answered != _requestedReplayFrames.end()) _requestedReplayFrames.erase(answered);
    }
    _matchModule->ApplyOpponentsReplays(response);
}

void ClientMatchModule::OnMatchLeaveRemoteResponse(const Ref<MatchCompleted>& response) {
    if (response->MatchLeaved) EndMatch();
}
/// Also when the server refuses: no more turns are sent for this match, so the player must not stay in it.
void ClientMatchModule::OnMatchLeaveLocalResponse(const Ref<LeaveMatchResponse>& response) {
    if (response->Error)
        LogWarning("match",
                   "the server did not let the player leave, the match ends here only: ", response->Error->Message);
    EndMatch();
}

void ClientMatchModule::EndMatch() {
    if (!_matchModule) return;
    _matchModule->LeaveMatch();
    MatchEnded.Raise();
}

}    // namespace Game
