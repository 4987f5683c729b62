#include "engine/ui/pointers.h"

#include <algorithm>

#include "engine/core/log.h"
#include "engine/scene/runtime.h"
#include "engine/scene/time.h"
#include "engine/ui/interface.h"

namespace Engine {

namespace {

/// The object itself or the nearest one above it with a live component that takes this kind.
template <class Kind>
SceneObject* TakerAbove(SceneObject* object) {
    for (; object; object = object->Parent()) {
        for (const Ref<Component>& component : object->Components()) {
            if (component->IsLive() && dynamic_cast<Kind*>(component.Get())) return object;
        }
    }
    return nullptr;
}

bool FollowsEveryPixel(const SceneObject* object) {
    return object && std::ranges::any_of(object->FindAll<TakesDrag>(), &TakesDrag::FollowsEveryPixel);
}

SceneObject* FrontMost(Vector2 position) {
    const std::vector<SceneObject*> hits = Interface::Current().HitsAt(position);
    return hits.empty() ? nullptr : hits.front();
}

}    // namespace

void ReportFailedHandler(SceneObject& object, const std::exception& error) {
    LogError("interface", "a pointer handler of ", object.Name(), " failed: ", error.what());
}

Pointers& Pointers::Current() { return Runtime::Current().Part<Pointers>(); }

void Pointers::Down(int id, Vector2 position) {
    if (_fingers.contains(id)) Up(id, position);    // its lifting was missed
    if (id == 0) _mouse = position;

    ++_pressCount;
    Handle<SceneObject> front = FrontMost(position);
    const Ref<Finger> finger = Make<Finger>();
    finger->Event = {
        .Id = id, .Position = position, .PressPosition = position, .PressCamera = Interface::Current().Camera()};
    finger->IsOnInterface = front != nullptr;
    finger->MayClick = true;
    _fingers[id] = finger;
    _onPress.Raise(front.Get());
    if (!IsDown(*finger)) return;    // a handler lifted it
    if (finger->IsOnInterface && (!front || !front->IsActive())) front = FrontMost(position);

    PointerEvent event = finger->Event;
    Hover(*finger, front.Get());
    if (!IsDown(*finger)) return;

    SceneObject* pressed = TakerAbove<TakesPointerDown>(front.Get());
    finger->Pressed = pressed ? pressed : TakerAbove<TakesPointerClick>(front.Get());
    finger->Dragged = TakerAbove<TakesDrag>(front.Get());
    finger->Threshold = FollowsEveryPixel(finger->Dragged.Get()) ? 0 : DragThreshold;
    Send(pressed, &TakesPointerDown::OnPointerDown, event);
}

void Pointers::Move(int id, Vector2 position) {
    if (id == 0) _mouse = position;
    const auto found = _fingers.find(id);
    if (found == _fingers.end() || found->second->Event.Position == position) return;

    const Ref<Finger> finger = found->second;
    finger->Event.Delta = position - finger->Event.Position;
    finger->Event.Position = position;
    Hover(*finger, FrontMost(position));
    if (!IsDown(*finger)) return;    // a handler lifted it

    PointerEvent event = finger->Event;
    if (!finger->IsDragging) {
        const Vector2 way = position - event.PressPosition;
        if (!finger->Dragged || way.SquaredLength() < finger->Threshold * finger->Threshold) return;
        finger->IsDragging = true;
        // It begins where the finger came that far, so that nothing of a quick swipe is lost to a slow frame.
        PointerEvent begin = event;
        if (finger->Threshold > 0) begin.Position = event.PressPosition + way * (finger->Threshold / way.Length());
        Send(finger->Dragged.Get(), &TakesBeginDrag::OnBeginDrag, begin);
        if (!IsDown(*finger)) return;
        if (finger->Pressed != finger->Dragged) {
            const Handle<SceneObject> released = finger->Pressed;
            finger->Pressed = nullptr;
            finger->MayClick = false;
            Send(released.Get(), &TakesPointerUp::OnPointerUp, event);
            if (!IsDown(*finger)) return;
        }
    }
    Send(finger->Dragged.Get(), &TakesDrag::OnDrag, event);
}

void Pointers::Up(int id, Vector2 position) {
    const auto found = _fingers.find(id);
    if (found == _fingers.end()) return;

    const Ref<Finger> finger = found->second;    // a handler may press the same one anew
    _fingers.erase(found);
    if (!finger->IsDragging) _lastLift = {position, Time::RealNow()};
    finger->Event.Delta = position - finger->Event.Position;
    finger->Event.Position = position;
    PointerEvent event = finger->Event;

    SceneObject* under = FrontMost(position);
    const Handle<SceneObject> clicked = TakerAbove<TakesPointerClick>(under);
    Send(finger->Pressed.Get(), &TakesPointerUp::OnPointerUp, event);
    if (finger->MayClick && clicked && clicked == finger->Pressed)
        Send(clicked.Get(), &TakesPointerClick::OnPointerClick, event);
    if (finger->IsDragging) Send(finger->Dragged.Get(), &TakesEndDrag::OnEndDrag, event);
    Hover(*finger, nullptr);
}

void Pointers::Tap(Vector2 position, int id) {
    Down(id, position);
    Up(id, position);
}

bool Pointers::IsOverInterface(int id) const {
    const auto found = _fingers.find(id);
    return found != _fingers.end() && found->second->IsOnInterface;
}

bool Pointers::IsDown(const Finger& finger) const {
    const auto found = _fingers.find(finger.Event.Id);
    return found != _fingers.end() && found->second == &finger;
}

/// Objects are left from the front-most one up and entered the same way. What both branches share
/// notices nothing, so moving onto an element's own child does not leave the element.
void Pointers::Hover(Finger& finger, SceneObject* front) {
    std::vector<Handle<SceneObject>> branch;
    for (SceneObject* object = front; object; object = object->Parent()) branch.push_back(object);
    if (branch == finger.Hovered) return;

    const std::vector<Handle<SceneObject>> before = std::exchange(finger.Hovered, branch);
    PointerEvent event = finger.Event;
    for (const Handle<SceneObject>& left : before) {
        if (std::find(branch.begin(), branch.end(), left) == branch.end())
            Send(left.Get(), &TakesPointerExit::OnPointerExit, event);
    }
    for (const Handle<SceneObject>& entered : branch) {
        if (std::find(before.begin(), before.end(), entered) == before.end())
            Send(entered.Get(), &TakesPointerEnter::OnPointerEnter, event);
    }
}

}    // namespace Engine
