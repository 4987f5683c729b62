#include "gameplay/slingshot/touch_control.h"

using namespace Engine;

namespace Utilities {
namespace {

/// One axis of a drag. The anchor follows an overshoot, so that a drag back is felt at once.
struct Axis {
    float HalfSize, Initial, Least, Most;

    float Progress(float& start, float& finger) const {
        finger = Clamp(finger, -HalfSize, HalfSize);
        const float delta = (finger - start) / HalfSize;
        const float allowed = Clamp(Initial + delta, Least, Most);
        const float overflow = Initial + delta - allowed;
        start = Clamp(start + overflow * HalfSize, -HalfSize, HalfSize);
        return allowed;
    }
};

}    // namespace

Vector2 TouchControl::LocalPoint(const PointerEvent& event) const {
    Vector2 local;
    ScreenToLocal(*Rectangle::On(Host()), event.Position, event.PressCamera.Get(), local);
    return local;
}

void TouchControl::OnPointerDown(PointerEvent& event) {
    if (_pointerID != INVALID_POINTER_ID) return;
    _pointerID = event.Id;
    _halfSize = Rectangle::On(Host())->Size() * 0.5f;
    _startLocalPosition = _moveLocalPosition = LocalPoint(event);
    OnControlStarted.Raise();
}

void TouchControl::OnDrag(PointerEvent& event) {
    if (event.Id != _pointerID) return;
    _moveLocalPosition = LocalPoint(event);
    const Mask& mask = _progressMask;
    const Axis x{_halfSize.X, _initialProgress.X, -_maxProgress.X * mask.HorizontalNegative,
                 _maxProgress.X * mask.HorizontalPositive};
    const Axis y{_halfSize.Y, _initialProgress.Y, -_maxProgress.Y * mask.VerticalNegative,
                 _maxProgress.Y * mask.VerticalPositive};
    _updatedProgress = {x.Progress(_startLocalPosition.X, _moveLocalPosition.X),
                        y.Progress(_startLocalPosition.Y, _moveLocalPosition.Y)};
    OnControlMoved.Raise(_updatedProgress);
}

void TouchControl::OnPointerUp(PointerEvent& event) {
    if (event.Id == _pointerID) Cancel();
}

void TouchControl::Cancel() {
    if (_pointerID == INVALID_POINTER_ID) return;
    _initialProgress = _updatedProgress;
    _startLocalPosition = _moveLocalPosition = Vector2::Zero();
    _pointerID = INVALID_POINTER_ID;
    OnControlEnded.Raise();
}

void TouchControl::OnApplicationPause(bool isPaused) {
    if (isPaused) Cancel();
}

}    // namespace Utilities
