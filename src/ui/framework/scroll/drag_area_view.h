#pragma once

#include <optional>

#include "engine/ui/pointers.h"
#include "engine/ui/rectangle.h"

namespace UISystem {

/// Takes the drags along one axis and hands the others to what lies directly beneath it. So a list
/// that moves up and down can stand on a page that moves sideways. It follows one finger at a time.
class UIDragAreaView : public Component,
                       public Engine::TakesBeginDrag,
                       public Engine::TakesDrag,
                       public Engine::TakesEndDrag,
                       public Engine::TakesPointerClick,
                       public Engine::TakesPointerDown,
                       public Engine::TakesPointerUp,
                       public Engine::TakesPointerExit {
public:
    enum class DragDirection { Any, Horizontal, Vertical };
    enum class DragState { None, Allowed, Denied };
    using DragAreaDelegate = Event<PointerEvent&>;

    DragDirection AllowedDragDirection = DragDirection::Any;

    DragAreaDelegate BeginDragEvent;    // before the direction is known; a drag that is handed on ends at once
    DragAreaDelegate DragEvent, EndDragEvent, ClickEvent, PointerDownEvent, PointerUpEvent, PointerExitEvent;

    Vector2 Size();
    void SetSize(Vector2 size);    // once Size has been read
    static DragDirection GetDragDirection(const PointerEvent& event);

    void OnBeginDrag(PointerEvent& event) override;
    void OnDrag(PointerEvent& event) override;
    void OnEndDrag(PointerEvent& event) override;
    void OnPointerClick(PointerEvent& event) override;
    void OnPointerDown(PointerEvent& event) override;
    void OnPointerUp(PointerEvent& event) override;
    void OnPointerExit(PointerEvent& event) override;

private:
    bool IsDraggedBy(int finger) const;
    void Decide(PointerEvent& event);
    Handle<SceneObject> NextBelow(Vector2 point) const;

    DragState _dragState = DragState::None;
    Handle<SceneObject> _nextDragTarget;
    std::optional<PointerEvent> _beginDragData;
    Handle<Rectangle> _rectangle;
};

}    // namespace UISystem

using UISystem::UIDragAreaView;
