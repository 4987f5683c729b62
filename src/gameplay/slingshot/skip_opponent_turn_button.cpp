/*
 * Flips a flag in the shared GameParameters at a click, and labels the button with what the next
 * click will do, not with the present choice.
 */
#include "gameplay/slingshot/skip_opponent_turn_button.h"

#include "common/game_parameters.h"

namespace Game {

void SkipOpponentTurnButton::OnActivated() {
    ShowChoice();
    Button->Command().OnClick().Attach(Bind<&SkipOpponentTurnButton::OnClick>(this));
}

void SkipOpponentTurnButton::OnDeactivated() {
    // The handle may be empty by now, and then there is nothing to detach from.
    if (Button) Button->Command().OnClick().Detach(Bind<&SkipOpponentTurnButton::OnClick>(this));
}

void SkipOpponentTurnButton::OnClick(UIButton&) {
    bool& isSkipping = GameParameters::Default()->SkipOpponentReplay;
    isSkipping = !isSkipping;
    ShowChoice();
}

void SkipOpponentTurnButton::ShowChoice() {
    Button->SetText(GameParameters::Default()->SkipOpponentReplay ? "Watch opponent replays" : "Skip opponent replays");
}

}    // namespace Game
