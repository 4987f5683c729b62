// The menu of the whole client, signed in at a server.

#include "menu/home/main_menu_page.h"
#include "model/economy/chests.h"
#include "modules/practice_module.h"
#include "network/handlers/network_layer.h"
#include "support/whole_game.h"
#include "ui/meta_shell/profile/profile_window.h"
#include "ui/store/chests/chest_open_window.h"
#include "ui/store/chests/shop_buy_window.h"
#include "ui/store/chests/shop_buy_window_view.h"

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

TEST_F(WholeGame, AWonChestIsUnlockedForGoldAndOpens) {
    using UISystem::ChestStatesMM;
    ProjectConfiguration::Instance().StaticData->IsTutorialOn = false;
    Start();
    const auto home = WaitForWindow<UISystem::MainMenuController>();
    ASSERT_TRUE(home);
    SkipGreetings();
    Services()->Network->Send(Make<Shared::Messages::RewardLine::GiveTutorialWinChestRequest>());
    Running.RunFor(0.5f);
    Services()->Network->Send(Make<Shared::Messages::RewardLine::GetWinChestsRequest>());
    const auto cell = home->GetChestMMCell(0);
    const auto waitFor = [&](ChestStatesMM state) {
        return WaitUntil([&] { return cell->CurrentState() == state; }, 3);
    };
    ASSERT_TRUE(waitFor(ChestStatesMM::ReadyToStart));
    cell->OnChestClicked.Raise(*cell);
    const auto info = WaitForWindow<UISystem::ShopBuyWindowController>(2);
    ASSERT_TRUE(info);
    info->BtnStartUnlocking()->HandleClick();
    ASSERT_TRUE(waitFor(ChestStatesMM::InProgress));
    WindowsPool::Instance().CloseAllWindowsExceptMetaCore();

    cell->OnChestClicked.Raise(*cell);
    const auto view = info->View().As<UISystem::ShopBuyWindowView>();
    ASSERT_TRUE(WaitPatiently([&] { return view->BtnOpenNow->Enable(); }, 3)) << "once the server has answered";
    Running.RunFor(0.6f);
    UISystem::TapElement(*view, "BtnOpenNow");
    EXPECT_TRUE(WaitForWindow<UISystem::ChestOpenWindowController>(3));
    EXPECT_TRUE(waitFor(ChestStatesMM::Empty));
}

}    // namespace
