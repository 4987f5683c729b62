#pragma once

#include "engine/render/material.h"
#include "engine/scene/component.h"
#include "model/configs/sheets/visual_tables.h"

namespace Game {

/// Gives the ball on the lane the look of the one that was picked.
class BallVisualBehaviour : public Component {
public:
    // Set by the scene.
    Ref<Material> BallMaterial, BallPreviewMaterial, BallBloomMaterial, BallShadowMaterial;

    void Setup(const Sheets::ballsVisualData& look);
};

}    // namespace Game
