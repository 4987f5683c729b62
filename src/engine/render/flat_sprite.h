#pragma once

#include "engine/render/drawn.h"

namespace Engine {

/// A sprite that stands in the world like a cardboard figure; its front looks back at the bowler.
class FlatSprite : public Drawn {
public:
    Ref<Sprite> Image;
    Color Tint;

    Space MeshSpace() const override { return Space::Object; }
    const Mesh* MeshFor(const View& view) override;

private:
    Mesh _mesh{"sprite"};
};

}    // namespace Engine

using Engine::FlatSprite;
