#pragma once

#include <functional>

#include "gameplay/pins/pin_holder.h"
#include "match_flow/match_world.h"
#include "match_flow/scripted_players/scripted_bowler.h"
#include "modules/routers/pve_network_router.h"
#include "protocol/messages/cheats.h"
#include "pve_tutorial/match/pve_game_states.h"

/// A tower on the loaded lane, for a player whom the server lets in, with a scripted finger.
class TowerWorld : public MatchWorld {
protected:
    using PVELevel = Shared::Messages::Configs::PVELevel;
    using InGameState = Core::InGameState;

    TowerWorld() {
        using namespace Shared::Messages;
        const auto fame = Make<CheatFollowersRequest>();
        fame->AddFollowers = 600;
        Server->Ask<CheatFollowersResponse>(fame);
        Server->World.Warp = TimeSpan::FromSeconds(600);    // the game plays faster than the server's clock goes
        const auto gold = Make<CheatGoldRequest>();
        gold->AddGold = 500;
        Server->Ask<CheatGoldResponse>(gold);
        LogIn();
        Scene->PinHolder->SpawnPins(
            Shared::Messages::Constants::PIN_COUNT);    // of the largest frame: the lane keeps them
        Bowler = SceneObject::Create("Bowler")->Add<Game::ScriptedBowler>();
    }

    void Start(const Ref<PVELevel>& tower) {
        Services->Network->SetRouter(Make<WayToTower>(Services->Player, tower, Server));
        Match = Make<Game::PVEGameStateMachine>(Services, Scene.Lock());
        Match->OnExitClick.Attach(Bind([this] { HasLeft = true; }));
        Match->Start();
    }

    void Advance(float seconds) {
        Server->Deliver();
        World.RunFrame(seconds);
        Match->Update(seconds);
        Throw();
    }
    bool RunUntil(const std::function<bool()>& condition, float seconds) {
        constexpr float FrameSeconds = 1.0f / 50;
        for (float passed = 0; passed < seconds; passed += FrameSeconds) {
            if (condition()) return true;
            Advance(FrameSeconds);
        }
        return condition();
    }
    template <class Window>
    Ref<Window> WaitFor(float seconds) {
        RunUntil([] { return bool(WindowsPool::Instance().GetActiveController<Window>()); }, seconds);
        return WindowsPool::Instance().GetActiveController<Window>();
    }
    Ref<Game::TurnStateMachine> Turn() const {
        const bool isPlaying = Match->CurrentStateType() == InGameState::Turn;
        return isPlaying ? Match->CurrentState().As<Game::PVETurnGameState>()->Turn() : nullptr;
    }

    Ref<Game::PVEGameStateMachine> Match;
    Handle<Game::ScriptedBowler> Bowler;
    bool MayThrow = true, HasLeft = false;

private:
    /// What is not about the match itself goes on to the server.
    class WayToTower final : public Client::Network::Handler::PVENetworkRouter {
    public:
        WayToTower(const Ref<Client::PlayerData>& player, const Ref<PVELevel>& tower, Ref<ServerNextDoor> server)
            : PVENetworkRouter(player, 1, "step_1", tower), _server(std::move(server)) {}

        bool RouteSendedMessage(const Ref<BaseMessage>& message) override {
            return PVENetworkRouter::RouteSendedMessage(message) || _server->RouteSendedMessage(message);
        }

    private:
        const Ref<ServerNextDoor> _server;
    };

    void Throw() {
        const auto turn = Turn();
        if (!turn || turn == _thrown || !MayThrow) return;
        _thrown = turn;
        Bowler->Throw(turn);
    }

    Ref<Game::TurnStateMachine> _thrown;
};
