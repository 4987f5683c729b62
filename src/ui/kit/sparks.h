#pragma once

#include "ui/kit/movement.h"

namespace Kit {

/// Points of light that rise through the element and twinkle, or fly out of its middle once, as stars.
class Sparks : public MovingGraphic {
public:
    int Count = 16;
    float Reach = 52;    // of the largest one's light, units
    bool IsBurst = false;

    void Paint(const Engine::Painting& painting) override;
};

/// A ring of light that spreads to the edge of the element and fades, once: something lands or bursts in its middle.
class LightRing : public MovingGraphic {
public:
    void Paint(const Engine::Painting& painting) override;
};

/// A flash, a ring and stars out of one point, some time after it is switched on.
SceneObject& AddBurst(SceneObject& parent, Vector2 middle, float reach, bool hasConfetti, float delaySeconds = 0);

}    // namespace Kit
