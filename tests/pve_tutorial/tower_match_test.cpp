// A whole tower on the screen, with a scripted finger.

#include <functional>

#include "engine/math/random.h"
#include "gameplay/physics/pin_holder.h"
#include "match_flow/lane_shell/scripted_bowler.h"
#include "match_flow/match_world.h"
#include "match_flow/routers/pve_network_router.h"
#include "model/configs/match/pve_levels.h"
#include "protocol/messages/cheats.h"
#include "pve_tutorial/match/pve_game_states.h"
#include "pve_tutorial/tower/last_chance_window.h"
#include "ui/framework/generated/view_builder.h"
#include "ui/store/chests/chest_open_window.h"

namespace {

using namespace Game;
using namespace Shared::Messages;
using namespace Shared::Messages::Configs;
using Client::Network::Handler::PVENetworkRouter;
using Core::InGameState;

/// What is not about the match itself goes on to the server.
class WayToTower final : public PVENetworkRouter {
public:
    WayToTower(const Ref<Client::PlayerData>& player, const Ref<Configs::PVELevel>& tower, Ref<ServerNextDoor> server)
        : PVENetworkRouter(player, 1, "step_1", tower), _server(std::move(server)) {}

    bool RouteSendedMessage(const Ref<BaseMessage>& message) override {
        return PVENetworkRouter::RouteSendedMessage(message) || _server->RouteSendedMessage(message);
    }

private:
    const Ref<ServerNextDoor> _server;
};

class TowerMatch : public MatchWorld {
protected:
    static Ref<PVEFrame> Frame(const char* pins, int throws) {
        const auto frame = Make<PVEFrame>();
        frame->PinLayout = {Make<PinTypeLayout>()};
        frame->PinLayout[0]->Positions = pins;
        frame->ThrowCount = throws;
        return frame;
    }

    void Start(const std::vector<Ref<PVEFrame>>& frames) {
        Random::Seed(3);
        const auto fame = Make<CheatFollowersRequest>();
        fame->AddFollowers = 600;
        Server->Ask<CheatFollowersResponse>(fame);
        const auto gold = Make<CheatGoldRequest>();
        gold->AddGold = 500;
        Server->Ask<CheatGoldResponse>(gold);
        LogIn();

        Tower = Make<PVELevel>(*Client::ConfigLocator::GetTypedConfig<PVELevelConfig>()->GetPveLevel("tower_1"));
        Tower->Frames = frames;
        for (std::size_t i = 0; i < frames.size(); ++i) Tower->Frames[i]->Order = int(i) + 1;
        Services->Network->SetRouter(Make<WayToTower>(Services->Player, Tower, Server));
        Match = Make<PVEGameStateMachine>(Services, Scene.Lock());
        Match->OnExitClick.Attach(Bind([this] { HasLeft = true; }));
        Bowler = SceneObject::Create("Bowler")->Add<ScriptedBowler>();
        Match->Start();
    }

    bool RunUntil(const std::function<bool()>& condition, float seconds) {
        constexpr float FrameSeconds = 1.0f / 50;
        for (float passed = 0; passed < seconds; passed += FrameSeconds) {
            if (condition()) return true;
            Server->Deliver();
            World.RunFrame(FrameSeconds);
            Match->Update(FrameSeconds);
            Throw();
        }
        return condition();
    }
    void Throw() {
        const auto state =
            Match->CurrentStateType() == InGameState::Turn ? Match->CurrentState().As<PVETurnGameState>() : nullptr;
        if (!state || !state->Turn() || state->Turn() == Thrown || !MayThrow) return;
        Thrown = state->Turn();
        Bowler->Throw(Thrown);
    }
    template <class Window>
    Ref<Window> WaitFor(float seconds) {
        RunUntil([] { return bool(WindowsPool::Instance().GetActiveController<Window>()); }, seconds);
        return WindowsPool::Instance().GetActiveController<Window>();
    }

    Ref<PVELevel> Tower;
    Ref<PVEGameStateMachine> Match;
    Handle<ScriptedBowler> Bowler;
    Ref<TurnStateMachine> Thrown;
    bool MayThrow = true, HasLeft = false;
};

TEST_F(TowerMatch, ALostFrameIsPlayedAgainForGoldAndTheTowersChestIsOpened) {
    Start({Frame("44", 20), Frame("11,17", 1)});    // the second is a split
    const auto chance = WaitFor<UISystem::PVEPostgameLastChanceController>(300);
    ASSERT_TRUE(chance) << "stuck in " << EnumName(Match->CurrentStateType());
    EXPECT_EQ(Match->Rules->CompletedFrames, 1);
    EXPECT_EQ(chance->View().As<UISystem::PVEPostgameLastChanceView>()->LblReason->Written(), "Out of shots!");

    Tower->Frames[1]->ThrowCount = 0;    // as many as it takes
    RunUntil([] { return false; }, 1);
    UISystem::TapElement(*chance->View(), "BtnRestart");
    ASSERT_TRUE(RunUntil([&] { return Match->CurrentStateType() == InGameState::Turn; }, 20));
    EXPECT_EQ(Match->Rules->CurrentFrame->Order, 2);
    EXPECT_EQ(Scene->PinHolder->PinsUpCount(), 2);

    ASSERT_TRUE(RunUntil([&] { return Match->CurrentStateType() == InGameState::End; }, 400));
    const auto tower = WaitFor<UISystem::PVEIngameTowerController>(10);
    const auto view = tower->View().As<UISystem::PVEIngameTowerView>();
    ASSERT_TRUE(RunUntil([&] { return view->BtnCollect->Host().IsActive() && view->BtnCollect->Enable(); }, 15));
    UISystem::TapElement(*view, "BtnCollect");
    const auto chest = WaitFor<UISystem::ChestOpenWindowController>(5);
    ASSERT_TRUE(chest);
    WindowsPool::Instance().HideWindow(chest);
    EXPECT_TRUE(HasLeft);
    Match->Clear();
}

TEST_F(TowerMatch, WhoeverDoesNotThrowInTimeLosesTheFrame) {
    const auto frame = Frame("11,17", 0);
    frame->FrameTime = 40;
    Start({frame});
    ASSERT_TRUE(RunUntil([&] { return Match->Rules->FrameCompletedThrows == 1; }, 60));
    MayThrow = false;    // the second ball stays on the rack
    const auto chance = WaitFor<UISystem::PVEPostgameLastChanceController>(60);
    ASSERT_TRUE(chance);
    EXPECT_EQ(chance->View().As<UISystem::PVEPostgameLastChanceView>()->LblReason->Written(), "Out of time!");
    RunUntil([] { return false; }, 1);
    UISystem::TapElement(*chance->View(), "BtnGiveup");
    EXPECT_TRUE(HasLeft);
    Match->Clear();
}

TEST_F(TowerMatch, WithoutATowerThePlayerGoesBackAtOnce) {
    Match = Make<PVEGameStateMachine>(Services, Scene.Lock());    // the router leads to no tower
    Match->OnExitClick.Attach(Bind([this] { HasLeft = true; }));
    Match->Start();
    Match->Update(0.02f);
    EXPECT_TRUE(HasLeft);
    Match->Clear();
}

}    // namespace
