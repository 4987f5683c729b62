/*
 * Turns a data source's rows into a layout computed up front (a size for each cell, a start for
 * each line) and then slides a contiguous range of live cells, _headIndex to _tailIndex, along it.
 * Layout runs in a fixed order: count, sizes, line starts, then the window. Places are compared in
 * whole-list lengths, where LiveStart() + Passed() is the start of the window. Jumps, animation
 * steps and shifts of the content origin are queued in _anchoredPositionDelta, and
 * PreScrollStateUpdate applies them after it has chosen the cells. Paging, the wheel and saved
 * scroll states build on the same lengths.
 */
#include "ui/framework/lists/dynamic_scroll_view.h"

#include <algorithm>
#include <cmath>
#include <map>

#include "engine/core/log.h"
#include "engine/core/type_name.h"
#include "engine/scene/time.h"
#include "ui/framework/lists/cell_pools.h"
#include "ui/framework/lists/scroll_view_cell.h"

namespace UISystem {

using Engine::Clamp;

namespace {

// An animated scroll, in units a frame.
constexpr float MaxSpeed = 100, MinSpeed = 1, Deceleration = 0.7f;

/// The way that a scroll needs to slow down from its full speed, or from the speed that it reaches.
float SlowingWay(float distance, float& speed) {
    // Runs the slowdown backwards from MinSpeed, dividing by Deceleration each frame. For a
    // distance of 5 the steps 1.43, 2.04 and 2.92 add up to 6.4 and speed ends at 2.92. For a long
    // distance it stops after 13 steps, when speed passes MaxSpeed, with a way of about 341.
    float way = 0;
    speed = MinSpeed;
    while (speed < MaxSpeed && way < distance) {
        speed /= Deceleration;
        way += speed;
    }
    return way;
}

}    // namespace

// A unit vector along the list with Y pointing up, so top to bottom is (0, -1). It is zero when
// the list scrolls along neither axis, and then moves and offsets along the list become zero too.
Vector2 UIDynamicScrollView::Flow() const {
    if (IsVertical()) return {0, ScrollVerticalDirection == VerticalDirection::TopToBottom ? -1.0f : 1.0f};
    if (IsHorizontal()) return {ScrollHorizontalDirection == HorizontalDirection::LeftToRight ? 1.0f : -1.0f, 0};
    return {};
}

// ---------------------------------------------------------------- data source and pool

void UIDynamicScrollView::SetPool(IScrollViewPool* pool) { _pool = pool; }

IScrollViewPool& UIDynamicScrollView::Pool() {
    if (!_pool) _pool = &UIScrollViewInternalPool::InstanceForCurrentScene();
    return *_pool.Get();
}

// The layout is rebuilt here when the list had no data source before. Replacing one source by
// another keeps the present cells until something else causes a new layout, such as ResetScroll.
void UIDynamicScrollView::Setup(IScrollViewDelegate* scrollDelegate, IScrollViewDataSource* dataSource) {
    const bool wasEmpty = !_dataSource;
    _delegate = scrollDelegate;
    _dataSource = dataSource;
    if (IsLive() && wasEmpty) Reinit();
}

// With 5 cells and an inverted direction, view index 0 is data index 4. The formula is its own
// inverse, which InsertCell uses to go from data to view.
int UIDynamicScrollView::GetDataCellIndex(int viewIndex) const {
    return IsCellDirectionInverted ? _cellCount - 1 - viewIndex : viewIndex;
}

// A blank key takes the first template and an unknown key gives null. The result points into
// CellPrefabs, so it must not be kept across a change of that vector.
const UIScrollCellPrefab* UIDynamicScrollView::PrefabFor(int viewIndex) const {
    if (CellPrefabs.empty()) return nullptr;
    const Text key = _dataSource->GetCellTypeKeyForIndex(GetDataCellIndex(viewIndex));
    if (key.IsBlank()) return &CellPrefabs.front();
    const auto found = std::find_if(CellPrefabs.begin(), CellPrefabs.end(),
                                    [&key](const UIScrollCellPrefab& prefab) { return key == prefab.Key; });
    return found == CellPrefabs.end() ? nullptr : &*found;
}

Ref<UIScrollViewCell> UIDynamicScrollView::SpawnCell(const std::string& path) {
    // A path that failed once is not tried again until Clear empties the set. Otherwise a broken
    // template would be spawned and logged on each scroll update.
    if (_missingPrefabs.contains(path)) return nullptr;
    const Ref<SceneObject> object = Pool().Spawn(path);
    if (const Ref<UIScrollViewCell> cell = object ? object->Find<UIScrollViewCell>() : nullptr) return cell;

    _missingPrefabs.insert(path);
    LogError("interface", "NULL: Try get component of type:", TypeName<UIScrollViewCell>(), ", for path: ", path);
    return nullptr;
}

void UIDynamicScrollView::FillCell(UIScrollViewCell& cell, int viewIndex) {
    try {
        _dataSource->UpdateCellAtIndex(cell, GetDataCellIndex(viewIndex));
    } catch (const std::exception& error) {    // one bad row must not stop the list
        LogError("interface", "row ", viewIndex, " of ", Host().Name(), " cannot be filled: ", error.what());
    }
}

// ---------------------------------------------------------------- layout

void UIDynamicScrollView::Clear() {
    UIScrollView::Clear();
    Content->SetSizeDelta({});
    // The handles are moved out of _cellList first, so the loop walks a vector that the delegate's
    // callbacks cannot change. The delegate hears of each cell before it goes back to the pool.
    for (const Handle<UIScrollViewCell>& live : std::exchange(_cellList, {})) {
        const Ref<UIScrollViewCell> cell = live.Lock();
        if (!cell) continue;
        if (_delegate) _delegate->CellWillHide(*cell);
        Pool().Despawn(&cell->Host());
    }
    _headIndex = _tailIndex = -1;
    _cellCount = 0;
    _cellSizes.clear();
    _lineStarts.clear();
    _missingPrefabs.clear();
    _isScrollAnimated = false;
    _margin = 0;
}

void UIDynamicScrollView::UpdateInternalLayout() {
    if (_dataSource) {
        // A negative count is taken as an empty list. CollectCellSizes may lower the count
        // further, so the total size has to be computed after it.
        _cellCount = std::max(0, _dataSource->GetCellsCount());
        CollectCellSizes();
    }
    CacheTotalSize();
    SetupScrollBar();
}

/// One sample of each template is enough to learn all sizes.
void UIDynamicScrollView::CollectCellSizes() {
    struct Sample {
        Ref<UIScrollViewCell> Cell;
        Vector2 Size;
    };
    // Rows that share a template share one spawned sample. A failed spawn leaves its entry in the
    // map, so it is not repeated for the next row, and the rows of that template keep the default
    // size.
    std::map<const UIScrollCellPrefab*, Sample> samples;
    _cellSizes.assign(_cellCount, {});
    for (int i = 0; i < _cellCount; ++i) {
        const UIScrollCellPrefab* prefab = PrefabFor(i);
        if (!prefab) {
            const Text key = _dataSource->GetCellTypeKeyForIndex(GetDataCellIndex(i));
            if (_missingPrefabs.insert("key " + key.OrEmpty()).second)
                LogError("interface", Host().Name(), " has no cell template with the key \"", key,
                         "\"; the list ends before that row");
            // The list is cut at the first row without a template: if row 4 of 10 has none, rows 0
            // to 3 remain. Count and sizes shrink together because the layout indexes one by the
            // other.
            _cellCount = i;
            _cellSizes.resize(i);
            break;
        }
        const auto [sample, isNew] = samples.try_emplace(prefab);
        if (isNew) {
            sample->second.Cell = SpawnCell(prefab->PrefabPath);
            if (sample->second.Cell) sample->second.Size = sample->second.Cell->OwnSize();
        }
        if (sample->second.Cell) _cellSizes[i] = AskSize(*sample->second.Cell, i, sample->second.Size);
    }
    // The samples go back before the live cells are spawned, so the pool can lend them out again.
    for (const auto& [prefab, sample] : samples) {
        if (sample.Cell) Pool().Despawn(&sample.Cell->Host());
    }
}

Vector2 UIDynamicScrollView::AskSize(UIScrollViewCell& sample, int viewIndex, Vector2 own) const {
    Vector2 size =
        _dataSource->GetCellSizeForIndex(sample, GetDataCellIndex(viewIndex), ViewSize()).value_or(Vector2::Zero());
    // Each axis falls back to the sample's own size separately, so a data source may give just the
    // height. The own size was measured once, before the source was handed the sample.
    if (size.X <= 0) size.X = own.X;
    if (size.Y <= 0) size.Y = own.Y;
    if (CellsForceExpand) {
        // The forced size applies across the list and overrides what the source said: a window 300
        // wide with paddings of 10 on both sides gives cells 280 wide.
        const Vector2 room = ViewSize() - LeftTopPadding - RightBottomPadding;
        (IsVertical() ? size.X : size.Y) = IsVertical() ? room.X : room.Y;
    }
    return size;
}

void UIDynamicScrollView::CacheTotalSize() {
    // With a leading padding of 10, three lines of 50, spacing 5 and a trailing padding of 10, the
    // starts are 10, 65 and 120, with 175 behind the last. The whole length is 175 - 5 + 10 = 180
    // and the margin 50 * 1.6 = 80.
    float place = LeadingPadding(), across = 0, longest = 0;
    const int lines = LineCount();
    _lineStarts.clear();
    for (int line = 0; line < lines; ++line) {
        const Vector2 size = LineSize(line);
        _lineStarts.push_back(place);
        place += Along(size) + Spacing;
        across = std::max(across, IsVertical() ? size.X : size.Y);
        longest = std::max(longest, Along(size));
    }
    // The extra entry lets StartOf(line + 1) work for the last line. In an empty list it is the
    // sole entry.
    _lineStarts.push_back(place);
    const float whole = place - (lines > 0 ? Spacing : 0) + TrailingPadding();
    _totalContentSize = IsVertical() ? Vector2{across, whole} : Vector2{whole, across};
    _margin = longest * ContentCoeff;
}

void UIDynamicScrollView::OnInternalLayoutUpdated() {
    // A tail one below the head means an empty window, so the first AddCells(+1) begins at cell 0.
    _headIndex = _cellCount > 0 ? 0 : -1;
    _tailIndex = -1;
    _centerPageIndex = _cellCount > 0 && CellSnapping ? 0 : -1;
    if (_cellCount == 0) return;
    // Puts the first page in the middle: with a window of 400 and a first middle at 60 the content
    // starts 140 into the window.
    if (CellSnapping) MoveAlong(Along(ViewSize()) * 0.5f - MiddleOf(0));
    UpdateScrollState();
    Reloaded();
}

void UIDynamicScrollView::Relayout() {
    // The place must be read before Reinit starts the list anew. A list at its start and a paged
    // one are not brought back to it.
    const float place = _headIndex >= 0 ? LiveStart() + Passed() : 0;
    Reinit();
    if (_cellCount > 0 && place > 0 && !CellSnapping) ScrollTo(place, false);
}

void UIDynamicScrollView::Reloaded() {
    UpdatePageProgress();
    if (_delegate) _delegate->TableReloaded();
}

void UIDynamicScrollView::SetupCell(UIScrollViewCell& cell, int viewIndex) const {
    const Vector2 flow = Flow();    // the cell hangs on the edge that the list starts from
    // Top to bottom gives (0.5, 1), the middle of the top edge, and left to right gives (0, 0.5).
    // Pivot and anchors must agree, since UpdateContent places cells by their distance from this
    // edge.
    const Vector2 edge = flow == Vector2::Zero() ? flow : Vector2{0.5f, 0.5f} - flow * 0.5f;
    Rectangle& rectangle = *Rectangle::On(cell.Host());
    rectangle.SetPivot(edge);
    rectangle.SetAnchors(edge);
    cell.Resize(_cellSizes[viewIndex]);
}

// ---------------------------------------------------------------- the window of live cells

float UIDynamicScrollView::Passed() const { return -Dot(Position() + _anchoredPositionDelta, Flow()); }
float UIDynamicScrollView::LiveStart() const {
    const int line = LineOf(std::max(0, _headIndex));
    return line == 0 ? 0 : StartOf(line);    // the leading padding belongs to the first line
}
// Queues a move without touching the content yet. Passed() already counts the pending part, so
// later steps of the same update see the new place.
void UIDynamicScrollView::MoveAlong(float length) { _anchoredPositionDelta += Flow() * length; }

bool UIDynamicScrollView::CanUpdateScrollState() const {
    return UIScrollView::CanUpdateScrollState() && _cellCount > 0 && _dataSource;
}

void UIDynamicScrollView::PreScrollStateUpdate() {
    const int head = _headIndex, tail = _tailIndex;
    // The jump comes first so that the next steps work on a window near its place. Removing before
    // adding lets the pool lend the freed cells again at the other end.
    JumpIfFar();
    RemoveCells();
    AddCells(-1);
    AddCells(+1);
    const Vector2 way = std::exchange(_anchoredPositionDelta, {});    // which cells are seen goes by where they end up
    Content->SetAnchoredPosition(Position() + way);
    if (_headIndex != head || _tailIndex != tail)
        UpdateContent();
    else if (way != Vector2::Zero())
        UpdateVisibility();
}

/// After a jump none of the live cells is near: the window starts anew at its new place instead of
/// walking there cell by cell.
void UIDynamicScrollView::JumpIfFar() {
    const float window = LiveStart() + Passed();
    const int first = LineOf(_headIndex), last = LineOf(std::max(_headIndex, _tailIndex));
    if (StartOf(last + 1) >= window - _margin && StartOf(first) <= window + Along(ViewSize()) + _margin) return;

    const auto next = std::upper_bound(_lineStarts.begin(), _lineStarts.end() - 1, window);
    const int line = std::max(0, int(next - _lineStarts.begin()) - 1);
    if (line == first) return;

    while (!_cellList.empty()) RemoveCellAt(_tailIndex);
    const float before = LiveStart();
    // A step of n cells passes at most n lines, so half of the remaining line count never
    // overshoots. This finds the line's first cell through LineOf alone, whatever number of cells
    // a line has.
    _headIndex = 0;
    while (LineOf(_headIndex) < line) _headIndex += std::max(1, (line - LineOf(_headIndex)) / 2);
    while (_headIndex > 0 && LineOf(_headIndex - 1) == line) --_headIndex;
    _tailIndex = _headIndex - 1;
    // The content now counts from another line. Moving it by the difference leaves LiveStart() +
    // Passed() as it was, so the window stays at the place that was asked for.
    MoveAlong(LiveStart() - before);
}

// The test looks at the line's start, not its end. The margin is 1.6 times the longest line, so a
// line that still reaches into the window passes.
bool UIDynamicScrollView::IsNearHead(int line) const { return StartOf(line) >= LiveStart() + Passed() - _margin; }
bool UIDynamicScrollView::IsNearTail(int line) const {
    return StartOf(line + 1) - Spacing <= LiveStart() + Passed() + Along(ViewSize()) + _margin;
}

void UIDynamicScrollView::AddCells(int step) {
    while (true) {
        const int index = step < 0 ? _headIndex - 1 : _tailIndex + 1;
        if (index < 0 || index >= _cellCount) return;
        // An empty window takes one cell without a distance test, since there is nothing to
        // measure from yet. After a jump this makes the cell before the new head live first.
        if (!_cellList.empty() && !(step < 0 ? IsNearHead(LineOf(index)) : IsNearTail(LineOf(index)))) return;

        const UIScrollCellPrefab* prefab = PrefabFor(index);
        const Ref<UIScrollViewCell> cell = prefab ? SpawnCell(prefab->PrefabPath) : nullptr;
        // A cell that cannot be spawned ends growth on this side, because live cells must stay
        // contiguous for _cellList[index - _headIndex] to hold.
        if (!cell) return;
        FillCell(*cell, index);
        SetupCell(*cell, index);
        AddCellAt(cell, index);
        if (_delegate) _delegate->CellWillDraw(*cell);
    }
}

/// One line always stays, so that the list knows where it is.
void UIDynamicScrollView::RemoveCells() {
    while (_cellList.size() > 1 && LineOf(_headIndex) != LineOf(_tailIndex) && !IsNearHead(LineOf(_headIndex)))
        RemoveCellAt(_headIndex);
    while (_cellList.size() > 1 && LineOf(_headIndex) != LineOf(_tailIndex) && !IsNearTail(LineOf(_tailIndex)))
        RemoveCellAt(_tailIndex);
}

void UIDynamicScrollView::AddCellAt(const Ref<UIScrollViewCell>& cell, int viewIndex) {
    const float before = LiveStart();
    // The side is chosen by the old _headIndex, so the insertion has to come before the indices
    // change.
    _cellList.insert(viewIndex < _headIndex ? _cellList.begin() : _cellList.end(), cell);
    _headIndex = std::min(_headIndex, viewIndex);
    _tailIndex = std::max(_tailIndex, viewIndex);
    MoveAlong(LiveStart() - before);    // the other cells stay on the screen

    SceneObject& object = cell->Host();
    object.SetParent(&Content->Host(), SceneObject::Keep::Local);
    object.SetActive(true);
}

void UIDynamicScrollView::RemoveCellAt(int viewIndex) {
    const bool isHead = viewIndex == _headIndex;
    const Ref<UIScrollViewCell> cell = (isHead ? _cellList.front() : _cellList.back()).Lock();
    if (cell && _delegate) _delegate->CellWillHide(*cell);

    const float before = LiveStart();
    // The last remaining cell leaves by the other branch: the head keeps its index and the tail
    // falls one below it, which is how an empty window is written. A cell that was already
    // destroyed is still counted out.
    if (isHead && _cellList.size() > 1) {
        _cellList.erase(_cellList.begin());
        ++_headIndex;
    } else {
        _cellList.pop_back();
        --_tailIndex;
    }
    MoveAlong(LiveStart() - before);
    if (cell) Pool().Despawn(&cell->Host());
}

void UIDynamicScrollView::UpdateContent() {
    const Vector2 flow = Flow();
    const float start = LiveStart();
    for (int i = 0; i < int(_cellList.size()); ++i) {
        if (const Ref<UIScrollViewCell> cell = _cellList[i].Lock())
            Rectangle::On(cell->Host())->SetAnchoredPosition(flow * (StartOf(LineOf(_headIndex + i)) - start));
    }
    SizeContent();
    UpdateVisibility();
}

void UIDynamicScrollView::SizeContent() {
    // The trailing padding belongs to the content once the last cell is live. Until then it ends
    // where the next line would start.
    const float end = _tailIndex == _cellCount - 1 ? WholeLength() : StartOf(LineOf(_tailIndex) + 1);
    // Multiplying Flow() by itself drops its sign, so the size is positive in both directions and
    // zero across the list.
    Content->SetSizeDelta(Flow() * Flow() * (end - LiveStart()));
}

void UIDynamicScrollView::UpdateVisibility() const {
    const Rect mask = Mask ? Mask->WorldArea() : Rect();
    // Walks a copy, so a change of _cellList during SetVisible does not disturb the loop. Without
    // a mask the cells all count as visible.
    for (const Handle<UIScrollViewCell>& live : std::vector(_cellList)) {
        if (const Ref<UIScrollViewCell> cell = live.Lock())
            cell->SetVisible(!Mask || Rectangle::On(cell->Host())->WorldArea().Overlaps(mask));
    }
}

Ref<UIScrollViewCell> UIDynamicScrollView::GetCellForIndex(int index) const {
    return index >= _headIndex && index <= _tailIndex && _headIndex >= 0 ? _cellList[index - _headIndex].Lock()
                                                                         : nullptr;
}

void UIDynamicScrollView::MoveCellToLastSibling(int index) {
    if (const Ref<UIScrollViewCell> cell = GetCellForIndex(index)) cell->Host().MoveToFront();
}

void UIDynamicScrollView::ReloadData() {
    if (!_dataSource) return;
    // Fills the live cells again but keeps the count and sizes of the last layout.
    for (int i = _headIndex; i <= _tailIndex; ++i) UpdateCellAtIndex(i);
}

void UIDynamicScrollView::UpdateCellAtIndex(int index) {
    const Ref<UIScrollViewCell> cell = GetCellForIndex(index);
    if (cell && _dataSource) FillCell(*cell, index);
}

void UIDynamicScrollView::InsertCell(int index) {
    if (!_dataSource) return;
    const int count = _dataSource->GetCellsCount();
    // Uses the new count: in an inverted list that grew to 6, data index 5 is view index 0. Cases
    // that cannot be patched in place, such as no live cells or an index out of range, lay the
    // list out anew.
    const int viewIndex = IsCellDirectionInverted ? count - 1 - index : index;
    if (count < 2 || _cellList.empty() || viewIndex < 0 || viewIndex > _cellCount) return Reinit();

    Vector2 before = Position();
    const float start = LiveStart();
    _cellCount = count;
    CollectCellSizes();
    CacheTotalSize();
    ShowBarHandles();
    _totalScrollableSize = _totalContentSize - ViewSize();
    if (viewIndex <= _headIndex) {
        // The live cells are the same items under indices one higher. The content position counts
        // from the first live cell and needs no correction, except for the leading padding below.
        ++_headIndex;
        ++_tailIndex;
        if (start == 0) MoveAlong(LeadingPadding());    // it went to the new first cell
    } else {
        while (_tailIndex >= viewIndex) RemoveCellAt(_tailIndex);    // the rows behind may need other templates
        AddCells(+1);
    }
    UpdateContent();

    // A list that stood at its start glides on to show what is new there.
    const auto showsStart = [this](int head) {
        return _headIndex == head && _cellList.size() > 1 && _cellList[1] && _cellList[1]->IsVisible();
    };
    if (_inertia.IsAny() && showsStart(1)) {
        // Inertia that still runs when another row arrives is dropped together with the remaining
        // offset, so the pushes of several insertions do not add up.
        _dragSpeed = {};
        _anchoredPositionDelta -= Position();
        before -= Position();
    }
    UpdateScrollState();
    // The push is 17% of the way that the content was shifted, back towards the start: a shift of
    // 55 gives about 9.4.
    if (WholeLength() > Along(ViewSize()) && showsStart(0)) _dragSpeed += (before - Position()) * 0.17f;
    _inertia = GetStripedOrtho(true);
}

// ---------------------------------------------------------------- motion

OrthoBool UIDynamicScrollView::GetStripedOrtho(bool value) const {
    return {value && IsHorizontal(), value && IsVertical()};
}
bool UIDynamicScrollView::ShouldUpdateScrollManualy() const {
    return UIScrollView::ShouldUpdateScrollManualy() || _isScrollAnimated;
}
void UIDynamicScrollView::PreContenUpdate() {
    if (_isScrollAnimated) AnimatedScrollUpdate();
    UIScrollView::PreContenUpdate();
    UpdateWithPaging();
}
void UIDynamicScrollView::OnDragBegan() {
    _isScrollAnimated = false;
    UIScrollView::OnDragBegan();
}
void UIDynamicScrollView::OnDragUpdate() {
    UIScrollView::OnDragUpdate();
    UpdatePageProgress();
}
void UIDynamicScrollView::UpdateContentPosition() {
    UIScrollView::UpdateContentPosition();
    UpdateVisibility();
}
// A paged list stays out of the base snap-back, because UpdateWithPaging drives the same _snapBack
// state.
bool UIDynamicScrollView::CanUpdateSnapBack() const { return UIScrollView::CanUpdateSnapBack() && !CellSnapping; }

// The bounds are those of the whole list, not of its live part: a fast fling is not braked where the
// live cells end. In a paged list the first and the last cell may come to the middle.
Vector2 UIDynamicScrollView::GetHeadOffsetForSpeedUpdateWithElasticity() const {
    if (_cellCount == 0) return {};
    const float beyond = CellSnapping ? Along(ViewSize()) * 0.5f - MiddleOf(0) : 0;
    return Flow() * Flow() * (LiveStart() + beyond);
}
Vector2 UIDynamicScrollView::GetTailOffsetForSpeedUpdateWithElasticity(Vector2 viewSizeOffset) const {
    if (_cellCount == 0) return {};
    // What lies behind the live part: in a list of 1000 with live cells from 200 to 500 it is 500.
    const float live = Along(Content->SizeDelta()), behind = WholeLength() - LiveStart() - live;
    const float beyond =
        CellSnapping ? Along(ViewSize()) * 0.5f - (WholeLength() - MiddleOf(_cellCount - 1)) - Along(viewSizeOffset)
                     : 0;
    return Flow() * Flow() * (behind + beyond);
}
Vector2 UIDynamicScrollView::GetScrollBarOffset(Vector2 mask, Vector2) const {
    return mask * (LiveStart() - Dot(Position(), Flow()));
}

// ---------------------------------------------------------------- scrolling by code

void UIDynamicScrollView::StopScrolling() {
    _isScrollAnimated = false;
    UIScrollView::StopScrolling();
}

void UIDynamicScrollView::ScrollToIndex(int index, bool isAnimated) { ScrollToIndexWithOffset(index, {}, isAnimated); }

void UIDynamicScrollView::ScrollToIndexWithOffset(int index, Vector2 offset, bool isAnimated) {
    if (!_delegate || !_dataSource || _cellCount == 0) return;

    const int target = std::clamp(index, 0, _cellCount - 1);
    const int line = LineOf(target);
    const float place = CellSnapping ? MiddleOf(target) - Along(ViewSize()) * 0.5f : line == 0 ? 0 : StartOf(line);
    ScrollTo(place - Dot(offset, Flow()), isAnimated);
}

/// Brings a place of the whole list to the start of the window, as far as the list reaches.
void UIDynamicScrollView::ScrollTo(float place, bool isAnimated) {
    StopScrolling();
    // Pending moves must go before the distance is measured, since Passed() includes them, and
    // before MoveAlong, whose move would be lost.
    _anchoredPositionDelta = _snapBackSpeed = {};
    _isDragInProgress = false;
    _inertia = _snapBack = OrthoBool::False();

    // A list shorter than its window stays at 0. A paged list is not clamped, as its first and
    // last page may rest in the middle, beyond these bounds.
    if (!CellSnapping) place = Clamp(place, 0, std::max(0.0f, WholeLength() - Along(ViewSize())));
    const float distance = place - LiveStart() - Passed();
    if (isAnimated) return StartAnimatedScroll(distance);
    MoveAlong(-distance);
    UpdateScrollState();
    Reloaded();
}

/// A paged list turns one page a notch.
bool UIDynamicScrollView::OnWheel(Vector2 notches) {
    constexpr float Notch = 240;
    const float way = Dot(notches, Flow());
    // False means that the wheel was not used: no movement along the list, no cells, or a drag in
    // progress. A list that fits its window also returns false below.
    if (way == 0 || _cellCount == 0 || _isDragInProgress) return false;
    if (CellSnapping) {
        ScrollToIndex(PageInMiddle() + (way > 0 ? 1 : -1), true);
        return true;
    }
    if (WholeLength() <= Along(ViewSize())) return false;
    // Adds what a running animation still has to go, so quick notches accumulate: with 100 left,
    // the next one aims 340 ahead.
    const float ahead = _isScrollAnimated ? _scrollAnimationDistance : 0;
    ScrollTo(LiveStart() + Passed() + ahead + way * Notch, true);
    return true;
}

void UIDynamicScrollView::ApplyScrollState(const UIDynamicScrollState& state) {
    if (_cellCount == 0) return;
    const int line = LineOf(std::clamp(state.Index, 0, _cellCount - 1));
    // The saved offset counts from the saved first cell, so the place is that line's start plus
    // the part passed: a start of 230 with 30 passed gives 260.
    ScrollTo((line == 0 ? 0 : StartOf(line)) - Dot(state.Offset, Flow()), false);
}

void UIDynamicScrollView::StartAnimatedScroll(float distance) {
    // Whole units are enough. A distance below 1 becomes 0, and the animation then ends at its
    // first update, where it still raises OnScrollStop.
    _scrollAnimationDistance = std::trunc(distance);
    const float length = std::abs(_scrollAnimationDistance);
    float speed = 0;
    const float slowing = SlowingWay(length, speed);
    // The odd remainder goes into the first step: for 1000 about 341 is kept for slowing, and 659
    // leaves a first step of 59 before the full steps of 100.
    if (slowing < length) speed = std::fmod(length - slowing, MaxSpeed);    // then full steps, then it slows down
    _scrollAnimationSpeed = std::copysign(Clamp(speed, MinSpeed, MaxSpeed), _scrollAnimationDistance);
    if (length < MinSpeed) _scrollAnimationSpeed = _scrollAnimationDistance;
    _isScrollAnimated = true;
}

void UIDynamicScrollView::AnimatedScrollUpdate() {
    _scrollAnimationDistance -= _scrollAnimationSpeed;
    MoveAlong(-_scrollAnimationSpeed);

    const float left = std::abs(_scrollAnimationDistance);
    if (left < 0.001f) {
        _isScrollAnimated = false;
        OnScrollStop().Raise();
        return;
    }
    float unused = 0;
    float step = MaxSpeed;
    // Slowing begins about 341 before the end. With 300 left at speed 100 the next step is the
    // larger of 70 and 90, so 90. Steps stay between 1 and 100 and never exceed what is left, so
    // the scroll cannot overshoot.
    if (left <= SlowingWay(left + MaxSpeed, unused) || left < MaxSpeed)
        step = std::max(std::abs(_scrollAnimationSpeed) * Deceleration, left * (1 - Deceleration));
    step = left < MinSpeed ? left : std::min(Clamp(step, MinSpeed, MaxSpeed), left);
    _scrollAnimationSpeed = std::copysign(step, _scrollAnimationDistance);
}

// ---------------------------------------------------------------- pages

float UIDynamicScrollView::MiddleOf(int viewIndex) const {
    return StartOf(LineOf(viewIndex)) + Along(_cellSizes[viewIndex]) * 0.5f;
}

int UIDynamicScrollView::PageInMiddle() const {
    const float middle = LiveStart() + Passed() + Along(ViewSize()) * 0.5f;
    // Searches the live cells alone; on a tie the earlier one stays.
    int nearest = _headIndex;
    for (int i = _headIndex; i <= _tailIndex; ++i) {
        if (std::abs(MiddleOf(i) - middle) < std::abs(MiddleOf(nearest) - middle)) nearest = i;
    }
    return nearest;
}

/// Where inertia has ended, the nearest page glides to the middle.
void UIDynamicScrollView::UpdateWithPaging() {
    if (!CellSnapping || !_snapBack.IsAny() || _cellList.empty()) return;
    if (Time::FrameSeconds() <= 0) {
        _snapBackSpeed = {};
        return;
    }

    float Vector2::*const axis = IsVertical() ? &Vector2::Y : &Vector2::X;
    float& progress = _snapBackProgress.*axis;
    // Zero progress marks the start of a glide, when its distance is fixed. Measuring it again
    // later would count the part already covered.
    if (progress == 0) {
        const float middle = LiveStart() + Passed() + Along(ViewSize()) * 0.5f;
        _snapBackDistance = Flow() * (middle - MiddleOf(PageInMiddle()));
        _snapBackSpeed = {};
    }
    if (progress >= 1) {
        _snapBack = OrthoBool::False();
        _snapBackSpeed = _snapBackDistance = {};
        return HandleScrollStop();
    }
    float& time = _snapBackTime.*axis;
    time = Clamp(time + Time::FrameSeconds(), 0, Elasticity);
    // Elasticity is the length of the glide in seconds; at 0 the whole distance is covered in one
    // step.
    const float next = Elasticity > 0 ? EaseQuadInOut(time / Elasticity) : 1;
    // The speed is this frame's share of the distance: going from progress 0.2 to 0.5 moves 30% of
    // it, so the shares add up to the whole.
    _snapBackSpeed = _snapBackDistance * (next - progress);
    progress = next;
}

void UIDynamicScrollView::UpdatePageProgress() {
    if (!CellSnapping || _centerPageIndex < 0 || _cellList.empty()) return;

    _centerPageIndex = PageInMiddle();
    const float middle = LiveStart() + Passed() + Along(ViewSize()) * 0.5f;
    // Offsets are told in pages: with cells of 200 and spacing 20, a nearest page 55 behind the
    // middle gets 0.25, the next one 1.25 and the one before -0.75.
    const float page = Along(_cellSizes[_centerPageIndex]) + Spacing;
    const float fraction = page > 0 ? (MiddleOf(_centerPageIndex) - middle) / page : 0;
    for (int i = _headIndex; i <= _tailIndex; ++i) {
        if (const Ref<UIScrollViewCell> cell = GetCellForIndex(i))
            cell->UpdatePageProgress(fraction + float(i - _centerPageIndex));
    }
}

}    // namespace UISystem
