// The ways into a match and out of it: the rooms, the search, practice, the score, the result.

#include "engine/render/camera.h"
#include "engine/ui/interface.h"
#include "gameplay/ball/ball.h"
#include "gameplay/ball/ball_select_menu.h"
#include "gameplay/slingshot/slingshot_module.h"
#include "gameplay/slingshot/slingshot_throw_result.h"
#include "match_flow/chat/emoji_chat_module.h"
#include "match_flow/hud/frame_monitor_row.h"
#include "match_flow/states/game_state_machine.h"
#include "match_flow/windows/ingame_window.h"
#include "match_flow/windows/post_game_window.h"
#include "match_flow/windows/prepare_match_window.h"
#include "match_flow/windows/room_menu.h"
#include "match_flow/windows/room_view.h"
#include "match_rules/records/match_rewards.h"
#include "match_rules/records/player_components.h"
#include "match_rules/records/player_match_data.h"
#include "match_rules/records/win_chest.h"
#include "match_world.h"
#include "model/economy/chests.h"
#include "modules/practice_module.h"
#include "modules/routers/practice_network_router.h"
#include "protocol/messages/cheats.h"
#include "protocol/messages/match.h"
#include "ui/framework/windows/fields.h"
#include "ui/store/chests/chest_open_window.h"

namespace {

using namespace UISystem;
using namespace Shared::Messages;
using Models::FrameInfo;
using State = MatchCompleted::CompletedState;

class MatchWindows : public MatchWorld {
protected:
    void Run(float seconds) {
        World.RunUntil(
            [&] {
                Server->Deliver();
                return false;
            },
            seconds);
    }
    void OpenRooms() {
        WindowsPool::Instance().ShowWindow(Rooms, WindowLayer::Normal);
        Run(0.5f);
    }
    int Page() const { return Rooms->View().As<RoomMenuView>()->RoomScroll->CurrentPageIndex(); }
    void TapPlay() {
        const auto room = Rooms->View().As<RoomMenuView>()->RoomScroll->GetCellForIndex(Page());
        TapElement(*room, "BtnPlay");
    }
    Ref<Game::GameStateMachine> BeginMatch();

