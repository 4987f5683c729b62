#pragma once

#include "engine/math/curve.h"
#include "engine/ui/graphic.h"

/// Lets the light beside it flash up for a moment, so that a hit is felt.
class HitBlink : public Component {
public:
    /// Over the seconds of a blink; its length stands for its own opacity.
    Curve AnimationCurve = Curve::Linear(0, 0, AnimationDelay, AnimationDelay);

    void BlinkWithDelay(float seconds);

    void OnCreated() override;
    void Update() override;

private:
    static constexpr float AnimationDelay = 0.15f;    // of one blink

    void Blink();
    void StopBlink() { _light->SetEnabled(false); }
    void Show(float opacity);

    Handle<Engine::Graphic> _light;
    Color _endColor;
    float _time = 0;
};
