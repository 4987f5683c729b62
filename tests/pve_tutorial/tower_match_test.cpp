#include "engine/math/random.h"
#include "gameplay/pins/pin_holder.h"
#include "match_rules/records/player_components.h"
#include "model/configs/match/pve_levels.h"
#include "model/progression/fame.h"
#include "pve_tutorial/match/tower_prize.h"
#include "pve_tutorial/tower/last_chance_window.h"
#include "tower_world.h"
#include "ui/framework/windows/fields.h"
#include "ui/store/chests/chest_open_window.h"

namespace {

using namespace Shared::Messages::Configs;
using Shared::Messages::Fame::GetPveLevelRewardRequest;
using Shared::Messages::Models::PlayerSharedWallet;

class TowerMatch : public TowerWorld {
protected:
    static Ref<PVEFrame> Frame(const char* pins, int throws) {
        const auto frame = Make<PVEFrame>();
        frame->PinLayout = {Make<PinTypeLayout>()};
        frame->PinLayout[0]->Positions = pins;
        frame->ThrowCount = throws;
        return frame;
    }

    void Begin(const std::vector<Ref<PVEFrame>>& frames) {
        Random::Seed(3);
        Tower = Make<PVELevel>(*Client::ConfigLocator::GetTypedConfig<PVELevelConfig>()->GetPveLevel("tower_1"));
        Tower->Frames = frames;
        for (std::size_t i = 0; i < frames.size(); ++i) Tower->Frames[i]->Order = int(i) + 1;
        Start(Tower);
    }

    /// Why the frame has been lost, as the last chance tells it.
    std::string ReasonOfLoss() {
        const auto chance = WaitFor<UISystem::PVEPostgameLastChanceController>(60);
        return chance ? chance->View().As<UISystem::PVEPostgameLastChanceView>()->LblReason->Written() : "";
    }

    void WinAndCollect() {
        ASSERT_TRUE(RunUntil([&] { return Match->CurrentStateType() == InGameState::End; }, 400));
        const auto tower = WaitFor<UISystem::PVEIngameTowerController>(10);
        const auto view = tower->View().As<UISystem::PVEIngameTowerView>();
        ASSERT_TRUE(RunUntil([&] { return view->BtnCollect->Host().IsActive() && view->BtnCollect->Enable(); }, 15));
        UISystem::TapElement(*view, "BtnCollect");
    }

