#include "server/match_result.h"

#include <algorithm>

#include "match_rules/records/constants.h"
#include "match_rules/records/match_data.h"
#include "match_rules/records/match_rewards.h"
#include "match_rules/records/player_components.h"
#include "match_rules/records/win_chest.h"
#include "model/configs/match/rooms_config.h"
#include "model/entities/item_templates.h"
#include "model/progression/leagues.h"
#include "model/progression/quest_templates.h"
#include "protocol/messages/match_completed.h"
#include "server/chests.h"
#include "server/leagues.h"
#include "server/opponents.h"
#include "server/progress.h"
#include "server/quests.h"
#include "server/world.h"

using namespace Shared::Messages;
using namespace Shared::Messages::Models;
using Shared::Messages::Quests::Template::QuestStatAttributeLabel;
using State = Shared::Messages::MatchCompleted::CompletedState;

namespace Server {
namespace {

/// How the player's balls went, for statistics and quests.
struct Tally {
    std::int32_t Throws = 0, Pins = 0, Strikes = 0, Spares = 0, Splits = 0, Perfect = 0;
    std::int32_t Spinning = 0, Accurate = 0, Powerful = 0;    // by the kind of ball
    bool IsIdeal = false;                                     // nothing but strikes, to the end
};
void Judge(Tally& tally, ThrowResult result) {
    tally.Strikes += result == ThrowResult::Strike;
    tally.Spares += result == ThrowResult::Spare || result == ThrowResult::SpareAfterSplit;
    tally.Splits += result == ThrowResult::Split;
}
void CountBall(Tally& tally, const World& world, const Text& id) {
    if (id.IsBlank()) return;    // the time ran out
    const auto ball = world.Templates.GetTemplate(id).As<Entities::Templates::BallTemplate>();
    if (!ball) return;
    tally.Spinning += ball->Category == Entities::BallCategory::Spin;
    tally.Accurate += ball->Category == Entities::BallCategory::Trajectory;
    tally.Powerful += ball->Category == Entities::BallCategory::Power;
}
Tally TallyOf(const World& world, const MatchData& match) {
    Tally tally;
    for (const auto& ball : match.Throws) {
        if (!ball->IsThrowClosed) continue;
        ++tally.Throws;
        tally.Pins += std::max(0, ball->GetScore());
        tally.Perfect += ball->IsPerfect;
        CountBall(tally, world, ball->SelectedBall);
    }
    // A frame counts bonus balls too. They belong to the next ones, and only those of the last frame to itself.
    for (std::size_t i = 0; i < match.Frames.size(); ++i)
        for (const ThrowInfo& ball : match.Frames[i].Info().Throws)
            if (ball.Type == ThrowInfo::ThrowScoreType::CurrentFrame || i + 1 == Constants::FRAME_COUNT)
                Judge(tally, ball.Result);
    tally.IsIdeal = match.IsCompleted && tally.Strikes == tally.Throws;
    return tally;
}

/// Adds the match to the player's statistics and quests.
void CountMatch(World& world, Player& player, const Tally& tally, std::int32_t room, bool isWon) {
    auto& stat = player.Get<PlayerSharedStat>();
    auto& sum = *stat.ShortStat;
    player.LastMatch = world.UnixNow();
    ++sum.TotalMatches;
    sum.TotalWins += isWon;
    sum.WinRate = static_cast<float>(sum.TotalWins) / static_cast<float>(sum.TotalMatches);
    sum.IdealMatches += tally.IsIdeal;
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
        {QuestStatAttributeLabel::SpinningShots, tally.Spinning},
        {QuestStatAttributeLabel::AccurateShots, tally.Accurate},
        {QuestStatAttributeLabel::PowerShots, tally.Powerful},
        {QuestStatAttributeLabel::Games, 1},
        {inRoom(QuestStatAttributeLabel::GamesRoom_1), 1},
        {QuestStatAttributeLabel::GamesWon, isWon},
        {inRoom(QuestStatAttributeLabel::GamesWonRoom_1), isWon}};
    for (const auto& [what, amount] : counted) Count(player, what, amount);
}

/// Who leaves gets nothing and loses rating; a draw gives the price of the room back.
Ref<MatchRewardsData> RewardsFor(const Configs::RoomGame& room, State state, bool isLeft, std::int32_t famePoints) {
    auto rewards = Make<MatchRewardsData>();
    if (state != State::Draw) rewards->AddRating = state == State::Win ? room.WinRating : -room.LooseRating;
    if (isLeft) return rewards;

    rewards->AddFollowers = std::max(0, famePoints);
    if (room.Audience > 0)
        rewards->FromFollowersSilver = std::uint64_t(rewards->AddFollowers) * room.BuyInSilver / room.Audience;
    rewards->AddSilver = rewards->FromFollowersSilver;
    if (state == State::Win) rewards->AddSilver += room.WinSilver;
    if (state == State::Draw) rewards->AddSilver += room.BuyInSilver;
    rewards->AddRewardPoints = state == State::Win     ? room.WinRewardPoins
                               : state == State::Loose ? room.LooseRewardPoints
                                                       : room.DrawRewardPoints;
    return rewards;
}

/// Pays the rewards, and tells how far they bring the player in the league.
Ref<LeagueChanges> PayRewards(World& world, Player& player, const MatchRewardsData& rewards) {
    auto changes = Make<LeagueChanges>();
    const auto& league = player.Get<PlayerSharedLeagues>().CurrentLeagueInfo;
    FindLeaguePlace(world, player);    // others have earned since the player did
    if (league) changes->LastChartPosition = league->Place;
    Earn(world, player,
         {.Silver = rewards.AddSilver,
          .RewardPoints = static_cast<std::uint32_t>(rewards.AddRewardPoints),
          .Followers = rewards.AddFollowers,
          .Rating = rewards.AddRating});
    if (!league) return changes;
    changes->CurrentChartPosition = league->Place;
    changes->TotalEarned = league->SoftCount;
    return changes;
}

void Describe(MatchCompleted& result, const MatchMetaData& own, const Tally& tally) {
    result.Score = own.Score;
    result.FamePoint = own.FamePoints;
    result.Strikes = tally.Strikes;
    result.Spares = tally.Spares;
    result.Splits = tally.Splits;
    result.TotalThrows = tally.Throws;
    result.PerfectThrows = tally.Perfect;
    result.PinsDowned = tally.Pins;
    result.Frames = Constants::FRAME_COUNT;
    for (const Text& ball : own.MatchData->GetPlayedBalls())
        if (ball.Has() && !result.UsedBalls.Contains(ball)) result.UsedBalls.Edit().push_back(ball);
    if (!own.PinLayouts.IsBlank()) result.PinLayout = own.PinLayouts[0]->Id;
    result.SequenceId = own.PinLayoutSequenceId;
}

}    // namespace

