#pragma once

#include "engine/physics/physics_body.h"
#include "engine/scene/component.h"

namespace Game {

class BallSoundHolder : public Component {
public:
    float SoundMultiplier = 1;

    void OnBallHitPin(const Contact&) {}
    void OnBallHitTrack() {}
    void OnBallHitGutter() {}
    void OnBallRotated() {}
    void ToStopAllSound() { _canPlay = false; }
    void ResetState() {
        _canPlay = true;
        SoundMultiplier = 1;
    }

private:
    bool _canPlay = true;
};

}    // namespace Game
