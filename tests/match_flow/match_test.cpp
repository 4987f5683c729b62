// A whole match on the screen, against an opponent of the server, with a scripted finger.

#include "protocol/messages/match.h"
#include "common/game_parameters.h"
#include "engine/math/random.h"
#include "engine/scene/time.h"
#include "engine/ui/interface.h"
#include "engine/ui/pointers.h"
#include "foundation/sound/sound_manager.h"
#include "gameplay/ball/ball.h"
#include "gameplay/ball/ball_select_menu.h"
#include "gameplay/slingshot/slingshot_control_holder.h"
#include "match_flow/scripted_players/scripted_bowler.h"
#include "match_flow/states/turn_game_state.h"
#include "match_flow/windows/post_game_window.h"
#include "match_rules/records/match_data.h"
#include "match_rules/records/match_rewards.h"
#include "match_rules/records/player_components.h"
#include "match_rules/records/player_match_data.h"
#include "match_rules/records/replay_turn_data.h"
#include "match_world.h"
#include "model/configs/match/rooms_config.h"
#include "ui/framework/windows/fields.h"

namespace {

using namespace Game;
using namespace Shared::Messages;
using namespace Shared::Messages::Models;
using Core::InGameState;

class WholeMatch : public MatchWorld {
protected:
    void Start() {
        Random::Seed(3);
        FindOpponent();
        Enter();
    }
    void FindOpponent() {
        auto start = Make<StartMatchRequest>();
        start->RoomID = 1;
        ASSERT_TRUE(Server->Ask<StartMatchResponse>(start)->OpponentPlayerData);
    }

    /// The match as the server has it, from its beginning or in the middle.
    void Enter() {
        auto sync = Make<MatchSyncRequest>();
        sync->ShouldAddOpponentReplays = true;
        Match = Make<GameStateMachine>(Services, Scene.Lock(), Server->Ask<MatchSyncResponse>(sync));
        Match->OnMainMenuClick.Attach(Bind([this] { HasLeft = true; }));
        Match->StateChanged.Attach(Bind([this](InGameState state) {
            const auto turn = state == InGameState::Turn ? Match->CurrentState().As<TurnGameState>() : nullptr;
            if (turn && turn->LocalTurn()) Throws.push_back(turn->LocalTurn()->Turn());
        }));
        Throws.clear();
        Bowler = SceneObject::Create("Bowler")->Add<ScriptedBowler>();
        Bowler->Chance.seed(Random::Below(1 << 30));
        Match->Start();
    }

    /// As the game does: everything of the match goes, and the login tells whether it goes on.
    void LoseConnection() {
        Bowler->Host().DestroyNow();
        Match->Clear();
        Match = nullptr;
        Server->LoseConnection();
        LogIn();
    }
    bool IsInMatch() {
        return Known().Get<Models::PlayerSharedState>().LogicState == Models::PlayerLogicState::InPvpMatch;
    }
    Server::Player& Known() { return *Server->World.Players.Find(Services->Player->PlayerId.Value()); }

    bool IsOpponentsTurn() const {
        const auto turn = Match->CurrentState().As<TurnGameState>();
        return turn && !turn->LocalTurn();
    }

    bool RunUntil(const std::function<bool()>& condition, float seconds) {
        constexpr float Frame = 1.0f / 50;
        for (float passed = 0; passed < seconds; passed += Frame) {
            if (condition()) return true;
            Server->Deliver();
            World.RunFrame(Frame);
            Match->Update(Frame);
            Match->FixedUpdate(Frame);
            const bool isReady = !Throws.empty() && Throws.back()->CurrentStateType() == Core::TurnState::Throw;
            if (isReady && IsBowling) Bowler->Throw(std::exchange(Throws, {}).back());
        }
        return condition();
    }

