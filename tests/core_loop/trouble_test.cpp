// A server that refuses, goes and comes back while the game loads, plays or shows its menu.

#include <malloc.h>

#include <cstdlib>
#include <filesystem>

#include "core_loop/states/game_state.h"
#include "core_loop/states/meta_menu_state.h"
#include "core_loop/states/pve_game_state.h"
#include "engine/core/json.h"
#include "engine/math/random.h"
#include "engine/platform/files.h"
#include "foundation/config/stored_names.h"
#include "foundation/scheduling/director.h"
#include "integrations/consent/consent_window.h"
#include "match_flow/client_match_module.h"
#include "match_flow/states/game_state_machine.h"
#include "match_flow/windows/new_room_popup.h"
#include "match_flow/windows/post_game_window.h"
#include "match_flow/windows/room_menu.h"
#include "match_rules/records/match_meta_data.h"
#include "menu/home/main_menu_page.h"
#include "menu/meta_menu_holder.h"
#include "model/configs/meta/store.h"
#include "network/data/config_system.h"
#include "network/handlers/network_layer.h"
#include "progression/leagues/league_info_popup.h"
#include "progression/quests/quest_module.h"
#include "protocol/messages/cheats.h"
#include "protocol/messages/match.h"
#include "protocol/messages/match_completed.h"
#include "protocol/messages/shop.h"
#include "pve_tutorial/match/pve_game_state_machine.h"
#include "support/whole_game.h"
#include "ui/framework/controls/button.h"
#include "ui/meta_shell/popups/alert_window.h"
#include "ui/meta_shell/popups/reconnect_window.h"

namespace {

using UISystem::BaseAlertWindowController;
using UISystem::ReconnectWindowController;

class GameInTrouble : public WholeGame {
protected:
    GameInTrouble() { ProjectConfiguration::Instance().StaticData->IsTutorialOn = false; }

    template <class Window>
    static bool IsShown() {
        return bool(WindowsPool::Instance().GetActiveController<Window>());
    }

    /// From the menu into the search for an opponent. False when something else was in the way.
    bool StartMatch() {
        SkipGreetings();
        const auto menu = WindowsPool::Instance().GetActiveController<UISystem::MainMenuController>();
        if (!menu) return false;
        Tap(*menu, "BtnPlay");
        Running.RunFor(2);
        const auto rooms = WindowsPool::Instance().GetActiveController<UISystem::RoomMenuController>();
        const auto play = rooms ? rooms->GetCurrentRoomPlayButton() : nullptr;
        if (play) Pointers::Current().Tap(Rectangle::On(play->Host())->WorldCenter().XY());
        return bool(play);
    }

    /// A minute in big steps.
    void BeAway() {
        Server = nullptr;
        Running.RunFor(60, 0.1f);
        StartServer();
    }

