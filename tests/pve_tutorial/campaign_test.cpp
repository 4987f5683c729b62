// From the menu into a tower and back, as a player goes.

#include "core_loop/states/pve_game_state.h"
#include "match_rules/records/player_components.h"
#include "model/progression/sponsors.h"
#include "network/handlers/network_layer.h"
#include "protocol/messages/cheats.h"
#include "pve_tutorial/activities/activities_page.h"
#include "pve_tutorial/match/pve_game_state_machine.h"
#include "pve_tutorial/tower/tower_choose_screen.h"
#include "support/whole_game.h"

namespace {

using namespace UISystem;

TEST_F(WholeGame, ATowerIsChosenLeftAndChosenAgain) {
    Start();
    ASSERT_TRUE(WaitForState(State::MainMenu));
    const auto fame = Make<Shared::Messages::CheatFollowersRequest>();
    fame->AddFollowers = 600;
    Services()->Network->Send(fame);
    ASSERT_TRUE(WaitUntil([&] { return Player().Stats.Get()->ShortStat->Followers >= 600; }));
    SkipGreetings();

    const auto page = WaitForWindow<SponsorActivitiesMenuController>();
    ASSERT_TRUE(page);
    const auto open = [&] { return WindowsPool::Instance().GetActiveController<TowerChooseScreenController>(); };
    const auto cell = page->View().As<SponsorActivitiesMenuView>()->Scroll->GetCellForIndex(2);
    ASSERT_TRUE(cell);
    cell.As<SponsorActivitiesStepCell>()->OnStepClick.Raise(1, "step_1");
    ASSERT_TRUE(open());
    Running.RunFor(1);
    Tap(*open(), "BtnPlay");
    ASSERT_TRUE(WaitForState(State::PVEGame, 60));

    const auto match = Loop->CurrentState().As<Client::CoreLoop::PVEGameState>()->Match();
    ASSERT_TRUE(WaitUntil([&] { return match->CurrentStateType() == Core::InGameState::Turn; }, 60));
    EXPECT_EQ(match->Rules->PVELevel->PVELevelId, "tower_1");
    match->Window->OnMatchLeave.Raise();
    ASSERT_TRUE(WaitForState(State::MainMenu, 60));
    ASSERT_TRUE(WaitUntil([&] { return bool(open()); }, 20)) << "back where he came from";
}

}    // namespace
