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

struct ListShape {
    bool IsAcross = false;
    int CellsInLine = 1;    // of a grid
    float Spacing = 20;
};
/// The same in a list that has its place.
void FillList(SceneObject& view, UIScrollView& list, const std::vector<UISystem::CellTemplate>& cells,
              const ListShape& shape = {});

}    // namespace Kit
