#pragma once

#include <vector>

#include "engine/core/event.h"
#include "engine/ui/rectangle.h"
#include "foundation/state/subscriptions.h"

namespace Engine {
struct PointerEvent;
}

namespace UISystem {

class UIDragAreaView;

/// A full-screen page that measures sideways swipes in page widths. Its drag area's rectangle rests at
/// the page's place; the content moves inside it while a swipe lasts.
class UISwipedPage : public Component {
public:
    static constexpr int INVALID_POINTER_ID = -100;

    // Settings of its layout.
    Handle<UIDragAreaView> DragAreaView;
    Handle<Rectangle> ScrolledRoot;

    Event<> OnMoveStarted;
    Event<float> OnMoved;               // how far, in page widths
    Event<float, float> OnMoveEnded;    // how far, and page widths a second

    float PageWidth() const { return ScrolledRoot->Width(); }
    void ScrollToProgress(float progress);
    void HandleScrollEnded();    // the page rests where it is drawn
    void ResetPage();
    void SetProgress(float progress);

    void OnCreated() override;
    void OnActivated() override;
    void OnDeactivated() override;
    void Update() override;

private:
    void HandleBeginDrag(Engine::PointerEvent& event);
    void HandleDrag(Engine::PointerEvent& event);
    void HandleEndDrag(Engine::PointerEvent& event);
    void EndMove();
    void KeepPlace();    // also when the width of the pages has changed
    Rectangle& AreaRectangle() const;
    bool IsOnePiece() const;    // the content is the drag area itself

    Vector2 _prevDragPosition;
    float _distanceDrag = 0;
    double _dragStartTime = 0;
    int _pointerId = INVALID_POINTER_ID;
    float _place = 0, _scrollProgress = 0;    // where it rests and how far it has moved, in page widths
    Subscriptions _heard;
};

/// Moves all pages together: with the finger, and after its release on to the next page or back.
/// Progress is a distance in page widths; a positive one moves the pages to the right.
class UISwipedPageControl : public Object {
public:
    Event<> OnPageMoveStarted;
    Event<float> OnPageMoved;    // the page in view, with fractions
    Event<> OnPageAnimationStarted;
    Event<int> OnPageAnimationEnded;    // the page that has come to rest

    void Setup(std::vector<Ref<UISwipedPage>> pages, int focusedPageIndex);
    void Update(float deltaTime);    // once a frame
    void ScrollToPageIndex(int pageIndex);
    void LockPageControl() { _isLocked = true; }    // new drags do nothing, until it is unlocked or scrolls to a page
    void UnlockPageControl() { _isLocked = false; }
    void Clear();
    int CurrentPageIndex() const { return _currentPageIndex; }

private:
    static constexpr float MIN_PROGRESS_STEP = 0.01f, DECELERATION_RATIO = 0.7f;
    static constexpr float MIN_IMPULSE_MODULE = 1.3f;    // page widths a second that turn a page
    static constexpr float SIDE_PAGES_DECELERATION_RATIO = 0.3f;
    static constexpr float MIN_ANIMATION_SPEED = 5, MAX_ANIMATION_SPEED = 13.333333f;    // page widths a second

    void HandleMoveStarted();
    void HandleMoved(float progress);
    void HandleMoveEnded(float progress, float impulse);
    float WholePages(float place) const;
    void PlacePages();
    void ApplyProgress(float progress);
    void StartAnimation(float distance, float direction);
    void EndAnimation();

    std::vector<Handle<UISwipedPage>> _swipedPages;
    int _currentPageIndex = 0;
    float _initialProgress = 0;    // where the present drag took over
    float _movedProgress = 0;
    float _maxProgressSpeed = 0;                                    // a frame
    float _animatedProgress = 0, _animatedProgressDirection = 0;    // still to go
    bool _isScrolled = false, _isLocked = false;
    Subscriptions _heard;    // of the pages
};

}    // namespace UISystem

using UISystem::UISwipedPage;
using UISystem::UISwipedPageControl;
