#pragma once

#include "engine/core/event.h"
#include "engine/ui/controls.h"
#include "engine/ui/rectangle.h"
#include "ui/framework/scroll/drag_area_view.h"

namespace UISystem {

/// Yes or no for each axis.
struct OrthoBool {
    bool X = false, Y = false;

    static constexpr OrthoBool False() { return {}; }
    static constexpr OrthoBool True() { return {true, true}; }
    constexpr bool IsTrue() const { return X && Y; }
    constexpr bool IsFalse() const { return !X && !Y; }
    constexpr bool IsAny() const { return X || Y; }
    constexpr bool operator==(const OrthoBool&) const = default;
};

/// Moves a content inside a viewport by the drags of a drag area. Let go, the content runs on with a
/// speed that shrinks every frame, resists being pulled past its ends and glides back inside them.
class UIScrollView : public Component {
public:
    enum class ScrollBarBehaviour { AutoHide, Permanent };
    /// The edge that the content starts at. None: that axis never moves.
    enum class HorizontalDirection { None = -1, LeftToRight, RightToLeft };
    enum class VerticalDirection { None = -1, TopToBottom, BottomToTop };

    // Settings of its layout.
    Handle<UIDragAreaView> DragArea;
    Handle<Rectangle> Viewport, Content;
    Handle<Rectangle> Mask;    // decides which cells count as visible
    Handle<ScrollBar> HorizontalScrollBar, VerticalScrollBar;
    ScrollBarBehaviour HorizontalScrollBarBehaviour = ScrollBarBehaviour::AutoHide;
    ScrollBarBehaviour VerticalScrollBarBehaviour = ScrollBarBehaviour::AutoHide;
    HorizontalDirection ScrollHorizontalDirection = HorizontalDirection::LeftToRight;
    VerticalDirection ScrollVerticalDirection = VerticalDirection::TopToBottom;
    float Elasticity = 0.2f;          // seconds of a glide back; 0: the content stops at its ends
    float DecelerationRate = 0.4f;    // loss of speed a frame: 0 none, 1 all of it
    bool ElasticSnapOnSmallContentSize = true;
    float DragElasticityOffsetPercent = 0.45f;    // of the viewport: further than this it cannot be pulled

    // Adding a handler twice keeps one.
    Event<>& OnScrollStart() { return _onScrollStart; }
    Event<>& OnScrollDragEnd() { return _onScrollDragEnd; }
    Event<>& OnScrollStop() { return _onScrollStop; }    // all motion has come to rest

    void OnActivated() override { Init(); }
    void OnDeactivated() override;
    void Update() override;

    virtual void Clear();
    virtual void StopScrolling() { _dragSpeed = {}; }

protected:
    static constexpr float InertiaSpeedThresholdSqr = 16, ElasticitySpeedThresholdSqr = 16;

    virtual void Subscribe();
    virtual void Unsubscribe();
    virtual void UpdateInternalLayout();
    virtual void OnInternalLayoutUpdated() { UpdateScrollState(); }
    virtual void Relayout();    // the size of the view has changed
    virtual OrthoBool GetStripedOrtho(bool value) const { return {value, value}; }
    virtual bool ShouldUpdateScrollManualy() const { return _inertia.IsAny() || _snapBack.IsAny(); }
    virtual void PreContenUpdate();
    virtual void PostContentUpdate() {}
    virtual void CacheTotalSize() { _totalContentSize = Content->Size(); }
    virtual bool CanUpdateScrollState() const { return !_isUpdatingState; }
    virtual void PreScrollStateUpdate() {}
    virtual void OnDragBegan();
    virtual void OnDragUpdate();
    virtual void UpdateContentPosition();
    virtual bool CanUpdateSnapBack() const { return _snapBack.IsAny(); }
    virtual Vector2 GetHeadOffsetForSpeedUpdateWithElasticity() const { return {}; }
    virtual Vector2 GetTailOffsetForSpeedUpdateWithElasticity(Vector2) const { return {}; }
    virtual void SetupScrollBar();
    virtual Vector2 GetScrollBarOffset(Vector2 mask, Vector2 offsetMask) const;
    virtual void UpdateScrollBarOnDragBegan();
    virtual void UpdateScrollBarOnDragEnded();

    void Init();
    void Reinit();    // from the start, as if switched off and on
    void UpdateScrollState();
    void HandleScrollStop();
    static float EaseQuadInOut(float share);
    /// Which axes would leave their bounds in this frame, and by how much.
    OrthoBool ShouldUpdateSpeedWithElasticity(Vector2& overshoot) const;
    void ShowBarHandles();    // sizes and visibility for the present content

    bool IsHorizontal() const { return ScrollHorizontalDirection != HorizontalDirection::None; }
    bool IsVertical() const { return ScrollVerticalDirection != VerticalDirection::None; }
    Vector2 ViewSize() const { return Viewport->Size(); }
    Vector2 Position() const { return Content->AnchoredPosition(); }

    bool _isDragInProgress = false;
    OrthoBool _inertia, _snapBack;         // running, by axis
    Vector2 _dragSpeed, _snapBackSpeed;    // movement of the content a frame
    Vector2 _snapBackDistance, _snapBackTime, _snapBackProgress;
    Vector2 _anchoredPositionDelta;    // waits for the next update of the scroll state
    Vector2 _totalContentSize, _totalScrollableSize;

private:
    void HandlePress(SceneObject* pressed);
    void HandleBeginDrag(PointerEvent& event);
    void HandleDrag(PointerEvent& event);
    void HandleEndDrag(PointerEvent& event);
    bool ShouldStartDrag(const PointerEvent& event) const;
    void OnResized();
    void UpdateWithInertia();
    void UpdateWithElasticity();
    void UpdateSnapBack();
    void Dampen(OrthoBool axes, Vector2 overshoot);
    void StopAtBounds(OrthoBool axes, Vector2 overshoot);
    void StartSnapBack(float Vector2::*axis, bool OrthoBool::*flag);
    void UpdateScrollBar();
    void OnHorizontalScrollBarValueChanged(float value);
    void OnVerticalScrollBarValueChanged(float value);
    void MoveByBar(Vector2 way);

    Event<> _onScrollStart, _onScrollDragEnd, _onScrollStop;
    Vector2 _prevDragPosition;
    bool _isWritingHorizontalBar = false, _isWritingVerticalBar = false;
    float _horizontalBarValue = 0, _verticalBarValue = 0;
    bool _isUpdatingState = false, _isInited = false, _isSubscribed = false;
};

}    // namespace UISystem

using UISystem::UIScrollView;
