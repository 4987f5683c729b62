// A week of matches, quests and season levels: what the windows say is what the server knows.

#include "foundation/util/ui_utils.h"
#include "match_rules/match_module.h"
#include "match_rules/records/player_components.h"
#include "menu/top_menu.h"
#include "menu_world.h"
#include "model/configs/find.h"
#include "model/configs/meta/seasons.h"
#include "model/economy/season_pass.h"
#include "model/progression/leagues.h"
#include "model/progression/quests.h"
#include "progression/leagues/league_page.h"
#include "progression/quests/quest_cell.h"
#include "progression/quests/quest_window.h"
#include "progression/quests/quest_window_view.h"
#include "progression/quests/season_pass_cell.h"
#include "protocol/messages/cheats.h"
#include "protocol/messages/match.h"
#include "protocol/messages/match_completed.h"
#include "server/recorded_turn.h"
#include "ui/framework/windows/fields.h"
#include "ui/meta_shell/profile/profile_window.h"
#include "ui/store/chests/chest_open_window.h"

namespace {

using namespace Shared::Messages;
using namespace Shared::Messages::Models;
using UISystem::QuestWindowController;
using UISystem::QuestWindowView;

/// The player has come weeks before it, whatever the day on which the test runs.
struct FirstDayOfASeason {
    const DateTime Start = DateTime::At(2027, 1, 25, 18);
    FirstDayOfASeason() {
        Engine::SetWallClock([this] { return Start - TimeSpan::FromDays(20); });
    }
    ~FirstDayOfASeason() { Engine::SetWallClock({}); }
};

// The clock is the first base, so it is set before MenuWorld is built and taken back only after
// MenuWorld is gone. Its function reads Start through the object, which therefore has to live that
// long.
class AWeekOfPlay : protected FirstDayOfASeason, public MenuWorld {
protected:
    AWeekOfPlay() : Me(Line->World.Players.Find(Services->Player->PlayerId.Get())) {
        // A fixed seed makes the server's random draws the same in every run.
        Line->World.Random.seed(1);
        Me->Get<PlayerSharedRooms>().LastUnlockedRoomId = 2;
        Line->World.Players.Save(*Me);
    }

    // Plays one match by talking to the server directly, with the outcome settled beforehand. A
    // failing ASSERT leaves only this method, and the test goes on.
    void PlayMatch(bool isWon) {
        auto start = Make<StartMatchRequest>();
        start->RoomID = 1;
        ASSERT_FALSE(Ask<StartMatchResponse>(start)->Error);
        for (int look = 0; look < 2; ++look) Ask<MatchSyncResponse>(Make<MatchSyncRequest>());
        const auto match = Line->World.Matches.Find(Me->Id());
        // The other side's score is written outright: 0 lets our player win, while 90 is more than
        // the throws below can bring.
        match->Kept->Players[1]->MetaData->Score = isWon ? 0 : 90;
        Ref<MatchCompleted> result;
        // Each pass plays one turn: the rules name the next throw and a recording to match is
        // sent. The answers are searched before Deliver hands them on, and only a MatchCompleted
        // among them ends the loop.
        while (!result) {
            const auto next = match->Rules->GetNextTurnForPlayer(Me->Id());
            auto turn = Make<AddPlayerTurnRequest>();
            turn->Data = RecordedTurn(*next, "newbie_1", next->Throw == 1 ? 10 : 4, next->Throw == 1 ? 4 : 2);
            Line->RouteSendedMessage(turn);
            for (const auto& answer : Line->Answers())
                if (const auto completed = answer.As<MatchCompleted>()) result = completed;
            Line->Deliver();
        }
        // The result carries the player as the server left it. The test passes it to the client,
        // whose model would otherwise stay behind.
        Services->Player->SetPlayerModel(result->Player);
    }

    const RewardLine::SeasonVersion& Season() const { return *Me->Get<PlayerSharedRewardLine>().CurrentSeason; }
    void CloseChest() {
        // Having no chest open is fine here, since CollectAll calls this after every tap, whatever
        // the reward was.
        if (const auto chest = Open<UISystem::ChestOpenWindowController>()) WindowsPool::Instance().HideWindow(chest);
        Run(0.02f);
    }
    /// Taps whatever can be collected on the rows that are seen, until nothing is left there.
    void CollectAll(UIDynamicScrollView& list) {
        // Each row is scrolled into view and given a moment before its cell is asked for. A row
        // past the end yields neither kind of cell and is skipped, so 30 is just an upper limit,
        // but rewards below that row would stay uncollected.
        for (int row = 0; row < 30; ++row) {
            list.ScrollToIndex(row, false);
            Run(0.02f);
            // The same list shows quests or season levels, depending on the section, so the type
            // of the cell decides which button is tapped.
            const auto quest = list.GetCellForIndex(row).As<UISystem::QuestCell>();
            const auto level = list.GetCellForIndex(row).As<UISystem::SeasonPassCell>();
            if (quest && quest->BtnCollect->Host().IsActive())
                UISystem::TapElement(*quest, "BtnCollect");
            else if (level && level->FreeSlot->ObjCollectButton->IsActive())
                UISystem::TapElement(*level->FreeSlot, "BtnPrize");
            else
                continue;
            // The claim is answered and its chest closed before the next row, so that the next tap
            // meets the list again.
            Run(0.05f);
            CloseChest();
        }
    }
    void CheckSeason(const QuestWindowView& view) const {
        const auto& levels = Line->World.Get<Configs::RewardLevelConfig>().RewardLevelTemplates;
        // The config holds season totals, but the bar counts inside the level. If level 2 starts
        // at 30 and level 3 at 65, a total of 40 must read "10/35". The highest level has no next
        // row, so this check cannot be used there.
        const auto own = Configs::FindRow(levels, &RewardLine::Template::RewardLevelTemplate::Level, Season().Level);
        const auto next =
            Configs::FindRow(levels, &RewardLine::Template::RewardLevelTemplate::Level, Season().Level + 1);
        ASSERT_TRUE(next);
        EXPECT_EQ(view.LblNextLevel->Written(), std::to_string(next->Level));
        EXPECT_EQ(view.ProgressBar->LblProgressText->Written(),
                  std::to_string(Season().RewardPoints - own->RewardPoints) + "/" +
                      std::to_string(next->RewardPoints - own->RewardPoints));
    }

