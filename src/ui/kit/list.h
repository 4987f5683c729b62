#pragma once

#include <vector>

#include "ui/framework/lists/cell_template.h"
#include "ui/framework/lists/dynamic_grid_view.h"
#include "ui/kit/sheet.h"

namespace Kit {

/// A list that moves up and down in an area with round corners. Its cells lay themselves out and say their size:
///     List = Kit::AddList(panel, {36, 120, 888, 900}, {UISystem::CellOf<FriendCell>()});
Ref<UIDynamicScrollView> AddList(SceneObject& parent, Box box, std::vector<UIScrollCellPrefab> cells,
                                 float spacing = 20);
/// The same with so many cells side by side.
Ref<UIDynamicGridView> AddGrid(SceneObject& parent, Box box, int cellsInLine, std::vector<UIScrollCellPrefab> cells,
                               float spacing = 20);

}    // namespace Kit
