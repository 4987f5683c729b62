// From the first picture to the menu and into a match, with a server and without one.

#include <algorithm>
#include <atomic>

#include "foundation/quality/quality_manager.h"
#include "match_flow/windows/ingame_window.h"
#include "match_flow/windows/room_menu.h"
#include "menu/home/main_menu_page.h"
#include "network/handlers/network_layer.h"
#include "support/local_web_server.h"
#include "support/whole_game.h"
#include "ui/framework/controls/button.h"
#include "ui/meta_shell/popups/alert_window.h"
#include "ui/meta_shell/popups/maintenance_popup.h"
#include "ui/meta_shell/popups/reconnect_window.h"
#include "ui/meta_shell/profile/developer_popup.h"

namespace {

using UISystem::BaseAlertWindowController;
using UISystem::ReconnectWindowController;

TEST_F(WholeGame, LeadsToTheMenuAndBackToItAfterALostConnection) {
    // The settings are read by the game as it starts, so each test changes them before Start.
    // Without the tutorial the way leads straight to the menu.
    ProjectConfiguration::Instance().StaticData->IsTutorialOn = false;
    Start();
    ASSERT_TRUE(WaitForState(State::MainMenu, 3.2f));    // the bar takes two seconds
    EXPECT_NE(Player().PlayerId.Value(), "1");
    EXPECT_GT(Player().CurrenrySilver.Value(), 0u);
    EXPECT_FALSE(Player().UnlockedRooms.Value().IsBlank());
    EXPECT_GT(Player().PlayerInventory.OwnedBalls, 0);
    EXPECT_GT(Player().PlayerItemStats.PowerStat.Value(), 0);

    // Kept from before the break, to show that the new login brings back the same player and does
    // not create another.
    const Text playerId = Player().PlayerId.Value();
    Services()->Network->Disconnect();
    // Authorization has to be awaited first. Right after the disconnect the state may still be
    // MainMenu, and the next wait would succeed without any reconnection.
    ASSERT_TRUE(WaitForState(State::Authorization, 2));
    ASSERT_TRUE(WaitForState(State::MainMenu, 6));
    EXPECT_EQ(Player().PlayerId.Value(), playerId);
}

TEST_F(WholeGame, PlaysAMatchAndComesBackToItAfterALostConnection) {
    ProjectConfiguration::Instance().StaticData->IsTutorialOn = false;
    Start();
    ASSERT_TRUE(WaitForState(State::MainMenu, 6));
    SkipGreetings();
    const auto menu = WaitForWindow<UISystem::MainMenuController>(1);
    ASSERT_TRUE(menu);
    Tap(*menu, "BtnPlay");
    const auto rooms = WaitForWindow<UISystem::RoomMenuController>(2);
    ASSERT_TRUE(rooms);
    // Lets the window settle before the place of its button is read.
    Running.RunFor(1);
    const auto play = rooms->GetCurrentRoomPlayButton();
    ASSERT_TRUE(play);
    // The button depends on the room that is shown, so it is not tapped by name but at the centre
    // of its rectangle, through the pointer, as a finger would.
    Pointers::Current().Tap(Rectangle::On(play->Host())->WorldCenter().XY());
    ASSERT_TRUE(WaitForState(State::Game, 30));
    EXPECT_TRUE(WaitForWindow<UISystem::InGameController>(2));
    // One second more than the five that are left out, so the average has something to count.
    Running.RunFor(6);    // the first five are not counted
    EXPECT_GT(Client::Quality::QualityManagerSource::Instance().GetAvgFPS(), 0);

    Services()->Network->Disconnect();
    ASSERT_TRUE(WaitForState(State::Authorization, 2));
    // A break during a match leads back into the match and not to the menu.
    ASSERT_TRUE(WaitForState(State::Game, 15));
    EXPECT_TRUE(WaitForWindow<UISystem::InGameController>(2));
}

TEST_F(WholeGame, WaitsForAServerThatIsAwayAndSaysSo) {
    ProjectConfiguration::Instance().StaticData->IsTutorialOn = false;
    // The server is taken away before the start, so that the very first connection fails.
    Server = nullptr;
    Start();
    const auto notice = WaitForWindow<ReconnectWindowController>(8);
    ASSERT_TRUE(notice);
    // Time for several failed attempts. They must share the one notice instead of each opening
    // another on top, hence the count of 1 below.
    Running.RunFor(10, 0.1f);
    const auto windows = WindowsPool::Instance().ActiveWindows();
    EXPECT_EQ(
        std::ranges::count_if(windows, [](const auto& w) { return bool(w.template As<ReconnectWindowController>()); }),
        1);
    StartServer();
    // The game has to find the server by its own repeated attempts, which may lie far apart, so
    // the limit is generous. The notice must then close without a tap.
    ASSERT_TRUE(WaitForState(State::MainMenu, 60));
    EXPECT_FALSE(WindowsPool::Instance().GetActiveController<ReconnectWindowController>());
}

TEST_F(WholeGame, AnOutdatedClientIsLedToTheStore) {
    ProjectConfiguration::Instance().StaticData->Version = "7.0.0";
    Start();
    EXPECT_TRUE(WaitForWindow<BaseAlertWindowController>(10));
    // The alert is no passing notice: the game stays in Authorization and does not go on to the
    // menu.
    EXPECT_EQ(Loop->CurrentStateType(), State::Authorization);
}

TEST_F(WholeGame, MaintenanceIsToldAndWaitedFor) {
    // Atomic because the directory may answer on another thread while the test changes it.
    std::atomic<bool> isClosed = true;
    const LocalWebServer directory([&](const LocalWebServer::Request&, LocalWebServer::Answer& answer) {
        // Items is empty in both answers, so the message alone makes the difference between closed
        // and open.
        answer.body() = isClosed ? R"({"MaintenanceMessage": "Back at 18:00!", "Items": []})" : R"({"Items": []})";
    });
    const auto settings = ProjectConfiguration::Instance().StaticData;
    settings->IsTutorialOn = false;
    // Makes the game ask the directory at the address below before it connects.
    settings->UseVersiontoURLAddress = true;
    settings->VersionToURLAdress = directory.Address();
    Start();
    const auto notice = WaitForWindow<UISystem::MaintenancePopupController>(10);
    ASSERT_TRUE(notice);
    isClosed = false;
    ASSERT_TRUE(WaitForState(State::MainMenu, 60));
    // The pointer keeps the controller alive after its window has closed, so it can still be
    // asked.
    EXPECT_FALSE(notice->IsActive());
}

TEST_F(WholeGame, ADeveloperSendsTheLogFromTheMenu) {
    const LocalWebServer developers;
    const auto settings = ProjectConfiguration::Instance().StaticData;
    settings->IsTutorialOn = false;
    settings->LogUploadAddress = developers.Address();
    Start();
    ASSERT_TRUE(WaitForState(State::MainMenu));
    SkipGreetings();
    // The test makes the popup itself and shows it on the high layer, above the menu, instead of
    // looking for a way to it through the menu.
    const auto tools = Make<UISystem::DeveloperPopupController>(Services());
    WindowsPool::Instance().ShowWindow(tools, UISystem::Constants::WindowLayer::High);
    Running.RunFor(1);
    Tap(*tools, "BtnSendLog");
    // The upload arrives some time after the tap, so the request is waited for before its body is
    // read.
    ASSERT_TRUE(WaitUntil([&] { return !developers.Requests().empty(); }));
    // This line is logged while the game connects, so finding it shows that the log sent reaches
    // back to the start.
    EXPECT_NE(developers.Requests()[0].body().find("Query for server address"), std::string::npos);
}

}    // namespace
