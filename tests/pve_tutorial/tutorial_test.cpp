// A new player's first half hour, with a scripted finger, against a server in the same program.

#include <limits>

#include "core_loop/scripted_newcomer.h"
#include "core_loop/states/tutorial_game_state.h"
#include "engine/math/random.h"
#include "engine/scene/time.h"
#include "foundation/config/stored_names.h"
#include "menu/tutorial/tutorial_ad_offer.h"
#include "modules/tutorial_module.h"
#include "network/handlers/network_layer.h"
#include "pve_tutorial/tutorial/tutorial_ingame_step_controller.h"
#include "support/whole_game.h"

namespace {

using Tutorial::TutorialStage;

class FirstHalfHour : public WholeGame {
protected:
    FirstHalfHour() {
        ProjectConfiguration::Instance().StaticData->IsTutorialOn = true;
        PlayerStorage::SetBool("debugUIEnabled", false);    // with it one can skip all
        PlayerStorage::DeleteKey(Game::Vocabulary::LAST_TUTORIAL_STEP);
        Random::Seed(4 + testing::UnitTest::GetInstance()->random_seed());
    }

    TutorialStage Stage() const { return Services()->Tutorial->CurrentTutorialStage(); }

    /// Does what the game says, and something else now and then.
    template <class Mischief>
    bool ReachStage(TutorialStage stage, float atMostSeconds, Mischief mischief) {
        if (!Newcomer) Newcomer = Make<Game::ScriptedNewcomer>(Loop);
        return WaitUntil(
            [&] {
                mischief();
                Newcomer->Act();
                return Stage() >= stage;
            },
            atMostSeconds);
    }
    void TapAnywhere() const {
        const Vector2 screen = Screen::Size();
        Pointers::Current().Tap({screen.X * Random::Share(), screen.Y * Random::Share()});
    }

    Ref<Game::ScriptedNewcomer> Newcomer;
};

TEST_F(FirstHalfHour, LeadsFromTheFirstThrowToTheFreeMenu) {
    constexpr std::pair<TutorialStage, float> latest[] = {
        // seconds from the one before
        {TutorialStage::First, 20},  {TutorialStage::Second, 60}, {TutorialStage::Third, 120},
        {TutorialStage::Fourth, 60}, {TutorialStage::Fifth, 60},  {TutorialStage::Six, 400},
        {TutorialStage::Seven, 120}, {TutorialStage::Eight, 60},  {TutorialStage::Last, 300}};
    Start();
    for (const auto& [stage, seconds] : latest)
        ASSERT_TRUE(ReachStage(stage, seconds, [] {})) << EnumName(stage) << " does not come: " << EnumName(Stage())
                                                       << " in " << EnumName(Loop->CurrentStateType());
    EXPECT_TRUE(WaitForState(State::MainMenu, 20));

    PlayerStorage::DeleteKey(Game::Vocabulary::LAST_TUTORIAL_STEP);    // as on another device
    Newcomer = nullptr;
    Restart();
    EXPECT_TRUE(WaitForState(State::MainMenu, 30));
    Services()->Tutorial->CompleteStage(TutorialStage::Seven);    // a lesson left open
    EXPECT_EQ(Stage(), TutorialStage::Last);
}

/// In each step he taps about, the connection is lost and the game is closed; he goes on where he was. With
/// --gtest_shuffle --gtest_repeat=N each time at other moments.
TEST_F(FirstHalfHour, NobodyIsEverStuck) {
    Start();
    for (int stage = int(TutorialStage::First); stage < int(TutorialStage::Last); ++stage) {
        const TutorialStage next = TutorialStage(stage + 1);
        double nextTap = 0, loss = Time::Now() + Random::Between(2, 25);
        const auto mischief = [&] {
            if (Time::Now() >= nextTap) {
                nextTap = Time::Now() + Random::Between(0.2f, 3);
                TapAnywhere();
            }
            if (Time::Now() < loss) return;
            loss = std::numeric_limits<double>::max();
            Services()->Network->Disconnect();
        };
        if (ReachStage(next, Random::Between(1, 40), mischief)) continue;
        const TutorialStage before = Stage();
        Newcomer = nullptr;
        Restart();
        nextTap = loss = 0;
        ASSERT_TRUE(WaitUntil([&] { return Stage() != TutorialStage::Empty; }, 60));
        EXPECT_EQ(Stage(), std::max(before, TutorialStage::First));
        ASSERT_TRUE(ReachStage(next, 900, mischief))
            << "stuck at " << EnumName(Stage()) << " in " << EnumName(Loop->CurrentStateType());
    }
}

/// The windows go with it, but he has answered none of them.
TEST_F(FirstHalfHour, WhoClosesTheGameDuringAnOfferGetsItAgain) {
    Start();
    ASSERT_TRUE(ReachStage(TutorialStage::Fourth, 300, [] {}));
    ASSERT_TRUE(WaitForWindow<UISystem::TutorialAdOfferController>());
    Newcomer = nullptr;
    Restart();
    ASSERT_TRUE(WaitUntil([&] { return Stage() != TutorialStage::Empty; }, 60));
    EXPECT_EQ(Stage(), TutorialStage::Fourth);
}

/// What else greets a player in the menu must not cover what he is to press.
TEST_F(FirstHalfHour, ASecondStartLeadsToTheFirstMatch) {
    PlayerStorage::SetString(Game::Vocabulary::LAST_TUTORIAL_STEP, "Third");
    Start();
    ASSERT_TRUE(WaitForState(State::MainMenu, 20));
    Newcomer = Make<Game::ScriptedNewcomer>(Loop);
    EXPECT_TRUE(WaitUntil(
        [&] {
            Newcomer->Act();
            return Loop->CurrentStateType() == State::Game;
        },
        60));
}

/// From anywhere else the spun ball misses.
TEST_F(FirstHalfHour, WhoTouchesTheBallBeforeItsSpinLeavesItInPlace) {
    PlayerStorage::SetString(Game::Vocabulary::LAST_TUTORIAL_STEP, "Seven");
    Start();
    ASSERT_TRUE(WaitForState(State::MainMenu, 20));
    ASSERT_TRUE(ReachStage(TutorialStage::Eight, 60, [] {}));
    Ref<Game::TurnStateMachine> turn;
    ASSERT_TRUE(WaitUntil(
        [&] {
            const auto lesson = Loop->CurrentState().As<Client::CoreLoop::TutorialGameState>();
            if (lesson && lesson->Lessons()) turn = lesson->Lessons()->Turn();
            if (!lesson) Newcomer->Act();
            return bool(turn);
        },
        60));
    Running.RunFor(2);
    const Game::ObjectHolder& scene = *turn->Parts.ObjectHolder;
    const Vector3 place = scene.BallObject()->Position();
    EXPECT_LT(place.X, -0.1f);
    Pointers::Current().Tap(scene.InGameCamera->WorldToScreenPoint(place).XY());
    Running.RunFor(0.5f);
    EXPECT_NEAR(scene.BallObject()->Position().X, place.X, 0.01f);
}

}    // namespace
