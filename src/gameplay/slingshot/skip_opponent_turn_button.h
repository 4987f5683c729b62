#pragma once

#include "ui/framework/controls/button.h"

namespace Game {

/// For developers: opponents' turns end at once.
class SkipOpponentTurnButton : public Component {
public:
    Handle<UIButton> Button;

    void OnActivated() override;
    void OnDeactivated() override;

private:
    void OnClick(UIButton& button);
};

}    // namespace Game
