#pragma once

#include "engine/ui/graphic.h"

namespace Game {

/// Is seen sliding up out of its place, and back. What fades up there takes no touches.
class Lifts : public Engine::Appearance {
public:
    float Height = 144;
    bool FadesAbove = false;

    void SwitchTo(bool isUp);
    void PutUp();    // at once

    void Update() override;

private:
    void Show();

    float _share = 0;    // of the way up
    bool _isUp = false;
};

}    // namespace Game
