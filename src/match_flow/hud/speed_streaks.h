#pragma once

#include "engine/ui/graphic.h"

namespace Game {

/// Air that rushes past the edges of the screen after a strong throw, the further in the stronger it was.
class SpeedStreaks : public Engine::Graphic {
public:
    void Play(float throwPower);
    void Stop();    // they fade

    void Update() override;
    void Paint(const Engine::Painting& painting) override;

private:
    float _power = 0;       // 0 to 1
    float _strength = 0;    // of what is seen
    float _time = 0;
    bool _isPlaying = false;
};

}    // namespace Game
