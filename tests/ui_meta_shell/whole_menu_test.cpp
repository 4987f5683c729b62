// The menu of the whole client, signed in at a server.

#include "meta/progression/modules/practice_module.h"
#include "network/handlers/network_layer.h"
#include "support/whole_game.h"
#include "ui/meta_shell/home/main_menu_page.h"
#include "ui/meta_shell/profile/profile_window.h"

namespace {

TEST_F(WholeGame, ShowsThePlayerAndComesBackOnceAfterALostConnection) {
    ProjectConfiguration::Instance().StaticData->IsTutorialOn = false;
    Start();
    const auto home = WaitForWindow<UISystem::MainMenuController>();
    ASSERT_TRUE(home);
    SkipGreetings();
    Tap(*home, "BtnProfile");
    const auto profile = WaitForWindow<UISystem::ProfileMenuController>(2);
    ASSERT_TRUE(profile);
    EXPECT_EQ(profile->View().As<UISystem::ProfileMenuView>()->LblName->Written(), Player().Nick.Get().OrEmpty());

    Services()->Network->Disconnect();
    ASSERT_TRUE(WaitForState(State::Authorization, 5));
    EXPECT_FALSE(home->IsActive());
    ASSERT_TRUE(WaitForState(State::MainMenu));
    ASSERT_TRUE(WaitForWindow<UISystem::MainMenuController>());
    int homes = 0;
    for (const auto& window : WindowsPool::Instance().ActiveWindows())
        homes += bool(window.As<UISystem::MainMenuController>());
    EXPECT_EQ(homes, 1);
}

TEST_F(WholeGame, APracticeInARoomNeedsNoOpponent) {
    ProjectConfiguration::Instance().StaticData->IsTutorialOn = false;
    Start();
    const auto home = WaitForWindow<UISystem::MainMenuController>();
    ASSERT_TRUE(home);
    SkipGreetings();
    home->OnPracticeStart.Raise(1, "");
    ASSERT_TRUE(WaitForState(State::Game));
    EXPECT_FALSE(home->IsActive());
    EXPECT_TRUE(Services()->Practice->HasPracticeInfo) << "the way back leads to the same room";
}

}    // namespace
