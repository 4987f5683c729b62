#pragma once

#include "engine/ui/graphic.h"

namespace UISystem {

/// Points of light that rise through the element and twinkle, or fly out of its middle once.
class Sparks : public Graphic {
public:
    int Count = 16;
    float Reach = 26;    // of the largest one's light, units
    bool IsBurst = false;
    float DelaySeconds = 0;    // of a burst

    void OnActivated() override;
    void Update() override;
    void Paint(const Engine::Painting& painting) override;

private:
    float _time = 0;
};

}    // namespace UISystem
