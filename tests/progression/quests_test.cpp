/*
 * Checks how reward points, quest claims and season rewards reach the quest window. The first test
 * covers the point arithmetic alone. The fixture then works on the server's own player record: a
 * test changes it, Open saves it, lets the client fetch it and shows the window, and a tap on a
 * cell sends a claim that is answered while Run advances the game. Results are read on both sides,
 * from labels and from the record. The last test drives the popup queue without that window.
 */
#include "model/progression/quests.h"
#include "engine/core/date_time.h"
#include "foundation/scheduling/director.h"
#include "match_rules/records/player_components.h"
#include "menu_world.h"
#include "model/configs/meta/seasons.h"
#include "model/economy/season_pass.h"
#include "progression/quests/quest_cell.h"
#include "progression/quests/quest_popup_queue.h"
#include "progression/quests/quest_window.h"
#include "progression/quests/quest_window_view.h"
#include "progression/quests/season_pass_cell.h"
#include "protocol/messages/quests.h"
#include "ui/framework/windows/fields.h"
#include "ui/store/chests/chest_open_window.h"

namespace {

using namespace Client;
using namespace Shared::Messages;
using namespace Shared::Messages::Models;
using Shared::Messages::Quests::QuestState;
using Shared::Messages::RewardLine::SeasonVersion;
using Shared::Messages::RewardLine::Template::RewardLevelTemplate;
using UISystem::ChestOpenWindowController;
using UISystem::QuestCell;
using UISystem::QuestWindowController;
using UISystem::QuestWindowView;
using UISystem::SeasonPassCell;

TEST(RewardPoints, MoveTheBarLevelByLevel) {
    Configs::RewardLevelConfig levels;
    for (const auto& [level, points] : {std::pair{1, 0}, {2, 100}, {3, 250}, {4, 450}}) {
        levels.RewardLevelTemplates.Add(Make<RewardLevelTemplate>());
        levels.RewardLevelTemplates.Items().back()->Level = level;
        levels.RewardLevelTemplates.Items().back()->RewardPoints = points;
    }
    using enum RewardPointUpdateData::UpdateType;
    // Start and End hold season totals, while the steps count from the beginning of their level.
    // With 90 points plus 170 the total becomes 260: 10 points fill level 1 (90 to 100), 150 fill
    // level 2, and 10 of 200 are left on level 3. At the top the total stops at 450 and the rest
    // is lost. A level without a row, such as 7, changes nothing.
    const struct {
        const char* Name;
        SeasonPlace Start;
        int Points;
        SeasonPlace End;
        std::vector<RewardPointUpdateData> Steps;
    } cases[] = {
        {"within a level", {20, 1}, 30, {50, 1}, {{AddRewardPoint, 20, 50, 100}}},
        {"exactly to the next level", {90, 1}, 10, {100, 2}, {{AddRewardPoint, 90, 100, 100}, {LevelUp, 1, 2, 100}}},
        {"over two levels",
         {90, 1},
         170,
         {260, 3},
         {{AddRewardPoint, 90, 100, 100},
          {LevelUp, 1, 2, 100},
          {AddRewardPoint, 0, 150, 150},
          {LevelUp, 2, 3, 150},
          {AddRewardPoint, 0, 10, 200}}},
        {"to the top and no further", {440, 3}, 50, {450, 4}, {{AddRewardPoint, 190, 200, 200}, {LevelUp, 3, 4, 200}}},
        {"at the top", {450, 4}, 50, {450, 4}, {}},
        {"nothing", {90, 1}, 0, {90, 1}, {}},
        {"off the ladder", {10, 7}, 50, {10, 7}, {}},
    };
    for (const auto& c : cases) {
        SeasonPlace place = c.Start;
        EXPECT_EQ(AddRewardPoints(place, c.Points, levels), c.Steps) << c.Name;
        EXPECT_EQ(place.RewardPoints, c.End.RewardPoints) << c.Name;
        EXPECT_EQ(place.Level, c.End.Level) << c.Name;
    }
}

class QuestsAndSeason : public MenuWorld {
protected:
    QuestsAndSeason() {
        Me = Line->World.Players.Find(Services->Player->PlayerId.Get());
        Window->InitialSection = QuestWindowController::SectionType::Quests;
    }
    // The wall clock is global and one test replaces it. Without this, later tests would run at
    // that test's time.
    ~QuestsAndSeason() override { Engine::SetWallClock({}); }

