#pragma once

#include "engine/render/graphics.h"

namespace Engine {

/// Lets bright things shine beyond their edges.
class Bloom : public ImageEffect {
public:
    float Intensity = 0.5f;
    float Threshold = 0.7f;    // brightness from which a thing shines

    void Apply(RenderTexture& source, RenderTexture* target) override;

private:
    Ref<RenderTexture> _bright, _soft;    // an eighth of the size
    Ref<Material> _pick, _soften, _sum;
};

}    // namespace Engine

using Engine::Bloom;
