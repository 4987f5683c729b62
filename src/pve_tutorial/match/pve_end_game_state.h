#pragma once

#include "pve_tutorial/match/pve_game_state_machine.h"

namespace Shared::Messages::Fame {
struct GetPveLevelRewardResponse;
struct OnPveLooseResponse;
}    // namespace Shared::Messages::Fame
namespace UISystem {
class PVEPostgameLastChanceController;
}

namespace Game {

/// The tower is won or lost. Won: its prize. Lost: the same frame once more for gold, or the way home.
class PVEEndGameState : public BaseState<PVEGameStateMachine, Core::InGameState> {
public:
    explicit PVEEndGameState(PVEGameStateMachine* match);
    ~PVEEndGameState() override;

    void OnEnter() override;
    void OnExit() override;

private:
    using Reward = Shared::Messages::Fame::GetPveLevelRewardResponse;

    bool IsLost() const;
    void Cheer();
    void PlayCharacter();
    void ShowPostGame();

    // Won. The answer and the end of the tower's animation come in either order.
    void AskForReward();
    void HandleReward(const Ref<Reward>& answer);
    void OnTowerCompleted();
    void ShowReward();
    void HandleChestClosed(const Ref<BaseController>&) { _context->OnMainMenu(); }

    // Lost.
    void TellLoss();
    void HandleAnswersLost();
    void HandleLossTold(const Ref<Shared::Messages::Fame::OnPveLooseResponse>&) { _isLooseTracked = true; }
    void OnTowerFailed();
    void HandleRestart();
    void OnTowerRewound();
    void HandleGiveUp();
    void HideLastChance();
    void ToMainMenu() { _context->OnMainMenu(); }

    /// Once, when the tower has shown what it was asked for.
    void AfterTower(void (PVEEndGameState::*next)()) { _afterTower = next; }
    void HandleTowerShown();

    void (PVEEndGameState::*_afterTower)() = nullptr;
    Ref<Reward> _pveRewardResponse;
    bool _isTowerShown = false;
    bool _isServerAsked = false;
    bool _isLooseTracked = false;    // the server knows
    bool _isGameRestarted = false;
    Ref<UISystem::PVEPostgameLastChanceController> _lastChanceController;
};

}    // namespace Game
