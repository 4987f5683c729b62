#pragma once

#include <vector>

#include "engine/ui/graphic.h"

namespace Tutorial {

/// The way of a spinning ball, from below to above: bends from straight to a strong curve, eases into a milder one, and
/// begins again.
class TutorialSpinLine : public Engine::Graphic {
public:
    static constexpr int POINT_COUNT = 15;
    static constexpr float LAST_MAX_STEP = 10, LAST_NORMAL_STEP = 15;

    float Step = 0;

    /// In units from the start of the way; a step between two shows what lies between.
    std::vector<Vector2> Points() const;

    void OnActivated() override;
    void Update() override;
    void Paint(const Engine::Painting& painting) override;
};

}    // namespace Tutorial
