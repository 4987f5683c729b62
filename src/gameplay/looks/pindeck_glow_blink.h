#pragma once

#include <vector>

#include "engine/math/curve.h"
#include "engine/render/drawn.h"

namespace Game {

/// Lets the pin deck flare up when the ball comes down.
class PindeckGlowBlink : public Component {
public:
    std::vector<Handle<Engine::Drawn>> Renderers;
    Curve BlinkCurve;    // glow over the share of the duration
    float Duration = 1;

    void Blink() { _time = Duration; }
    void StopBlink();

    void Update() override;

private:
    void SetGlow(float glow);

    float _time = 0;    // seconds left
    bool _isGlowing = false;
};

/// The glow of the hall's own pin deck.
Ref<PindeckGlowBlink> BuildPindeckGlow(SceneObject& parent);

}    // namespace Game