    const Ref<RoomMenuController> Rooms = [this] {
        Services->Practice = Make<Client::PracticeModule>();
        return Make<RoomMenuController>(Services);
    }();
};

TEST_F(MatchWindows, TheRoomsOpenAtTheDearestThatThePlayerCanPay) {
    const struct {
        const char* Name;
        List<std::int32_t> Unlocked;
        std::uint64_t Silver;
        int PractisedIn;
        int Page;
    } cases[] = {
        {"both in reach", {1, 2}, 200, 0, 1},          {"one coin too few", {1, 2}, 199, 0, 0},
        {"the dear ones locked", {1}, 5000, 0, 0},     {"nothing in reach", {1, 2, 3}, 0, 0, 0},
        {"back from practice", {1, 2, 3}, 5000, 1, 0}, {"only once", {1, 2, 3}, 5000, 0, 2},
    };
    for (const auto& c : cases) {
        Services->Player->UnlockedRooms.Set(c.Unlocked);
        Services->Player->CurrenrySilver.Set(c.Silver);
        if (c.PractisedIn) Services->Practice->PlayPracticeInRoom(c.PractisedIn);
        OpenRooms();
        EXPECT_EQ(Page(), c.Page) << c.Name;
        WindowsPool::Instance().HideWindow(Rooms);
    }
}

TEST_F(MatchWindows, ASearchCostsSilverAndCanBeCalledOff) {
    std::uint64_t missing = 0;
    int played = 0;
    Rooms->OnNotEnoughSilverToPlayRoom.Attach(Bind([&](std::uint64_t silver) { missing = silver; }));
    Rooms->OnPlay.Attach(Bind([&] { ++played; }));
    Services->Player->CurrenrySilver.Set(30);
    OpenRooms();
    TapPlay();
    EXPECT_EQ(missing, 20);

    const auto search = [] { return WindowsPool::Instance().GetActiveController<PrepareMatchController>(); };
    Services->Player->CurrenrySilver.Set(50);
    TapPlay();
    Run(3);
    ASSERT_TRUE(search());
    TapElement(*search()->View(), "BtnCancel");
    Run(8);
    EXPECT_FALSE(search());
    EXPECT_FALSE(Server->World.Matches.Find(Services->Player->PlayerId.Value()));

    TapPlay();
    World.RunFor(6);    // the server has found somebody, but nobody has heard
    TapElement(*search()->View(), "BtnCancel");
    TapPlay();
    Run(2);
    EXPECT_EQ(search()->View().As<PrepareMatchView>()->Opponent->LblNick->Written(), "SEARCHING…");
    Run(9);
    EXPECT_EQ(played, 1);
}

TEST_F(MatchWindows, PracticeNeverReachesTheServer) {
    const auto router = Make<Client::Network::Handler::PracticeNetworkRouter>(Services->Player, 2);
    router->PinLayoutId = "Wings";
    Services->Network->SetRouter(router);
    const auto before = Server->LastSent;
    std::vector<Ref<MatchSyncResponse>> answers;
    Services->Network->RegisterHandler(Bind([&](const Ref<MatchSyncResponse>& answer) { answers.push_back(answer); }));
    Services->Network->Send(Make<MatchSyncRequest>());
    Services->Network->Send(Make<MatchSyncRequest>());
    Services->Network->Send(Make<AddPlayerTurnRequest>());
    EXPECT_TRUE(answers.empty());
    Run(0.3f);
    ASSERT_EQ(answers.size(), 2);
    ASSERT_EQ(answers[0]->PlayerMetaData.Count(), 1);
    const auto& layouts = answers[0]->PlayerMetaData[0]->PinLayouts;
    EXPECT_EQ(layouts.Count(), 5);
    for (const auto& layout : layouts) EXPECT_EQ(layout->Id, "Wings");
    EXPECT_EQ(Server->LastSent, before);
}

TEST(FrameScore, IsWrittenAsBowlersDo) {
    constexpr auto Own = Models::ThrowInfo::ThrowScoreType::CurrentFrame;
    constexpr auto Bonus = Models::ThrowInfo::ThrowScoreType::ExtraFromNextOneFrame;
    using enum ThrowResult;
    const struct {
        FrameInfo Frame;
        const char* Words;
    } cases[] = {
        {{}, ""},
        {{false, false, {{{7, Own, AnyPin}}}}, "7"},
        {{false, false, {{{0, Own, Miss}}}}, "-"},
        {{true, false, {{{10, Own, Strike}}}}, "X"},
        {{true, false, {{{10, Own, Strike}, {10, Own, Strike}}}}, "XX"},
        {{true, false, {{{8, Own, Split}, {2, Own, SpareAfterSplit}}}}, "/"},
        {{true, true, {{{7, Own, AnyPin}, {2, Own, Open}}}}, "9"},
        {{true, true, {{{10, Own, Strike}, {9, Bonus, AnyPin}, {1, Bonus, Spare}}}}, "20"},
    };
    for (const auto& c : cases) EXPECT_EQ(Game::FrameScoreText(c.Frame, true), c.Words);
    EXPECT_EQ(Game::FrameScoreText(cases[4].Frame, false), "X");    // only the last frame has room for two
}

TEST_F(MatchWindows, NewPointsFallIntoTheirFramesBeforeTheSumCounts) {
    constexpr auto Own = Models::ThrowInfo::ThrowScoreType::CurrentFrame;
    constexpr auto Bonus = Models::ThrowInfo::ThrowScoreType::ExtraFromNextOneFrame;
    using enum ThrowResult;
    const Ref<SceneObject> root = SceneObject::Create("Score");
    SceneObject& sheet = Kit::AddLayer(*root);
    const auto row = Game::FrameMonitorRow::Add(sheet, {0, 0, 460, 116}, Kit::Lagoon);
    row->AddFlights(Kit::AddLayer(sheet));
    const auto words = [&] {
        std::string all;
        for (const auto& label : row->Host().FindAllBelow<Label>()) all += label->Written() + " ";
        return all;
    };
    row->Finish();    // as in a practice, where nobody plays against the player
    EXPECT_EQ(words(), "   0 ");
    row->Show({{true, false, {{{10, Own, Strike}}}}});
    EXPECT_EQ(words(), "X   10 ");
    row->ShowNew({{true, false, {{{10, Own, Strike}, {7, Bonus, AnyPin}}}}, {false, false, {{{7, Own, AnyPin}}}}});
    Run(0.5f);
    EXPECT_EQ(words(), "X   10 ");
    EXPECT_TRUE(row->IsBusy());
    Run(1);
    EXPECT_EQ(words(), "X 7  24 ");
    EXPECT_FALSE(row->IsBusy());
}

TEST_F(MatchWindows, WhatIsSaidAboutAThrowCanBeReadOnEveryScreen) {
    using Kind = Game::FamepointsModule::Kind;
    const auto window = Make<InGameController>(Services);
    WindowsPool::Instance().ShowWindow(window, WindowLayer::Default);
    InGameView& view = window->Shown();
    view.FamePointModule->Setup(100, true);
    for (const Vector2 size : {Vector2{540, 960}, {720, 1560}, {1366, 768}}) {
        SCOPED_TRACE(size.X);
        Interface::Current().SetScreenSize(size);
        view.GameResultFX->PlayThrowResultFX(ThrowResult::Strike, 10);
        Game::FamepointsModule::ThrowFP earned = Game::FamepointsModule::ThrowFP::Empty();
        for (const Kind kind : {Kind::Toss, Kind::Spin, Kind::Accuracy, Kind::ThrowResultSuccess})
            earned.Set(kind, {"for " + std::string(EnumName(kind)), 3});
        view.FamePointModule->ShowFP(earned, Bind([] {}));
        Run(0.9f);
        std::vector<Rect> places;    // the great word first
        const auto word = view.GameResultFX->Host().FindAllBelow<Game::CheerWord>().front();
        places.push_back(Rectangle::On(word->Host())->WorldArea());
        for (const auto& label : view.Host().FindAllBelow<Label>())
            if (label->Host().IsActive() && label->Written().starts_with("for "))
                places.push_back(Rectangle::On(*label->Host().Parent())->WorldArea());
        ASSERT_EQ(places.size(), 5u);
        for (std::size_t i = 0; i < places.size(); ++i) {
            EXPECT_TRUE(places[i].Min.X >= 0 && places[i].Min.Y >= 0 && places[i].Max.X <= size.X);
            for (std::size_t k = 0; k < i; ++k) EXPECT_FALSE(places[i].Overlaps(places[k])) << i << " over " << k;
        }
        Run(1.5f);

        view.Slingshot->SwitchState(true);
        const Ref<Game::SlingshotThrowResult> grade = view.Slingshot->ThrowResultDisplay.Lock();
        grade->SetupPosition({450, 0});    // the ball lies far to the right
        grade->ShowResult({Core::SlingshotThrowStatus::Perfect});
        Run(0.3f);
        const Rectangle& letters = *Rectangle::On(grade->Result->Host());
        const float scale = letters.WorldArea().Width() / letters.Width();
        EXPECT_LE(letters.WorldCenter().X + grade->Result->PreferredSize().X / 2 * scale, size.X);
    }
    WindowsPool::Instance().HideWindow(window);
}

TEST_F(MatchWindows, WhatThePlayersSayLiesNeitherBelowTheButtonThatSkipsNorOverThePins) {
    const auto window = Make<InGameController>(Services);
    WindowsPool::Instance().ShowWindow(window, WindowLayer::Default);
    window->SetPlayersData({nullptr, nullptr});
    InGameView& view = window->Shown();
    for (const bool isOpponentTurn : {true, false}) {
        SCOPED_TRACE(isOpponentTurn);
        window->SwitchOpponentTurn(isOpponentTurn);
        view.InGameChatOutput->ShowPlayerEmoji("emoji_nice_shot");
        view.InGameChatOutput->ShowOpponentEmoji("emoji_good_game");
        Run(0.5f);
        constexpr Rect pins{{244, 680}, {295, 705}};    // while the player aims
        std::vector<Rect> places{isOpponentTurn ? Rectangle::On(view.BtnSkipOpponent->Host())->WorldArea() : pins};
        for (SceneObject* part : {&view.FamePointModule->Panel(), &view.PinMonitor->Host()})
            places.push_back(Rectangle::On(*part)->WorldArea());
        for (const auto& label : view.Host().FindAllBelow<Label>())
            if (label->Written() == "Nice shot!" || label->Written() == "Good game!")
                if (label->Host().IsActive()) places.push_back(Rectangle::On(*label->Host().Parent())->WorldArea());
        ASSERT_EQ(places.size(), 5u);
        for (std::size_t i = 0; i < places.size(); ++i)
            for (std::size_t k = 0; k < i; ++k) EXPECT_FALSE(places[i].Overlaps(places[k])) << i << " over " << k;
        Run(2.5f);    // they have said it
    }
    WindowsPool::Instance().HideWindow(window);
}

TEST_F(MatchWindows, TheCardOfTheBallMakesRoomForIt) {
    const auto window = Make<InGameController>(Services);
    WindowsPool::Instance().ShowWindow(window, WindowLayer::Default);
    window->Shown().BallSelect->SwitchState(true);
    BallDescriptionPanel& card = *window->Shown().BallSelect->PlayerDescriptionPanel;
    card.Ball = &Scene->Ball->Host();
    card.SetActive(true);
    Scene->Ball->SwitchFreeze(true);
    const Vector2 place = Rectangle::On(card.Host())->WorldCenter().XY();
    for (const float x : {place.X, Screen::Width() / 2.0f, place.X}) {
        Scene->Ball->Host().SetPosition(Engine::Camera::Main()->ScreenToWorldPoint({x, place.Y, 4}));
        Run(0.5f);
        EXPECT_EQ(card.Shift.X < 0, x == place.X) << x;
        EXPECT_EQ(card.Alpha, 1);
    }
    WindowsPool::Instance().HideWindow(window);
}

/// Which has brought a chest for which there is no room.
Ref<Game::GameStateMachine> MatchWindows::BeginMatch() {
    auto start = Make<StartMatchRequest>();
    start->RoomID = 1;
    Server->Ask<StartMatchResponse>(start);
    const auto match =
        Make<Game::GameStateMachine>(Services, Scene.Lock(), Server->Ask<MatchSyncResponse>(Make<MatchSyncRequest>()));
    match->Chat->SetOpponent(match->Lane->Parts);
    const auto extra = Make<Models::ExtraWinChest>();
    extra->WinChest = Make<Models::WinChest>();
    extra->WinChest->OpenPrice = 12;
    extra->ForGameOrder = Services->Player->Stats.Get()->ShortStat->TotalMatches;
    Services->Player->ExtraWinChest.Set(extra);
    return match;
}

TEST_F(MatchWindows, TheChestOfTheResultIsPaidOnceAndSeen) {
    const auto match = BeginMatch();
    const auto server = Server->World.Players.Find(Services->Player->PlayerId.Value());
    const auto result = Make<MatchCompleted>();
    result->State = State::Win;
    auto chests = List<Ref<Models::WinChest>>::Empty();
    for (int i = 0; i < 4; ++i) {
        const auto win = Make<CheatWinChestRequest>();
        win->RoomId = 1;
        Server->Ask<CheatWinChestResponse>(win);
        chests.Add(Make<Models::WinChest>());
    }
    result->WinChestInventoryId = server->Get<Models::PlayerSharedWinChests>().Chests[0]->Id;
    Services->Player->WinChestList.Set(chests);
    Services->Player->LastMatchData.LastMatchCompleted.Set(result);
    Services->Player->CurrenryGold.Set(server->Get<Models::PlayerSharedWallet>().Gold = 1000);

    int paid = 0;
    Server->OnAnswer = [&](const auto& answer) {
        paid += answer.template As<RewardLine::UnlockChestWithHardResponse>() && !answer->Error;
    };
    for (int i = 0; i < 2; ++i) {    // closed before the answer, and opened anew
        const auto window = Make<PostGameController>(Services, match);
        WindowsPool::Instance().ShowWindow(window, WindowLayer::Default);
        World.RunFor(1);
        const auto view = window->View().As<PostGameView>();
        EXPECT_EQ(view->BtnUnlockChestNow->Enable(), i == 0);
        if (i == 0) TapElement(*view, "BtnUnlockChestNow");
        EXPECT_FALSE(view->BtnMainMenu->Enable()) << "the chest would be lost to sight";
        WindowsPool::Instance().HideWindow(window);
    }
    Server->Deliver();
    EXPECT_EQ(paid, 1);
    EXPECT_TRUE(WindowsPool::Instance().GetActiveController<ChestOpenWindowController>());
    match->Clear();
}

TEST_F(MatchWindows, TheResultOffersWhatFits) {
    const auto match = BeginMatch();
    const struct {
        State Result;
        int Chests;
        const char* WayOn;
        bool IsForSale;
    } cases[] = {{State::Win, 3, "COLLECT", false},
                 {State::Win, 4, "SKIP REWARD", true},
                 {State::Draw, 4, "COLLECT", false},
                 {State::Loose, 4, "CONTINUE", false}};
    for (const auto& c : cases) {
        auto chests = List<Ref<Models::WinChest>>::Empty();
        for (int i = 0; i < c.Chests; ++i) chests.Add(Make<Models::WinChest>());
        Services->Player->WinChestList.Set(chests);
        const auto result = Make<MatchCompleted>();
        result->State = c.Result;
        result->Rewards = Make<Models::MatchRewardsData>();
        result->Rewards->AddFollowers = 32;
        const auto window = Make<PostGameController>(Services, match);
        WindowsPool::Instance().ShowWindow(window, WindowLayer::Default);
        Services->Player->LastMatchData.LastMatchCompleted.Set(result);    // the server may take its time
        const auto view = window->View().As<PostGameView>();
        EXPECT_EQ(view->BtnMainMenu->Caption->Written(), c.WayOn);
        EXPECT_EQ(view->BtnUnlockChestNow->Host().IsActive(), c.IsForSale) << c.WayOn;
        EXPECT_TRUE(view->BarFamePoints->LblProgressText->Written().starts_with("32 / "));

        view->EmojiChatOutput->ShowPlayerEmoji("emoji_lol");
        view->EmojiChatOutput->ShowOpponentEmoji("emoji_lol");
        Run(0.5f);
        const auto placeOf = [](const Component& part) { return Rectangle::On(part.Host())->WorldArea(); };
        const Component* const gains[] = {view->LblRewardPoints.Get(), view->BarFamePoints.Get(), view->LblGold.Get(),
                                          view->LblOwnSilver.Get(), view->ImgChest.Get()};
        for (const auto& said : view->EmojiChatOutput->Host().FindAllBelow<Image>())
            for (const Component* gain : gains)
                EXPECT_FALSE(said->Host().IsActive() && gain->Host().IsActive() &&
                             placeOf(*said).Overlaps(placeOf(*gain)))
                    << gain->Host().Name() << " is covered: " << c.WayOn;
        WindowsPool::Instance().HideWindow(window);
    }

    // A newcomer's first win is shown as the server pays it when the player goes on.
    match->Match->CustomNetworkMode = Core::CustomNetworkMode::Tutorial;
    const auto result = Make<MatchCompleted>();
    result->Rewards = Make<Models::MatchRewardsData>();
    result->Followers = 32;    // that no profile counts, nor their silver
    result->Rewards->FromFollowersSilver = 26;
    result->Rewards->AddSilver = 76;
    Services->Player->LastMatchData.LastMatchCompleted.Set(result);
    const auto window = Make<PostGameController>(Services, match);
    WindowsPool::Instance().ShowWindow(window, WindowLayer::Default);
    const auto view = window->View().As<PostGameView>();
    EXPECT_EQ(view->LblSilver->Written(), "100");
    EXPECT_FALSE(view->BarFamePoints->Host().IsActive());
    EXPECT_EQ(view->UserPanelPlayer->LblCurrentRating->Written(), "10");
    WindowsPool::Instance().HideWindow(window);
    match->Clear();
}

}    // namespace
