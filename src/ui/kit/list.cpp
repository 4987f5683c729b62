#include "ui/kit/list.h"

#include "engine/ui/graphic.h"
#include "ui/framework/generated/view_builder.h"

namespace Kit {

Ref<UIDynamicScrollView> AddList(SceneObject& parent, Box box, const std::vector<UISystem::CellTemplate>& cells,
                                 float spacing) {
    constexpr float Rounding = 32, Foot = 12;    // the last cell's foot and shadow need room
    SceneObject& view = AddArea(parent, box, "List");
    view.Add<Touchable>();
    view.Add<Clip>()->Rounding = Rounding;
    return view.Add<UIDynamicScrollView>([&](UIDynamicScrollView& list) {
        list.DragArea = view.Add<UIDragAreaView>(
            [](UIDragAreaView& area) { area.AllowedDragDirection = UIDragAreaView::DragDirection::Vertical; });
        list.Viewport = list.Mask = Rectangle::On(view);
        list.Content = Rectangle::On(AddLayer(view, "Content"));
        list.ScrollHorizontalDirection = UIScrollView::HorizontalDirection::None;
        list.Spacing = spacing;
        list.RightBottomPadding = {0, Foot};
        for (const UISystem::CellTemplate& cell : cells)
            list.CellPrefabs.push_back({cell.Key, UISystem::CellPath(cell, false)});
    });
}

}    // namespace Kit