void FinishMatch(Exchange& exchange, const Matches::Running& match, bool isLeft) {
    auto& [world, player, pushes] = exchange;
    const MatchMetaData& own = *match.Kept->Players[0]->MetaData;
    const MatchMetaData& other = *match.Kept->Players[1]->MetaData;
    const Configs::RoomGame& room = *world.Get<Configs::RoomsConfig>().GetRoomData(own.RoomId);
    const State state = isLeft || own.Score < other.Score ? State::Loose
                        : own.Score > other.Score         ? State::Win
                                                          : State::Draw;
    const Tally tally = TallyOf(world, *own.MatchData);

    auto result = Answer<MatchCompleted>(PushId);
    Describe(*result, own, tally);
    result->MatchId = match.Rules->MatchId;
    result->RoomUid = match.Kept->RoomUid;
    result->RoomTypeId = room.RoomId;
    result->State = state;
    result->MatchLeaved = isLeft;
    result->OpponentId = other.PlayerData->PlayerId;
    result->Opponent = Make<OpponentRewardsData>();
    result->Opponent->Score = other.Score;
    result->Opponent->Silver = state == State::Loose ? room.WinSilver : 0;

    CountMatch(world, player, tally, room.RoomId, state == State::Win);
    // Who leaves has not shown what he could score.
    const int score = isLeft ? std::max(own.Score, UsualScore(player, room.RoomId)) : own.Score;
    Remember(player, room.RoomId, score, state == State::Win);
    result->Rewards = RewardsFor(room, state, isLeft, own.FamePoints);
    result->Followers = result->Rewards->AddFollowers;
    result->LeagueChanges = PayRewards(world, player, *result->Rewards);
    if (state == State::Win) {
        const auto chest = WinChestFor(world, player, room.RoomId);
        result->WinChest = chest->RewardTemplateId;
        result->WinChestInventoryId = chest->Id;
    }

    player.Get<PlayerSharedState>().LogicState = PlayerLogicState::InMetaGame;
    player.Result = result;
    player.IsResultSeen = false;
    KeepUp(world, player);    // a new rating may open a room
    pushes.push_back(ResultFor(player));
}

void CountFirstWin(World& world, Player& player) {
    const Configs::RoomGame& room = *world.Get<Configs::RoomsConfig>().GetRoomData(FIRST_WIN_ROOM_ID);
    CountMatch(world, player, {}, room.RoomId, true);
    const auto rewards = RewardsFor(room, State::Win, false, 0);
    rewards->AddRewardPoints = FIRST_WIN_REWARD_POINTS;
    PayRewards(world, player, *rewards);
}

bool IsFinished(const Player& player, const Matches::Running& match) {
    return player.Result && player.Result->RoomUid == match.Kept->RoomUid;
}

Ref<MatchCompleted> ResultFor(const Player& player) {
    const auto result = Make<MatchCompleted>(*player.Result);
    result->Player = player.Model;
    return result;
}

}    // namespace Server