    void CheckPurse() {
        const auto bar = Make<UISystem::TopMenuController>(Services, Make<UISystem::MetaMenuObjectProvider>());
        WindowsPool::Instance().ShowWindow(bar, WindowLayer::High);
        const auto view = bar->View().As<UISystem::TopMenuView>();
        const auto& wallet = Me->Get<PlayerSharedWallet>();
        EXPECT_EQ(view->LblSilver->Written(), UIUtils::CurrencyFormat(wallet.Silver));
        EXPECT_EQ(view->LblGold->Written(), UIUtils::CurrencyFormat(wallet.Gold));
        EXPECT_EQ(view->LblRating->Written(), std::to_string(Me->Get<PlayerSharedInfo>().Rating));
        WindowsPool::Instance().HideWindow(bar);
    }
    void CheckProfile() {
        const auto profile = Make<UISystem::ProfileMenuController>(Services);
        WindowsPool::Instance().ShowWindow(profile, WindowLayer::High);
        profile->ShowOwnProfile(UISystem::ProfileMenuController::ProfileShowSource::none);
        const auto view = profile->View().As<UISystem::ProfileMenuView>();
        const auto& sum = *Me->Get<PlayerSharedStat>().ShortStat;
        EXPECT_EQ(view->Statistics->LblLifetimeSilver->Written(), std::to_string(sum.TotalSilverEarned));
        EXPECT_EQ(view->Statistics->LblLifetimeFollowers->Written(), std::to_string(sum.TotalFollowers));
        // The order has to be that of LblStats. The win rate is a fraction and is cut to a whole
        // percent, so 0.675 becomes 67.
        const std::uint64_t figures[] = {
            sum.TotalMatches, std::uint64_t(sum.WinRate * 100), sum.LongestWinStreak, sum.TotalStrikes, sum.TotalSpares,
            sum.IdealMatches, std::uint64_t(sum.DownedPins)};
        // atoll reads the leading digits and ignores what follows them, such as a percent sign. A
        // label without digits counts as 0.
        for (std::size_t i = 0; i < std::size(figures); ++i)
            EXPECT_EQ(std::atoll(view->Statistics->LblStats[i]->Written().c_str()), std::int64_t(figures[i]))
                << "figure " << i;
        WindowsPool::Instance().HideWindow(profile);
    }

    const Ref<Server::Player> Me;
};

TEST_F(AWeekOfPlay, ShowsTheServersNumbers) {
    const auto quests = Make<QuestWindowController>(Services);
    for (int day = 0; day < 7; ++day) {
        SCOPED_TRACE("day " + std::to_string(day + 1));
        // The day is copied into the function, because the clock is asked long after this line.
        // Within one day the time does not move.
        Engine::SetWallClock([=, this] { return Start + TimeSpan::FromDays(day); });
        Services->Quests->CheckQuests();
        Run(0.1f);
        // Even matches are won and odd ones lost, which makes three of each a day.
        for (int match = 0; match < 6; ++match) PlayMatch(match % 2 == 0);

        // PlayMatch hands the client nothing but the player model at its end, so quests, season
        // and leagues are asked for again before the windows are compared.
        Services->Quests->CheckQuests();
        Services->Quests->CheckSeasonPass();
        Services->Leagues->CheckLeagues();
        Run(0.1f);
        quests->InitialSection = QuestWindowController::SectionType::Quests;
        WindowsPool::Instance().ShowWindow(quests, WindowLayer::High);
        const QuestWindowView& view = *quests->View().As<QuestWindowView>();
        CollectAll(*view.ScrollView);
        Run(3);    // the points fly, and the bar moves
        CheckSeason(view);
        quests->ToSeasonPassSection();
        CollectAll(*view.ScrollView);
        CheckSeason(view);
        // NotReceived marks a reward that is due but not taken. One left here would mean that the
        // list did not offer it or that its claim failed.
        for (const auto& level : Season().RewardLine)
            EXPECT_NE(level->FreeRewardSlot->Status, RewardLine::RewardStatus::NotReceived) << level->RewardLevel;
        WindowsPool::Instance().HideWindow(quests);
        const auto page = Make<UISystem::LeagueMenuController>(Services);
        WindowsPool::Instance().ShowWindow(page, WindowLayer::Default);
        page->SetPageActive(true);
        Run(0.2f);
        const auto& league = *Me->Get<PlayerSharedLeagues>().CurrentLeagueInfo;
        const auto& own = *page->View().As<UISystem::LeagueMenuView>()->LeagueBody->PlayerCell;
        EXPECT_EQ(own.LblRank->Written(), std::to_string(league.Place));
        EXPECT_EQ(own.LblSilver->Written(), UIUtils::CurrencyFormat(std::uint64_t(league.SoftCount)));
        WindowsPool::Instance().HideWindow(page);
        CheckPurse();
        CheckProfile();
    }
    EXPECT_GE(Season().Level, 2 * 7);    // about two a day, whatever quests come, even for who never throws a strike
}

}    // namespace