    SeasonVersion& Season() { return *Me->Get<PlayerSharedRewardLine>().CurrentSeason; }
    void Complete(int count) {
        for (int i = 0; i < count; ++i) Me->Get<PlayerSharedQuests>().Quests[i]->State = QuestState::Completed;
    }
    // The order matters: the record is saved before the client asks for it, and the answers get a
    // moment to arrive before the window is shown.
    void Open() {
        Line->World.Players.Save(*Me);
        Services->Quests->CheckQuests();
        Services->Quests->CheckSeasonPass();
        Run(0.1f);
        WindowsPool::Instance().ShowWindow(Window, WindowLayer::High);
        Run(0.5f);
    }
    QuestWindowView& View() const { return *Window->View().As<QuestWindowView>(); }
    std::string Bar() const { return View().ProgressBar->LblProgressText->Written(); }
    /// The topmost quest that waits for it.
    bool TapCollect() {
        for (int i = 0; i < 20; ++i) {
            const auto cell = View().ScrollView->GetCellForIndex(i).As<QuestCell>();
            if (!cell || !cell->BtnCollect->Host().IsActive()) continue;
            // A button that is visible but disabled ends the search, so that a quest further down
            // is not tapped in its place.
            if (!cell->BtnCollect->Enable()) return false;
            UISystem::TapElement(*cell, "BtnCollect");
            return true;
        }
        return false;
    }
    bool CollectSeason() {
        for (int i = 0; i < 20; ++i) {
            const auto cell = View().ScrollView->GetCellForIndex(i).As<SeasonPassCell>();
            if (!cell || !cell->FreeSlot->ObjCollectButton->IsActive()) continue;
            UISystem::TapElement(*cell->FreeSlot, "BtnPrize");
            return true;
        }
        return false;
    }
    // Tells whether a button could be tapped, not whether the server agreed. The run afterwards
    // gives the answer time to arrive.
    bool Collect() {
        const bool hasTapped = TapCollect();
        Run(0.1f);
        return hasTapped;
    }
    bool HasCompleted() const {
        return std::ranges::any_of(Me->Get<PlayerSharedQuests>().Quests,
                                   [](const auto& quest) { return quest->State == QuestState::Completed; });
    }
    void CloseChest() {
        // The name is qualified because the fixture's own Open hides the template of the base
        // class.
        WindowsPool::Instance().HideWindow(MenuWorld::Open<ChestOpenWindowController>());
        Run(0.05f);
    }

