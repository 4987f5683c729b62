#include <algorithm>
#include <cstdlib>
#include <map>
#include <random>
#include <set>

#include "match_rules/pin_layout_generator.h"
#include "match_rules/records/match_data.h"
#include "match_rules/records/player_attributes.h"
#include "match_rules/records/replay_turn_data.h"
#include "model/configs/match/rooms_config.h"
#include "regular_player.h"
#include "server/new_player.h"
#include "server/opponents.h"

namespace {

using namespace Shared::Messages;
using Kesh::Pylk::Common::Misc::PinLayoutGenerator::GeneratePinLayouts;

class Opponents : public RegularPlayer {
protected:
    Opponents() { World.Random.seed(1); }
};

TEST_F(Opponents, PlayAnotherMatchEachTimeOnTheRacksOfTheirRoom) {
    for (const auto& room : World.Get<Configs::RoomsConfig>().RoomsGame) {
        std::set<std::vector<std::vector<std::uint8_t>>> matches;
        std::map<std::string, std::vector<std::vector<std::uint8_t>>> openings;    // by rack
        constexpr int Matches = 50;
        int missedBy = 0;    // points, in all matches together
        for (int i = 0; i < Matches; ++i) {
            const auto racks = GeneratePinLayouts(room->PinLayouts, World.Get<Configs::PinLayoutConfig>(), nullptr);
            const int score = 30 + i % 30;
            const auto match = World.Matches.FindRecorded(World.Get<Configs::RoomsConfig>(), room->RoomId, Me->PlayerId,
                                                          score, racks, World.Random);
            ASSERT_TRUE(match) << "nobody has thrown at a rack of room " << room->RoomId;
            EXPECT_TRUE(match->MetaData->MatchData->IsCompleted);
            missedBy += std::abs(match->MetaData->Score - score);
            EXPECT_EQ(match->Replays.Count(), match->MetaData->MatchData->Throws.Count());
            std::vector<std::vector<std::uint8_t>> thrown;
            for (const auto& turn : match->Replays) thrown.push_back(turn->FramesData.OrEmpty());
            for (int frame = 1; frame <= 3; ++frame)
                EXPECT_EQ(match->GetReplayTurnData(frame, 1)->PinLayout, racks[frame - 1]->Layout);
            openings[*racks[0]->Layout].push_back(thrown.front());
            EXPECT_TRUE(matches.insert(thrown).second) << "the same match again in room " << room->RoomId;
        }
        EXPECT_LT(missedBy / Matches, 5) << "in room " << room->RoomId;
        EXPECT_EQ(openings.size(), room->PinLayouts.Count());
        for (const auto& [rack, all] : openings)
            EXPECT_TRUE(all.size() < 10 || std::set(all.begin(), all.end()).size() >= 3) << rack;
    }
}

TEST_F(Opponents, AreBeatenSomewhatMoreOftenThanNotWhateverOneScores) {
    constexpr int First = 5, Matches = 300;
    const auto& room = *World.Get<Configs::RoomsConfig>().GetRoomData(2);
    int first = 0;    // of all three together: one alone may be unlucky
    for (const int usual : {32, 50, 68}) {
        const auto player = ::Server::MakeNewPlayer(World, {}, {});
        int next = 0;
        for (int i = 0; i < First + Matches; ++i) {
            const auto opponent = ::Server::FindOpponent(World, *player, room, Models::ControlType::Slingshot);
            EXPECT_TRUE(i > 0 || opponent->MetaData->Score < 25) << "a newcomer's first match";
            const int score = std::clamp(int(std::normal_distribution(double(usual), 12.0)(Chance)), 0, 90);
            const bool isWon = score > opponent->MetaData->Score;
            ::Server::Remember(*player, room.RoomId, score, isWon);
            (i < First ? first : next) += isWon;
        }
        EXPECT_NEAR(100.0 * next / Matches, 60, 10) << usual;
    }
    EXPECT_GE(first, First);
}

TEST_F(Opponents, AreOthersEachTimeHoweverOftenOneOfThemHasPlayed) {
    const auto& room = *World.Get<Configs::RoomsConfig>().GetRoomData(1);
    for (int i = 0; i < 15; ++i) Bowl(room, {.Strike = 0.35, .Spare = 0.5});
    const auto player = ::Server::MakeNewPlayer(World, {}, {});
    std::vector<Text> met;
    for (int i = 0; i < 30; ++i) {
        const auto opponent = ::Server::FindOpponent(World, *player, room, Models::ControlType::Slingshot);
        const Text& id = opponent->MetaData->PlayerData->PlayerId;
        EXPECT_EQ(std::count(met.end() - std::min(i, 3), met.end(), id), 0) << "match " << i;
        met.push_back(id);
        ::Server::Remember(*player, room.RoomId, 50, i % 2 == 0);
    }
}

TEST_F(Opponents, AreAsStrongAsWhatThePlayerHasBowledBefore) {
    const auto& room = *World.Get<Configs::RoomsConfig>().GetRoomData(1);
    for (int i = 0; i < 10; ++i) Bowl(room, {.Strike = 1, .Spare = 1});
    for (int i = 0; i < 3; ++i) {    // nobody finds weaker ones by leaving
        auto start = Make<StartMatchRequest>();
        start->RoomID = room.RoomId;
        Ask<StartMatchResponse>(start);
        Ask<MatchSyncResponse>(Make<MatchSyncRequest>());
        EXPECT_FALSE(Ask<LeaveMatchResponse>(Make<LeaveMatchRequest>())->Error);
    }
    ::Server::World restarted(CONTENT_FOLDER, Folder.Path);
    const auto player = restarted.Players.Find(Me->PlayerId);
    const auto opponent = ::Server::FindOpponent(restarted, *player, room, Models::ControlType::Slingshot);
    EXPECT_GT(opponent->MetaData->Score, 65);
}

}    // namespace