    Ref<PVELevel> Tower;
};

TEST_F(TowerMatch, ALostFrameIsPlayedAgainForGoldAndTheTowersChestIsOpened) {
    Begin({Frame("44", 20), Frame("11,17", 1)});    // the second is a split
    Tower->Frames[1]->PinLayout[0]->PinType = PinType::BigPin;
    const auto sizeOfPin = [&] { return Scene->PinHolder->GetPins()[0]->Host().LocalScale().Y; };
    const float usualSize = sizeOfPin();
    ASSERT_TRUE(RunUntil([&] { return Match->CurrentStateType() == InGameState::End; }, 300));
    EXPECT_GT(sizeOfPin(), usualSize) << "while it is looked at";
    const float bigSize = sizeOfPin();
    const auto chance = WaitFor<UISystem::PVEPostgameLastChanceController>(300);
    ASSERT_TRUE(chance) << "stuck in " << EnumName(Match->CurrentStateType());
    EXPECT_EQ(Match->Rules->CompletedFrames, 1);
    EXPECT_EQ(ReasonOfLoss(), "Out of shots!");

    Tower->Frames[1]->ThrowCount = 0;    // as many as it takes
    RunUntil([] { return false; }, 1);
    UISystem::TapElement(*chance->View(), "BtnRestart");
    UISystem::TapElement(*chance->View(), "BtnGiveup");    // too late: it has been paid for
    ASSERT_TRUE(RunUntil([&] { return !chance->IsActive(); }, 5));
    Services->Network->OnAnswersLost.Raise();
    EXPECT_FALSE(Server->LastSent.As<GetPveLevelRewardRequest>()) << "nothing has been won yet";
    ASSERT_TRUE(RunUntil([&] { return Match->CurrentStateType() == InGameState::Turn; }, 20));
    EXPECT_EQ(Match->Rules->CurrentFrame->Order, 2);
    EXPECT_EQ(Scene->PinHolder->PinsUpCount(), 2);
    EXPECT_FLOAT_EQ(sizeOfPin(), bigSize);

    WinAndCollect();
    const auto chest = WaitFor<UISystem::ChestOpenWindowController>(5);
    ASSERT_TRUE(chest);
    WindowsPool::Instance().HideWindow(chest);
    EXPECT_TRUE(HasLeft);
    Match->Clear();
}

TEST_F(TowerMatch, WhoLeavesBeforeTheTowerIsShownComesToTheMenu) {
    Begin({Frame("44", 20)});
    RunUntil([] { return false; }, 0.5f);
    ASSERT_EQ(Match->CurrentStateType(), InGameState::Ready);
    Match->Window->OnMatchLeave.Raise();
    EXPECT_TRUE(RunUntil([&] { return HasLeft; }, 30));
    Match->Clear();
}

TEST_F(TowerMatch, ARefusedPrizeDoesNotKeepThePlayer) {
    Begin({Frame("44", 20)});
    Tower->PVELevelId = "closed meanwhile";
    WinAndCollect();
    EXPECT_TRUE(RunUntil([&] { return HasLeft; }, 5));
    Match->Clear();
}

/// The answer that brought it went down with the line, or never was one.
TEST_F(TowerMatch, ThePrizeOfATowerIsAskedForUntilItComesAndPaidOnce) {
    Begin({Frame("44", 20)});
    ASSERT_TRUE(RunUntil([&] { return bool(Server->LastSent.As<GetPveLevelRewardRequest>()); }, 400));
    const auto silver = [&] {
        return Server->World.Players.Find(Services->Player->PlayerId.Value())->Get<PlayerSharedWallet>().Silver;
    };
    const std::uint64_t paid = silver();
    Server->Answers().clear();
    Server->LastSent = nullptr;
    Services->Network->OnAnswersLost.Raise();
    EXPECT_TRUE(Server->LastSent.As<GetPveLevelRewardRequest>());
    Server->Answers().clear();
    Match->Clear();    // the player has to sign in again

    Services->Network->SetRouter(Server);
    const auto signIn = [&] {
        Server->World.Warp = Server->World.Warp + TimeSpan::FromSeconds(600);    // the tower could be won again
        LogIn();
        Game::AskForTowerPrizeAgain(Services);
        Server->Deliver();
    };
    signIn();
    EXPECT_EQ(silver(), paid);

    GetPveLevelRewardRequest lost;    // the server has never heard of this win
    lost.FameLevel = 1;
    lost.FameStep = "step_1";
    lost.PveLevel = "tower_1";
    Game::ExpectTowerPrize(*Services->Player, lost);
    signIn();
    const std::uint64_t paidAgain = silver();
    EXPECT_GT(paidAgain, paid);
    signIn();
    EXPECT_EQ(silver(), paidAgain);
}

TEST_F(TowerMatch, TheClockEndsAFrameUnlessABallRolls) {
    using Core::SlingshotMode;
    const auto mode = [this] { return Turn() ? Match->Screen().Slingshot->Mode().Get() : SlingshotMode::None; };
    const std::function<bool()> holdsTheBall = [&] { return mode() == SlingshotMode::Aim; },
                                hasLetGo = [&] { return mode() >= SlingshotMode::Swing; }, isRolling = [&] {
                                    return Turn() && Turn()->CurrentStateType() == Core::TurnState::ThrowResult;
                                };
    const struct {
        const char* Name;
        const std::function<bool()>& TimeIsUp;
        const char* Pins;
        int Throws;
        const char* Reason;    // none: it is won
    } cases[] = {{"before the ball is let go", holdsTheBall, "44", 0, "Out of time!"},
                 {"just let go, clears all", hasLetGo, "44", 3, ""},
                 {"rolls and clears all", isRolling, "44", 0, ""},
                 {"rolls and leaves a pin, with shots left", isRolling, "11,17", 3, "Out of time!"},
                 {"rolls as the last shot and leaves a pin", isRolling, "11,17", 1, "Out of shots!"}};
    Bowler->Manner.Carelessness = 0;
    for (const auto& c : cases) {
        SCOPED_TRACE(c.Name);
        const auto frame = Frame(c.Pins, c.Throws);
        frame->FrameTime = 60;
        Begin({frame});
        ASSERT_TRUE(RunUntil(c.TimeIsUp, 60));
        Match->Rules->FrameTimer->AddTime(60);
        ASSERT_TRUE(RunUntil([&] { return Match->CurrentStateType() == InGameState::End; }, 30));
        EXPECT_EQ(Match->Rules->IsFrameFailed(), *c.Reason != 0);
        if (*c.Reason) {
            EXPECT_EQ(ReasonOfLoss(), c.Reason);
        }
        Match->Clear();
    }
}

TEST_F(TowerMatch, WhoeverDoesNotThrowInTimeLosesTheFrame) {
    const auto frame = Frame("11,17", 0);
    frame->FrameTime = 40;
    Begin({frame});
    ASSERT_TRUE(RunUntil([&] { return Match->Rules->FrameCompletedThrows == 1; }, 60));
    MayThrow = false;    // the second ball stays on the rack
    EXPECT_EQ(ReasonOfLoss(), "Out of time!");
    RunUntil([] { return false; }, 1);
    const auto chance = WindowsPool::Instance().GetActiveController<UISystem::PVEPostgameLastChanceController>();
    UISystem::TapElement(*chance->View(), "BtnGiveup");
    EXPECT_TRUE(HasLeft);
    Match->Clear();
}

TEST_F(TowerMatch, WithoutATowerThePlayerGoesBackAtOnce) {
    Match = Make<Game::PVEGameStateMachine>(Services, Scene.Lock());    // the router leads to no tower
    Match->OnExitClick.Attach(Bind([this] { HasLeft = true; }));
    Match->Start();
    Match->Update(0.02f);
    EXPECT_TRUE(HasLeft);
    Match->Clear();
}

}    // namespace
