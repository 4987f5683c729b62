#include "ui/kit/list.h"

#include "engine/ui/graphic.h"
#include "ui/framework/generated/view_builder.h"

namespace Kit {

namespace {

template <class List>
Ref<List> AddFilled(SceneObject& parent, Box box, const std::vector<UISystem::CellTemplate>& cells,
                    const ListShape& shape) {
    SceneObject& view = AddArea(parent, box, "List");
    return view.Add<List>([&](List& list) { FillList(view, list, cells, shape); });
}

}    // namespace

void FillList(SceneObject& view, UIScrollView& scroll, const std::vector<UISystem::CellTemplate>& cells,
              const ListShape& shape) {
    using Scroll = UIScrollView;
    constexpr float Rounding = 32, Foot = 12;    // the last cell's foot and shadow need room
    view.GetOrAdd<Touchable>();
    view.GetOrAdd<Clip>()->Rounding = Rounding;
    scroll.DragArea = view.Add<UIDragAreaView>([&](UIDragAreaView& area) {
        area.AllowedDragDirection =
            shape.IsAcross ? UIDragAreaView::DragDirection::Horizontal : UIDragAreaView::DragDirection::Vertical;
    });
    scroll.Viewport = scroll.Mask = Rectangle::On(view);
    scroll.Content = Rectangle::On(AddLayer(view, "Content"));
    (shape.IsAcross ? void(scroll.ScrollVerticalDirection = Scroll::VerticalDirection::None)
                    : void(scroll.ScrollHorizontalDirection = Scroll::HorizontalDirection::None));

    const auto list = dynamic_cast<UIDynamicScrollView*>(&scroll);
    if (!list) return;
    list->Spacing = shape.Spacing;
    list->RightBottomPadding = {0, Foot};
    if (const auto grid = dynamic_cast<UIDynamicGridView*>(list)) grid->GridSize = shape.CellsInLine;
    const bool hasTiles = shape.IsAcross || shape.CellsInLine > 1;
    for (const UISystem::CellTemplate& cell : cells)
        list->CellPrefabs.push_back({cell.Key, UISystem::CellPath(cell, hasTiles)});
}

Ref<UIDynamicScrollView> AddList(SceneObject& parent, Box box, const std::vector<UISystem::CellTemplate>& cells,
                                 float spacing) {
    return AddFilled<UIDynamicScrollView>(parent, box, cells, {.Spacing = spacing});
}

Ref<UIDynamicGridView> AddGrid(SceneObject& parent, Box box, const std::vector<UISystem::CellTemplate>& cells,
                               int cellsInLine, float spacing) {
    return AddFilled<UIDynamicGridView>(parent, box, cells, {.CellsInLine = cellsInLine, .Spacing = spacing});
}

Ref<UIDynamicScrollView> AddShelf(SceneObject& parent, Box box, const std::vector<UISystem::CellTemplate>& cells,
                                  float spacing) {
    return AddFilled<UIDynamicScrollView>(parent, box, cells, {.IsAcross = true, .Spacing = spacing});
}

SceneObject& AddScrolled(SceneObject& parent, Box box, float height) {
    const Ref<UIScrollView> scroll = AddFilled<UIScrollView>(parent, box, {}, {});
    scroll->Content->Place({0, 1}, {}, {box.Width, height});
    return scroll->Content->Host();
}

}    // namespace Kit
