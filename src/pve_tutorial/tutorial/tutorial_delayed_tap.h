#pragma once

#include "ui/framework/controls/button.h"

namespace Tutorial {

/// Each time it is shown its button waits a moment, so that nobody taps away what he has not read.
class TutorialDelayedTapToContinue : public Component {
public:
    static constexpr float TAP_TO_CONTINUE_SHOW_DELAY = 1.5f;    // seconds

    // Set by the layout.
    Handle<SceneObject> ObjTapToContinue;    // shown from then on
    Handle<UISystem::UIButton> Button;

    void OnActivated() override { Switch(false); }
    void OnDeactivated() override;
    void Update() override;

private:
    void Switch(bool isReady);

    float _time = 0;
    bool _isReady = false;
};

}    // namespace Tutorial
