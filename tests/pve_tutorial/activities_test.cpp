/*
 * Exercises the sponsor activities of the menu: the fame road with its cells, the choice of
 * towers, free gold and the signing of a sponsor. The fixture can write the player's followers and
 * fame progress directly; windows are then put into the pool, and Run advances the time until
 * their effects can be checked. SetFollowers builds fresh progress, so it has to come before Step
 * and Win, which pick an entry and add to it.
 */
#include "engine/core/date_time.h"
#include "foundation/scheduling/director.h"
#include "match_rules/records/player_components.h"
#include "model/configs/match/fame_levels.h"
#include "model/configs/match/pve_levels.h"
#include "model/progression/fame.h"
#include "progression/menu_world.h"
#include "protocol/messages/cheats.h"
#include "pve_tutorial/activities/activities_page.h"
#include "pve_tutorial/activities/sponsor_select_window.h"
#include "pve_tutorial/activities/sponsor_selected_window.h"
#include "pve_tutorial/tower/tower_choose_screen.h"
#include "ui/framework/windows/fields.h"
#include "ui/meta_shell/frame/meta_menu_object_provider.h"
#include "ui/meta_shell/popups/alert_window.h"

namespace {

using namespace Shared::Messages;
using namespace Shared::Messages::Fame;
using UISystem::TapElement;

/// A player with some followers and what the server would have opened for them.
class Activities : public MenuWorld {
protected:
    // With 600 followers, level 1 at 100 gets an entry whose steps at 100 and 500 are unlocked,
    // while level 2 at 2500 gets none. The fame is set last, when its lists are complete.
    void SetFollowers(std::int64_t followers) {
        Services->Player->Stats.Get()->ShortStat->Followers = followers;
        const auto fame = Make<Models::PlayerSharedFameInfo>();
        fame->GoldInfo = Make<DailyGoldInfo>();
        for (const auto& level : Client::ConfigLocator::GetTypedConfig<Configs::FameLevelConfig>()->FameLevels) {
            if (level->Followers > followers) continue;
            const auto progress = Make<FameLevelProgress>();
            progress->FameLevel = level->Id;
            progress->FameStepProgresses = List<Ref<FameStepProgress>>::Empty();
            for (const auto& step : level->FameSteps) {
                const auto stepProgress = Make<FameStepProgress>();
                stepProgress->FameStep = step->FameStepId;
                stepProgress->Unlocked = step->Followers <= followers;
                stepProgress->LevelProgress = List<Ref<PVELevelProgress>>::Empty();
                progress->FameStepProgresses.Add(stepProgress);
            }
            fame->Progress.Add(progress);
        }
        Services->Player->FameInfo.Set(fame, true);
    }
    // Takes positions, not ids. Levels not yet reached have no entry, so the index must stay
    // within what SetFollowers created.
    Ref<FameStepProgress> Step(int level, int step) {
        return Services->Player->FameInfo.Get()->Progress[level]->FameStepProgresses[step];
    }
    // A tower counts as won by having an entry in the step's progress.
    static void Win(const Ref<FameStepProgress>& step, const char* tower) {
        step->LevelProgress.Add(Make<PVELevelProgress>());
        step->LevelProgress.Items().back()->PveLevel = tower;
    }

