#pragma once

#include <string>
#include <typeinfo>

#include "ui/framework/lists/scroll_interfaces.h"

namespace UISystem {

using AddCell = UIScrollViewCell& (*)(SceneObject& root);    // adds it and lays it out
std::string CellPath(const std::type_info& cell, AddCell addCell);

/// A template of a list: the cell class lays itself out and gives itself a size. The key is the one that the data
/// source asks by.
template <class C>
UIScrollCellPrefab CellOf(std::string key = "") {
    return {std::move(key), CellPath(typeid(C), [](SceneObject& root) -> UIScrollViewCell& {
                C& cell = *root.Add<C>();
                cell.LayOut(root);
                return cell;
            })};
}

}    // namespace UISystem
