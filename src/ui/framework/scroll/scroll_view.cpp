#include "ui/framework/scroll/scroll_view.h"

#include <algorithm>
#include <cmath>

#include "engine/scene/time.h"

namespace UISystem {

using Engine::Clamp;
using Engine::Clamp01;

namespace {

/// How one direction of scrolling tests its bounds: a content past its head or its tail.
struct BoundsTest {
    Vector2 Mask, ClampMask;
    bool (*IsPastHead)(Vector2);
    bool (*IsPastTail)(Vector2);
    Vector2 (*PastTail)(Vector2 size, Vector2 next, Vector2 limit);
};

Vector2 Forward(Vector2 size, Vector2 next, Vector2 limit) { return size + next - limit; }
Vector2 Backward(Vector2 size, Vector2 next, Vector2 limit) { return next + limit - size; }
bool IsRight(Vector2 v) { return v.X > 0; }
bool IsLeft(Vector2 v) { return v.X < 0; }
bool IsUp(Vector2 v) { return v.Y > 0; }
bool IsDown(Vector2 v) { return v.Y < 0; }
bool Always(Vector2) { return true; }

constexpr BoundsTest LeftToRight{{1, 0}, {1, 0}, IsRight, IsLeft, Forward};
constexpr BoundsTest RightToLeft{{-1, 0}, {1, 0}, IsLeft, IsRight, Backward};
constexpr BoundsTest NoAxis{{0, 0}, {0, 0}, Always, Always, [](Vector2, Vector2, Vector2) { return Vector2(); }};
constexpr BoundsTest TopToBottom{{0, -1}, {0, 1}, IsDown, IsUp, Backward};
constexpr BoundsTest BottomToTop{{0, 1}, {0, 1}, IsUp, IsDown, Forward};

constexpr struct Axis {
    float Vector2::*Part;
    bool OrthoBool::*Flag;
} Axes[] = {{&Vector2::X, &OrthoBool::X}, {&Vector2::Y, &OrthoBool::Y}};

bool HasTurned(float speed, float before) { return speed * before < 0; }

/// Keeps a mark set while something runs, also when that fails: the next frame scrolls normally.
class Marked {
public:
    explicit Marked(bool& mark) : _mark(mark) { _mark = true; }
    ~Marked() { _mark = false; }
    Marked(const Marked&) = delete;

private:
    bool& _mark;
};

}    // namespace

// ---------------------------------------------------------------- life

void UIScrollView::Init() {
    if (_isInited || !Content || !Viewport) return;
    Subscribe();
    Clear();
    UpdateInternalLayout();
    OnInternalLayoutUpdated();
    _isInited = true;
}

void UIScrollView::Reinit() {
    Clear();
    _isInited = false;
    Init();
}

void UIScrollView::OnDeactivated() {
    Unsubscribe();
    if (Content) Clear();
    _isInited = false;
}

void UIScrollView::OnResized() {
    if (_isInited && Host().IsActive()) Relayout();
}

void UIScrollView::Relayout() {
    UpdateInternalLayout();
    OnInternalLayoutUpdated();
}

void UIScrollView::Subscribe() {
    if (_isSubscribed) return;
    _isSubscribed = true;
    if (DragArea) {
        DragArea->BeginDragEvent.Attach(Bind<&UIScrollView::HandleBeginDrag>(this));
        DragArea->DragEvent.Attach(Bind<&UIScrollView::HandleDrag>(this));
        DragArea->EndDragEvent.Attach(Bind<&UIScrollView::HandleEndDrag>(this));
    }
    Pointers::Current().OnPress().Attach(Bind<&UIScrollView::HandlePress>(this));
    if (HorizontalScrollBar)
        HorizontalScrollBar->OnValueChanged().Append(Bind<&UIScrollView::OnHorizontalScrollBarValueChanged>(this));
    if (VerticalScrollBar)
        VerticalScrollBar->OnValueChanged().Append(Bind<&UIScrollView::OnVerticalScrollBarValueChanged>(this));
    Rectangle::On(Host())->OnResized().Attach(Bind<&UIScrollView::OnResized>(this));
}

void UIScrollView::Unsubscribe() {
    if (!_isSubscribed) return;
    _isSubscribed = false;
    if (DragArea) {
        DragArea->BeginDragEvent.Detach(Bind<&UIScrollView::HandleBeginDrag>(this));
        DragArea->DragEvent.Detach(Bind<&UIScrollView::HandleDrag>(this));
        DragArea->EndDragEvent.Detach(Bind<&UIScrollView::HandleEndDrag>(this));
    }
    Pointers::Current().OnPress().Detach(Bind<&UIScrollView::HandlePress>(this));
    if (HorizontalScrollBar) HorizontalScrollBar->OnValueChanged().Clear();
    if (VerticalScrollBar) VerticalScrollBar->OnValueChanged().Clear();
    Rectangle::On(Host())->OnResized().Detach(Bind<&UIScrollView::OnResized>(this));
}

void UIScrollView::UpdateInternalLayout() {
    CacheTotalSize();
    SetupScrollBar();
}

void UIScrollView::Clear() {
    _isDragInProgress = false;
    _inertia = _snapBack = GetStripedOrtho(false);
    _prevDragPosition = _dragSpeed = _snapBackSpeed = _snapBackDistance = _snapBackTime = _snapBackProgress = {};
    _isWritingHorizontalBar = _isWritingVerticalBar = _isUpdatingState = false;
    _horizontalBarValue = _verticalBarValue = 0;
    _anchoredPositionDelta = _totalContentSize = _totalScrollableSize = {};
    for (const Handle<ScrollBar>& bar : {HorizontalScrollBar, VerticalScrollBar}) {
        if (bar) bar->Host().SetActive(false);
    }

    const Vector2 size = Content->Size();
    Vector2 pivot{0.5f, 0.5f}, low{0, 0}, high{1, 1};
    if (IsHorizontal())
        pivot.X = low.X = high.X = ScrollHorizontalDirection == HorizontalDirection::LeftToRight ? 0 : 1;
    if (IsVertical()) pivot.Y = low.Y = high.Y = ScrollVerticalDirection == VerticalDirection::TopToBottom ? 1 : 0;
    if (HorizontalScrollBar && IsHorizontal())
        HorizontalScrollBar->SetDirection(pivot.X == 0 ? ScrollBar::Direction::LeftToRight
                                                       : ScrollBar::Direction::RightToLeft);
    if (VerticalScrollBar && IsVertical())
        VerticalScrollBar->SetDirection(pivot.Y == 1 ? ScrollBar::Direction::TopToBottom
                                                     : ScrollBar::Direction::BottomToTop);
    Content->SetPivot(pivot);
    Content->SetAnchors(low, high);
    Content->SetSize(size);
    Content->SetAnchoredPosition({});
}

// ---------------------------------------------------------------- drags

/// A finger holds a running content, whatever it comes down on.
void UIScrollView::HandlePress(SceneObject* pressed) {
    if (_inertia.IsAny() && pressed && pressed->IsBelow(Host())) StopScrolling();
}

void UIScrollView::HandleBeginDrag(PointerEvent& event) {
    if (!ShouldStartDrag(event)) return;
    _onScrollStart.Raise();
    OnDragBegan();
    _prevDragPosition = event.Position;
    UpdateScrollBarOnDragBegan();
}

void UIScrollView::OnDragBegan() {
    _isDragInProgress = true;
    _snapBack = _inertia = GetStripedOrtho(false);
    _snapBackSpeed = _snapBackDistance = {};
}

void UIScrollView::HandleDrag(PointerEvent& event) {
    if (!_isDragInProgress) return;
    const Vector3 scale = Viewport->Host().Scale();
    _dragSpeed = (event.Position - _prevDragPosition) * Vector2{1 / scale.X, 1 / scale.Y};
    OnDragUpdate();
    UpdateScrollState();
    _prevDragPosition = event.Position;
}

void UIScrollView::OnDragUpdate() {
    UpdateWithElasticity();
    UpdateContentPosition();
}

void UIScrollView::HandleEndDrag(PointerEvent&) {
    if (!_isDragInProgress) return;
    _onScrollDragEnd.Raise();
    UpdateScrollState();
    _isDragInProgress = false;
    _inertia = GetStripedOrtho(true);
}

bool UIScrollView::ShouldStartDrag(const PointerEvent& event) const {
    Vector2 point;
    if (!Engine::ScreenToLocal(*Content, event.Position, event.PressCamera.Get(), point)) return false;

    const Vector2 size = Content->Size(), delta = Content->SizeDelta(), pivot = Content->Pivot(), view = ViewSize();
    const Vector2 fromMiddle = point - size * (Vector2{0.5f, 0.5f} - pivot);
    const bool mayPullSmall = ElasticSnapOnSmallContentSize && Elasticity != 0;

    if (ScrollHorizontalDirection == HorizontalDirection::LeftToRight && (point.X < 0 || point.X > delta.X))
        return false;
    if (ScrollHorizontalDirection == HorizontalDirection::RightToLeft && (point.X < -delta.X || point.X > 0))
        return false;
    if (IsHorizontal()) {
        if (std::abs(fromMiddle.Y) > _totalContentSize.Y * 0.5f) return false;
        if (_totalContentSize.X < view.X && !mayPullSmall) return false;
    }
    if (ScrollVerticalDirection == VerticalDirection::TopToBottom && (point.Y < -delta.Y || point.Y > 0)) return false;
    if (ScrollVerticalDirection == VerticalDirection::BottomToTop && (point.Y < 0 || point.Y > delta.Y)) return false;
    if (!IsVertical()) return true;
    return std::abs(fromMiddle.X) <= _totalContentSize.X * 0.5f && (_totalContentSize.Y >= view.Y || mayPullSmall);
}

// ---------------------------------------------------------------- motion

void UIScrollView::Update() {
    if (!_isInited || _isDragInProgress || !ShouldUpdateScrollManualy()) return;
    PreContenUpdate();
    if (!_isInited) return;    // a handler has closed it
    UpdateContentPosition();
    UpdateScrollState();
    PostContentUpdate();
}

void UIScrollView::PreContenUpdate() {
    UpdateWithInertia();
    UpdateWithElasticity();
    UpdateSnapBack();
}

void UIScrollView::UpdateContentPosition() {
    const Vector2 speed = _dragSpeed + _snapBackSpeed;
    Content->SetAnchoredPosition(Position() + Vector2{IsHorizontal() ? speed.X : 0, IsVertical() ? speed.Y : 0});
}

void UIScrollView::UpdateScrollState() {
    if (!CanUpdateScrollState()) return;
    const Marked updating(_isUpdatingState);
    PreScrollStateUpdate();
    if (!IsNear(_anchoredPositionDelta, {})) Content->SetAnchoredPosition(Position() + _anchoredPositionDelta);
    _anchoredPositionDelta = {};
    UpdateScrollBar();
}

OrthoBool UIScrollView::ShouldUpdateSpeedWithElasticity(Vector2& overshoot) const {
    const Vector2 next = Position() + _dragSpeed + _snapBackSpeed;
    const auto isPast = [&](const BoundsTest& test, Vector2& past) {
        past = next - test.Mask * GetHeadOffsetForSpeedUpdateWithElasticity();
        if (test.IsPastHead(past)) return true;

        const Vector2 room = ViewSize() - _totalContentSize;
        Vector2 free = test.ClampMask * room;
        if (free.X + free.Y < 0) free = {};
        free += room * (Vector2::One() - test.ClampMask);
        past = test.PastTail(Content->SizeDelta(), next, ViewSize() - free) +
               test.Mask * GetTailOffsetForSpeedUpdateWithElasticity(free);
        return test.IsPastTail(past);
    };

    const BoundsTest& horizontal = !IsHorizontal()                                                 ? NoAxis
                                   : ScrollHorizontalDirection == HorizontalDirection::LeftToRight ? LeftToRight
                                                                                                   : RightToLeft;
    const BoundsTest& vertical = !IsVertical()                                               ? horizontal
                                 : ScrollVerticalDirection == VerticalDirection::TopToBottom ? TopToBottom
                                                                                             : BottomToTop;
    Vector2 across, along;
    const OrthoBool isPastBounds{isPast(horizontal, across), isPast(vertical, along)};
    overshoot = {across.X, along.Y};
    return isPastBounds;
}

void UIScrollView::StartSnapBack(float Vector2::*axis, bool OrthoBool::*flag) {
    _inertia.*flag = false;
    _snapBackTime.*axis = _snapBackProgress.*axis = 0;
    _snapBackDistance.*axis = _dragSpeed.*axis;
    _snapBack.*flag = true;
    _dragSpeed.*axis = 0;
}

void UIScrollView::Dampen(OrthoBool axes, Vector2 overshoot) {
    for (const Axis axis : Axes) {
        if (!(axes.*axis.Flag)) continue;
        const float reach = ViewSize().*axis.Part * DragElasticityOffsetPercent;
        _dragSpeed.*axis.Part *= 1 - Clamp01(std::abs(overshoot.*axis.Part) / reach);
    }
}

void UIScrollView::StopAtBounds(OrthoBool axes, Vector2 overshoot) {
    for (const Axis axis : Axes) {
        if (!(axes.*axis.Flag)) continue;
        const float before = _dragSpeed.*axis.Part, speed = before - overshoot.*axis.Part;
        _dragSpeed.*axis.Part = HasTurned(speed, before) ? 0 : speed;
    }
}

void UIScrollView::UpdateWithInertia() {
    if (_isDragInProgress || !_inertia.IsAny()) return;

    _dragSpeed *= std::sqrt(1 - DecelerationRate * DecelerationRate);
    if (Elasticity <= 0) {
        Vector2 overshoot;
        const OrthoBool past = ShouldUpdateSpeedWithElasticity(overshoot);
        StopAtBounds({past.X && IsHorizontal(), past.Y && IsVertical()}, overshoot);
        _inertia = {_inertia.X && !past.X, _inertia.Y && !past.Y};
        if (_inertia.IsFalse()) return HandleScrollStop();
    }
    const OrthoBool isActive{IsHorizontal(), IsVertical()};
    for (const Axis axis : Axes) {
        const float speed = _dragSpeed.*axis.Part;
        if (_inertia.*axis.Flag && isActive.*axis.Flag && speed * speed < InertiaSpeedThresholdSqr)
            StartSnapBack(axis.Part, axis.Flag);
    }
}

void UIScrollView::UpdateWithElasticity() {
    Vector2 overshoot;
    OrthoBool past = ShouldUpdateSpeedWithElasticity(overshoot);
    past = {past.X && IsHorizontal(), past.Y && IsVertical()};
    if (_isDragInProgress) {
        if (Elasticity > 0)
            Dampen(past, overshoot);
        else
            StopAtBounds(past, overshoot);
        return;
    }

    past = {past.X && _inertia.X, past.Y && _inertia.Y};
    if (past.IsFalse()) return;
    if (Elasticity <= 0) {
        StopAtBounds(past, overshoot);
        _inertia = {_inertia.X && !past.X, _inertia.Y && !past.Y};
        if (_inertia.IsFalse()) HandleScrollStop();
        return;
    }
    Dampen(past, overshoot);
    for (const Axis axis : Axes) {
        const float speed = _dragSpeed.*axis.Part;
        if (past.*axis.Flag && speed * speed < ElasticitySpeedThresholdSqr) StartSnapBack(axis.Part, axis.Flag);
    }
}

float UIScrollView::EaseQuadInOut(float share) { return share * share / (2 * (share * share - share) + 1); }

void UIScrollView::UpdateSnapBack() {
    if (!CanUpdateSnapBack()) return;
    if (Time::FrameSeconds() <= 0) {    // a paused game stands still and adds nothing to the way back
        _snapBackSpeed = {};
        return;
    }

    for (const Axis axis : Axes) {
        if (!(_snapBack.*axis.Flag)) continue;
        float& progress = _snapBackProgress.*axis.Part;
        if (progress == 0) {
            Vector2 overshoot;
            _snapBackSpeed.*axis.Part = 0;
            if (ShouldUpdateSpeedWithElasticity(overshoot).*axis.Flag)
                _snapBackDistance.*axis.Part += overshoot.*axis.Part;
            else
                progress = 1;
        }
        if (progress >= 1) {
            _snapBack.*axis.Flag = false;
            _snapBackSpeed.*axis.Part = _snapBackDistance.*axis.Part = 0;
            continue;
        }
        float& time = _snapBackTime.*axis.Part;
        time = Clamp(time + Time::FrameSeconds(), 0, Elasticity);
        const float next = Elasticity > 0 ? EaseQuadInOut(time / Elasticity) : 1;
        _snapBackSpeed.*axis.Part = _snapBackDistance.*axis.Part * (progress - next);
        progress = next;
    }
    if (_snapBack.IsFalse()) HandleScrollStop();
}

void UIScrollView::HandleScrollStop() {
    UpdateScrollBarOnDragEnded();
    _onScrollStop.Raise();
}

// ---------------------------------------------------------------- scroll bars

void UIScrollView::ShowBarHandles() {
    const auto show = [](const Handle<ScrollBar>& bar, ScrollBarBehaviour behaviour, float view, float content) {
        if (!bar) return;
        bar->SetHandleSize(content > 0 ? std::min(view / content, 1.0f) : 1);
        bar->Host().SetActive(bar->HandleSize() != 1 && behaviour == ScrollBarBehaviour::Permanent);
    };
    const Vector2 view = ViewSize();
    show(HorizontalScrollBar, HorizontalScrollBarBehaviour, view.X, _totalContentSize.X);
    show(VerticalScrollBar, VerticalScrollBarBehaviour, view.Y, _totalContentSize.Y);
}

void UIScrollView::SetupScrollBar() {
    ShowBarHandles();
    _horizontalBarValue = _verticalBarValue = 0;
    _totalScrollableSize = _totalContentSize - ViewSize();
}

Vector2 UIScrollView::GetScrollBarOffset(Vector2, Vector2 offsetMask) const { return offsetMask * Position(); }

void UIScrollView::UpdateScrollBar() {
    if (HorizontalScrollBar && !_isWritingHorizontalBar) {
        const bool isForward = ScrollHorizontalDirection == HorizontalDirection::LeftToRight;
        const float offset = GetScrollBarOffset({1, 0}, {isForward ? -1.0f : 1.0f, 0}).X;
        const float room = _totalScrollableSize.X - HorizontalScrollBar->HandleSize();
        const Marked writing(_isWritingHorizontalBar);
        _horizontalBarValue = room != 0 ? offset / room : 0;
        HorizontalScrollBar->SetValue(_horizontalBarValue);
    }
    if (VerticalScrollBar && !_isWritingVerticalBar) {
        const bool isDownward = ScrollVerticalDirection == VerticalDirection::TopToBottom;
        const float offset = GetScrollBarOffset({0, 1}, {0, isDownward ? 1.0f : -1.0f}).Y;
        const float room = _totalScrollableSize.Y - VerticalScrollBar->HandleSize();
        const Marked writing(_isWritingVerticalBar);
        _verticalBarValue = room != 0 ? offset / room : 0;
        VerticalScrollBar->SetValue(_verticalBarValue);
    }
}

void UIScrollView::UpdateScrollBarOnDragBegan() {
    for (const Handle<ScrollBar>& bar : {HorizontalScrollBar, VerticalScrollBar}) {
        if (bar && bar->HandleSize() < 1) bar->Host().SetActive(true);
    }
}

void UIScrollView::UpdateScrollBarOnDragEnded() {
    const auto hide = [](const Handle<ScrollBar>& bar, ScrollBarBehaviour behaviour) {
        if (bar && bar->HandleSize() < 1 && behaviour == ScrollBarBehaviour::AutoHide) bar->Host().SetActive(false);
    };
    hide(HorizontalScrollBar, HorizontalScrollBarBehaviour);
    hide(VerticalScrollBar, VerticalScrollBarBehaviour);
}

void UIScrollView::OnHorizontalScrollBarValueChanged(float value) {
    if (_isWritingHorizontalBar) return;
    const float way = (value - std::exchange(_horizontalBarValue, value)) * _totalScrollableSize.X;
    const Marked writing(_isWritingHorizontalBar);
    MoveByBar({ScrollHorizontalDirection == HorizontalDirection::LeftToRight ? -way : way, 0});
}

void UIScrollView::OnVerticalScrollBarValueChanged(float value) {
    if (_isWritingVerticalBar) return;
    const float way = (value - std::exchange(_verticalBarValue, value)) * _totalScrollableSize.Y;
    const Marked writing(_isWritingVerticalBar);
    MoveByBar({0, ScrollVerticalDirection == VerticalDirection::BottomToTop ? -way : way});
}

/// One step, in place of whatever moved the content before.
void UIScrollView::MoveByBar(Vector2 way) {
    StopScrolling();
    _inertia = _snapBack = OrthoBool::False();
    _snapBackSpeed = {};
    _dragSpeed = way;
    UpdateContentPosition();
    _dragSpeed = {};
    UpdateScrollState();
}

}    // namespace UISystem
