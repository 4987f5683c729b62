#pragma once

#include "common/services.h"
#include "match_flow/lane_setup.h"
#include "match_flow/states/game_state_machine.h"
#include "pve_tutorial/match/pve_ingame_window.h"
#include "pve_tutorial/match/pve_match_module.h"
#include "pve_tutorial/tower/ingame_tower_window.h"

namespace Client::Network::Handler {
class PVENetworkRouter;
}
namespace Game {

class PinBehaviourModule;

/// One tower, from the loaded lane until the player goes back to the menu: throw after throw, frame after frame. The
/// network's router says which tower. Whoever makes it starts it, updates it, and clears it before the scene goes.
class PVEGameStateMachine final : public FiniteStateMachine<Core::InGameState> {
public:
    PVEGameStateMachine(const Ref<Client::Services>& services, const Ref<Game::ObjectHolder>& scene);
    ~PVEGameStateMachine() override;

    Event<> OnExitClick;    // back to the menu

    // What the states work with.
    const Ref<Client::Services> Services;
    const Ref<PVE::PVEMatchModule> Rules;
    const Ref<UISystem::PVEInGameController> Window;
    const Ref<UISystem::PVEIngameTowerController> Tower;
    Ref<LaneSetup> Lane;
    Ref<PinBehaviourModule> PinBehaviours;

    ObjectHolder& Scene() const { return *Lane->Parts.ObjectHolder; }
    UISystem::PVEInGameView& Screen() const { return Window->Shown(); }
    Text SelectedSponsor() const;    // of the tower's fame level
    void ShowPins();
    void ShowTower();
    void HideTower();

    void Start();
    void Update(float seconds);
    void OnTurnEnded();    // the next throw, or the end of the tower
    void OnMainMenu();
    void Clear();

private:
    void SetupRules(const Client::Network::Handler::PVENetworkRouter& router);
    void HandleMatchLeave();
    void HandleFrameTimerEnded();

    bool _isLeaving = false;    // asked for before anybody listened
};

}    // namespace Game