    Ref<GameStateMachine> Match;
    Handle<ScriptedBowler> Bowler;
    std::vector<Ref<TurnStateMachine>> Throws;    // that nobody has made yet
    bool HasLeft = false;
    bool IsBowling = true;
};

TEST_F(WholeMatch, BothSidesCountTheSameAndThePlayerComesBack) {
    Start();
    int opponentsBallsHeard = 0;
    SoundManager::Instance().OnSound.Attach(Bind(Match.Get(), [&](SoundTypes sound) {
        opponentsBallsHeard += sound == SoundTypes::BallRollOnLane && IsOpponentsTurn();
    }));
    ASSERT_TRUE(RunUntil([&] { return Match->CurrentStateType() == InGameState::End; }, 400))
        << "stuck in " << EnumName(Match->CurrentStateType());
    ASSERT_TRUE(RunUntil([&] { return static_cast<bool>(Result); }, 2));
    const auto own = Match->Match->GetPlayerMatchData(Match->LocalId())->MetaData;
    EXPECT_EQ(Result->Score, own->MatchData->GetScore());
    EXPECT_GT(Result->Score, 0);
    EXPECT_GE(opponentsBallsHeard, 3);    // one a frame, at least

    const auto postGame = [] { return WindowsPool::Instance().GetActiveController<UISystem::PostGameController>(); };
    ASSERT_TRUE(RunUntil([&] { return static_cast<bool>(postGame()); }, 10));
    RunUntil([] { return false; }, 1);
    UISystem::TapElement(*postGame()->View(), "BtnMainMenu");
    EXPECT_TRUE(RunUntil([&] { return HasLeft; }, 15));
    Match->Clear();
}

TEST_F(WholeMatch, OneThatEndsBeforeItsFirstTurnHasNone) {
    const struct {
        InGameState During;
        float Seconds;
    } cases[] = {{InGameState::Prepair, 0}, {InGameState::Ready, 0.5f}, {InGameState::Ready, 1.35f}};
    for (const auto& c : cases) {
        SCOPED_TRACE(testing::Message() << EnumName(c.During) << " " << c.Seconds);
        Start();
        ASSERT_TRUE(RunUntil([&] { return Match->CurrentStateType() == c.During; }, 20));
        RunUntil([] { return false; }, c.Seconds);
        ASSERT_EQ(Match->CurrentStateType(), c.During);
        Match->Window->OnMatchLeave.Raise();
        EXPECT_TRUE(RunUntil([&] { return Match->CurrentStateType() == InGameState::End; }, 5));
        EXPECT_FALSE(RunUntil([&] { return Match->CurrentStateType() != InGameState::End; }, 5));
        EXPECT_TRUE(WindowsPool::Instance().GetActiveController<UISystem::PostGameController>());
        LoseConnection();
    }
}

TEST_F(WholeMatch, NobodyLeavesByAButtonThatIsNotToBeSeen) {
    Start();
    ASSERT_TRUE(RunUntil([&] { return Match->CurrentStateType() == InGameState::Ready; }, 20));
    EXPECT_THROW(UISystem::TapElement(*Match->Window->View(), "BtnSettings"), std::logic_error);
    ASSERT_TRUE(RunUntil([&] { return Match->CurrentStateType() == InGameState::Turn; }, 20));
    EXPECT_NO_THROW(UISystem::TapElement(*Match->Window->View(), "BtnSettings"));
    Match->Clear();
}

TEST_F(WholeMatch, WhoLeavesThrowsNoMoreThoughTheServerIsSilent) {
    Start();
    const auto& slingshot = Match->Lane->Parts.Slingshot;
    const auto hasBall = [&] { return slingshot && slingshot->Host().IsActive() && !IsOpponentsTurn(); };
    IsBowling = false;
    ASSERT_TRUE(RunUntil(hasBall, 60));
    Server->IsLineDead = true;
    Match->Window->OnMatchLeave.Raise();
    RunUntil([] { return false; }, 0.1f);
    EXPECT_FALSE(RunUntil(hasBall, 100));
    EXPECT_NE(Match->CurrentStateType(), InGameState::End);

    Server->IsLineDead = false;
    Services->Network->OnAnswersLost.Raise();
    EXPECT_TRUE(RunUntil([&] { return Match->CurrentStateType() == InGameState::End; }, 1));
    Match->Clear();
}

TEST_F(WholeMatch, AThrowSoonLeadsToTheNextOne) {
    Start();
    std::vector<double> waits;
    double released = 0;
    const auto isOver = [&] {
        const auto state = Match->CurrentState().As<TurnGameState>();
        const auto turn = state ? state->LocalTurn() : nullptr;
        const bool isRolling = turn && turn->Turn()->CurrentStateType() == Core::TurnState::ThrowResult;
        const bool isChoosing = turn && turn->Turn()->CurrentStateType() == Core::TurnState::Throw;
        if (isRolling && released == 0) released = Time::Now();
        if ((isChoosing || IsOpponentsTurn()) && released > 0)
            waits.push_back(Time::Now() - std::exchange(released, 0));
        return Match->CurrentStateType() == InGameState::End;
    };
    ASSERT_TRUE(RunUntil(isOver, 400));
    ASSERT_GE(waits.size(), 3u);
    std::ranges::sort(waits);
    EXPECT_LT(waits[waits.size() / 2], 6.2);    // seconds
    Match->Clear();
}

TEST_F(WholeMatch, ASkippedTurnOfTheOpponentCountsAllTheSame) {
    GameParameters::Default()->SkipOpponentReplay = true;    // as chosen in the match before
    Start();
    Match->Window->SetPlayersData({Make<ShortPlayerData>(), Make<ShortPlayerData>()});
    const auto isHisTurn = [&] {
        return Match->CurrentStateType() == InGameState::Turn && Match->Screen().BtnSkipOpponent->Host().IsActive();
    };
    ASSERT_TRUE(RunUntil(isHisTurn, 100));
    EXPECT_EQ(Match->Screen().BtnSkipOpponent->Caption->Written(), "Watch opponent replays");
    UISystem::TapElement(*Match->Window->View(), "BtnSkipOpponent");
    RunUntil([] { return false; }, 2);
    ASSERT_EQ(Match->CurrentStateType(), InGameState::Turn);
    UISystem::TapElement(*Match->Window->View(), "BtnSkipOpponent");
    EXPECT_TRUE(RunUntil([&] { return Match->CurrentStateType() == InGameState::Score; }, 0.2f));

    EXPECT_TRUE(RunUntil([&] { return Match->CurrentStateType() == InGameState::End; }, 400));
    GameParameters::Default()->SkipOpponentReplay = false;
    const auto infos = Match->Match->GetMatchFrameInfos(Match->LocalId());
    for (const auto& frames : infos.Entries())
        for (const FrameInfo& frame : frames.Value) EXPECT_GT(frame.FullScore(), 0) << frames.Key.OrEmpty();
    Match->Clear();
}

TEST_F(WholeMatch, AnOpponentWithoutRecordingsPlaysWhatIsOnHisSheet) {
    Random::Seed(3);
    FindOpponent();
    const Text local = Services->Player->PlayerId.Value();
    const auto opponent = Server->World.Matches.Find(local)->Kept->Players[1];
    opponent->Replays = List<Ref<ReplayTurnData>>::Empty();
    const Ref<ThrowData> usual = opponent->MetaData->MatchData->Throws[0];
    const auto sheet = opponent->MetaData->MatchData = MatchData::Create();
    using Pins = List<std::int32_t>;
    for (const Pins& standing : {Pins::Empty(), Pins{2, 5}, Pins{5}, Pins::Empty(), Pins{0, 1, 2, 3}, Pins{3}}) {
        const std::int32_t index = sheet->GetLastThrow()->ThrowIndex;
        sheet->SetThrowPinsUpAndProceedGame(standing, index, false, usual->SelectedBall, usual->PinLayout);
        sheet->SetThrowFamePoints(10 + index, index);
    }
    ASSERT_TRUE(sheet->IsCompleted);

    std::vector<Ref<ReplayTurnData>> watched;
    Server->OnAnswer = [&](const Ref<BaseMessage>&) {
        const auto told = Server->LastSent.As<AddPlayerTurnRequest>();
        if (told && told->Data->PlayerId != local && (watched.empty() || watched.back() != told->Data))
            watched.push_back(told->Data);
    };
    Enter();
    ASSERT_TRUE(RunUntil([&] { return Match->CurrentStateType() == InGameState::End; }, 400));
    ASSERT_EQ(watched.size(), sheet->Throws.Count());
    for (std::size_t i = 0; i < watched.size(); ++i) {
        EXPECT_EQ(watched[i]->GetStartPinsUnIndices(), sheet->Throws[i]->StartPinsUp) << i;
        EXPECT_EQ(watched[i]->GetEndPinsUpIndices(), sheet->Throws[i]->EndPinsUp) << i;
        EXPECT_EQ(watched[i]->FamePoints, sheet->Throws[i]->FamePoints) << i;
    }
    Match->Clear();
}

TEST_F(WholeMatch, TheChatIsBackAfterTheTimeRanOutWithTheRackOpen) {
    IsBowling = false;
    Start();
    ASSERT_TRUE(
        RunUntil([&] { return !Throws.empty() && Throws.back()->CurrentStateType() == Core::TurnState::Throw; }, 30));
    Match->Screen().BallSelect->SwitchBallSelect(true);
    ASSERT_TRUE(RunUntil([&] { return IsOpponentsTurn(); }, 100));
    RunUntil([] { return false; }, 3);    // the banner goes
    EXPECT_FALSE(Match->Screen().InGameChatPlayerInput->IsLocked());
    Match->Clear();
}

TEST_F(WholeMatch, AResumedMatchShowsTheBallThatWasMissed) {
    Start();
    ASSERT_TRUE(RunUntil([&] { return IsOpponentsTurn(); }, 100));
    const auto missed = Match->Match->GetNextThrowData();
    LoseConnection();
    ASSERT_TRUE(IsInMatch());
    Enter();
    ASSERT_TRUE(RunUntil([&] { return Match->CurrentStateType() == InGameState::Turn; }, 20));
    EXPECT_TRUE(IsOpponentsTurn());
    EXPECT_EQ(Match->Match->GetNextThrowData()->Frame, missed->Frame);
    EXPECT_EQ(Match->Match->GetNextThrowData()->Throw, missed->Throw);
    EXPECT_TRUE(RunUntil([&] { return IsOpponentsTurn() && Scene->Ball->Host().Position().Z > 15; }, 30));
    Match->Clear();
}

/// Another course each time: --gtest_shuffle --gtest_repeat=100 plays some hundred matches.
TEST_F(WholeMatch, LostConnectionsNeitherLoseNorDoubleAnything) {
    Random::Seed(static_cast<std::uint32_t>(testing::UnitTest::GetInstance()->random_seed()));
    const Configs::RoomGame& room = *Server->World.Get<Configs::RoomsConfig>().GetRoomData(1);
    const auto silver = [&] { return Known().Get<Models::PlayerSharedWallet>().Silver; };
    const auto played = [&] { return Known().Get<Models::PlayerSharedStat>().ShortStat->TotalMatches; };
    for (std::uint32_t match = 0; match < 3; ++match) {
        SCOPED_TRACE(match);
        const std::uint64_t before = silver();
        Result = nullptr;
        FindOpponent();
        Enter();
        while (!Result) {
            const auto isOver = [&] { return Match->CurrentStateType() == InGameState::End; };
            const bool isSeen = RunUntil(isOver, Random::Between(1, 150));
            const int counted = Match->Match->GetPlayerMatchData(Match->LocalId())->MetaData->MatchData->GetScore();
            Server->IsLineDead = true;
            RunUntil(isOver, Random::Below(2) * Random::Between(0, 40));
            LoseConnection();
            if (isSeen) {
                ASSERT_TRUE(Result);
                EXPECT_EQ(Result->Score, counted);
            }
            if (IsInMatch()) Enter();
        }
        EXPECT_EQ(played(), match + 1);
        EXPECT_EQ(silver(), before - room.BuyInSilver + Result->Rewards->AddSilver);
        EXPECT_EQ(silver(), Services->Player->CurrenrySilver.Value());
    }
}

TEST_F(WholeMatch, TheControlsStayInAWindowThatChangesItsShape) {
    Start();
    IsBowling = false;
    ASSERT_TRUE(
        RunUntil([&] { return !Throws.empty() && Throws.back()->CurrentStateType() == Core::TurnState::Throw; }, 200));
    const auto turn = Throws.back();
    const auto run = [&](float seconds) { RunUntil([] { return false; }, seconds); };
    run(2);
    Pointers::Current().Tap(Rectangle::On(turn->Parts.BallSelectMenu->BallButtons[0]->Host())->WorldCenter().XY());
    run(2);

    const Ref<SlingshotControlHolder> pads = Scenes::FindFirst<SlingshotControlHolder>();
    for (const Vector2 window : {Vector2{720, 960}, {1366, 728}, {540, 1170}, {540, 960}}) {
        Interface::Current().SetScreenSize(window);
        run(0.1f);
        for (const auto& pad : {pads->DirectionControl, pads->TwistControl}) {
            ASSERT_TRUE(pad->Host().IsActive());
            for (const Ref<Engine::Graphic>& part : pad->Host().FindAllBelow<Engine::Graphic>())
                for (const Vector3& corner : part->Area().WorldCorners())
                    EXPECT_TRUE(!part->IsLive() ||
                                (corner.X >= 0 && corner.X <= window.X && corner.Y >= 0 && corner.Y <= window.Y))
                        << part->Host().Name() << " at " << corner << " in " << window.X << " x " << window.Y;
        }
    }
    Match->Clear();
}

}    // namespace
