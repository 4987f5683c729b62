#pragma once

#include <vector>

#include "engine/core/event.h"
#include "engine/ui/rectangle.h"

namespace Engine {

/// What an element asks of the row or column that it stands in. Negative values: whatever its content
/// needs. Free room goes to the elements in proportion to their share.
class LayoutElement final : public Component {
public:
    Vector2 Least{-1, -1};
    Vector2 Wanted{-1, -1};
    Vector2 FreeShare{0, 0};
    bool IsIgnored = false;    // keeps its own place
};

struct Padding {
    float Left = 0, Right = 0, Top = 0, Bottom = 0;

    Vector2 Total() const { return {Left + Right, Top + Bottom}; }
};

/// Places its object's children one after the other. Children that are switched off take no room.
class Stack final : public Component {
public:
    enum class Axis { Row, Column };

    Axis Along = Axis::Column;
    Padding Inner;
    float Spacing = 0;
    Vector2 Align{0.5f, 0.5f};      // of the children in free room: 0 left or bottom, 1 right or top
    bool StretchesAcross = true;    // children get the full width of a column, the full height of a row
    bool Wraps = false;             // a full row goes on below
    bool HidesWhenEmpty = false;    // takes no room itself while it shows no child

    void OnActivated() override;
};

/// Makes its object as large as its content needs.
class FitToContent final : public Component {
public:
    bool Width = false, Height = true;
    float MostHeight = 0;    // 0: any

    /// A child that holds all the content. Where it needs more height than there is, it is drawn smaller,
    /// letters and all, down to this scale.
    Handle<Rectangle> Shrinking;
    float LeastScale = 0.5f;

    void OnActivated() override;
};

/// The layout runs once a frame before drawing, for what has changed.
class Layouts : public Object {
public:
    static Layouts& Current();

    /// Something about this element's size or children has changed.
    static void Touch(const Rectangle& rectangle);
    /// Lays out one element and everything below it now.
    static void Rebuild(Rectangle& rectangle);
    /// Called once, when the next layout pass is through.
    void CallAfterPass(const Callback<>& callback) { _afterPass.Attach(callback); }

    Layouts();

private:
    void RunPass();

    std::vector<Handle<Rectangle>> _touched;
    Event<> _afterPass;
};

}    // namespace Engine

using Engine::FitToContent;
using Engine::LayoutElement;
using Engine::Layouts;
using Engine::Stack;