    void GoBackToMenu() {
        if (!WaitPatiently([&] { return IsQuiet(); }, 60)) ADD_FAILURE() << "stuck in " << Loop->CurrentStateType();
        SkipGreetings();
    }
    bool IsQuiet() {
        LeaveMatch();
        return Loop->CurrentStateType() == State::MainMenu && Services()->Network->IsConected();
    }
    /// A match, a tower or a practice.
    void PlayAnything() {
        const auto state = Loop->CurrentState().As<Client::CoreLoop::MetaMenuState>();
        if (!state) return;
        SkipGreetings();
        const int choice = Random::Below(3);
        if (choice == 0) state->Menu()->OnPVELevelStart.Raise(1, "step_1", "tower_1");
        if (choice == 1) state->Menu()->OnPracticeStart.Raise(1, "");
        if (choice == 2) StartMatch();
    }
    /// Gives up and, when the result is shown, goes to the menu.
    void LeaveMatch() {
        const auto tower = Loop->CurrentState().As<Client::CoreLoop::PVEGameState>();
        if (tower && tower->Match()) return tower->Match()->Window->OnMatchLeave.Raise();
        const auto state = Loop->CurrentState().As<Client::CoreLoop::GameState>();
        const auto match = state ? state->Match() : nullptr;
        if (!match) return;
        if (match->CurrentStateType() == Core::InGameState::End) return match->OnMainMenu();
        if (match->IsMatchLeaved || !Services()->Network->IsConected()) return;
        match->IsMatchLeaved = true;
        match->Match->LeaveMatch();
    }
};

TEST_F(GameInTrouble, ARefusedAccountIsToldUntilItIsLetIn) {
    const std::string token = PlayerStorage::GetToken(PlayerStorage::DeviceToken);
    PlayerStorage::SetToken(PlayerStorage::DeviceToken, std::string(5000, 'x'));    // no such name anywhere
    Start();
    ASSERT_TRUE(WaitForWindow<BaseAlertWindowController>(10));
    Running.RunFor(10);
    EXPECT_EQ(Loop->CurrentStateType(), State::Authorization);
    EXPECT_FALSE(IsShown<ReconnectWindowController>()) << "the connection is fine";

    PlayerStorage::SetToken(PlayerStorage::DeviceToken, token);
    Services()->Network->Disconnect();
    EXPECT_TRUE(WaitForState(State::MainMenu, 30));
    EXPECT_FALSE(IsShown<BaseAlertWindowController>());
}

TEST_F(GameInTrouble, AServerThatWasAwayForAMinuteIsFoundAgain) {
    Start();
    ASSERT_TRUE(WaitForState(State::Authorization));
    Running.RunFor(1);
    BeAway();
    ASSERT_TRUE(WaitForState(State::MainMenu, 30)) << "away while the bar filled";
    EXPECT_FALSE(IsShown<ReconnectWindowController>());

    ASSERT_TRUE(StartMatch());
    ASSERT_TRUE(WaitForState(State::MatchLoading));
    BeAway();
    GoBackToMenu();
    EXPECT_FALSE(IsShown<ReconnectWindowController>());
}

/// It starts anew with other prices, so quickly that the game would not have to say a word.
TEST_F(GameInTrouble, NewPricesAreThereBeforeAnythingIsPaid) {
    using Shared::Messages::Configs::BuySilverForGoldConfig;
    ServerContent = Folder.Path + "/content";
    std::filesystem::copy(CONTENT_FOLDER, ServerContent, std::filesystem::copy_options::recursive);
    Start();
    ASSERT_TRUE(WaitForState(State::MainMenu));
    SkipGreetings();
    const auto rate = [] {
        return Client::ConfigLocator::GetTypedConfig<BuySilverForGoldConfig>()->GetRateForSilver(500);
    };
    const auto before = rate();
    const std::string file = ServerContent + "/configs/BuySilverForGoldConfig.json";
    const auto doublePrices = [&] {
        const auto prices = FromJson<BuySilverForGoldConfig>(*Files::Read(file));
        for (const auto& band : prices->Rates) band->Rate *= 2;
        Files::Write(file, ToJson(*prices));
    };
    doublePrices();

    bool hasPaid = false, isGivenUp = false;
    const auto pay = [&] {
        const auto request = Make<Shared::Messages::BuySilverForGoldRequest>();
        request->RequiredSilver = 500;
        using Answer = const Ref<Shared::Messages::BuySilverForGoldResponse>&;
        Services()->Network->Ask(
            request, Callback<Answer>(Bind([&](Answer answer) { (answer->Error ? isGivenUp : hasPaid) = true; })),
            Callback<>(Bind([&] { isGivenUp = true; })));
    };
    Ref<Object> span = Make<Object>();
    const Callback<> payAtOnce = Bind(pay);
    Services()->Network->OnLogin.Attach(payAtOnce.During(*span));
    StartServer();
    EXPECT_TRUE(WaitPatiently([&] { return isGivenUp && Loop->CurrentStateType() == State::MainMenu; }, 30));
    EXPECT_FALSE(hasPaid) << "as little as he saw";
    EXPECT_EQ(rate(), 2 * before);

    span = nullptr;
    isGivenUp = false;
    SkipGreetings();
    doublePrices();
    Server = nullptr;
    pay();    // the line repeats it
    StartServer();
    EXPECT_TRUE(WaitPatiently([&] { return isGivenUp && rate() == 4 * before; }, 30));
    EXPECT_FALSE(hasPaid);
}

TEST_F(GameInTrouble, ARoomThatAMatchHasOpenedIsAnnouncedThoughTheLineBroke) {
    Start();
    ASSERT_TRUE(WaitForState(State::MainMenu));
    SkipGreetings();
    Player().RememberBeforeMatch();
    const auto won = Make<Shared::Messages::CheatRatingRequest>();
    won->AddRating = 500;
    Services()->Network->Send(won);
    ASSERT_TRUE(WaitPatiently([&] { return Player().LastUnlockerRoomId.Value() > 1; }, 5));
    Services()->Network->Disconnect();    // before the match could tell
    EXPECT_TRUE(WaitForWindow<UISystem::NewRoomPopupController>(30));
}

TEST_F(GameInTrouble, AfterATowerThatWasCutOffOpponentsAreFoundAgain) {
    Start();
    ASSERT_TRUE(WaitForState(State::MainMenu));
    SkipGreetings();
    const auto menu = Loop->CurrentState().As<Client::CoreLoop::MetaMenuState>()->Menu();
    menu->OnPVELevelStart.Raise(1, "step_1", "tower_1");
    ASSERT_TRUE(WaitForState(State::PVEGame));
    Services()->Network->Disconnect();
    ASSERT_TRUE(WaitForState(State::MainMenu));
    ASSERT_TRUE(StartMatch());
    EXPECT_TRUE(WaitForState(State::Game));
}

TEST_F(GameInTrouble, ARefusedMatchLeadsBackToTheMenu) {
    Start();
    ASSERT_TRUE(WaitForState(State::MainMenu));
    Scenes::Load(Game::Constants::MATCH_LOADING_SCENE_NAME);
    Loop->SwitchState(State::MatchLoading);    // no opponent has been looked for
    EXPECT_TRUE(WaitForState(State::MainMenu));
}

TEST_F(GameInTrouble, AFullDeviceIsNamedOnceAndThePlayerPlays) {
    const TemporaryFolder folder;
    Files::Write(folder.Path + "/full", "no folder, so nothing can be written below");
    const std::string before = Engine::PersistentFolder();
    Engine::SetPersistentFolder(folder.Path + "/full/data");
    PlayerStorage::SetString(Game::Vocabulary::LAST_TUTORIAL_STEP, "Eight");
    Start();
    const auto welcome = WaitForWindow<Client::GDPRWindowController>();
    ASSERT_TRUE(welcome);
    Running.RunFor(1);
    Tap(*welcome, "BtnAccept");
    const auto alert = WaitForWindow<BaseAlertWindowController>();
    ASSERT_TRUE(alert);
    Running.RunFor(1);
    for (const auto& button : alert->View()->Host().FindAllBelow<UISystem::UIButton>())
        if (button->Host().IsActive()) Pointers::Current().Tap(Rectangle::On(button->Host())->WorldCenter().XY());
    EXPECT_TRUE(WaitForState(State::MainMenu));
    EXPECT_TRUE(StartMatch());
    EXPECT_TRUE(WaitForState(State::Game));
    EXPECT_FALSE(IsShown<BaseAlertWindowController>());
    Engine::SetPersistentFolder(before);
}

/// What the server says of a match is changed on its way.
class StrangeMatch : public GameInTrouble {
protected:
    using Sync = Shared::Messages::MatchSyncResponse;

