#pragma once

#include "engine/core/event.h"
#include "engine/ui/pointers.h"

namespace Utilities {

/// A pad that turns a one-finger drag into a progress on two axes. It keeps its value for the next drag.
class TouchControl : public Component,
                     public Engine::TakesPointerDown,
                     public Engine::TakesDrag,
                     public Engine::TakesPointerUp {
public:
    Event<> OnControlStarted;
    Event<Vector2> OnControlMoved;
    Event<> OnControlEnded;

    /// Shares of the largest progress that each side allows; 0 forbids it.
    struct Mask {
        float HorizontalNegative = 1, HorizontalPositive = 1;
        float VerticalNegative = 1, VerticalPositive = 1;
    };

    void SetupInitialProgress(Vector2 progress) { _initialProgress = _updatedProgress = progress; }
    void SetupMaxProgress(Vector2 progress) { _maxProgress = progress; }
    void SetProgressMask(Mask mask) { _progressMask = mask; }

    void OnPointerDown(PointerEvent& event) override;
    void OnDrag(PointerEvent& event) override;
    bool FollowsEveryPixel() const override { return true; }    // small corrections count
    void OnPointerUp(PointerEvent& event) override;
    void Cancel();    // the finger was taken away by something else

    void OnDeactivated() override { Cancel(); }    // no pointer event reaches it any more
    void OnApplicationPause(bool isPaused) override;

private:
    static constexpr int INVALID_POINTER_ID = -100;

    Vector2 LocalPoint(const PointerEvent& event) const;

    Vector2 _startLocalPosition, _moveLocalPosition;
    Vector2 _halfSize;
    Vector2 _initialProgress, _updatedProgress;
    Vector2 _maxProgress = Vector2::One();
    Mask _progressMask;
    int _pointerID = INVALID_POINTER_ID;
};

}    // namespace Utilities

namespace Game {

/// A pad for letting go: both sides are always allowed.
using BallReleaseControl = Utilities::TouchControl;

}    // namespace Game
