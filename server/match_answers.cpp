// A match from the search for an opponent to its last ball.

#include <algorithm>

#include "engine/core/log.h"
#include "match_rules/records/match_data.h"
#include "match_rules/records/player_components.h"
#include "match_rules/records/replay_turn_data.h"
#include "model/configs/match/rooms_config.h"
#include "model/configs/match/throw_tuning.h"
#include "model/progression/sponsors.h"
#include "protocol/messages/match.h"
#include "server/cards.h"
#include "server/match_result.h"
#include "server/opponents.h"
#include "server/progress.h"
#include "server/storage.h"
#include "server/world.h"

using namespace Shared::Messages;
using namespace Shared::Messages::Models;

namespace Server {
namespace {

const Configs::RoomGame& RoomOf(const World& world, std::int32_t id) {
    const auto room = world.Get<Configs::RoomsConfig>().GetRoomData(id);
    Require(bool(room), ErrorType::MatchException, "there is no such room");
    return *room;
}

Ref<StartMatchResponse> Respond(Exchange& exchange, const StartMatchRequest& request) {
    auto& [world, player, pushes] = exchange;
    const auto& room = RoomOf(world, request.RoomID);
    const ErrorType refusal = PlayerRules::WhyNotEnter(room, player.Get<PlayerSharedRooms>().UnlockedRooms,
                                                       {.Silver = player.Get<PlayerSharedWallet>().Silver});
    Require(refusal == ErrorType::Ok, refusal, "the room is not open yet, or the player cannot pay for it");

    const auto opponent = FindOpponent(world, player, room, request.ControlType);
    const auto card = CardOf(player);
    auto match = Make<KeptMatch>();
    match->RoomUid = Engine::Guid::New().ToText();
    match->Players = {PlayerMatchData::Create(room.RoomId, request.ControlType, card, CharacteristicsOf(world, *card),
                                              opponent->MetaData->PinLayouts, opponent->MetaData->PinLayoutSequenceId),
                      opponent};
    world.Matches.Save(player.Id(), *world.Matches.Start(player.Id(), match));
    player.Get<PlayerSharedState>().LogicState = PlayerLogicState::InMetaGame;    // an earlier match is given up

    auto answer = Make<StartMatchResponse>();
    answer->RoomUid = match->RoomUid;
    answer->RoomTypeId = room.RoomId;
    answer->OpponentPlayerData = opponent->MetaData->PlayerData;
    answer->RpgCharacteristics = opponent->MetaData->PlayerRpgCharacteristics;
    return answer;
}

bool IsPlaying(Player& player) { return player.Get<PlayerSharedState>().LogicState == PlayerLogicState::InPvpMatch; }

/// The match that the player has begun.
Matches::Running& MatchOf(Exchange& exchange) {
    const auto match = exchange.World.Matches.Find(exchange.Player.Id());
    Require(match && IsPlaying(exchange.Player), ErrorType::MatchException, "Player is not in match");
    return *match;
}

Ref<OpponentReplayResponse> Respond(Exchange& exchange, const OpponentReplayRequest& request) {
    OpponentReplayRequest own = request;
    own.RequestingPlayerId = exchange.Player.Id();
    return MatchOf(exchange).Rules->GetOpponentsReplays(own);
}

/// The player may call off the search, so the match begins, and is paid for, with the first look at the lane.
Ref<MatchSyncResponse> Respond(Exchange& exchange, const MatchSyncRequest& request) {
    auto& [world, player, pushes] = exchange;
    const auto match = world.Matches.Find(player.Id());
    // Another device of the player may have thrown the last ball in the same moment.
    Require(match && !IsFinished(player, *match), ErrorType::MatchException, "Player is not in match");
    if (!IsPlaying(player)) {
        const auto fee = std::uint64_t(RoomOf(world, match->Kept->Players[0]->MetaData->RoomId).BuyInSilver);
        Pay(world, player, {.Silver = fee});
        player.EntryFee = fee;
        player.Get<PlayerSharedState>().LogicState = PlayerLogicState::InPvpMatch;
    }
    const auto answer = match->Rules->GetSyncMessage(request, player.Id());
    // The result could not be kept when the last ball had been thrown, as on a full disk.
    if (match->Rules->IsMatchCompleted(player.Id())) FinishMatch(exchange, *match, false);
    return answer;
}

/// The phone counts them, but no throw earns more than the best one.
std::int32_t MostFamePoints(const World& world, Player& player, const KeptMatch& match) {
    return world.Get<Configs::FamePointsConfig>().GetMostFamePoints(
        RoomOf(world, match.Players[0]->MetaData->RoomId).Audience, player.Get<PlayerSharedInventory>().Charisma);
}

/// Of what cannot be shown the result may still be told.
void CheckEnds(ReplayTurnData& turn) {
    try {
        for (const auto& end : {turn.FirstFrame, turn.LastFrame})
            if (end) end->Check();
    } catch (const std::exception&) {
        turn.FirstFrame = turn.LastFrame = nullptr;    // then no pin has fallen
    }
}

/// No pin rises again. True when none had to be laid down.
bool LayDownRisen(ReplayTurnData& turn, const List<std::int32_t>& before) {
    if (!turn.LastFrame) return true;
    const auto hasRisen = [&](std::int32_t pin) { return !before.Contains(pin); };
    const auto after = turn.GetEndPinsUpIndices();
    if (std::ranges::none_of(after, hasRisen)) return true;
    std::erase_if(turn.LastFrame->PositionDatas.Items(),
                  [&](const auto& thing) { return hasRisen(static_cast<std::int32_t>(thing->ObjectType)); });
    return false;
}

/// Takes from the phone's account of a throw what can be true. Gives why others cannot be shown the throw, if so; then
/// only its result counts.
std::string Examine(ReplayTurnData& turn, const List<std::int32_t>& standing, const std::vector<Text>& balls) {
    if (std::ranges::find(balls, turn.BallId) == balls.end()) turn.BallId = nullptr;
    std::string fault;
    try {
        if (turn.Version != ReplayTurnData::REPLAY_VERSION) throw Error("it is of another version");
        turn.DeserializeInternals(Serializer());
    } catch (const std::exception& error) {
        fault = error.what();
        CheckEnds(turn);
    }
    if (!LayDownRisen(turn, standing) && fault.empty()) fault = "pins rise again in it";
    return fault;
}

/// The player's own ball.
void CountThrow(Exchange& exchange, Matches::Running& match, const AddPlayerTurnRequest& request) {
    const Text& id = exchange.Player.Id();
    const auto& turn = request.Data;
    const auto player = match.Rules->GetPlayerMatchData(id);
    const std::string fault =
        Examine(*turn, player->MetaData->MatchData->GetLastThrowPinsUp(), match.Rules->GetBallsForThrow(id, id));
    turn->FamePoints = std::clamp(turn->FamePoints, 0, MostFamePoints(exchange.World, exchange.Player, *match.Kept));
    match.Rules->AddPlayerTurn(request, id);
    turn->ForgetInternals();
    if (fault.empty()) return;
    LogWarning("match", "a turn of ", id, " is not kept for others: ", fault);
    std::erase(player->Replays.Edit(), turn);
}

/// A turn that the player has thrown, or one of the opponent's that the player has watched. The opponent's
/// sheet is complete from the start, so a watched turn only moves the match on. A turn that is not the next one
/// has come twice, as after a lost connection.
Ref<MatchSyncResponse> Respond(Exchange& exchange, const AddPlayerTurnRequest& request) {
    Player& player = exchange.Player;
    Matches::Running& match = MatchOf(exchange);
    const Text& id = player.Id();
    const auto next = match.Rules->GetNextTurnForPlayer(id);
    const auto& turn = request.Data;
    if (turn && turn->PlayerId == next->PlayerID && turn->Frame == next->Frame && turn->Throw == next->Throw) {
        if (turn->PlayerId == id) {
            turn->PinLayout = next->PinLayout;
            CountThrow(exchange, match, request);
        } else {
            const auto& sheet = match.Rules->GetPlayerMatchData(next->PlayerID)->MetaData->MatchData;
            const auto& thrown = sheet->Throws[sheet->GetThrowIndex(next->Frame, next->Throw)];
            match.Rules->Runtime.UpdatePlayer(id, next->PlayerID, next->Frame, next->Throw, thrown->SelectedBall,
                                              next->PinLayout, 0);
        }
    }
    MatchSyncRequest sync;
    const auto answer = match.Rules->GetSyncMessage(sync, id);
    if (match.Rules->IsMatchCompleted(id))
        FinishMatch(exchange, match, false);
    else
        exchange.World.Matches.Save(id, match);
    return answer;
}

Ref<LeaveMatchResponse> Respond(Exchange& exchange, const LeaveMatchRequest&) {
    FinishMatch(exchange, MatchOf(exchange), true);
    return Make<LeaveMatchResponse>();
}

Ref<ViewRoomResponse> Respond(Exchange& exchange, const ViewRoomRequest& request) {
    auto& rooms = exchange.Player.Get<PlayerSharedRooms>().NewRooms;
    std::erase_if(rooms.Edit(), [&](std::int32_t room) { return request.ViewedRooms.Contains(room); });
    auto answer = Make<ViewRoomResponse>();
    answer->NewRooms = rooms;
    return answer;
}

}    // namespace

void AddMatchAnswers(AnswerTable& table) {
    table.Add<StartMatchRequest>(&Respond);
    table.Add<MatchSyncRequest>(&Respond);
    table.Add<OpponentReplayRequest>(&Respond);
    table.Add<AddPlayerTurnRequest>(&Respond);
    table.Add<LeaveMatchRequest>(&Respond);
    table.Add<ViewRoomRequest>(&Respond);
}

}    // namespace Server
