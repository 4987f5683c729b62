#include "ui/framework/scroll/swiped_pages.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/scene/time.h"
#include "engine/ui/graphic.h"
#include "foundation/scheduling/director.h"
#include "foundation/util/math_extensions.h"
#include "ui/framework/scroll/drag_area_view.h"

namespace UISystem {

namespace {

/// Time may stand still, or the first frame be yet to come.
float FrameSeconds() {
    constexpr float Usual = 1.0f / 60;
    return Time::FrameSeconds() > 0 ? Time::FrameSeconds() : Usual;
}

}    // namespace

// ---------------------------------------------------------------- a page

Rectangle& UISwipedPage::AreaRectangle() const { return *Rectangle::On(DragAreaView->Host()); }

bool UISwipedPage::IsOnePiece() const { return ScrolledRoot == &AreaRectangle(); }

void UISwipedPage::OnCreated() {
    Host().GetOrAdd<Touchable>();
    if (!DragAreaView) DragAreaView = Host().GetOrAdd<UIDragAreaView>();
    if (!ScrolledRoot) ScrolledRoot = Rectangle::On(Host());
}

void UISwipedPage::OnActivated() {
    _heard.Listen(DragAreaView->BeginDragEvent, Bind<&UISwipedPage::HandleBeginDrag>(this));
    _heard.Listen(DragAreaView->DragEvent, Bind<&UISwipedPage::HandleDrag>(this));
    _heard.Listen(DragAreaView->EndDragEvent, Bind<&UISwipedPage::HandleEndDrag>(this));
    _heard.Listen(DragAreaView->PointerExitEvent, Bind<&UISwipedPage::HandleEndDrag>(this));
    _heard.Listen(ScrolledRoot->OnResized(), Bind<&UISwipedPage::KeepPlace>(this));
    KeepPlace();
}

void UISwipedPage::OnDeactivated() {
    _heard.End();
    if (_pointerId != INVALID_POINTER_ID) EndMove();    // its finger is not heard of any more
}

void UISwipedPage::HandleBeginDrag(PointerEvent& event) {
    if (_pointerId != INVALID_POINTER_ID) return;
    _pointerId = event.Id;
    _prevDragPosition = event.Position;
    _distanceDrag = 0;
    _dragStartTime = Time::Now();
    OnMoveStarted.Raise();
}

void UISwipedPage::HandleDrag(PointerEvent& event) {
    if (event.Id != _pointerId) return;
    _distanceDrag += (event.Position.X - _prevDragPosition.X) / Host().Scale().X;
    OnMoved.Raise(_distanceDrag / PageWidth());
    _prevDragPosition = event.Position;
}

void UISwipedPage::HandleEndDrag(PointerEvent& event) {
    if (event.Id == _pointerId) EndMove();
}

void UISwipedPage::EndMove() {
    _pointerId = INVALID_POINTER_ID;
    const float distance = _distanceDrag / PageWidth();
    const float seconds = std::max(float(Time::Now() - _dragStartTime), FrameSeconds());    // all within one frame
    OnMoveEnded.Raise(distance, distance / seconds);
}

/// A page that a window has covered meanwhile hears of no end.
void UISwipedPage::Update() {
    if (_pointerId != INVALID_POINTER_ID && !Engine::Pointers::Current().IsOverInterface(_pointerId)) EndMove();
}

void UISwipedPage::ScrollToProgress(float progress) {
    _scrollProgress = progress;
    const float place = IsOnePiece() ? _place + progress : progress;
    ScrolledRoot->SetAnchoredPosition({PageWidth() * place, ScrolledRoot->AnchoredPosition().Y});
}

void UISwipedPage::HandleScrollEnded() {
    _place += std::exchange(_scrollProgress, 0);
    KeepPlace();
}

void UISwipedPage::ResetPage() {
    _place = _scrollProgress = 0;
    KeepPlace();
}

void UISwipedPage::KeepPlace() {
    ScrollToProgress(_scrollProgress);
    if (IsOnePiece()) return;
    AreaRectangle().SetAnchoredPosition({PageWidth() * _place, AreaRectangle().AnchoredPosition().Y});
}

void UISwipedPage::SetProgress(float progress) {
    ScrollToProgress(progress);
    HandleScrollEnded();
}

// ---------------------------------------------------------------- all pages

void UISwipedPageControl::Setup(std::vector<Ref<UISwipedPage>> pages, int focusedPageIndex) {
    Clear();
    _swipedPages.assign(pages.begin(), pages.end());
    _currentPageIndex = focusedPageIndex;
    _maxProgressSpeed = _animatedProgress = _initialProgress = _movedProgress = _animatedProgressDirection = 0;
    for (int i = 0; i < int(pages.size()); ++i) {
        pages[i]->SetProgress(float(i - focusedPageIndex));
        _heard.Listen(pages[i]->OnMoveStarted, Bind<&UISwipedPageControl::HandleMoveStarted>(this));
        _heard.Listen(pages[i]->OnMoved, Bind<&UISwipedPageControl::HandleMoved>(this));
        _heard.Listen(pages[i]->OnMoveEnded, Bind<&UISwipedPageControl::HandleMoveEnded>(this));
    }
    _isScrolled = _isLocked = false;
    OnPageAnimationEnded.Raise(_currentPageIndex);
    // Once more when the pages know their widths.
    Director::Instance().StateScheduler().Schedule(Bind<&UISwipedPageControl::PlacePages>(this), FrameSeconds());
}

void UISwipedPageControl::PlacePages() {
    for (int i = 0; i < int(_swipedPages.size()); ++i) {
        if (!_swipedPages[i]) continue;
        _swipedPages[i]->ResetPage();
        _swipedPages[i]->SetProgress(float(i - _currentPageIndex));
    }
}

void UISwipedPageControl::Clear() {
    _heard.End();
    _swipedPages.clear();
}

void UISwipedPageControl::HandleMoveStarted() {
    if (_isLocked) return;
    _isScrolled = true;
    OnPageMoveStarted.Raise();
}

/// The part of a movement that turns pages: not beyond the first or the last, however far the finger goes.
float UISwipedPageControl::WholePages(float place) const {
    return Engine::Clamp(std::trunc(place), float(_currentPageIndex + 1 - int(_swipedPages.size())),
                         float(_currentPageIndex));
}

void UISwipedPageControl::HandleMoved(float progress) {
    if (!_isScrolled) return;
    if (_animatedProgress > 0) {
        _initialProgress = _movedProgress;
        _animatedProgress = _animatedProgressDirection = 0;
    }
    const float place = _initialProgress + progress, whole = WholePages(place), beyond = place - whole;
    const int target = _currentPageIndex - int(whole);
    const bool isPastEnd = (place < 0 && target >= int(_swipedPages.size()) - 1) || (place > 0 && target <= 0);
    if (isPastEnd) progress += beyond * (SIDE_PAGES_DECELERATION_RATIO - 1);
    ApplyProgress(progress);
}

void UISwipedPageControl::HandleMoveEnded(float progress, float impulse) {
    if (!_isScrolled) return;
    if (_animatedProgress > 0) {    // a touch that moved nothing: the pages stay on their way
        _isScrolled = false;
        return;
    }
    const float place = _initialProgress + progress, whole = WholePages(place), way = std::abs(place - whole);
    const float direction = place >= 0 ? 1 : -1;
    const int target = _currentPageIndex - int(whole);
    const bool hasNext = (place < 0 && target < int(_swipedPages.size()) - 1) || (place > 0 && target > 0);
    _isScrolled = false;
    _initialProgress = 0;
    _movedProgress = place;

    if (!hasNext) {
        _movedProgress = whole + SIDE_PAGES_DECELERATION_RATIO * (place - whole);
        StartAnimation(SIDE_PAGES_DECELERATION_RATIO * way, -direction);
    } else if (way > 0.5f || std::abs(impulse) > MIN_IMPULSE_MODULE) {
        StartAnimation(1 - way, direction);
    } else {
        StartAnimation(way, -direction);
    }
}

void UISwipedPageControl::ApplyProgress(float progress) {
    _movedProgress = progress;
    for (const Handle<UISwipedPage>& page : _swipedPages) {
        if (page) page->ScrollToProgress(_movedProgress + _initialProgress);
    }
    OnPageMoved.Raise(float(_currentPageIndex) - (_initialProgress + _movedProgress));
}

void UISwipedPageControl::StartAnimation(float distance, float direction) {
    _animatedProgress = distance;
    _animatedProgressDirection = direction;
    _maxProgressSpeed =
        MathExtensions::MathExtensionMethods::MapValue(distance, 0.5f, 4, MIN_ANIMATION_SPEED, MAX_ANIMATION_SPEED) *
        FrameSeconds();
    OnPageAnimationStarted.Raise();
    if (_animatedProgress <= 0) EndAnimation();
}

void UISwipedPageControl::Update(float) {
    if (_animatedProgress <= 0) return;
    const float step = _animatedProgress > _maxProgressSpeed   ? _maxProgressSpeed
                       : _animatedProgress > MIN_PROGRESS_STEP ? DECELERATION_RATIO * _animatedProgress
                                                               : _animatedProgress;
    _animatedProgress -= step;
    ApplyProgress(_movedProgress + step * _animatedProgressDirection);
    if (_animatedProgress <= 0) EndAnimation();
}

void UISwipedPageControl::EndAnimation() {
    _animatedProgress = _animatedProgressDirection = _maxProgressSpeed = 0;
    _currentPageIndex -= int(std::nearbyint(_movedProgress));
    for (const Handle<UISwipedPage>& page : _swipedPages) {
        if (page) page->SetProgress(_movedProgress);
    }
    _movedProgress = 0;
    OnPageAnimationEnded.Raise(_currentPageIndex);
}

void UISwipedPageControl::ScrollToPageIndex(int pageIndex) {
    if (_isScrolled) return;
    const float heading = _movedProgress + _initialProgress + _animatedProgress * _animatedProgressDirection;
    const float distance = _animatedProgress * _animatedProgressDirection +
                           float(_currentPageIndex - int(std::nearbyint(heading))) - float(pageIndex);
    _isLocked = false;
    StartAnimation(std::abs(distance), distance >= 0 ? 1.0f : -1.0f);
}

}    // namespace UISystem
