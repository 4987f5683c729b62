#pragma once

#include "ui/framework/generated/fields.h"
#include "ui/framework/generated/window_registry.h"

namespace UISystem {

class BaseView;
class UIScrollViewCell;

// A view works from its list of elements alone. Whatever its layout lacks is built here, in the order
// in which the elements are named: titles on top, lines of text and bars below each other, buttons and
// pictures side by side, lists in the room that is left.
//
// Names say more: a button with "Close" in its name stands in the corner; "…Back" pictures lie behind
// the others; "…Badge" and "…Dot" mark the element before them; "…Blocker" and "…Lock" catch all taps.
// The last three are hidden until the game shows them.

void BuildWindow(SceneObject& root, BaseView& view, WindowLook look);

/// Builds in a column of its own, at the upper left, what a layout by hand lacks.
void BuildRest(Fields& fields, SceneObject& root);

/// Looks like a row of a list, or like a tile of a grid. Its size is that of its content.
void BuildCell(SceneObject& root, UIScrollViewCell& cell, bool isTile);
/// Where the template of a cell class lies; a generated one is put there when there is none.
std::string CellPath(const CellTemplate& cell, bool isTile);

/// The state of a view as text, one line for each element: its name, what it shows, and whether it is hidden.
std::string DescribeView(BaseView& view);

/// Taps an element by its name, on the way that a finger takes: through whatever lies on top of it.
/// Throws std::logic_error when there is no such element, or when it is hidden or covered.
void TapElement(BaseView& view, std::string_view name);

}    // namespace UISystem
