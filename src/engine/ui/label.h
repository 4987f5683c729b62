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

    /// For the eye alone, such as a number on its way to the one that is written. Empty: the text itself.
    void DrawInstead(std::string text);

    const TextStyle& Style() const { return _style; }
    void SetStyle(TextStyle style);
    void SetSize(float size);
    void SetAlign(TextAlign align);
    void SetPlace(TextPlace place) { _place = place; }
    /// Makes the letters smaller, down to this size, until the text fits its rectangle; 0 never does.
    void SetLeastSize(float size);
    /// Leaves out the end of a text that is too long even then.
    void SetCutsEnd(bool cutsEnd);
    /// A line so wide around all letters, which also runs so far down below them. Tags do not change its colour.
    void SetOutline(float width, Color color, float drop = 0) {
        _outlineWidth = width;
        _outline = color;
        _outlineDrop = drop;
    }

    Color OutlineColor() const { return _outline; }
    void SetOutlineColor(Color color) { _outline = color; }

    /// The room that the text needs; a width of 0 breaks no lines.
    Vector2 PreferredSize(float width = 0) const;
    /// The letters as they are drawn in the label's rectangle, made smaller if need be, and the area that they cover. A
    /// text that does not fit at its least size reaches beyond the rectangle.
    const TextLayout& LaidOut() const;
    Rect LettersArea() const;

    void Paint(const Painting& painting) override;

private:
    float TopOf(const TextLayout& layout) const;

    const std::string& Drawn() const { return _instead.empty() ? _text : _instead; }
    void CutEnd(const TextStyle& style, Vector2 room) const;

    std::string _text, _instead;
    TextStyle _style;
    TextPlace _place = TextPlace::Middle;
    float _leastSize = 0;
    bool _cutsEnd = false;
    float _outlineWidth = 0, _outlineDrop = 0;
    Color _outline = Color::Clear();

    mutable TextLayout _layout;    // for the room that was last asked for
    mutable Vector2 _layoutRoom{-1, -1};
};

}    // namespace Engine

using Engine::Label;
