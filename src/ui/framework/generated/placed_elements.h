#pragma once

#include <string>

#include "ui/framework/generated/fields.h"

namespace UISystem {

/// Finishes a layout that was made by hand. A list, bar, tab row, control or widget that it has placed but left bare
/// gets its look, in the size of its place; so does what stands inside. An element that the layout has forgotten is
/// named in the log, and built where nobody overlooks it.
void FinishLayout(Fields& fields, SceneObject& root, const std::string& owner);

}    // namespace UISystem
