#pragma once

#include "engine/scene/component.h"

namespace UISystem {

/// The pin above the wheel. Each knob that passes knocks it aside, and clicks.
class WheelPin : public Component {
public:
    void Follow(float degrees);    // which the wheel has turned, in every frame of a roll
    void Rest();                   // the wheel stands

    void Update() override;

private:
    int _passedKnobs = 0, _clicks = 0;
    float _sinceClick = 0;    // seconds
};

}    // namespace UISystem