    void Play(void (*alter)(Sync&)) {
        if (!_liar) {
            Start();
            ASSERT_TRUE(WaitForState(State::MainMenu));
            _liar = Make<Object>();
            Services()->Network->RegisterHandler<Sync>(Bind(_liar.Get(), [this](const Ref<Sync>& sync) {
                if (_alter && !sync->Error) std::exchange(_alter, nullptr)(*sync);
            }));
        }
        _alter = alter;
        ASSERT_TRUE(StartMatch());
        ASSERT_TRUE(WaitForState(State::MatchLoading));
        EXPECT_TRUE(
            WaitPatiently([&] { return Loop->CurrentStateType() == State::MainMenu || IsAt(MatchState::Turn); }, 60));
    }
    using MatchState = Core::InGameState;
    Ref<Game::GameStateMachine> Match() {
        const auto state = Loop->CurrentState().As<Client::CoreLoop::GameState>();
        return state ? state->Match() : nullptr;
    }
    bool IsInMatch() { return Player().LogicState.Value() != Shared::Messages::Models::PlayerLogicState::InMetaGame; }
    bool IsAt(MatchState state) { return Match() && Match()->CurrentStateType() == state; }

private:
    Ref<Object> _liar;
    void (*_alter)(Sync&) = nullptr;
};

TEST_F(StrangeMatch, HoldsNobodyWhenItCannotBePlayed) {
    const struct {
        const char* Name;
        void (*Alter)(Sync&);
    } cases[] = {
        {"nobody plays", [](Sync& sync) { sync.PlayerMetaData.Edit().clear(); }},
        {"an opponent without a card", [](Sync& sync) { sync.PlayerMetaData[1]->PlayerData = nullptr; }},
        {"without balls", [](Sync& sync) { sync.PlayerMetaData[0]->PlayerData->Rackspot = nullptr; }},
        {"without a sheet", [](Sync& sync) { sync.PlayerMetaData[1]->MatchData = nullptr; }},
        {"in a room that is not there", [](Sync& sync) { sync.RoomId = 99; }},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.Name);
        Play(c.Alter);
        GoBackToMenu();
        EXPECT_TRUE(WaitUntil([&] { return !IsInMatch(); })) << "for the server, too";
    }
    Play([](Sync&) {});
    ASSERT_TRUE(Match());
    Match()->IsFrozen = true;    // nothing goes on, and nobody knows why
    EXPECT_TRUE(WaitForState(State::MainMenu, 120));
}

