#include <map>
#include <set>

#include "match_rules/pin_layout_generator.h"
#include "match_rules/records/match_data.h"
#include "match_rules/records/replay_turn_data.h"
#include "model/configs/match/rooms_config.h"
#include "server_world.h"

namespace {

using namespace Shared::Messages;
using Kesh::Pylk::Common::Misc::PinLayoutGenerator::GeneratePinLayouts;

class Opponents : public ServerWorld {};

TEST_F(Opponents, PlayAnotherMatchEachTimeOnTheRacksOfTheirRoom) {
    for (const auto& room : World.Get<Configs::RoomsConfig>().RoomsGame) {
        std::set<std::vector<std::vector<std::uint8_t>>> matches;
        std::map<std::string, std::vector<std::vector<std::uint8_t>>> openings;    // by rack
        for (int i = 0; i < 50; ++i) {
            const auto racks = GeneratePinLayouts(room->PinLayouts, World.Get<Configs::PinLayoutConfig>(), nullptr);
            const auto match = World.Matches.FindRecorded(World.Get<Configs::RoomsConfig>(), room->RoomId, Me->PlayerId,
                                                          racks, World.Random);
            ASSERT_TRUE(match) << "nobody has thrown at a rack of room " << room->RoomId;
            EXPECT_TRUE(match->MetaData->MatchData->IsCompleted);
            EXPECT_EQ(match->Replays.Count(), match->MetaData->MatchData->Throws.Count());
            std::vector<std::vector<std::uint8_t>> thrown;
            for (const auto& turn : match->Replays) thrown.push_back(turn->FramesData.OrEmpty());
            for (int frame = 1; frame <= 3; ++frame)
                EXPECT_EQ(match->GetReplayTurnData(frame, 1)->PinLayout, racks[frame - 1]->Layout);
            openings[*racks[0]->Layout].push_back(thrown.front());
            EXPECT_TRUE(matches.insert(thrown).second) << "the same match again in room " << room->RoomId;
        }
        EXPECT_EQ(openings.size(), room->PinLayouts.Count());
        for (const auto& [rack, all] : openings)
            EXPECT_TRUE(all.size() < 10 || std::set(all.begin(), all.end()).size() >= 3) << rack;
    }
}

}    // namespace
