#include "ui/kit/list.h"

#include <algorithm>

#include "engine/scene/time.h"
#include "engine/ui/graphic.h"
#include "ui/framework/generated/view_builder.h"

namespace Kit {

namespace {

/// A cell on its way in. One that goes back to the pool leaves as it should be seen next.
class CellSeen : public Engine::Appearance {
public:
    void Show(float share) {
        Alpha = share;
        Shift.Y = -50 * (1 - share) * (1 - share);
    }
    void OnDeactivated() override {
        Appearance::OnDeactivated();
        Show(1);
    }
};

/// Lets the cells be seen coming in one after another when the list opens; those that are scrolled to are just there.
class CellsFollow : public Component {
public:
    Handle<SceneObject> Cells;

    void OnActivated() override { _time = 0; }
    void Update() override {
        constexpr float Delay = 0.1f, Apart = 0.04f, Seconds = 0.2f, All = Delay + 12 * Apart + Seconds;
        if (_time >= All) return;
        _time += Time::FrameSeconds();
        float start = Delay;
        for (const Ref<SceneObject>& cell : Cells->Children()) {
            if (!cell->IsActive()) continue;
            cell->GetOrAdd<CellSeen>()->Show(_time >= All ? 1 : std::clamp((_time - start) / Seconds, 0.0f, 1.0f));
            start += Apart;
        }
    }

private:
    float _time = 0;
};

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
    view.Add<CellsFollow>([&](CellsFollow& follow) { follow.Cells = &scroll.Content->Host(); });
    list->Spacing = shape.Spacing;
    list->RightBottomPadding = {0, Foot};
    if (const auto grid = dynamic_cast<UIDynamicGridView*>(list)) grid->GridSize = shape.CellsInLine;
    const bool hasTiles = shape.IsAcross || shape.CellsInLine > 1;
    for (const UISystem::CellTemplate& cell : cells)
        list->CellPrefabs.push_back({cell.Key, UISystem::CellPath(cell, hasTiles)});
}

Ref<UIDynamicScrollView> AddList(SceneObject& parent, Box box, const std::vector<UISystem::CellTemplate>& cells,
                                 float spacing) {
    SceneObject& view = AddArea(parent, box, "List");
    return view.Add<UIDynamicScrollView>(
        [&](UIDynamicScrollView& list) { FillList(view, list, cells, {.Spacing = spacing}); });
}

}    // namespace Kit
