// Bowling alone, from the first ball to "Play again", with a scripted finger.

#include "match_flow/lane_shell/free_play.h"

#include <gtest/gtest.h>

#include "engine/math/random.h"
#include "engine/render/screen.h"
#include "engine/scene/data_asset.h"
#include "engine/scene/runtime.h"
#include "engine/scene/scene.h"
#include "engine/ui/interface.h"
#include "foundation/config/project_configuration.h"
#include "gameplay/physics/pin_holder.h"
#include "gameplay/slingshot/slingshot_control_holder.h"
#include "match_flow/lane_shell/lane_screen.h"
#include "match_flow/lane_shell/scripted_bowler.h"
#include "support/full_disk.h"
#include "support/temporary_folder.h"

namespace {

using namespace Game;

/// Three frames by the book, from the pins of each ball.
int TotalOf(const std::vector<int>& pins) {
    int total = 0;
    std::size_t ball = 0;
    for (int frame = 1; frame <= 3; ++frame) {
        const bool isStrike = pins.at(ball) == 10, isSpare = !isStrike && pins.at(ball) + pins.at(ball + 1) == 10;
        for (std::size_t i = 0; i < (isStrike || isSpare ? 3u : 2u); ++i) total += pins.at(ball + i);
        ball += isStrike ? 1 : 2;
    }
    return total;
}

/// The word that the last ball was cheered with.
std::string CheerOn(const LaneScreen& screen) {
    for (const auto& label : screen.Host().FindAllBelow<Label>())
        if (label->Host().Parent()->Name() == "Cheer") return label->Written();
    return "";
}

bool IsCheerFor(const std::string& mark, const std::string& word) {
    if (mark == "X") return word == "STRIKE!";
    if (mark == "/") return word == "SPARE!" || word == "SPLIT CLEARED!";
    if (mark == "-") return word == "MISS";
    return word == "SPLIT" || word == mark + (mark == "1" ? " PIN" : " PINS");
}

TEST(FreePlayTest, GameAfterGameByTheRules) {
    // Though there is no server and the disk is full.
    const TemporaryFolder folder;
    const FullDisk disk;
    Engine::SetContentFolder(CONTENT_FOLDER);
    Runtime game;
    ProjectConfiguration::Instance().StaticData->ServerAdress = "ws://127.0.0.1:1/ws";
    Screen::SetSize(540, 960);
    Random::Seed(5);
    const Ref<FreePlay> play = SceneObject::Create("FreePlay")->Add<FreePlay>();
    const Ref<ScriptedBowler> bowler = play->Host().Add<ScriptedBowler>();
    std::vector<std::size_t> standing;
    std::vector<std::string> cheers;
    play->OnThrowBegan.Attach(Bind([&] {
        if (!standing.empty()) cheers.push_back(CheerOn(play->Display()));
        standing.push_back(play->Turn()->Parts.ObjectHolder->PinHolder->GetPinsUpIndices().size());
        bowler->Throw(play->Turn());
    }));
    ASSERT_TRUE(game.RunUntil([&] { return play->Turn() != nullptr; }, 10));

    for (int round = 1; round <= 3; ++round) {
        SCOPED_TRACE(round);
        EXPECT_EQ(play->Score().GetScore(), 0);
        ASSERT_TRUE(game.RunUntil([&] { return play->Display().IsResultShown(); }, 200));
        game.RunFor(0.5f);

        const auto& balls = play->Score().Throws;
        ASSERT_EQ(standing.size(), balls.Count());
        EXPECT_EQ(standing[0], 10u);
        std::vector<int> pins;
        for (std::size_t i = 0; i < balls.Count(); ++i) {
            EXPECT_EQ(standing[i], balls[i]->StartPinsUp.Count()) << "ball " << i;
            pins.push_back(balls[i]->GetScore());
        }
        EXPECT_EQ(play->Score().GetScore(), TotalOf(pins)) << WriteScoreSheet(play->Score());

        cheers.push_back(CheerOn(play->Display()));
        std::vector<std::string> marks;
        for (int frame = 1; frame <= 3; ++frame)
            for (const std::string& mark : BallMarks(play->Score(), frame)) marks.push_back(mark);
        ASSERT_EQ(cheers.size(), marks.size());
        for (std::size_t i = 0; i < marks.size(); ++i)
            EXPECT_TRUE(IsCheerFor(marks[i], cheers[i])) << marks[i] << " is told as " << cheers[i];

        standing.clear();
        cheers.clear();
        Pointers::Current().Tap(Rectangle::On(play->Display().AgainButton().Host())->WorldCenter().XY());
        ASSERT_TRUE(game.RunUntil([&] { return !play->Score().IsCompleted; }, 2));
    }
}

TEST(FreePlayTest, TheControlsStayInAWindowThatChangesItsShape) {
    const TemporaryFolder folder;
    Engine::SetContentFolder(CONTENT_FOLDER);
    Runtime game;
    ProjectConfiguration::Instance().StaticData->ServerAdress = "ws://127.0.0.1:1/ws";
    Interface::Current().SetScreenSize({540, 960});
    const Ref<FreePlay> play = SceneObject::Create("FreePlay")->Add<FreePlay>();
    ASSERT_TRUE(game.RunUntil([&] { return play->Turn() != nullptr; }, 10));
    game.RunFor(2);
    Pointers::Current().Tap(
        Rectangle::On(play->Turn()->Parts.BallSelectMenu->BallButtons[0]->Host())->WorldCenter().XY());
    game.RunFor(2);

    const Ref<SlingshotControlHolder> pads = Scenes::FindFirst<SlingshotControlHolder>();
    for (const Vector2 window : {Vector2{720, 960}, {1366, 728}, {540, 1170}, {540, 960}}) {
        Interface::Current().SetScreenSize(window);
        game.RunFor(0.1f);
        for (const auto& pad : {pads->DirectionControl, pads->TwistControl}) {
            ASSERT_TRUE(pad->Host().IsActive());
            for (const Vector3& corner : Rectangle::On(pad->Host())->WorldCorners())
                EXPECT_TRUE(corner.X >= 0 && corner.X <= window.X && corner.Y >= 0 && corner.Y <= window.Y)
                    << pad->Host().Name() << " at " << corner << " in " << window.X << " x " << window.Y;
        }
    }
}

}    // namespace
