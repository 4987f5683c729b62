// A match from the search for an opponent to its reward.

#include <algorithm>

#include "match_rules/records/constants.h"
#include "match_rules/records/match_data.h"
#include "match_rules/records/match_module_helper.h"
#include "match_rules/records/match_rewards.h"
#include "match_rules/records/player_components.h"
#include "match_rules/records/replay_turn_data.h"
#include "match_rules/records/win_chest.h"
#include "model/configs/match/rooms_config.h"
#include "model/progression/leagues.h"
#include "model/progression/quest_templates.h"
#include "model/progression/sponsors.h"
#include "protocol/messages/match.h"
#include "protocol/messages/match_completed.h"
#include "server/cards.h"
#include "server/chests.h"
#include "server/leagues.h"
#include "server/progress.h"
#include "server/quests.h"
#include "server/world.h"

using namespace Shared::Messages;
using namespace Shared::Messages::Models;
using Shared::Messages::Quests::Template::QuestStatAttributeLabel;

namespace Server {
namespace {

constexpr std::size_t LongestTurn = 2 << 20;    // bytes; a common one takes 20 KB

using Layouts = List<Ref<MatchPinLayout>>;

const Text& IdOf(const Ref<PlayerMatchData>& player) { return player->MetaData->PlayerData->PlayerId; }

const Configs::RoomGame& RoomOf(const World& world, std::int32_t id) {
    const auto room = world.Get<Configs::RoomsConfig>().GetRoomData(id);
    Require(bool(room), ErrorType::MatchException, "there is no such room");
    return *room;
}

/// Rolls three frames for somebody who has never played: a score sheet without recorded turns.
void Bowl(MatchData& match, const MatchMetaData& head, std::mt19937& random) {
    const auto chance = [&](double share) { return std::bernoulli_distribution(share)(random); };
    const auto& balls = head.PlayerData->Rackspot->BallsState;
    while (!match.IsCompleted) {
        auto pins = match.GetLastThrowPinsUp().Items();
        std::shuffle(pins.begin(), pins.end(), random);
        const bool clears = chance(pins.size() == Constants::PIN_COUNT ? 0.25 : 0.45);
        const auto left =
            clears ? 0
                   : std::uniform_int_distribution<std::size_t>(1, std::max<std::size_t>(1, pins.size() / 2))(random);
        const auto fallen = static_cast<std::int32_t>(pins.size() - left);
        pins.resize(left);

        const std::int32_t index = match.GetLastThrow()->ThrowIndex;
        const std::size_t rack = std::min(match.Frames.size(), head.PinLayouts.Count()) - 1;
        match.SetThrowPinsUpAndProceedGame(pins, index, false, balls[index % balls.Count()]->BallTemplateId,
                                           head.PinLayouts[rack]->Layout);
        match.SetThrowFamePoints(fallen, index);
    }
}

Ref<PlayerMatchData> InventOpponent(World& world, const Configs::RoomGame& room, ControlType control,
                                    std::int32_t rating) {
    Require(!room.Sequences.IsBlank(), ErrorType::BadConfig, "the room has no pin layouts");
    const auto& sequence = *room.Sequences[world.Random() % room.Sequences.Count()];
    const Layouts layouts =
        Configs::RandomPinLayoutGenerator::GeneratePinLayouts(sequence, world.Get<Configs::PinLayoutConfig>());
    const auto card = InventCard(world, world.Random(), rating);
    const auto player =
        PlayerMatchData::Create(room.RoomId, control, card, CharacteristicsOf(world, *card), layouts, sequence.Id);
    player->BotData = true;
    MatchMetaData& head = *player->MetaData;
    Bowl(*head.MatchData, head, world.Random);
    head.Score = head.MatchData->GetScore();
    head.FamePoints = head.MatchData->GetFamePoints();
    return player;
}

Ref<StartMatchResponse> Respond(Exchange& exchange, const StartMatchRequest& request) {
    auto& [world, player, pushes] = exchange;
    const auto& room = RoomOf(world, request.RoomID);
    Require(player.Get<PlayerSharedRooms>().UnlockedRooms.Contains(room.RoomId), ErrorType::MatchException,
            "the room is not open yet");
    Require(player.Get<PlayerSharedWallet>().Silver >= std::uint64_t(room.BuyInSilver), ErrorType::NotEnoughResources,
            "the player cannot pay for this room");

    auto opponent = world.Matches.FindRecorded(room.RoomId, player.Id(), world.Random);
    if (!opponent) opponent = InventOpponent(world, room, request.ControlType, player.Get<PlayerSharedInfo>().Rating);

    const auto card = CardOf(player);
    auto match = Make<KeptMatch>();
    match->RoomUid = Engine::Guid::New().ToText();
    match->Players = {PlayerMatchData::Create(room.RoomId, request.ControlType, card, CharacteristicsOf(world, *card),
                                              opponent->MetaData->PinLayouts, opponent->MetaData->PinLayoutSequenceId),
                      opponent};
    world.Matches.Save(player.Id(), *world.Matches.Start(player.Id(), match));

    auto answer = Make<StartMatchResponse>();
    answer->RoomUid = match->RoomUid;
    answer->RoomTypeId = room.RoomId;
    answer->OpponentPlayerData = opponent->MetaData->PlayerData;
    answer->RpgCharacteristics = opponent->MetaData->PlayerRpgCharacteristics;
    return answer;
}

Matches::Running& MatchOf(Exchange& exchange) {
    const auto match = exchange.World.Matches.Find(exchange.Player.Id());
    Require(bool(match), ErrorType::MatchException, "Player is not in match");
    return *match;
}

/// The player may call off the search, so the match begins with the first look at the lane.
Ref<MatchSyncResponse> Respond(Exchange& exchange, const MatchSyncRequest& request) {
    auto& [world, player, pushes] = exchange;
    Matches::Running& match = MatchOf(exchange);
    if (!match.Kept->IsStarted) {
        Pay(world, player,
            {.Silver = std::uint64_t(RoomOf(world, match.Kept->Players[0]->MetaData->RoomId).BuyInSilver)});
        player.Get<PlayerSharedState>().LogicState = PlayerLogicState::InPvpMatch;
        match.Kept->IsStarted = true;
        world.Matches.Save(player.Id(), match);
    }
    return match.Rules->GetSyncMessage(request, player.Id());
}

Ref<OpponentReplayResponse> Respond(Exchange& exchange, const OpponentReplayRequest& request) {
    OpponentReplayRequest own = request;
    own.RequestingPlayerId = exchange.Player.Id();
    return MatchOf(exchange).Rules->GetOpponentsReplays(own);
}

/// How the player's balls went, for statistics and quests.
struct Tally {
    std::int32_t Throws = 0, Pins = 0, Strikes = 0, Spares = 0, Splits = 0, Perfect = 0;
};
Tally TallyOf(const MatchData& match) {
    Tally tally;
    for (const auto& ball : match.Throws) {
        if (!ball->IsThrowClosed) continue;
        ++tally.Throws;
        tally.Pins += std::max(0, ball->GetScore());
        tally.Perfect += ball->IsPerfect;
        if (ball->StartPinsUp.Count() == Constants::PIN_COUNT) {
            const auto result =
                Kesh::Match::MatchModuleHelper::GetResultForFirstThrowInFrame(ball->EndPinsUp, ball->PinLayout);
            tally.Strikes += result == ThrowResult::Strike;
            tally.Splits += result == ThrowResult::Split;
        } else {
            tally.Spares += ball->EndPinsUp.IsBlank();
        }
    }
    return tally;
}

void CountMatch(World& world, Player& player, const Tally& tally, std::int32_t room, bool isWon) {
    auto& stat = player.Get<PlayerSharedStat>();
    auto& sum = *stat.ShortStat;
    ++sum.TotalMatches;
    sum.TotalWins += isWon;
    sum.WinRate = static_cast<float>(sum.TotalWins) / static_cast<float>(sum.TotalMatches);
    sum.TotalStrikes += tally.Strikes;
    sum.TotalSpares += tally.Spares;
    sum.DownedPins += tally.Pins;
    stat.TotalSplits += tally.Splits;
    stat.WinStreak = isWon ? stat.WinStreak + 1 : 0;
    sum.LongestWinStreak = std::max(sum.LongestWinStreak, static_cast<std::uint32_t>(stat.WinStreak));

    const auto inRoom = [&](QuestStatAttributeLabel first) {
        constexpr int CountedRooms = 12;
        return static_cast<QuestStatAttributeLabel>(static_cast<int>(first) + std::clamp(room, 1, CountedRooms) - 1);
    };
    const std::pair<QuestStatAttributeLabel, std::int64_t> counted[] = {
        {QuestStatAttributeLabel::Strikes, tally.Strikes},
        {QuestStatAttributeLabel::Spares, tally.Spares},
        {QuestStatAttributeLabel::Splits, tally.Splits},
        {QuestStatAttributeLabel::Shots, tally.Throws},
        {QuestStatAttributeLabel::Pins, tally.Pins},
        {QuestStatAttributeLabel::PerfectShots, tally.Perfect},
        {QuestStatAttributeLabel::Games, 1},
        {inRoom(QuestStatAttributeLabel::GamesRoom_1), 1},
        {QuestStatAttributeLabel::GamesWon, isWon},
        {inRoom(QuestStatAttributeLabel::GamesWonRoom_1), isWon}};
    for (const auto& [what, amount] : counted) Count(world, player, what, amount);
}

/// Closes the match for the player, who receives the result after the answer.
void Finish(Exchange& exchange, Matches::Running& match, bool isLeft) {
    auto& [world, player, pushes] = exchange;
    const MatchMetaData& own = *match.Kept->Players[0]->MetaData;
    const MatchMetaData& other = *match.Kept->Players[1]->MetaData;
    const auto& room = RoomOf(world, own.RoomId);
    using State = MatchCompleted::CompletedState;
    const State state = isLeft || own.Score < other.Score ? State::Loose
                        : own.Score > other.Score         ? State::Win
                                                          : State::Draw;
    const Tally tally = TallyOf(*own.MatchData);

    auto rewards = Make<MatchRewardsData>();
    if (!isLeft) {
        rewards->AddFollowers = std::max(0, own.FamePoints);
        rewards->FromFollowersSilver =
            room.Audience > 0 ? std::uint64_t(rewards->AddFollowers) * room.BuyInSilver / room.Audience : 0;
        rewards->AddSilver = rewards->FromFollowersSilver;
        rewards->AddRewardPoints = state == State::Win     ? room.WinRewardPoins
                                   : state == State::Loose ? room.LooseRewardPoints
                                                           : room.DrawRewardPoints;
    }
    if (state == State::Win) rewards->AddSilver += room.WinSilver;
    if (state == State::Draw) rewards->AddSilver += room.BuyInSilver;
    if (state != State::Draw) rewards->AddRating = state == State::Win ? room.WinRating : -room.LooseRating;

    auto result = Answer<MatchCompleted>(PushId);
    result->LeagueChanges = Make<LeagueChanges>();
    const auto& league = player.Get<PlayerSharedLeagues>().CurrentLeagueInfo;
    if (league) result->LeagueChanges->LastChartPosition = league->Place;
    CountMatch(world, player, tally, room.RoomId, state == State::Win);
    Earn(world, player,
         {.Silver = rewards->AddSilver,
          .RewardPoints = static_cast<std::uint32_t>(rewards->AddRewardPoints),
          .Followers = rewards->AddFollowers,
          .Rating = rewards->AddRating});
    KeepUpLeagues(world, player);
    if (league) {
        result->LeagueChanges->CurrentChartPosition = league->Place;
        result->LeagueChanges->TotalEarned = league->SoftCount;
    }
    if (state == State::Win) {
        const auto chest = WinChestFor(world, player, room.RoomId);
        result->WinChest = chest->RewardTemplateId;
        result->WinChestInventoryId = chest->Id;
    }
    player.Get<PlayerSharedState>().LogicState = PlayerLogicState::InMetaGame;

    result->MatchId = match.Rules->MatchId;
    result->RoomUid = match.Kept->RoomUid;
    result->RoomTypeId = room.RoomId;
    result->State = state;
    result->Rewards = rewards;
    result->OpponentId = IdOf(match.Kept->Players[1]);
    result->Opponent = Make<OpponentRewardsData>();
    result->Opponent->Score = other.Score;
    result->Opponent->Silver = state == State::Loose ? room.WinSilver : 0;
    result->Score = own.Score;
    result->FamePoint = own.FamePoints;
    result->Strikes = tally.Strikes;
    result->Spares = tally.Spares;
    result->Splits = tally.Splits;
    result->TotalThrows = tally.Throws;
    result->PerfectThrows = tally.Perfect;
    result->PinsDowned = tally.Pins;
    result->Frames = Constants::FRAME_COUNT;
    result->Followers = rewards->AddFollowers;
    for (const Text& ball : own.MatchData->GetPlayedBalls())
        if (ball.Has() && !result->UsedBalls.Contains(ball)) result->UsedBalls.Edit().push_back(ball);
    result->MatchLeaved = isLeft;
    if (!own.PinLayouts.IsBlank()) result->PinLayout = own.PinLayouts[0]->Id;
    result->SequenceId = own.PinLayoutSequenceId;

    world.Matches.End(player.Id(), !isLeft);
    player.Result = result;
    player.IsResultSeen = false;
    pushes.push_back(ResultFor(player));
}

/// A turn that the player has thrown, or one of the opponent's that the player has watched. The opponent's
/// sheet is complete from the start, so a watched turn only moves the match on. A turn that is not the next one
/// has come twice, as after a lost connection.
Ref<MatchSyncResponse> Respond(Exchange& exchange, const AddPlayerTurnRequest& request) {
    Player& player = exchange.Player;
    Matches::Running& match = MatchOf(exchange);
    Require(match.Kept->IsStarted, ErrorType::MatchException, "the match has not begun");
    const Text& id = player.Id();
    const auto next = match.Rules->GetNextTurnForPlayer(id);
    const auto& turn = request.Data;
    Require(!turn || turn->CommandsData.OrEmpty().size() + turn->FramesData.OrEmpty().size() <= LongestTurn,
            ErrorType::MatchException, "the turn is too long");
    if (turn && turn->PlayerId == next->PlayerID && turn->Frame == next->Frame && turn->Throw == next->Throw) {
        if (turn->PlayerId == id) {
            turn->PinLayout = next->PinLayout;
            match.Rules->AddPlayerTurn(request, id);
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
        Finish(exchange, match, false);
    else
        exchange.World.Matches.Save(id, match);
    return answer;
}

Ref<LeaveMatchResponse> Respond(Exchange& exchange, const LeaveMatchRequest&) {
    Finish(exchange, MatchOf(exchange), true);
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

Ref<MatchCompleted> ResultFor(const Player& player) {
    const auto result = Make<MatchCompleted>(*player.Result);
    result->Player = player.Model;
    return result;
}

void AddMatchAnswers(AnswerTable& table) {
    table.Add<StartMatchRequest>(&Respond);
    table.Add<MatchSyncRequest>(&Respond);
    table.Add<OpponentReplayRequest>(&Respond);
    table.Add<AddPlayerTurnRequest>(&Respond);
    table.Add<LeaveMatchRequest>(&Respond);
    table.Add<ViewRoomRequest>(&Respond);
}

}    // namespace Server
