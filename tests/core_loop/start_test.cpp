// From the first picture to the menu, with a server and without one.

#include "network/handlers/network_layer.h"
#include "support/whole_game.h"
#include "ui/meta_shell/popups/alert_window.h"
#include "ui/meta_shell/popups/reconnect_window.h"

namespace {

using UISystem::BaseAlertWindowController;
using UISystem::ReconnectWindowController;

TEST_F(WholeGame, LeadsToTheMenuAndBackToItAfterALostConnection) {
    ProjectConfiguration::Instance().StaticData->IsTutorialOn = false;
    Start();
    ASSERT_TRUE(WaitForState(State::MainMenu, 6));
    EXPECT_NE(Player().PlayerId.Value(), "1");
    EXPECT_GT(Player().CurrenrySilver.Value(), 0u);
    EXPECT_FALSE(Player().UnlockedRooms.Value().IsBlank());
    EXPECT_GT(Player().PlayerInventory.OwnedBalls, 0);
    EXPECT_GT(Player().PlayerItemStats.PowerStat.Value(), 0);

    const Text playerId = Player().PlayerId.Value();
    Services()->Network->Disconnect();
    ASSERT_TRUE(WaitForState(State::Authorization, 2));
    ASSERT_TRUE(WaitForState(State::MainMenu, 6));
    EXPECT_EQ(Player().PlayerId.Value(), playerId);
}

TEST_F(WholeGame, WaitsForAServerThatIsAwayAndSaysSo) {
    ProjectConfiguration::Instance().StaticData->IsTutorialOn = false;
    Server = nullptr;
    Start();
    const auto notice = WaitForWindow<ReconnectWindowController>(8);
    ASSERT_TRUE(notice);
    StartServer();
    ASSERT_TRUE(WaitForState(State::MainMenu, 60));
    EXPECT_FALSE(WindowsPool::Instance().GetActiveController<ReconnectWindowController>());
}

TEST_F(WholeGame, AnOutdatedClientIsLedToTheStore) {
    ProjectConfiguration::Instance().StaticData->Version = "7.0.0";
    Start();
    EXPECT_TRUE(WaitForWindow<BaseAlertWindowController>(10));
    EXPECT_EQ(Loop->CurrentStateType(), State::Authorization);
}

}    // namespace
