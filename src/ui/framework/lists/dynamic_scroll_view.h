#pragma once

#include <set>
#include <string>
#include <vector>

#include "engine/ui/mouse_wheel.h"
#include "ui/framework/lists/scroll_interfaces.h"
#include "ui/framework/scroll/scroll_view.h"

namespace UISystem {

class UIScrollViewCell;

/// A place in a list, to come back to.
struct UIDynamicScrollState {
    int Index = 0;    // the first live cell
    Vector2 Offset;
};

/// A list of any length that keeps only the cells near its window alive. A data source says how many
/// cells there are and fills them; a pool lends them.
///
/// View indices count cells as they are displayed, data indices as the data source knows them. The
/// content holds the live cells only, so its position counts from the first of them; whenever cells
/// come or go at that end the content moves by as much, and on the screen everything stays.
///
/// Lengths below run along the list, from its start to its end, whatever its direction.
class UIDynamicScrollView : public UIScrollView, public Engine::TakesWheel {
public:
    // Settings of its layout.
    std::vector<UIScrollCellPrefab> CellPrefabs;
    bool IsCellDirectionInverted = false;
    Vector2 LeftTopPadding, RightBottomPadding;    // before the first and behind the last cell, and across
    float Spacing = 0;
    bool CellsForceExpand = false;    // cells are as wide as the list's window
    bool CellSnapping = false;        // a paged list: cells come to rest in the middle

    void SetPool(IScrollViewPool* pool);
    void Setup(IScrollViewDelegate* scrollDelegate, IScrollViewDataSource* dataSource);
    void ResetScroll() { Reinit(); }    // after the number of cells has changed, and at a new start
    virtual void ReloadData();          // after the data of shown cells have changed
    void UpdateCellAtIndex(int index);
    /// One data item is new at this data index; what is shown stays where it is.
    void InsertCell(int index);

    Ref<UIScrollViewCell> GetCellForIndex(int index) const;    // none unless it is live
    void MoveCellToLastSibling(int index);
    void UpdateContentForced() { UpdateContent(); }
    int Index() const { return _headIndex; }
    int CurrentPageIndex() const { return _centerPageIndex; }
    Vector2 ScrollableSize() const { return _totalScrollableSize; }

    virtual void ScrollToIndex(int index, bool isAnimated);
    /// As ScrollToIndex, then the content moves on by the offset as far as the list reaches.
    void ScrollToIndexWithOffset(int index, Vector2 offset, bool isAnimated);
    void StopScrolling() override;
    bool OnWheel(Vector2 notches) override;
    UIDynamicScrollState GetScrollState() const { return {_headIndex, Position()}; }
    void ApplyScrollState(const UIDynamicScrollState& state);

    void Clear() override;

protected:
    static constexpr float ContentCoeff = 1.6f;    // times the largest cell: how far beyond its window cells live

    void UpdateInternalLayout() override;
    void OnInternalLayoutUpdated() override;
    void Relayout() override;
    OrthoBool GetStripedOrtho(bool value) const override;
    bool ShouldUpdateScrollManualy() const override;
    void PreContenUpdate() override;
    void PostContentUpdate() override { UpdatePageProgress(); }
    void CacheTotalSize() override;
    bool CanUpdateScrollState() const override;
    void PreScrollStateUpdate() override;
    void OnDragBegan() override;
    void OnDragUpdate() override;
    void UpdateContentPosition() override;
    bool CanUpdateSnapBack() const override;
    Vector2 GetHeadOffsetForSpeedUpdateWithElasticity() const override;
    Vector2 GetTailOffsetForSpeedUpdateWithElasticity(Vector2 viewSizeOffset) const override;
    Vector2 GetScrollBarOffset(Vector2 mask, Vector2 offsetMask) const override;

    // Cells stand in lines that follow one another along the list: a line is one cell here, a row of
    // several in a grid. Lines are numbered like view indices.
    virtual int LineOf(int viewIndex) const { return viewIndex; }
    virtual Vector2 LineSize(int line) const { return _cellSizes[line]; }
    virtual void UpdateContent();    // places the live cells and sizes the content

    /// Where a line starts when the whole list is laid out, its leading padding included.
    float StartOf(int line) const { return _lineStarts[line]; }
    int LineCount() const { return _cellCount > 0 ? LineOf(_cellCount - 1) + 1 : 0; }
    float WholeLength() const { return Along(_totalContentSize); }

    Vector2 Flow() const;    // from one cell to the next
    float Along(Vector2 v) const { return IsVertical() ? v.Y : IsHorizontal() ? v.X : 0; }
    float LeadingPadding() const { return Along(LeftTopPadding); }
    float TrailingPadding() const { return Along(RightBottomPadding); }
    void SizeContent();
    float LiveStart() const;    // of the content in the whole list
    void UpdateVisibility() const;

    std::vector<Handle<UIScrollViewCell>> _cellList;    // live ones, in display order
    int _headIndex = -1, _tailIndex = -1, _cellCount = 0;
    int _centerPageIndex = -1;
    std::vector<Vector2> _cellSizes;    // by view index
    std::vector<float> _lineStarts;     // by line, and one behind the last

private:
    int GetDataCellIndex(int viewIndex) const;
    const UIScrollCellPrefab* PrefabFor(int viewIndex) const;
    IScrollViewPool& Pool();
    Ref<UIScrollViewCell> SpawnCell(const std::string& path);
    void FillCell(UIScrollViewCell& cell, int viewIndex);
    void CollectCellSizes();
    Vector2 AskSize(UIScrollViewCell& sample, int viewIndex, Vector2 own) const;
    void SetupCell(UIScrollViewCell& cell, int viewIndex) const;

    /// How far the content's start lies before the window's, with the pending move.
    float Passed() const;
    void MoveAlong(float length);
    bool IsNearHead(int line) const;
    bool IsNearTail(int line) const;
    void JumpIfFar();
    void AddCells(int step);
    void RemoveCells();
    void AddCellAt(const Ref<UIScrollViewCell>& cell, int viewIndex);
    void RemoveCellAt(int viewIndex);

    void ScrollTo(float place, bool isAnimated);
    void Reloaded();
    void StartAnimatedScroll(float distance);
    void AnimatedScrollUpdate();
    void UpdateWithPaging();
    void UpdatePageProgress();
    float MiddleOf(int viewIndex) const;    // in the whole list
    int PageInMiddle() const;

    InterfaceHandle<IScrollViewDataSource> _dataSource;
    InterfaceHandle<IScrollViewDelegate> _delegate;
    InterfaceHandle<IScrollViewPool> _pool;
    std::set<std::string, std::less<>> _missingPrefabs;    // said once until the next layout
    float _margin = 0;                                     // beyond the window, where cells live too

    bool _isScrollAnimated = false;
    float _scrollAnimationDistance = 0, _scrollAnimationSpeed = 0;    // still to go, and the next step
};

}    // namespace UISystem

using UISystem::UIDynamicScrollState;
using UISystem::UIDynamicScrollView;
