/*
 * Plays the leagues through from the server's record of a player to the rows and windows on the
 * screen. A test edits that record, and Fetch saves it and brings it to the client, which knows
 * nothing of an edit before then. Answers wait in the line until Run delivers them frame by frame,
 * so a test can alter them on their way. The promotion tests build on the same fixture, with a
 * season that has already ended.
 */
#include "model/configs/meta/leagues.h"
#include "match_rules/records/player_components.h"
#include "menu_world.h"
#include "model/progression/leagues.h"
#include "progression/leagues/league_info_popup.h"
#include "progression/leagues/league_page.h"
#include "progression/leagues/league_player_data_provider.h"
#include "progression/leagues/league_promotion_module.h"
#include "progression/leagues/new_league_popup.h"
#include "protocol/messages/match_completed.h"
#include "ui/framework/windows/fields.h"
#include "ui/store/chests/chest_open_window.h"

namespace {

using namespace Client;
using namespace Shared::Messages;
using namespace Shared::Messages::Leagues;
using namespace Shared::Messages::Models;
using UISystem::LeagueInfoPopupController;
using UISystem::LeagueInfoPopupView;
using UISystem::LeaguePlayerCell;

class InTheLeague : public MenuWorld {
protected:
    InTheLeague() {
        // This is the server's player, not the client's copy in Services.
        Me = Line->World.Players.Find(Services->Player->PlayerId.Get());
        Me->Get<PlayerSharedRooms>().LastUnlockedRoomId = 2;
    }
    // The wall clock outlives the fixture, so a time set by one test must be taken back before the
    // next.
    ~InTheLeague() override { Engine::SetWallClock({}); }

    LeagueInfo& Own() { return *Me->Get<PlayerSharedLeagues>().CurrentLeagueInfo; }
    /// The player's league is told anew; of its table only so many places come.
    void Fetch(std::size_t places = 30) {
        // The order matters: the edit is saved, an exchange with the server carries it to the
        // client, and Deliver hands it over. Only then does CheckLeagues ask for the table, so
        // that it asks with the player's new league data.
        Line->World.Players.Save(*Me);
        Services->Quests->CheckSeasonPass();    // the answer says what has changed
        Line->Deliver();
        Services->Leagues->CheckLeagues();
        // The rating answers are still waiting in the line and can be cut short in place. Run must
        // come after this loop, as it delivers them.
        for (const auto& answer : Line->Answers())
            if (const auto rating = answer.As<GetRatingResponse>(); rating && rating->Slots.Count() > places)
                rating->Slots.Items().resize(places);
        Run(0.1f);
    }
    /// The rows of the table, from the top: places, and a line where a zone begins or ends.
    std::string Rows(int count) {
        const auto provider = Make<LeaguePlayerDataProvider>(Services);
        Fetch(count);
        // Init follows Fetch, so that the cells are built from the shortened table.
        provider->Init(Own().LeagueId, Own().VersionInfo->Version);
        std::string rows;
        for (int i = 0; i < provider->GetCellsCount(); ++i)
            rows += provider->GetCellTypeKeyForIndex(i) == "PlayerZone" ? '|' : '.';
        // Places and cells drift apart behind a zone line: with twelve places the eleventh (index
        // 10) lies in cell 11, because cell 10 is the line. Each place must map to a row that is
        // no line.
        for (int player = 0; player < count; ++player) EXPECT_EQ(rows.at(provider->GetActualCellIndex(player)), '.');
        return rows;
    }

