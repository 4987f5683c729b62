/*
 * Answers the messages of one match from two stores that have to move together: the records in
 * Players, which tell what was thrown, and Runtime, which tells how far each player has seen the
 * match. Create fills both in the same order. A new turn or a server's answer goes into the
 * records first and into Runtime second, because Runtime rebuilds racks from those records.
 * Questions about what a player may see are passed on to Runtime, with Players handed along where
 * it needs the records. A stored turn may then be reported as an analytic event.
 */
#include "match_rules/match_module.h"

#include <algorithm>

#include "foundation/util/list_extensions.h"
#include "foundation/util/time_helper.h"
#include "match_rules/analytic_events.h"
#include "match_rules/records/constants.h"
#include "match_rules/records/replay_turn_data.h"
#include "protocol/messages/match.h"
#include "protocol/serializer/serializer.h"

namespace Kesh::Match {

using namespace Shared::Messages;
using namespace Shared::Messages::Models;

// Runtime is declared before _services and so is built first. That is why it can still read the
// logger from the argument; with the two members swapped it would read from a bundle already moved
// away.
MatchModule::MatchModule(Services services) : Runtime(services.Logger), _services(std::move(services)) {}

// The order of the metadata in the message becomes the order of turns. It is not shuffled here, so
// that the client keeps the order the server sent.
Ref<MatchModule> MatchModule::Create(const MatchSyncResponse& syncMessage, Services services) {
    auto players = List<Ref<PlayerMatchData>>::Empty();
    for (const auto& metaData : syncMessage.PlayerMetaData) players.Add(PlayerMatchData::Create(*metaData));
    return Create(std::move(players), std::move(services), false, 0);
}

// The shuffle has to come before the loop, because the loop fixes the order of turns for Players
// and for Runtime alike.
Ref<MatchModule> MatchModule::Create(List<Ref<PlayerMatchData>> playersMatchData, Services services,
                                     bool randomFirstPlayer, int32_t randomSeed) {
    auto match = Make<MatchModule>(std::move(services));
    if (randomFirstPlayer) ListExtensions::Shuffle(playersMatchData, randomSeed);

    // These are references to the cards inside the records, not copies. When Runtime.Start sorts a
    // rack or notes its initial order, the records show it too.
    std::vector<Ref<ShortPlayerData>> cards;
    for (const auto& player : playersMatchData) {
        // Comparing each record with the first is enough to prove that they all name one room. An
        // empty list passes, as the loop does not run.
        if (player->MetaData->RoomId != playersMatchData[0]->MetaData->RoomId)
            throw Error("MatchModule: room IDs for players didn't match");
        cards.push_back(player->MetaData->PlayerData);
        match->Players.push_back(player);
    }
    // Start may run once for each module: a second run with the same players would throw, since
    // their ids are already taken.
    match->Runtime.Start(cards);
    return match;
}

Ref<MatchModule> MatchModule::Create(int32_t roomId, ControlType controlType,
                                     const List<Ref<ShortPlayerData>>& shortPlayersMatchData,
                                     const List<Ref<Rpg::PlayerRpgCharacteristics>>& playersRpgCharacteristics,
                                     const List<List<Ref<MatchPinLayout>>>& pinLayouts, const Text& sequenceId,
                                     Services services, bool randomFirstPlayer) {
    auto players = List<Ref<PlayerMatchData>>::Empty();
    // The entries at [0] are read once for each card, so both lists need at least one entry as
    // soon as there is a player.
    for (const auto& card : shortPlayersMatchData)
        players.Add(PlayerMatchData::Create(roomId, controlType, card, playersRpgCharacteristics[0], pinLayouts[0],
                                            sequenceId));
    return Create(std::move(players), std::move(services), randomFirstPlayer, 0);
}

Ref<PlayerMatchData> MatchModule::GetPlayerMatchData(const Text& forPlayerID) const {
    // The condition reads as (found or no players) ? found : first. The result is therefore null
    // just when the match has no players, and front() is not called on an empty list.
    const auto found = MatchRuntimeModule::FindPlayer(Players, forPlayerID);
    return found || Players.empty() ? found : Players.front();
}

bool MatchModule::IsMatchCompleted(const Text& forPlayerID) const {
    return Runtime.IsMatchCompletedForPlayer(forPlayerID, Players);
}

std::vector<int32_t> MatchModule::GetReplayFramesForPlayer(const Text& playerId) const {
    return Runtime.GetReplayFramesForPlayer(playerId);
}

Ref<PlayerFrameData> MatchModule::GetNextTurnForPlayer(const Text& playerId) const {
    return Runtime.GetNextTurnForPlayer(playerId, Players);
}

Ref<PlayerFrameData> MatchModule::GetPlayerFrameData(const Text& playerID) const {
    return Runtime.GetPlayerFrameData(playerID);
}

std::vector<Text> MatchModule::GetBallsForThrow(const Text& fromPlayerID, const Text& forPlayerID) const {
    return Runtime.GetBallsForThrow(fromPlayerID, forPlayerID);
}

// An unknown player is passed on as null match data, which gives a default FrameInfo and no error.
FrameInfo MatchModule::GetFrameInfoForFrameThrow(const Text& playerId, int32_t frameNumber, int32_t throwNumber) const {
    const auto player = MatchRuntimeModule::FindPlayer(Players, playerId);
    return MatchRuntimeModule::GetFrameInfoForFrameThrow(player ? player->MetaData->MatchData.Get() : nullptr,
                                                         frameNumber, throwNumber);
}

Map<Text, std::vector<FrameInfo>> MatchModule::GetMatchFrameInfosForPlayer(const Text& playerId) const {
    return Runtime.GetMatchFrameInfosForPlayer(playerId, Players);
}

Map<Text, int32_t> MatchModule::GetMatchFamePointsForPlayer(const Text& playerId) const {
    return Runtime.GetMatchFamePointsForPlayer(playerId, Players);
}

// A missing answer or one with an error changes nothing. An answer that names an unknown player
// also gives false, but by then the known records, the viewer's state and the replays have been
// taken over.
bool MatchModule::ApplySyncMessage(const Ref<MatchSyncResponse>& response, const Text& fromPlayerId) {
    if (!response || response->Error) return false;

    bool isKnown = true;
    for (const auto& metaData : response->PlayerMetaData) {
        if (const auto player = MatchRuntimeModule::FindPlayer(Players, metaData->PlayerData->PlayerId))
            player->MetaData->Sync(*metaData);
        else
            isKnown = false;
    }
    // The records have to be synced before this call, because Runtime replays their played balls
    // to rebuild the racks. It throws when fromPlayerId is not in the match.
    Runtime.Sync(fromPlayerId, response->PlayerFrameData, response->PlayerTurnData, Players);
    ApplyOpponentsReplays(response->InitialOpponentReplays);
    return isKnown;
}

// GetOpponentsReplays leaves PlayerId unset when it has no turns. No player is found for such an
// answer, and it is dropped here.
void MatchModule::ApplyOpponentsReplays(const Ref<OpponentReplayResponse>& response) {
    const auto player = response ? MatchRuntimeModule::FindPlayer(Players, response->PlayerId) : nullptr;
    if (!player) return;
    for (const auto& turn : response->Replays.OrEmpty()) player->AddPlayerTurn(turn);
}

// The type of the message picks the handler. Strangers are treated differently by them: a sync or
// a turn is answered with an error inside the response, a leave request throws.
Ref<BaseMessage> MatchModule::ProcessMessage(const Ref<BaseMessage>& baseMessage, const Text& fromPlayerID) {
    if (const auto request = baseMessage.As<MatchSyncRequest>()) return GetSyncMessage(*request, fromPlayerID);
    if (const auto request = baseMessage.As<AddPlayerTurnRequest>()) return AddPlayerTurn(*request, fromPlayerID);
    if (const auto request = baseMessage.As<OpponentReplayRequest>()) return GetOpponentsReplays(*request);
    if (const auto request = baseMessage.As<LeaveMatchRequest>()) return HandleLeaveRequest(*request, fromPlayerID);
    throw Error("Match module: can't recognize baseMessage type for ProcessMessage");
}

Ref<MatchSyncResponse> MatchModule::GetSyncMessage(const MatchSyncRequest& request, const Text& forPlayerID) const {
    auto response = Answer<MatchSyncResponse>(request.RequestId);
    const auto asking = MatchRuntimeModule::FindPlayer(Players, forPlayerID);
    // This check has to come first, because GetMapTurnsForPlayer below throws for a stranger, who
    // should get a readable error in the answer instead.
    if (!asking) {
        response->Error = Make<BaseError>();
        response->Error->Message = "Player is not in match";
        return response;
    }
    response->RoomId = asking->MetaData->RoomId;
    for (const auto& player : Players) response->PlayerMetaData.Edit().push_back(player->MetaData);
    response->PlayerFrameData = Runtime.GetPlayerFrameData(forPlayerID);
    response->PlayerTurnData = Runtime.GetMapTurnsForPlayer(forPlayerID);
    if (request.ShouldAddOpponentReplays) {
        OpponentReplayRequest opponents;
        opponents.RequestingPlayerId = forPlayerID;
        // Before the viewer's first turn there is no frame data, and the replays start with frame
        // 1. Afterwards they are asked for the frame of the last turn seen, so a viewer last seen
        // in frame 2 gets the replays for frame 2.
        opponents.ReplayFrame = response->PlayerFrameData ? response->PlayerFrameData->Frame : 1;
        response->InitialOpponentReplays = GetOpponentsReplays(opponents);
    }
    return response;
}

Ref<OpponentReplayResponse> MatchModule::GetOpponentsReplays(const OpponentReplayRequest& request) const {
    auto response = Answer<OpponentReplayResponse>(request.RequestId);
    response->Replays.Edit();
    // Players is in the order of turns, so with A, B and C a request from B gets the turns of A,
    // and one from A gets those of B.
    const auto opponent = std::find_if(Players.begin(), Players.end(), [&](const Ref<PlayerMatchData>& player) {
        return player->MetaData->PlayerData->PlayerId != request.RequestingPlayerId;
    });
    if (opponent == Players.end()) return response;

    for (const auto& turn : (*opponent)->GetReplaysForFrame(request.ReplayFrame)) {
        response->Replays.Add(turn);
        response->PlayerId = (*opponent)->MetaData->PlayerData->PlayerId;
    }
    return response;
}

Ref<MatchSyncResponse> MatchModule::AddPlayerTurn(const AddPlayerTurnRequest& request, const Text& fromPlayerID) {
    const auto& turn = request.Data;
    if (turn && MatchRuntimeModule::FindPlayer(Players, fromPlayerID)) {    // a stranger only gets the answer
        // The thrower named in the turn can differ from the sender. The turn goes into the
        // thrower's record, while the progress in Runtime is the sender's: a watcher moves on in
        // their own view.
        const auto player = MatchRuntimeModule::FindPlayer(Players, turn->PlayerId);
        if (player) player->AddPlayerTurn(turn);
        Runtime.UpdatePlayer(fromPlayerID, turn->PlayerId, turn->Frame, turn->Throw, turn->BallId, turn->PinLayout, 0);
        if (player) ReportThrow(turn, *player);
    }
    // The answer is built after both updates, so it already contains the new turn. For a stranger
    // GetSyncMessage turns it into an error.
    MatchSyncRequest sync;
    sync.RequestId = request.RequestId;
    return GetSyncMessage(sync, fromPlayerID);
}

Ref<LeaveMatchResponse> MatchModule::HandleLeaveRequest(const LeaveMatchRequest& request, const Text& fromPlayerID) {
    if (!MatchRuntimeModule::FindPlayer(Players, fromPlayerID))
        throw Error("Match data for player " + fromPlayerID.OrEmpty() + " not found.");
    // The leave is passed on without a player id: it concerns the match as a whole, not just the
    // one who asked.
    Runtime.OnMatchLeaved();
    return Answer<LeaveMatchResponse>(request.RequestId);
}

// A player whose id is not in realPlayersId counts as finished. With A and a bot in the match and
// only A in the list, A alone decides; an empty list gives true.
bool MatchModule::IsMatchCompletedForAllPlayers(const List<Text>& realPlayersId) const {
    return std::all_of(Players.begin(), Players.end(), [&](const Ref<PlayerMatchData>& player) {
        const Text& id = player->MetaData->PlayerData->PlayerId;
        return !realPlayersId.Contains(id) || IsMatchCompleted(id);
    });
}

Ref<MatchMetaData> MatchModule::GetMatchEndData(const Text& playerID) const {
    // A match that was left counts as completed for everybody, so the data is then handed out even
    // with frames still unplayed.
    return IsMatchCompleted(playerID) ? GetPlayerMatchData(playerID)->MetaData : nullptr;
}

/// The turn counts whether or not its report can be made.
void MatchModule::ReportThrow(const Ref<ReplayTurnData>& turn, const PlayerMatchData& player) const {
    const Text& playerId = player.MetaData->PlayerData->PlayerId;
    // A bot is known either by its BotData or by the id "bot". Its throws are skipped without a
    // log entry.
    if (!_services.Serializer || player.BotData || playerId == "bot") return;
    try {
        SendThrowEvent(*turn, player);
    } catch (const std::exception& error) {
        _services.Logger->LogWarning("Can't send throw event! [PID:" + playerId.OrEmpty() +
                                     "] [MatchId: " + MatchId.ToText() + "] ; " + error.what());
    }
}

// Needs a serializer, which ReportThrow checks, and an event receiver, which is used unchecked at
// the end. The turn is not const because it may be unpacked here, and it is the same object that
// the record got.
void MatchModule::SendThrowEvent(ReplayTurnData& turn, const PlayerMatchData& player) const {
    const struct {
        const char* Name;
        const Bytes& Data;
    } packed[] = {{"CommandsData", turn.CommandsData}, {"FramesData", turn.FramesData}};
    // Both blocks must have content, and the first blank one ends the report. The log tells the
    // two cases apart: Length is 0 for an empty block and left out for a null one.
    for (const auto& [name, data] : packed) {
        if (!data.IsBlank()) continue;
        _services.Logger->LogWarning(
            Format("Can't send throw event. {0} is null: {1}, Length: {2}", name, !data.Has(), data.Has() ? "0" : ""));
        return;
    }
    // Frames that are already there are taken as the sign that the turn has been unpacked, and the
    // work is not done twice.
    if (turn.GetFrames().empty()) turn.DeserializeInternals(*_services.Serializer);

    auto commands = turn.GetCommands();
    // The loop below keeps the last match of each kind, so the order must be by time. Being
    // stable, the sort lets the later recorded command win when two have the same time.
    std::stable_sort(commands.begin(), commands.end(), [](const auto& a, const auto& b) { return a->Time < b->Time; });
    const ReplayCommand* lastTwist = nullptr;
    const ReplayCommand* aimStart = nullptr;
    const ReplayCommand* aimStop = nullptr;
    std::string aims;
    // Later commands overwrite earlier ones. Aiming from 100 to 130 and again from 200 to 260
    // leaves the second pair, hence a ControlTime of 60 and a ThrowTime of 260. The pointers stay
    // good as long as commands lives.
    for (const auto& command : commands) {
        if (command->Type == ReplayCommandType::ChangeAimTwist) lastTwist = command.Get();
        if (command->Type != ReplayCommandType::AimBall) continue;
        if (command->State == ReplayCommandState::Start) aimStart = command.Get();
        if (command->State == ReplayCommandState::Stop) aimStop = command.Get();
        aims += Format("({0},{1},{2})", command->State, command->Time, command->Source);
    }
    // With only a start or only a stop the event is still sent, with both times 0 and a warning. A
    // turn without any aim command gives the same zeros silently.
    const bool hasAimed = aimStart && aimStop;
    if (!hasAimed && !aims.empty())
        _services.Logger->LogWarning("Cant get throw and release time!\nAim commands: " + aims + ";");

    auto event = Make<Pylk::AnalyticEvents::MatchEvent>();
    event->EventId = Guid::New();
    event->EventType = EnumName(Pylk::AnalyticEvents::MatchEventType::THROW);
    event->PlayerId = turn.PlayerId;
    event->ThrowNumber = player.MetaData->MatchData->GetThrowIndex(turn.Frame, turn.Throw) + 1;
    event->Timestamp = TimeHelper::UnixNow();
    event->RoomId = player.MetaData->RoomId;
    event->MatchId = MatchId;
    // Counts what is down when the ball is done, including what earlier balls of the rack cleared.
    // With ten pins, six felled first and one now, three are up and the value is 7.
    event->PinsDown = Constants::PIN_COUNT - static_cast<int32_t>(turn.GetEndPinsUpIndices().Count());
    event->BallId = turn.BallId;
    event->ControlTime = hasAimed ? aimStop->Time - aimStart->Time : 0;
    event->ThrowTime = hasAimed ? aimStop->Time : 0;
    event->SpinThrowValue = lastTwist ? lastTwist->Parameters[0] : 0;
    event->AccuracyThrowStatus = turn.IsPerfectThrow ? 2 : 0;
    _services.EventReceiver->AddEvent(event);
}

}    // namespace Kesh::Match