TEST_F(StrangeMatch, IsLeftWhenTheGameEndsInItAgainAndAgain) {
    Play([](Sync&) {});
    Restart();
    GoBackToMenu();
    Play([](Sync&) {});    // the match before does not count
    for (int start = 0; start < 2; ++start) {
        Restart();
        ASSERT_TRUE(WaitPatiently([&] { return IsAt(MatchState::Turn); }, 60)) << start;
        EXPECT_GT(Services()->Quests->QuestCount(), 0) << "the match tells how they get on";
    }
    Restart();
    EXPECT_TRUE(WaitForState(State::MainMenu));
    EXPECT_TRUE(WaitUntil([&] { return !IsInMatch(); })) << "for the server, too";
}

TEST_F(StrangeMatch, ThatWasGoneOnWithShowsTheLeagueOnce) {
    Play([](Sync&) {});
    const auto rating = Make<Shared::Messages::CheatRatingRequest>();
    rating->AddRating = 500;    // leagues open with the second room
    Services()->Network->Send(rating);
    ASSERT_TRUE(WaitPatiently([&] { return Player().AreLeaguesOpen(); }, 5));
    Restart();
    ASSERT_TRUE(WaitPatiently([&] { return IsAt(MatchState::Turn); }, 60));
    LeaveMatch();
    const auto result = WaitForWindow<UISystem::PostGameController>();
    ASSERT_TRUE(result);
    Running.RunFor(2);
    const auto risen = Make<Shared::Messages::MatchCompleted>();
    risen->LeagueChanges = Make<Shared::Messages::LeagueChanges>();
    risen->LeagueChanges->LastChartPosition = 9;
    risen->LeagueChanges->CurrentChartPosition = 7;
    Player().SetLastMatchResult(risen);
    Tap(*result, "BtnMainMenu");
    int tables = 0;
    for (int second = 0; second < 15; ++second) {
        Running.RunFor(1);
        tables += IsShown<UISystem::LeagueInfoPopupController>();
        WindowsPool::Instance().CloseAllWindowsExceptMetaCore();
    }
    EXPECT_EQ(Loop->CurrentStateType(), State::MainMenu);
    EXPECT_EQ(tables, 1);
}

