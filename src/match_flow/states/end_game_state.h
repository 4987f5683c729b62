#pragma once

#include "match_flow/states/game_state_machine.h"

namespace Client {
class AdInterstitialHelper;
}
namespace UISystem {
class PostGameController;
}

namespace Game {

/// The match is over: joy or grief, the result, what it has opened, and back to the menu.
class EndGameState : public BaseState<GameStateMachine, Core::InGameState> {
public:
    explicit EndGameState(GameStateMachine* match);
    ~EndGameState() override;

    void OnEnter() override;
    void OnExit() override;

private:
    using MatchCompleted = Shared::Messages::MatchCompleted;

    void OnMatchCompleted(const Ref<MatchCompleted>& result);
    void SaveRecording() const;
    void PlayCharacter();
    void ShowResult();
    void GoOnWithQuests();
    void OnContinue();

    // What follows the result, one after another. False: nothing to show.
    bool TryShowInterstitial();
    bool TryShowNewRoom();
    bool TryShowLeague();
    bool ExitToMainMenu();
    void ShowNext();
    void OnPopupHidden(const Ref<BaseController>&) { ShowNext(); }
    void Show(const Ref<BaseController>& popup);

    const Ref<Client::AdInterstitialHelper> _interstitial;
    Ref<UISystem::PostGameController> _postGame;
    Ref<BaseController> _popup;
    int _next = 0;    // of what follows
};

}    // namespace Game
