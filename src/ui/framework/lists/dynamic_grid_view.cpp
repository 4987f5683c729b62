#include "ui/framework/lists/dynamic_grid_view.h"

#include <algorithm>

#include "ui/framework/lists/scroll_view_cell.h"

namespace UISystem {

/// The sum of the cells across the line and the largest of them along the list. A line that is not full
/// counts as if it were.
Vector2 UIDynamicGridView::GetTotalSizeForLevel(int level) const {
    const int size = std::max(1, GridSize), first = level * size, end = std::min(first + size, _cellCount);
    Vector2 total;
    for (int i = first; i < end; ++i) {
        const Vector2 cell = _cellSizes[i];
        total = IsVertical() ? Vector2{total.X + cell.X, std::max(total.Y, cell.Y)}
                             : Vector2{std::max(total.X, cell.X), total.Y + cell.Y};
    }
    const float full = float(size) / std::max(1, end - first);
    const Vector2 around = LeftTopPadding + RightBottomPadding + Vector2::One() * (Spacing * (size - 1));
    return IsVertical() ? Vector2{total.X * full + around.X, total.Y} : Vector2{total.X, total.Y * full + around.Y};
}

void UIDynamicGridView::CacheTotalSize() {
    _levelSize = {};
    for (int level = 0; level < LineCount(); ++level) {
        const Vector2 size = GetTotalSizeForLevel(level);
        _levelSize = {std::max(_levelSize.X, size.X), std::max(_levelSize.Y, size.Y)};
    }
    UIDynamicScrollView::CacheTotalSize();
}

void UIDynamicGridView::UpdateContent() {
    const int size = std::max(1, GridSize);
    const Vector2 flow = Flow(), next = -Vector2{flow.Y, flow.X};    // from one cell of a line to the next
    const Vector2 across{std::abs(next.X), std::abs(next.Y)};
    const Vector2 gaps = LeftTopPadding + RightBottomPadding + Vector2::One() * (Spacing * (size - 1));
    const float line = Dot(_levelSize, across), slot = (line - Dot(gaps, across)) / size;
    const Quaternion turn = Quaternion::AngleAxis(InclineDegree, Vector3::Forward());

    for (int i = 0; i < int(_cellList.size()); ++i) {
        const Ref<UIScrollViewCell> cell = _cellList[i].Lock();
        if (!cell) continue;
        const int index = _headIndex + i, place = index % size;
        const float way = place * (slot + Spacing) + Dot(LeftTopPadding, across) - (line - slot) * 0.5f;
        const Vector2 aside = next * way;
        Rectangle::On(cell->Host())
            ->SetAnchoredPosition(flow * (StartOf(LineOf(index)) - LiveStart()) +
                                  (turn * Vector3{aside.X, aside.Y, 0}).XY());
        Vector3 angles = cell->Host().LocalAngles();
        angles.Z = InclineDegree;
        cell->Host().SetLocalAngles(angles);
    }
    SizeContent();
    UpdateVisibility();
}

}    // namespace UISystem
