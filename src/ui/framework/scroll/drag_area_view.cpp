#include "ui/framework/scroll/drag_area_view.h"

#include <algorithm>
#include <cmath>

#include "engine/core/log.h"
#include "engine/ui/interface.h"

namespace UISystem {

using Engine::TakesBeginDrag;
using Engine::TakesDrag;
using Engine::TakesEndDrag;

Vector2 UIDragAreaView::Size() {
    if (!_rectangle) _rectangle = Rectangle::On(Host());
    return _rectangle->Size() * Host().Scale().XY();
}

void UIDragAreaView::SetSize(Vector2 size) {
    if (_rectangle)
        _rectangle->SetSizeDelta(size);
    else
        LogWarning("interface", "UIDragAreaView.SetSize: _rectTransforn is null");
}

UIDragAreaView::DragDirection UIDragAreaView::GetDragDirection(const PointerEvent& event) {
    return std::abs(event.Delta.X) > std::abs(event.Delta.Y) ? DragDirection::Horizontal : DragDirection::Vertical;
}

bool UIDragAreaView::IsDraggedBy(int finger) const { return _beginDragData && _beginDragData->Id == finger; }

void UIDragAreaView::OnBeginDrag(PointerEvent& event) {
    const bool isDragged = _beginDragData && Pointers::Current().IsOverInterface(_beginDragData->Id);
    if (event.IsUsed || (isDragged && !IsDraggedBy(event.Id))) return;
    if (_dragState == DragState::Denied) {    // its end went astray: the area was switched off meanwhile
        PointerEvent end = _beginDragData.value_or(event);
        Pointers::Send(_nextDragTarget.Get(), &TakesEndDrag::OnEndDrag, end);
    }
    _beginDragData = event;
    _dragState = DragState::None;
    BeginDragEvent.Raise(event);
}

void UIDragAreaView::Decide(PointerEvent& event) {
    PointerEvent whole = event;
    whole.Delta = event.Position - event.PressPosition;    // a slow finger's last step may point anywhere
    const bool isAllowed =
        AllowedDragDirection == DragDirection::Any || AllowedDragDirection == GetDragDirection(whole);
    _dragState = isAllowed ? DragState::Allowed : DragState::Denied;
    if (isAllowed) return;
    EndDragEvent.Raise(event);
    _nextDragTarget = NextBelow(event.Position);
    PointerEvent begin = _beginDragData.value_or(event);
    Pointers::Send(_nextDragTarget.Get(), &TakesBeginDrag::OnBeginDrag, begin);
}

Handle<SceneObject> UIDragAreaView::NextBelow(Vector2 point) const {
    const std::vector<SceneObject*> hits = Engine::Interface::Current().HitsAt(point);
    const auto own = std::find(hits.begin(), hits.end(), &Host());
    return own == hits.end() || own + 1 == hits.end() ? nullptr : *(own + 1);
}

void UIDragAreaView::OnDrag(PointerEvent& event) {
    if (event.IsUsed || !IsDraggedBy(event.Id)) return;
    if (_dragState == DragState::None) Decide(event);
    if (_dragState == DragState::Allowed)
        DragEvent.Raise(event);
    else
        Pointers::Send(_nextDragTarget.Get(), &TakesDrag::OnDrag, event);
}

void UIDragAreaView::OnEndDrag(PointerEvent& event) {
    if (event.IsUsed || !IsDraggedBy(event.Id)) return;
    if (_dragState == DragState::Denied)
        Pointers::Send(_nextDragTarget.Get(), &TakesEndDrag::OnEndDrag, event);
    else if (_dragState == DragState::Allowed)
        EndDragEvent.Raise(event);
    _nextDragTarget = nullptr;
    _beginDragData.reset();
    _dragState = DragState::None;
}

void UIDragAreaView::OnPointerClick(PointerEvent& event) {
    if (!event.IsUsed) ClickEvent.Raise(event);
}
void UIDragAreaView::OnPointerDown(PointerEvent& event) {
    if (!event.IsUsed) PointerDownEvent.Raise(event);
}
void UIDragAreaView::OnPointerUp(PointerEvent& event) {
    if (!event.IsUsed) PointerUpEvent.Raise(event);
}
void UIDragAreaView::OnPointerExit(PointerEvent& event) {
    if (!event.IsUsed) PointerExitEvent.Raise(event);
}

}    // namespace UISystem
