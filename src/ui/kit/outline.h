#pragma once

#include <initializer_list>
#include <vector>

#include "engine/ui/graphic.h"

namespace Kit {

/// A closed line with round corners, and what is painted along it. In units of the element.
class Outline {
public:
    Outline(const Rect& area, float rounding);

    /// At its lower side the line runs out to this point and back.
    void AddTail(Vector2 tip, float width);

    void Fill(const Engine::Painting& painting, Color color, float grownBy = 0) const;
    /// All that lies outside, from nothing at the line to the full colour so far away from it.
    void FillBeyond(const Engine::Painting& painting, Color color, float softness) const;

private:
    struct Ring {
        float GrownBy, Strength;
    };
    void Paint(const Engine::Painting& painting, Color color, std::initializer_list<Ring> rings, bool isFilled) const;

    std::vector<Vector2> _corners;    // against the clock
    Vector2 _middle;                  // sees all of them
};

/// Covers all of its element but a hole.
class Darkness final : public Graphic {
public:
    Rect Hole;    // in its units
    float Rounding = 0;

    void Paint(const Engine::Painting& painting) override;
};

/// What somebody says in a comic, in one piece with its tail.
class SpeechBubble final : public Graphic {
public:
    Vector2 Tip;    // of the tail, as the drawings have it: from the upper left corner, y downwards
    Color Ink;

    void Paint(const Engine::Painting& painting) override;
};

}    // namespace Kit