    template <class Window, class... Arguments>
    Ref<Window> Show(const Arguments&... arguments) {
        const auto window = Make<Window>(Services, arguments...);
        WindowsPool::Instance().ShowWindow(window, WindowLayer::Default);
        Run(0.1f);
        return window;
    }
};

// Whole numbers in Place are cell indices, so 2.23 is the first step of level 1 and 6.23 that of
// level 2, past the second step, the border and the level's own cell. At 100 the level and its
// first step are reached together, and the car stands at the step.
TEST_F(Activities, TheCarStandsWhereTheFollowersHaveBroughtIt) {
    // Start, level 1 (100), steps (100, 500), border, level 2 (2500), steps (2500, 8000), border …, finish.
    const struct {
        const char* Name;
        int Followers;
        float Place;
    } cases[] = {{"no followers yet", 0, 0.8f},
                 {"nearly the first level: just over the border", 32, 1.13f},
                 {"at a step with the same threshold as its level", 100, 2.23f},
                 {"at the second step", 500, 3.23f},
                 {"at the next level's first step", 2500, 6.23f},
                 {"beyond all", 1000000, 15.23f}};
    for (const auto& c : cases) {
        SetFollowers(c.Followers);
        const UISystem::FameRoad road = UISystem::BuildFameRoad(*Services->Player, Services->Templates.Get());
        EXPECT_EQ(road.Cells.size(), 17u) << c.Name;
        EXPECT_NEAR(road.FollowersProgress, c.Place, 0.002f) << c.Name;
    }
}

TEST_F(Activities, AStepShowsTheChestOfItsNextTower) {
    SetFollowers(600);
    // This step is cell 2 of the road, behind the start and level 1. With its first tower won, the
    // cell moves on to tower 2; cell 6 belongs to level 2, out of reach with 600 followers.
    Win(Step(1, 0), "tower_1");
    const auto cells = UISystem::BuildFameRoad(*Services->Player, Services->Templates.Get()).Cells;
    EXPECT_EQ(cells[2].TowerType, 2);
    EXPECT_EQ(cells[2].ChestIconName, "tower_chest");
    EXPECT_EQ(cells[6].TowerType, 0) << "locked";
}

TEST_F(Activities, AnOpenStepLeadsToItsTowersAndOneOfThemToAMatch) {
    SetFollowers(600);
    Win(Step(1, 0), "tower_1");
    const auto page =
        Make<UISystem::SponsorActivitiesMenuController>(Services, Make<UISystem::MetaMenuObjectProvider>());
    std::string started;
    page->OnPVELevelStart.Attach(Bind(page.Get(), [&](std::int32_t level, const Text& step, const Text& tower) {
        started = std::to_string(level) + " " + step.OrEmpty() + " " + tower.OrEmpty();
    }));
    WindowsPool::Instance().ShowWindow(page, WindowLayer::Default);
    page->SetPageActive(true);
    page->OnPageFocus();    // the first time the road is shown from end to end
    Run(6);
    const auto shown = Services->Player->GetAttribute("FirstShowSponsorActivities");
    const auto& scroll = page->View().As<UISystem::SponsorActivitiesMenuView>()->Scroll;
    const auto cell = scroll->GetCellForIndex(2);
    ASSERT_TRUE(cell);
    TapElement(*cell, "BtnSelectLevel");
    const auto towers = Open<UISystem::TowerChooseScreenController>();
    ASSERT_TRUE(towers);
    const auto view = towers->View().As<UISystem::TowerChooseScreenView>();
    // Indices start at zero: with tower_1 won, index 1 is tower_2, the next to play, and index 2
    // still waits for it.
    EXPECT_TRUE(view->BtnTowers[1]->Enable());
    EXPECT_FALSE(view->BtnTowers[2]->Enable()) << "the second one is not won yet";
    // No tower is tapped first, so the screen itself must have chosen tower_2.
    TapElement(*view, "BtnPlay");
    EXPECT_EQ(started, "1 step_1 tower_2");
    EXPECT_EQ(Services->Player->LastPVEMatchData.Get()->ActivityID, "step_1");
}

TEST_F(Activities, FreeGoldComesOnceADay) {
    const auto page = Show<UISystem::SponsorActivitiesMenuController>(Make<UISystem::MetaMenuObjectProvider>());
    const auto view = page->View().As<UISystem::SponsorActivitiesMenuView>();
    const auto before = Services->Player->CurrenryGold.Get();
    TapElement(*view, "BtnFreeGold");
    // Gives the gold time to arrive before it is compared; the button must be off by then.
    Run(3);
    EXPECT_GT(Services->Player->CurrenryGold.Get(), before);
    EXPECT_FALSE(view->BtnFreeGold->Enable());
}

TEST_F(Activities, ASponsorIsSignedOnceThePlayerIsSure) {
    // Asks for the followers by a message instead of calling SetFollowers, which changes nothing
    // but Services->Player.
    const auto fame = Make<CheatFollowersRequest>();
    fame->AddFollowers = 600;
    Ask<CheatFollowersResponse>(fame);
    const auto window = Show<UISystem::SponsorSelectWindowController>();
    const auto view = window->View().As<UISystem::SponsorSelectWindowView>();
    int signedTimes = 0;
    window->OnSigneed.Attach(Bind(window.Get(), [&] { ++signedTimes; }));
    EXPECT_EQ(view->SCard1->SponsorID, "sponsor_2") << "new cards";
    EXPECT_EQ(view->SCard2->SponsorID, "sponsor_1") << "more cards";
    EXPECT_EQ(view->SCardPremium->SponsorID, "sponsor_3");

    TapElement(*view, "SCard2");
    // ASSERT_TRUE leaves just this lambda, not the test. The loop stops at the button it clicks;
    // if none bears the words, the alert stays open and the check after the run fails.
    const auto answer = [&](const char* words) {
        TapElement(*view, "BtnSign");
        const auto alert = Open<UISystem::BaseAlertWindowController>();
        ASSERT_TRUE(alert);
        for (const auto& button : alert->View()->Host().FindAllBelow<UISystem::UIButton>())
            if (button->Caption && button->Caption->Written() == words) {
                button->HandleClick();
                break;
            }
        Run(0.2f);
        EXPECT_FALSE(Open<UISystem::BaseAlertWindowController>()) << words;
    };
    // Refusing comes first and must leave SCard2 chosen, since no card is tapped again before the
    // second answer signs sponsor_1.
    answer("NO");
    EXPECT_EQ(signedTimes, 0);
    answer("YES, I'M SURE");
    EXPECT_EQ(signedTimes, 1);
    EXPECT_EQ(Services->Player->FameInfo.Get()->GetCurrent()->SelectedSponsor, "sponsor_1");
}

TEST_F(Activities, TheCelebrationCannotBeClosedAtOnce) {
    const auto window = Make<UISystem::SponsorSelectedWindowController>(Services->Player);
    // Set before the window is shown, so that the label names this sponsor; closing clears it
    // again.
    window->OverridedSponsor = "sponsor_2";
    WindowsPool::Instance().ShowWindow(window, WindowLayer::Default);
    const auto view = window->View().As<UISystem::SponsorSelectedWindowView>();
    EXPECT_EQ(view->LblSponsorName->Written(), "Bun & Done");
    // The two runs bracket the moment at which the button appears, between 4.3 and 4.7 seconds.
    Run(4.3f);
    EXPECT_FALSE(view->BtnClose->Host().IsActive());
    Run(0.4f);
    TapElement(*view, "BtnClose");
    EXPECT_FALSE(window->IsActive());
    EXPECT_EQ(window->OverridedSponsor, "");
}

}    // namespace
