#pragma once

#include "engine/ui/graphic.h"

namespace Engine {

/// A round light that fills its element, brightest in the middle.
class Glow : public Graphic {
public:
    bool AddsLight = true;    // off: it covers what lies below, as a shadow does

    void Paint(const Painting& painting) override;
};

/// Rays of light from the middle of the element to its edge, slowly turning.
class Rays : public Graphic {
public:
    int Count = 14;
    float DegreesPerSecond = 12;

    void Update() override;
    void Paint(const Painting& painting) override;

private:
    float _degrees = 0;
};

}    // namespace Engine

using Engine::Glow;
using Engine::Rays;