    Ref<Server::Player> Me;
};

TEST_F(InTheLeague, ATableHasTheZonesThatItReaches) {
    Own().LeagueId = "league_2";    // ten rise, those behind the twentieth fall
    EXPECT_EQ(Rows(1), ".");
    // Ten places fill the rising zone exactly. The line appears only when a place follows it, as
    // with twelve.
    EXPECT_EQ(Rows(10), "..........");
    EXPECT_EQ(Rows(12), "..........|..");
    // Thirty places and two lines make 32 cells.
    EXPECT_EQ(Rows(30), "..........|..........|..........");
    Own().LeagueId = "league_1";    // nobody falls
    EXPECT_EQ(Rows(30), "..........|....................");
}

TEST_F(InTheLeague, OnlyTheLatestAnswerFillsATable) {
    Fetch();
    const auto& current = Services->Player->Leagues.Get()->CurrentLeagueInfo;
    const auto count = [&] {
        return Services->Leagues->GetLeaguePlayerCount(current->LeagueId, current->VersionInfo->Version);
    };
    int updates = 0;
    const auto counter = Make<Object>();
    // Adding the flag counts only the calls that report a real update.
    Services->Leagues->CurrentLeagueRatingUpdated().Bind(
        Bind(counter.Get(), [&updates](bool isUpdated) { updates += isUpdated; }), true);
    // Two requests bring two answers. The older is cut to three rows, so taking it over would show
    // as a wrong count or as a second update.
    Services->Leagues->CheckLeagues();
    Services->Leagues->CheckLeagues();
    Line->Answers().front().As<GetRatingResponse>()->Slots.Items().resize(3);
    // From the request until its answer the old table must not be shown any more.
    EXPECT_EQ(count(), 0);
    Run(0.1f);
    EXPECT_EQ(count(), 30);
    EXPECT_EQ(updates, 1);
}

TEST_F(InTheLeague, AClimbIsSeenOnTheLivingRows) {
    // This first fetch serves only to read the score at index 1, from which the player's real
    // score is then set.
    Own().SoftCount = 1'000'000;
    Fetch();
    Own().SoftCount =
        Services->Leagues->GetLeagueRatingSlotByIndex(Own().LeagueId, Own().VersionInfo->Version, 1)->SoftCount + 1;
    Fetch();    // that makes the player the first or the second
    // The index starts at 0 and the place at 1. The place is read back and not assumed, since it
    // may be either of the first two.
    const int place = 1 + Services->Leagues->GetLeagueRatingSlotIndexForPlayerId(Own().LeagueId,
                                                                                 Own().VersionInfo->Version, Me->Id());

    const auto popup = Make<LeagueInfoPopupController>(Services);
    WindowsPool::Instance().ShowWindow(popup, WindowLayer::High);
    const auto changes = Make<LeagueChanges>();
    // A climb of three places moves four rows: if the place is 1, the player comes from 4 and
    // passes 3, 2 and 1.
    changes->LastChartPosition = place + 3;
    changes->CurrentChartPosition = place;
    changes->TotalEarned = 4321;
    popup->RunPlayerProgress(changes);

    const LeagueInfoPopupView& view = *popup->View().As<LeagueInfoPopupView>();
    /// The places that the player and the next three show, from the top of the screen.
    const auto order = [&] {
        std::vector<std::pair<float, std::string>> seen;
        for (int row = place - 1; row < place + 3; ++row) {
            const auto cell = view.LeagueBody->Scroll->GetCellForIndex(row).As<LeaguePlayerCell>();
            const std::string mark = cell->PlayerId == Me->Id() ? "!" : "";
            // Y grows upwards, so its negative makes the ascending sort put the topmost row first.
            // An exclamation mark points out the player's row.
            seen.push_back({-cell->ObjContent->Position().Y, mark + cell->LblRank->Written()});
        }
        std::ranges::sort(seen);
        std::string text;
        for (const auto& [height, rank] : seen) text += rank + " ";
        return text;
    };
    // For place 1, ranks(3) gives "1 2 3 !4 " and ranks(0) gives "!1 2 3 4 ". Rank labels are
    // expected to follow the height on the screen at both ends of the climb.
    const auto ranks = [place](int own) {    // the player is the own-th of the four
        std::string text;
        for (int i = 0; i < 4; ++i) text += (i == own ? "!" : "") + std::to_string(place + i) + " ";
        return text;
    };
    EXPECT_EQ(order(), ranks(3));    // while the window opens: the table as it was
    // The blocker is active while the rows move, which makes it the sign that the climb has begun.
    ASSERT_TRUE(Game.RunUntil([&] { return view.ObjBlocker->IsActive(); }, 2));
    EXPECT_EQ(order(), ranks(3));
    const auto own = view.LeagueBody->Scroll->GetCellForIndex(place - 1).As<LeaguePlayerCell>();
    EXPECT_TRUE(own->ObjContent->FindAbove<Clip>()) << "nothing is seen beyond the list";
    Run(0.55f);
    EXPECT_FALSE(view.ObjBlocker->IsActive());
    EXPECT_EQ(order(), ranks(0));
    EXPECT_EQ(own->LblSilver->Written(), "4 321");
    // Once the climb is over, the row's content has to hang directly under its own cell again, or
    // it would not move with the list.
    EXPECT_EQ(own->ObjContent->Parent(), &own->Host());

    popup->RunPlayerProgress(changes);
    ASSERT_TRUE(Game.RunUntil([&] { return view.ObjBlocker->IsActive(); }, 2));
    // Asking anew empties the table in the middle of the climb. The blocker has to be lifted all
    // the same, or the window would take no more taps.
    Services->Leagues->CheckLeagues();    // the table comes anew meanwhile
    Run(1);
    EXPECT_FALSE(view.ObjBlocker->IsActive()) << "nothing can be tapped any more";
}

TEST_F(InTheLeague, ASeasonThatEndsOnTheOpenPageGivesWayToTheNext) {
    Fetch();
    // The end is copied here once, so all offsets count from the first season's end even after the
    // next one has begun.
    const auto setClock = [end = Own().VersionInfo->ExpireTimestamp](int secondsAfterTheEnd) {
        const DateTime now = Engine::UnixEpoch + TimeSpan::FromSeconds(end + secondsAfterTheEnd);
        // The clock stands still at the given moment; frames do not move it, only the next call
        // does.
        Engine::SetWallClock([now] { return now; });
    };
    setClock(-36'000);
    Line->World.Warp = TimeSpan::FromSeconds(-3);    // the server's clock is a little behind
    const auto page = Make<UISystem::LeagueMenuController>(Services);
    WindowsPool::Instance().ShowWindow(page, WindowLayer::Default);
    page->SetPageActive(true);
    const auto& digits = page->View().As<UISystem::LeagueMenuView>()->LeagueBody->LblTimerDigits;
    EXPECT_EQ(digits[1]->Written(), "10");
    // 4,000 seconds are 1 hour, 6 minutes and 40 seconds, hence "01" in the hours. A countdown
    // that merely subtracts frame time would still show about ten.
    setClock(-4000);    // the device has slept for hours
    Run(3);
    EXPECT_EQ(digits[1]->Written(), "01");
    // The device is one second past the end, but the server, three seconds behind, has two to go.
    // The page must stay at zero and wait.
    setClock(1);
    Run(3);
    EXPECT_EQ(digits[0]->Written(), "00");
    // Now the server is past the end as well and can give the next season, with six whole days
    // left.
    setClock(6);
    Run(5);
    EXPECT_EQ(digits[0]->Written(), "06");
}

TEST_F(InTheLeague, TheListOfAllLeaguesStaysOpenWhileThePlayerClimbs) {
    Fetch();
    const auto page = Make<UISystem::LeagueMenuController>(Services);
    WindowsPool::Instance().ShowWindow(page, WindowLayer::Default);
    page->SetPageActive(true);
    page->OnPageFocus();
    const auto& body = *page->View().As<UISystem::LeagueMenuView>()->LeagueBody;
    body.BtnToLeagueLayout->HandleClick();
    ASSERT_TRUE(body.ObjLeagueHead->IsActive());
    Own().SoftCount += 1000;
    Fetch();
    page->OnPageFocus();    // after a short swipe
    EXPECT_TRUE(body.ObjLeagueHead->IsActive());
    // Only losing the focus and gaining it again returns the page to the player's own table. A
    // repeated focus alone, as above, keeps the list open.
    page->OnPageFocusLost();
    page->OnPageFocus();
    EXPECT_TRUE(body.ObjPlayerHead->IsActive());
}

class Promotion : public InTheLeague {
protected:
    Promotion() {
        // Module and Ended are initialized before this body runs, so the handler can be attached
        // here.
        Module->OnLeaguePromotionEnded.Attach(Bind<&Count::Up>(Ended));
        Own().SoftCount = 1'000'000;
        // One version back makes the player's league data belong to the season before, which is
        // what calls for a promotion. Fetch comes last, to take this and the score to the client.
        Me->Get<PlayerSharedLeagues>().CurrentLeagueInfo->VersionInfo->Version -= 1;    // the season has just ended
        Fetch();
    }
    struct Count : Object {
        int Times = 0;
        void Up() { ++Times; }
    };
    /// Closes the window of this class, which has to be open.
    template <class T>
    void Close() {
        const auto window = Open<T>();
        // A failed assertion leaves only Close, and the calling test goes on.
        ASSERT_TRUE(window) << TypeName<T>();
        Run(0.1f);
        WindowsPool::Instance().HideWindow(window);
        // These frames let the module react to the closing and open its next window, which the
        // following Close looks for.
        Run(0.1f);
    }

    Ref<LeaguePromotionModule> Module = Make<LeaguePromotionModule>(Services);
    Ref<Count> Ended = Make<Count>();
};

TEST_F(Promotion, ShowsAWindowAfterAnother) {
    ASSERT_TRUE(Module->ShouldShowLeaguePromotion());
    Module->ShowLeaguePromotion();
    Run(0.1f);
    Close<LeagueInfoPopupController>();
    // The chest window is optional in this chain, while the windows before and after it are
    // required.
    if (Open<UISystem::ChestOpenWindowController>()) Close<UISystem::ChestOpenWindowController>();
    Close<UISystem::NewLeaguePopupController>();
    EXPECT_EQ(Ended->Times, 0);
    // The league popup comes a second time, and the end is reported only when this last window has
    // closed.
    Close<LeagueInfoPopupController>();
    EXPECT_EQ(Ended->Times, 1);
    EXPECT_FALSE(Module->ShouldShowLeaguePromotion());
    EXPECT_TRUE(WindowsPool::Instance().ActiveWindows().empty()) << "it begins again";
}

TEST_F(Promotion, EndsAtOnceWhenTheServerRefuses) {
    // The request goes straight to the server, past the module, which therefore still believes
    // that a promotion is due. Its own request is then refused, and it must report the end once
    // without showing a window.
    Ask<PromoteLeagueResponse>(Make<PromoteLeagueRequest>());    // from another device
    Module->ShowLeaguePromotion();
    Run(0.1f);
    EXPECT_EQ(Ended->Times, 1);
    EXPECT_TRUE(WindowsPool::Instance().ActiveWindows().empty());
}

}    // namespace
