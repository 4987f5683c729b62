#pragma once

#include <vector>

#include "ui/framework/generated/fields.h"
#include "ui/framework/lists/dynamic_grid_view.h"
#include "ui/kit/sheet.h"

namespace Kit {

/// A list that moves up and down in an area with round corners. Its cells lay themselves out and say their size:
///     List = Kit::AddList(panel, {36, 120, 888, 900}, {UISystem::CellOf<FriendCell>()});
Ref<UIDynamicScrollView> AddList(SceneObject& parent, Box box, const std::vector<UISystem::CellTemplate>& cells,
                                 float spacing = 20);

/// Rows of several cells side by side, all of one size.
Ref<UIDynamicGridView> AddGrid(SceneObject& parent, Box box, const std::vector<UISystem::CellTemplate>& cells,
                               int cellsInLine, float spacing = 20);
/// A list that moves from left to right.
Ref<UIDynamicScrollView> AddShelf(SceneObject& parent, Box box, const std::vector<UISystem::CellTemplate>& cells,
                                  float spacing = 20);
/// What moves up and down without being a list: its returned content is as high as told, below the upper edge.
SceneObject& AddScrolled(SceneObject& parent, Box box, float height);

struct ListShape {
    bool IsAcross = false;
    int CellsInLine = 1;    // of a grid
    float Spacing = 20;
};
/// The same in a list that has its place.
void FillList(SceneObject& view, UIScrollView& list, const std::vector<UISystem::CellTemplate>& cells,
              const ListShape& shape = {});

}    // namespace Kit
