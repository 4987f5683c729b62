#pragma once

#include <string>

#include "engine/render/drawn.h"

namespace Engine {

/// Words that stand in the scene, their middle on their object, for who looks along its forward direction.
class SpatialText : public Drawn {
public:
    float LetterSize = 0.2f;    // metres
    Color Tint = Color::White();

    const std::string& Written() const { return _text; }
    void SetText(std::string text);

    Space MeshSpace() const override { return Space::Object; }
    const Mesh* MeshFor(const View& view) override;

private:
    void LayLetters();

    std::string _text;
    Mesh _mesh{"text"};
    bool _isLaid = false;
};

}    // namespace Engine

using Engine::SpatialText;
