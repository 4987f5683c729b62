// Is the content worth playing? Two newcomers play for an evening: what they win pays for the next match, there is
// always a chest to open and something to improve, and the better one moves on.

#include "model/economy/season_pass.h"
#include "regular_player.h"

namespace {

using namespace Shared::Messages;
using namespace Shared::Messages::Models;

class FirstEvening : public RegularPlayer {
protected:
    void Play(int matches, const Skill& skill) {
        World.Random.seed(1);
        for (int i = 0; i < matches; ++i) {
            Pass("0.00:04:00");
            OpenChests();
            ClaimRewards();
            const Configs::RoomGame& room = HighestRoomWithin(Silver());
            ASSERT_GE(Silver(), std::uint64_t(room.BuyInSilver)) << "broke after " << i << " matches";
            Improve(2 * std::uint64_t(room.BuyInSilver));
            Bowl(room, skill);
            BestRoom = std::max(BestRoom, room.RoomId);
        }
    }
    int BestRoom = 0;
};

TEST_F(FirstEvening, GoesOnForABeginner) {
    Play(20, {.Strike = 0.25, .Spare = 0.35});
    EXPECT_GE(Upgrades, 15);
}

TEST_F(FirstEvening, LeadsAGoodPlayerToTheNextRoom) {
    Play(20, {.Strike = 0.45, .Spare = 0.6});
    EXPECT_EQ(BestRoom, 2);
    EXPECT_GE(Chests, 6);
    const auto season = Mine<PlayerSharedRewardLine>()->CurrentSeason;
    EXPECT_GE(season->Level, 7);
    EXPECT_LE(season->Level, std::ssize(season->RewardLine.Items()) / 2) << "the season pass must last for weeks";
}

}    // namespace