TEST_F(StrangeMatch, WhoeverLeavesItWhileTheLineBreaksComesToTheMenu) {
    Play([](Sync&) {});
    ASSERT_TRUE(Match());
    Server = nullptr;
    LeaveMatch();
    ASSERT_TRUE(WaitForState(State::Authorization));
    StartServer();
    ASSERT_TRUE(WaitPatiently([&] { return Loop->CurrentStateType() == State::MainMenu || Match(); }, 60));
    EXPECT_EQ(Loop->CurrentStateType(), State::MainMenu);
    EXPECT_TRUE(WaitUntil([&] { return !IsInMatch(); })) << "for the server, too";
}

TEST_F(StrangeMatch, GoesOnAfterATurnThatCannotBeShown) {
    Play([](Sync& sync) {
        for (const auto& turn : sync.InitialOpponentReplays->Replays) turn->FramesData = Bytes{0xc1};
    });
    ASSERT_TRUE(Match());
    const Text own = Player().PlayerId.Value();
    const auto thrower = [&] { return Match()->Match->GetNextThrowData()->PlayerID; };
    const auto waitFor = [&](bool isOwn) {
        return Running.RunUntil([&] { return (thrower() == own) == isOwn && IsAt(MatchState::Turn); }, 150, 0.05f);
    };
    EXPECT_TRUE(waitFor(false)) << "the player lets the time run out";
    EXPECT_TRUE(waitFor(true));
}

TEST_F(GameInTrouble, WalksThroughAllStatesLeaveNothingBehind) {
    const auto takeStep = [&] {
        switch (Random::Below(5)) {
            case 0:
                return StartServer();    // anew: the old one cuts all connections
            case 1:
                return void(Services()->Network->Disconnect());
            case 2:
                return LeaveMatch();
            default:
                PlayAnything();
        }
    };
    struct Left {
        std::size_t Windows, Actions, Objects, Bytes;
    };
    const auto look = [&]() -> Left {
        StartServer();    // in this process, too: what the old one has read goes with it
        GoBackToMenu();
        Running.RunFor(5);
        std::size_t objects = 0;
        for (const auto& scene : Scenes::Loaded())
            for (const auto& root : scene->Roots())    // but for the pools, which a scene has once a list was shown
                objects += !root->Name().starts_with("GameObjectsPool");
        return {WindowsPool::Instance().ActiveWindows().size(), Director::Instance().GlobalScheduler().Count(), objects,
                mallinfo2().uordblks};
    };
    const char* set = std::getenv("WALKS");    // WALKS=200 takes longer and sees more
    const int walks = set ? std::atoi(set) : 24;
    // What was loaded stays, so the first half does not count; and a sound or a helper may just be there.
    constexpr std::size_t NoiseBytes = 4 << 20, NoiseObjects = 3;
    Start();
    ASSERT_TRUE(WaitForState(State::MainMenu, 6));
    Random::Seed(11);
    Left halfway{};
    for (int walk = 0; walk < walks; ++walk) {
        SCOPED_TRACE(walk);
        if (walk == walks / 2) halfway = look();
        takeStep();
        WaitUntil([] { return false; }, Random::Between(0, 8));
    }
    const Left end = look();
    EXPECT_EQ(end.Windows, halfway.Windows);
    EXPECT_EQ(end.Actions, halfway.Actions);
    EXPECT_LE(end.Objects, halfway.Objects + NoiseObjects);
    EXPECT_LT(end.Bytes, halfway.Bytes + NoiseBytes);
    EXPECT_FALSE(IsShown<ReconnectWindowController>());
    EXPECT_TRUE(StartMatch());
    EXPECT_TRUE(WaitForState(State::Game)) << "opponents are found";
}

}    // namespace
