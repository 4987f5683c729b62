// What a phone may claim, and what it gets.

#include <gtest/gtest.h>

#include <cmath>

#include "match_rules/match_module.h"
#include "match_rules/records/match_data.h"
#include "match_rules/records/player_match_data.h"
#include "protocol/messages/match.h"
#include "recorded_turn.h"
#include "server_world.h"

namespace {

using namespace Shared::Messages;
using namespace Shared::Messages::Models;

Ref<ReplayPositionData> Pin(ReplayObjectType type, const List<float>& place) {
    return ReplayPositionData::Create(type, place, {0, 0, 0});
}
/// Changes the recording's last picture, and what is told of it beside the recording.
void ShowAtTheEnd(ReplayTurnData& turn, std::vector<Ref<ReplayPositionData>> things) {
    turn.LastFrame->PositionDatas = std::move(things);
    turn.SerializeInternals(::Server::Serializer());
}

// Of a first ball that has left four pins and has won ten followers.
const struct {
    const char* Name;
    void (*Alter)(ReplayTurnData&);
    int Pins;
    bool IsShownToOthers;
    int Followers = 10;
} Throws[] = {
    {"as it was", [](ReplayTurnData&) {}, 6, true},
    {"a billion followers", [](ReplayTurnData& turn) { turn.FamePoints = 1'000'000'000; }, 6, true, 36},
    {"followers who leave", [](ReplayTurnData& turn) { turn.FamePoints = -5; }, 6, true, 0},
    {"a ball of somebody else", [](ReplayTurnData& turn) { turn.BallId = "power_12"; }, 6, true},
    {"a pin without a place", [](ReplayTurnData& turn) { ShowAtTheEnd(turn, {Pin(ReplayObjectType::Pin1, nullptr)}); },
     0, false},
    {"a pin with one coordinate", [](ReplayTurnData& turn) { ShowAtTheEnd(turn, {Pin(ReplayObjectType::Pin1, {1})}); },
     0, false},
    {"a pin nowhere",
     [](ReplayTurnData& turn) {
         ShowAtTheEnd(turn, {Pin(ReplayObjectType::Pin1, {0, NAN, 18})});
     },
     0, false},
    {"a gap", [](ReplayTurnData& turn) { ShowAtTheEnd(turn, {nullptr}); }, 0, false},
    {"a hundred thousand pins",
     [](ReplayTurnData& turn) {
         ShowAtTheEnd(turn, std::vector(100'000, Pin(ReplayObjectType::Pin1, {0, 0, 18})));
     },
     0, false},
    {"no recording", [](ReplayTurnData& turn) { turn.FramesData.Clear(); }, 6, false},
    {"no commands", [](ReplayTurnData& turn) { turn.CommandsData.Clear(); }, 6, false},
    {"noise",
     [](ReplayTurnData& turn) {
         turn.FramesData = Bytes{0xc1, 0xff};
     },
     6, false},
    {"another version", [](ReplayTurnData& turn) { turn.Version = 9; }, 6, false},
    {"no ends, which the recording has", [](ReplayTurnData& turn) { turn.FirstFrame = turn.LastFrame = nullptr; }, 6,
     true},
    {"a better end than the recording's", [](ReplayTurnData& turn) { turn.LastFrame = Make<ReplayFrame>(); }, 6, true},
};

TEST_F(ServerWorld, CountsOfAThrowWhatCanBeTrue) {
    BecomeRich();
    for (const auto& c : Throws) {
        SCOPED_TRACE(c.Name);
        auto start = Make<StartMatchRequest>();
        start->RoomID = 1;
        ASSERT_EQ(Refused(start), ErrorType::Ok);
        Ask<MatchSyncResponse>(Make<MatchSyncRequest>());
        const auto rules = World.Matches.Find(Me->PlayerId)->Rules;
        auto turn = Make<AddPlayerTurnRequest>();
        for (auto next = rules->GetNextTurnForPlayer(Me->PlayerId);; next = rules->GetNextTurnForPlayer(Me->PlayerId)) {
            turn->Data = RecordedTurn(*next, "newbie_1", 10, 4);
            if (next->PlayerID == Me->PlayerId) break;
            Ask<MatchSyncResponse>(turn);
        }
        turn->Data->FamePoints = 10;
        c.Alter(*turn->Data);
        ASSERT_EQ(Refused(turn), ErrorType::Ok);

        const auto own = rules->GetPlayerMatchData(Me->PlayerId);
        const ThrowData& ball = *own->MetaData->MatchData->Throws[0];
        EXPECT_EQ(ball.GetScore(), c.Pins);
        EXPECT_EQ(ball.FamePoints, c.Pins > 0 ? c.Followers : 0);
        EXPECT_EQ(own->Replays.Count(), c.IsShownToOthers ? 1u : 0u);
        ASSERT_EQ(Refused(Make<LeaveMatchRequest>()), ErrorType::Ok);
    }
}

TEST_F(ServerWorld, NoPinRisesAgain) {
    auto start = Make<StartMatchRequest>();
    start->RoomID = 1;
    Ask<StartMatchResponse>(start);
    Ask<MatchSyncResponse>(Make<MatchSyncRequest>());
    const auto rules = World.Matches.Find(Me->PlayerId)->Rules;
    const auto own = rules->GetPlayerMatchData(Me->PlayerId);
    for (int ball = 0; ball < 2;) {
        const auto next = rules->GetNextTurnForPlayer(Me->PlayerId);
        auto turn = Make<AddPlayerTurnRequest>();
        turn->Data = RecordedTurn(*next, "newbie_1", 10, next->Throw == 1 ? 4 : 7);
        ball += next->PlayerID == Me->PlayerId;
        Ask<MatchSyncResponse>(turn);
    }
    EXPECT_EQ(own->MetaData->Score, 6);
    EXPECT_EQ(own->Replays.Count(), 1u);
}

}    // namespace
