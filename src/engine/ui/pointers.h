#pragma once

#include <map>
#include <vector>

#include "engine/core/event.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/canvas.h"

namespace Engine {

/// What a finger or the mouse does. Positions are screen pixels, y up.
struct PointerEvent {
    int Id = 0;
    Vector2 Position;
    Vector2 Delta;    // since the previous event of this pointer
    Vector2 PressPosition;
    Ref<InterfaceCamera> PressCamera;
    bool IsUsed = false;    // a component sets it to tell the later ones on its object to keep out
};

/// Components that want pointer events derive from these. A press goes to the front-most element under
/// the finger, or to the nearest object above it with such a component, even if that then does nothing.
struct TakesPointerEnter {
    virtual void OnPointerEnter(PointerEvent& event) = 0;
};
struct TakesPointerExit {
    virtual void OnPointerExit(PointerEvent& event) = 0;
};
struct TakesPointerDown {
    virtual void OnPointerDown(PointerEvent& event) = 0;
};
struct TakesPointerUp {
    virtual void OnPointerUp(PointerEvent& event) = 0;
};
struct TakesPointerClick {
    virtual void OnPointerClick(PointerEvent& event) = 0;
};
struct TakesBeginDrag {
    virtual void OnBeginDrag(PointerEvent& event) = 0;
};
struct TakesDrag {
    virtual void OnDrag(PointerEvent& event) = 0;
    virtual bool FollowsEveryPixel() const { return false; }    // else a drag begins beyond the threshold
};
struct TakesEndDrag {
    virtual void OnEndDrag(PointerEvent& event) = 0;
};

/// The fingers on the screen; the mouse counts as one. A window and a test call the same three
/// functions. Moves go out as they come in, so call Move once a frame for each finger that has moved.
class Pointers : public Object {
public:
    static Pointers& Current();    // of the running game

    void Down(int id, Vector2 position);
    void Move(int id, Vector2 position);
    void Up(int id, Vector2 position);
    void Tap(Vector2 position, int id = 0);

    int TouchCount() const { return int(_fingers.size()); }
    int PressCount() const { return _pressCount; }    // since the start; tells a new touch from an old one
    bool IsOverInterface(int id) const;               // it went down on an element
    struct Lift {
        Vector2 Position;
        double Time = -1e9;    // of the game, in seconds
    };
    const Lift& LastLift() const { return _lastLift; }    // of a finger that had dragged nothing
    Vector2 MousePosition() const { return _mouse; }      // also while nothing is pressed; else the first finger's

    /// Raised for each new press with the front-most element under it, or null, before that hears of it.
    Event<SceneObject*>& OnPress() { return _onPress; }

    /// Hands an event to the components of exactly this object that take its kind; false when none does.
    template <class Kind>
    static bool Send(SceneObject* object, void (Kind::*method)(PointerEvent&), PointerEvent& event);

    /// How far a finger moves before it drags, in pixels.
    float DragThreshold = 10;

private:
    /// One press, from the touch to the lifting.
    struct Finger : Object {
        PointerEvent Event;
        Handle<SceneObject> Pressed, Dragged;
        std::vector<Handle<SceneObject>> Hovered;    // from the front-most element up
        float Threshold = 0;
        bool MayClick = false, IsDragging = false, IsOnInterface = false;
    };

    bool IsDown(const Finger& finger) const;
    void Hover(Finger& finger, SceneObject* front);

    std::map<int, Ref<Finger>> _fingers;
    Vector2 _mouse;
    Lift _lastLift;
    int _pressCount = 0;
    Event<SceneObject*> _onPress;
};

void ReportFailedHandler(SceneObject& object, const std::exception& error);

template <class Kind>
bool Pointers::Send(SceneObject* object, void (Kind::*method)(PointerEvent&), PointerEvent& event) {
    if (!object) return false;

    bool isTaken = false;
    event.IsUsed = false;
    for (const Found<Kind> found : object->FindAll<Kind>()) {
        auto* component = dynamic_cast<Component*>(found);
        if (!component || !component->IsLive()) continue;
        isTaken = true;
        const Ref<Component> kept = component;
        try {
            (found->*method)(event);
        } catch (const std::exception& error) {
            ReportFailedHandler(*object, error);
        }
    }
    return isTaken;
}

}    // namespace Engine

using Engine::PointerEvent;
using Engine::Pointers;
