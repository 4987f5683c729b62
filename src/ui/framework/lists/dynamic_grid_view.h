#pragma once

#include "ui/framework/lists/dynamic_scroll_view.h"

namespace UISystem {

/// A list whose lines hold several cells side by side. All lines are as large as the largest one. With
/// an incline every line is turned about its start, and every cell with it.
class UIDynamicGridView : public UIDynamicScrollView {
public:
    int GridSize = 1;           // cells in a line
    float InclineDegree = 0;    // counter-clockwise

protected:
    void CacheTotalSize() override;
    int LineOf(int viewIndex) const override { return viewIndex / std::max(1, GridSize); }
    Vector2 LineSize(int) const override { return _levelSize; }
    void UpdateContent() override;

private:
    Vector2 GetTotalSizeForLevel(int level) const;

    Vector2 _levelSize;    // with the paddings across it
};

}    // namespace UISystem

using UISystem::UIDynamicGridView;
