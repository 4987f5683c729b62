#pragma once

#include "ui/framework/controls/button.h"

namespace Game {

/// Opponents' turns end at once, or are played again.
class SkipOpponentTurnButton : public Component {
public:
    Handle<UIButton> Button;

    void OnActivated() override;
    void OnDeactivated() override;

private:
    void OnClick(UIButton& button);
    void ShowChoice();    // it outlasts the match
};

}    // namespace Game