    Ref<Server::Player> Me;
    Ref<QuestWindowController> Window = Make<QuestWindowController>(Services);
};

TEST_F(QuestsAndSeason, AClaimOverALevelFillsTheBarTwiceAndRaisesTheNumberOnce) {
    Complete(1);
    // Level 2 begins at 30 points, so one quest is enough to pass it.
    Season().RewardPoints = 30 - 3;
    Open();
    EXPECT_EQ(Bar(), "27/30");
    EXPECT_EQ(View().LblNextLevel->Written(), "2");

    ASSERT_TRUE(Collect());
    CloseChest();
    std::vector<std::string> levels;
    int fills = 0;
    // The bar is sampled in small steps, as the end state would not show a wrong animation. Only a
    // rise from below 1 to 1 or more counts as a fill, so a bar resting at full counts once. A
    // label is noted when it changes, so a jump back to "2" would add an entry.
    for (float before = View().ProgressBar->Progress(), passed = 0; passed < 6; passed += 0.02f) {
        Run(0.01f);
        const float now = View().ProgressBar->Progress();
        fills += before < 1 && now >= 1;
        before = now;
        const std::string& level = View().LblNextLevel->Written();
        if (levels.empty() || levels.back() != level) levels.push_back(level);
    }
    EXPECT_EQ(fills, 1);
    EXPECT_EQ(levels, (std::vector<std::string>{"2", "3"}));
    EXPECT_EQ(Season().Level, 2);
    EXPECT_EQ(Bar(), std::to_string(Season().RewardPoints - 30) + "/35");
}

TEST_F(QuestsAndSeason, ClaimsInARowAreAllPaid) {
    Complete(3);
    Open();
    const int before = Season().RewardPoints;
    int points = 0;
    // Added up before the first claim, so that nothing the claims do to the list can alter the
    // expected sum.
    for (int i = 0; i < 3; ++i) points += Me->Get<PlayerSharedQuests>().Quests[i]->RewardPoints;
    for (int i = 0; i < 3; ++i) {
        ASSERT_TRUE(Collect());
        CloseChest();
    }
    Run(6);
    EXPECT_EQ(Season().RewardPoints, before + points);
    EXPECT_EQ(Services->Quests->CurrentSeason()->RewardPoints, before + points);
}

/// Whoever closes the window before the answer, opens it again, and loses the line.
TEST_F(QuestsAndSeason, EachRewardComesOnceAndIsSeen) {
    using Section = QuestWindowController::SectionType;
    int paid = 0;
    // Counts answers that bring a reward. Refusals and repeated deliveries are left out, so a
    // claim that had to be sent again must still give exactly 1.
    Line->OnAnswer = [&](const Ref<BaseMessage>& answer) {
        const bool isReward =
            answer.As<GetQuestRewardResponse>() || answer.As<RewardLine::GetSeasonPassRewardResponse>();
        paid += isReward && !answer->Error && !IsRepeating;
    };
    enum Trouble { None, Closed, Repeated, GivenUp };
    // The 24 rounds take both sections through the four troubles three times. Round 13, for
    // example, is the season pass (odd) with trouble 6 % 4 = 2, Repeated, on the slot at index 6
    // with the player on level 8.
    for (int round = 0; round < 24; ++round) {
        const bool isSeason = round % 2;
        const auto trouble = Trouble(round / 2 % 4);
        SCOPED_TRACE(round);
        const auto& slot = *Season().RewardLine[std::size_t(round / 2)]->FreeRewardSlot;
        const auto& quest = *Me->Get<PlayerSharedQuests>().Quests[0];
        // Earlier rounds have claimed this same quest, so both rewards are made collectable again
        // before the window opens.
        const_cast<RewardLine::RewardSlot&>(slot).Status = RewardLine::RewardStatus::NotReceived;
        const_cast<Quests::QuestBase&>(quest).State = QuestState::Completed;
        const Text questId = quest.Id;
        Season().Level = round / 2 + 2;    // the list begins just below
        Window->InitialSection = isSeason ? Section::SeasonPass : Section::Quests;
        Open();
        const auto collect = [&] { return isSeason ? CollectSeason() : TapCollect(); };
        paid = 0;
        ASSERT_TRUE(collect());
        EXPECT_TRUE(Services->Quests->IsClaiming());
        if (trouble == Closed) {
            WindowsPool::Instance().HideWindow(Window);
            Window->InitialSection = isSeason ? Section::SeasonPass : Section::Quests;
            WindowsPool::Instance().ShowWindow(Window, WindowLayer::High);
            // The claim has to be still unanswered after this wait, so the time passes through
            // Game and not through Run.
            Game.RunFor(0.5f);
            EXPECT_FALSE(collect()) << "it is on its way";
        }
        if (trouble >= Repeated) BreakLine(trouble == Repeated);
        Run(0.2f);
        EXPECT_EQ(paid, 1);
        // The server pays in all four cases, but where the client has given up no chest may open.
        EXPECT_EQ(bool(MenuWorld::Open<ChestOpenWindowController>()), trouble != GivenUp);
        EXPECT_FALSE(Services->Quests->IsClaiming());
        WindowsPool::Instance().CloseAllWindowsExceptMetaCore();
        Run(0.1f);
        // The rounds share one player and one window, so after a failure the later ones could
        // merely report its consequences.
        if (HasFailure()) break;
    }
}

TEST_F(QuestsAndSeason, ARefusedClaimLeavesTheButtonsWorking) {
    Complete(2);
    Open();
    Me->Get<PlayerSharedQuests>().Quests[0]->State = QuestState::Running;    // the server knows better
    Line->World.Players.Save(*Me);
    ASSERT_TRUE(Collect());
    // The tap went to the first quest and was refused, so the second is still completed on the
    // server.
    EXPECT_TRUE(HasCompleted());
    ASSERT_TRUE(Collect()) << "the list has been put right";
    EXPECT_FALSE(HasCompleted());
}

TEST_F(QuestsAndSeason, ProgressMadeByTheWayIsInTheListAtOnce) {
    Open();
    const auto quest = Services->Quests->GetQuests()[0];
    const auto push = Make<QuestsChangedIndirectResponse>();
    push->Quests = {Make<Quests::QuestDelta>()};
    push->Quests[0]->TemplateId = quest->TemplateId;
    push->Quests[0]->CurrentValue = quest->TargetCounter;
    Line->Answers().push_back(push);
    // Collect taps before it runs: this call finds nothing yet, and its own run delivers the
    // pushed progress.
    EXPECT_FALSE(Collect());
    Run(0.1f);
    EXPECT_TRUE(Collect());
}

TEST_F(QuestsAndSeason, ASeasonThatEndsInTheOpenWindowGivesWayToTheNext) {
    Season().RewardPoints = 300;
    Open();
    Window->ToSeasonPassSection();
    const std::string before = View().SeasonNumber->Written();
    const std::int32_t end = Season().ExpireTimestamp;
    // The clock stands still at the chosen second until it is set again, however long the game
    // runs.
    const auto late = [end](int seconds) {
        const DateTime now = Engine::UnixEpoch + TimeSpan::FromSeconds(end + seconds);
        Engine::SetWallClock([now] { return now; });
    };
    late(-2);    // opened again just before the end
    WindowsPool::Instance().HideWindow(Window);
    WindowsPool::Instance().ShowWindow(Window, WindowLayer::High);
    EXPECT_EQ(View().SeasonNumber->Written(), before);
    late(1);
    Services->Quests->ClaimSeasonPassFreeReward(3);    // the window does not know yet
    Run(3);
    EXPECT_FALSE(MenuWorld::Open<ChestOpenWindowController>());    // it has come by itself
    // Reward 3 sits at index 2. The claim was meant for the season that has ended and must not
    // touch the same reward of the next one.
    const auto& next = Services->Quests->CurrentSeason()->RewardLine[2]->FreeRewardSlot;
    EXPECT_EQ(next->Status, RewardLine::RewardStatus::NotOpened);
    EXPECT_NE(View().SeasonNumber->Written(), before);
    EXPECT_EQ(Bar(), "0/30");
    EXPECT_EQ(View().SeasonTimerHours->Written(), "27");
}

TEST_F(QuestsAndSeason, ProgressIsShownOneByOneOnceItIsWanted) {
    const auto queue = Make<QuestPopupQueue>();
    const auto shown = [] {
        const auto popup = MenuWorld::Open<UISystem::QuestPopupController>();
        return popup ? popup->View().As<UISystem::QuestPopupView>()->Title->Written() : "";
    };
    for (const char* title : {"one", "two", "three"}) queue->Push({title, 1, 2, 2});
    Run(1);
    EXPECT_EQ(shown(), "");
    queue->Start();
    EXPECT_EQ(shown(), "one");
    Run(3.1f);
    EXPECT_EQ(shown(), "two");
    // The queue has to keep its pace when this scheduler is emptied. If its timer were lost here,
    // "three" would not follow.
    Director::Instance().StateScheduler().UnscheduleAll(false);    // the core loop goes on to another state
    Run(3.1f);
    EXPECT_EQ(shown(), "three");
    queue->Push({"four", 1, 2, 2});
    // Stop(true) drops what is still waiting: after the new Start neither "four" nor an older
    // popup is to be seen.
    queue->Stop(true);
    Run(4);
    queue->Start();
    EXPECT_EQ(shown(), "");
}

}    // namespace
