#pragma once

#include "ui/framework/lists/dynamic_scroll_view.h"

namespace UISystem {

/// Shows so many plain cells, for trying out a list.
class FakeScrollDelegate : public Object, public IScrollViewDataSource, public IScrollViewDelegate {
public:
    int CellCount = 0;

    explicit FakeScrollDelegate(const Ref<UIDynamicScrollView>& scroll) : _scroll(scroll) {
        if (scroll) scroll->Setup(this, this);
    }

    void ResetScroll() {
        if (_scroll) _scroll->ResetScroll();
    }
    void ScrollToIndex(int index) {
        if (_scroll) _scroll->ScrollToIndex(index, false);
    }
    void ClearScroll() {
        if (_scroll) _scroll->Clear();
    }

    int GetCellsCount() override { return CellCount; }
    void UpdateCellAtIndex(UIScrollViewCell&, int) override {}
    Text GetCellTypeKeyForIndex(int) override { return nullptr; }
    std::optional<Vector2> GetCellSizeForIndex(UIScrollViewCell&, int, Vector2) override { return std::nullopt; }

private:
    Handle<UIDynamicScrollView> _scroll;
};

}    // namespace UISystem

using UISystem::FakeScrollDelegate;
