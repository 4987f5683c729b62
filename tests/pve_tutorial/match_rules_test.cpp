#include "match_flow/match_world.h"
#include "pve_tutorial/match/pve_match_module.h"

namespace {

using namespace Shared::Messages::Configs;

/// A frame of three pins, with limits on shots and time. Both clocks are the game's own.
class TowerRules : public testing::Test {
protected:
    Ref<PVE::PVEMatchModule> Begin(int throws, int seconds) {
        const auto level = Make<PVELevel>();
        for (int order : {2, 1}) {
            const auto frame = Make<PVEFrame>();
            frame->Order = order;
            frame->PinLayout = {Make<PinTypeLayout>()};
            frame->PinLayout[0]->Positions = order == 1 ? "44,33,35" : "44";
            frame->ThrowCount = throws;
            frame->FrameTime = seconds;
            level->Frames.Add(frame);
        }
        const auto rules = Make<PVE::PVEMatchModule>(Make<Client::PlayerData>());
        rules->Setup(1, "step", level, true, 1);
        rules->OnFrameTimerEnded.Attach(Bind([this] { ++Expired; }));
        return rules;
    }

    Runtime Game;
    int Expired = 0;
};

TEST_F(TowerRules, TimeAndShotsDecideTogether) {
    enum class Moment { InTime, BeforeRelease, WhileRolling };    // when the time ends
    const struct {
        const char* Name;
        int Throws, Seconds;
        Moment End;
        std::vector<int> Standing;    // after one throw
        bool IsCompleted, IsFailed;
    } cases[] = {
        {"no limits, pins stand", 0, 0, Moment::InTime, {1}, false, false},
        {"no limits, cleared", 0, 0, Moment::InTime, {}, true, false},
        {"last shot, pins stand", 1, 0, Moment::InTime, {0, 2}, false, true},
        {"last shot, cleared", 1, 0, Moment::InTime, {}, true, false},
        {"a shot is left", 2, 0, Moment::InTime, {0}, false, false},
        {"time is left, pins stand", 0, 10, Moment::InTime, {0}, false, false},
        {"time is left, no shot is", 1, 10, Moment::InTime, {0}, false, true},
        {"time ends before the throw", 0, 10, Moment::BeforeRelease, {0, 1, 2}, false, true},
        {"time ends, the rolling ball clears all", 0, 10, Moment::WhileRolling, {}, true, false},
        {"time ends, the rolling ball leaves one", 3, 10, Moment::WhileRolling, {1}, false, true},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.Name);
        Expired = 0;
        const auto rules = Begin(c.Throws, c.Seconds);
        EXPECT_EQ(rules->Pins.Count(), 3) << "frames go by their order";
        rules->OnThrowStart();
        if (c.End == Moment::BeforeRelease) {
            Game.RunFor(float(c.Seconds) + 1);
            EXPECT_EQ(Expired, 1);
        } else {
            rules->OnThrowMaked();
            if (c.End == Moment::WhileRolling) Game.RunFor(float(c.Seconds) + 1);
            EXPECT_EQ(Expired, 0);
            rules->OnThrowResultEnd("ball", c.Standing);
        }
        EXPECT_EQ(rules->IsFrameCompleted(), c.IsCompleted);
        EXPECT_EQ(rules->IsFrameFailed(), c.IsFailed);
        EXPECT_EQ(rules->IsMatchCompleted(), c.IsFailed);
        EXPECT_EQ(rules->CompletedFrames, c.IsCompleted ? 1 : 0);
    }
}

TEST_F(TowerRules, ALostFrameBeginsAnewAndTheWonOnesStayWon) {
    const auto rules = Begin(1, 0);
    rules->OnThrowStart();
    rules->OnThrowMaked();
    rules->OnThrowResultEnd("ball", {});
    rules->OnTurnStart();
    rules->OnThrowStart();
    rules->OnThrowMaked();
    rules->OnThrowResultEnd("ball", {0});
    ASSERT_TRUE(rules->IsFrameFailed());

    rules->Reset();
    EXPECT_EQ(rules->CompletedFrames, 1);
    EXPECT_EQ(rules->CurrentFrame->Order, 2);
    EXPECT_EQ(rules->Pins.UpIndices, std::vector<int>{0});
    rules->OnThrowStart();
    rules->OnThrowMaked();
    rules->OnThrowResultEnd("ball", {});
    EXPECT_TRUE(rules->IsMatchCompleted());
    EXPECT_FALSE(rules->IsFrameFailed());
}

}    // namespace
