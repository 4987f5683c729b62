#pragma once

#include <vector>

#include "engine/ui/graphic.h"

namespace Engine {

/// Triangles without a picture, whose corners are as bright as one says: software draws them several times as fast as a
/// picture of a light.
struct LightMesh {
    const Painting& Place;
    Color Tint;
    float Light = 1;    // 0 covers what lies below, as a shadow does
    std::vector<PaintVertex> Corners{};
    std::vector<std::uint32_t> Triangles{};

    /// Gives its number.
    std::uint32_t AddCorner(Vector2 point, float strength);
    void AddTriangle(std::uint32_t a, std::uint32_t b, std::uint32_t c) {
        Triangles.insert(Triangles.end(), {a, b, c});
    }
    void Finish() const;
};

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
