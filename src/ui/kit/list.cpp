#include "ui/kit/list.h"

#include <algorithm>

#include "engine/scene/time.h"
#include "engine/ui/graphic.h"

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

template <class View>
Ref<View> AddListOf(SceneObject& parent, Box box, std::vector<UIScrollCellPrefab> cells, float spacing) {
    constexpr float Rounding = 32, Foot = 12;    // the last cell's foot and shadow need room
    SceneObject& view = AddArea(parent, box, "List");
    view.Add<Touchable>();
    view.Add<Clip>()->Rounding = Rounding;
    SceneObject& content = AddLayer(view, "Content");
    view.Add<CellsFollow>([&](CellsFollow& follow) { follow.Cells = &content; });
    return view.Add<View>([&](View& list) {
        list.DragArea = view.Add<UIDragAreaView>(
            [](UIDragAreaView& area) { area.AllowedDragDirection = UIDragAreaView::DragDirection::Vertical; });
        list.Viewport = list.Mask = Rectangle::On(view);
        list.Content = Rectangle::On(content);
        list.ScrollHorizontalDirection = UIScrollView::HorizontalDirection::None;
        list.Spacing = spacing;
        list.RightBottomPadding = {0, Foot};
        list.CellPrefabs = std::move(cells);
    });
}

}    // namespace

Ref<UIDynamicScrollView> AddList(SceneObject& parent, Box box, std::vector<UIScrollCellPrefab> cells, float spacing) {
    return AddListOf<UIDynamicScrollView>(parent, box, std::move(cells), spacing);
}

Ref<UIDynamicGridView> AddGrid(SceneObject& parent, Box box, int cellsInLine, std::vector<UIScrollCellPrefab> cells,
                               float spacing) {
    const Ref<UIDynamicGridView> grid = AddListOf<UIDynamicGridView>(parent, box, std::move(cells), spacing);
    grid->GridSize = cellsInLine;
    return grid;
}

}    // namespace Kit
