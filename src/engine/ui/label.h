#pragma once

#include <string>

#include "engine/core/text.h"
#include "engine/ui/graphic.h"
#include "engine/ui/rich_text.h"

namespace Engine {

/// A text with the tags b, i, color, size, font and br.
class Label : public Graphic {
public:
    const std::string& Written() const { return _text; }
    void SetText(const Text& text);    // absent shows nothing

    const TextStyle& Style() const { return _style; }
    void SetStyle(TextStyle style);
    void SetSize(float size);
    void SetAlign(TextAlign align);
    void SetPlace(TextPlace place) { _place = place; }
    /// Makes the letters smaller, down to this size, until the text fits its rectangle; 0 never does.
    void SetLeastSize(float size);
    void SetShadow(Vector2 offset, Color color) {
        _shadowOffset = offset;
        _shadow = color;
    }

    /// The room that the text needs; a width of 0 breaks no lines.
    Vector2 PreferredSize(float width = 0) const;

    void Paint(const Painting& painting) override;

private:
    const TextLayout& LaidOut(Vector2 room) const;

    std::string _text;
    TextStyle _style;
    TextPlace _place = TextPlace::Middle;
    float _leastSize = 0;
    Vector2 _shadowOffset;
    Color _shadow = Color::Clear();

    mutable TextLayout _layout;    // for the room that was last asked for
    mutable Vector2 _layoutRoom{-1, -1};
};

}    // namespace Engine

using Engine::Label;
