#pragma once

#include <vector>

#include "engine/core/describe.h"
#include "engine/ui/graphic.h"
#include "engine/ui/pointers.h"

namespace Client::Control {

ENUM(GestureType, std::int32_t, None, Meta, Tap, LongPress)

/// A finger on the control. Positions are screen points.
struct PointerData {
    static constexpr int INVALID_TOUCH_ID = -100;    // nobody is here

    int Id = INVALID_TOUCH_ID;
    Vector2 StartPosition, PrevPosition, CurrentPosition;
    double StartTime = 0;
    float TouchTime = 0;    // seconds held, of real time
    Ref<InterfaceCamera> Camera;

    bool IsFree() const { return Id == INVALID_TOUCH_ID; }
    /// Moved within the last two updates.
    bool Moved() const { return _moveSemaphore > 0; }
    void Tick() { _moveSemaphore -= _moveSemaphore > 0; }
    void MoveTick() { _moveSemaphore = 2; }

private:
    int _moveSemaphore = 0;
};

class IGestureHandler {
public:
    virtual ~IGestureHandler() = default;
};
class ITapGestureHandler : public virtual IGestureHandler {
public:
    virtual void OnTap(Vector2 position, const Ref<InterfaceCamera>& camera) = 0;
};
class ILongPressGestureHandler : public virtual IGestureHandler {
public:
    virtual void OnLongPress(Vector2 position, const Ref<InterfaceCamera>& camera) = 0;
};
class IMetaGestureHandler : public virtual IGestureHandler {
public:
    virtual void OnTouchBegan(Vector2 position, const Ref<InterfaceCamera>& camera) = 0;
    virtual void OnTouchMoved(Vector2 position, const Ref<InterfaceCamera>& camera) = 0;
    virtual void OnTouchEnded(Vector2 position, const Ref<InterfaceCamera>& camera) = 0;
    virtual void OnTouchCanceled(Vector2 position, const Ref<InterfaceCamera>& camera) = 0;
};

/// Reads one kind of movement from the fingers on a control, and tells its handler, a component.
class Gesture : public Object {
public:
    Gesture(GestureType type, Component* handler, int maxTouchCount = 1)
        : Type(type), _handler(handler), _pointers(maxTouchCount) {}

    const GestureType Type;
    Component* Handler() const { return _handler.Get(); }

    void PointerDown(const PointerEvent& event);
    void PointerMoved(const PointerEvent& event);
    void PointerUp(const PointerEvent& event);
    /// Once a frame. Fingers whose lifting was missed are let go when nothing is touched any more.
    void Update(float seconds, bool isAnythingTouched);
    void Cancel();

    bool IsActive() const { return _isActive; }
    void SetActive(bool isActive);    // cancels before it goes to sleep

protected:
    template <class Kind>
    Kind* HandlerAs() const {
        return dynamic_cast<Kind*>(_handler.Get());
    }
    const std::vector<PointerData>& Pointers() const { return _pointers; }

    virtual void OnPointerDown(const PointerData&) {}
    virtual void OnPointerMoved(const PointerData&) {}
    virtual void OnPointerUp(const PointerData&) {}
    virtual void OnPointerCanceled(const PointerData&) {}
    virtual void OnUpdate() {}

private:
    PointerData* Find(int id);

    Handle<Component> _handler;
    std::vector<PointerData> _pointers;
    bool _isActive = true;
};

/// Touched and let go at nearly the same place, soon enough.
class TapGesture : public Gesture {
public:
    explicit TapGesture(Component* handler, float tapTime, float failRadius = 16)
        : Gesture(GestureType::Tap, handler), _tapTime(tapTime), _failRadius(failRadius) {}

protected:
    void OnPointerDown(const PointerData&) override { _hasFailed = false; }
    void OnPointerMoved(const PointerData& pointer) override;
    void OnPointerUp(const PointerData& pointer) override;

private:
    float _tapTime, _failRadius;
    bool _hasFailed = false;
};

/// Held long enough; told once a touch.
class LongPressGesture : public Gesture {
public:
    LongPressGesture(Component* handler, float pressTime)
        : Gesture(GestureType::LongPress, handler), _pressTime(pressTime) {}

protected:
    void OnPointerDown(const PointerData&) override { _isTold = false; }
    void OnUpdate() override;

private:
    float _pressTime;
    bool _isTold = false;
};

/// Passes on the touch as it is.
class MetaGesture : public Gesture {
public:
    explicit MetaGesture(Component* handler) : Gesture(GestureType::Meta, handler) {}

protected:
    void OnPointerDown(const PointerData& pointer) override;
    void OnPointerMoved(const PointerData& pointer) override;
    void OnPointerUp(const PointerData& pointer) override;
    void OnPointerCanceled(const PointerData& pointer) override;
    void OnUpdate() override;
};

/// Taps at the origin when its key is let go.
class KeyboardTapGesture : public Gesture {
public:
    explicit KeyboardTapGesture(Component* handler, int key = ' ') : Gesture(GestureType::Tap, handler, 0), _key(key) {}

protected:
    void OnUpdate() override;

private:
    int _key;
    bool _isHeld = false;
};

/// Steers by keys: a touch that begins at the origin and lies `power` away from it in their direction.
class KeyboardMetaGesture : public Gesture {
public:
    enum class KeySet { Letters, Arrows };    // W, A, S, D

    KeyboardMetaGesture(Component* handler, KeySet keys, float power)
        : Gesture(GestureType::Meta, handler, 0), _keys(keys), _power(power) {}

protected:
    void OnUpdate() override;

private:
    KeySet _keys;
    float _power;
    Vector2 _place;
    bool _isHeld = false;
};

/// An invisible element that catches fingers and hands them to its gestures.
class GestureController : public Touchable,
                          public Engine::TakesPointerDown,
                          public Engine::TakesPointerUp,
                          public Engine::TakesDrag {
public:
    using Gestures = std::vector<Ref<Gesture>>;

    void AddGesture(Ref<Gesture> gesture) { _gestures.push_back(std::move(gesture)); }
    void RemoveGesture(const Ref<Gesture>& gesture) { std::erase(_gestures, gesture); }
    // `None` stands for every type.
    void RemoveGesturesForHandler(const Component* handler, GestureType type = GestureType::None);
    Gestures GetGesturesForHandler(const Component* handler, GestureType type = GestureType::None) const;
    void ChangeGesturesActiveState(const Component* handler, bool isActive);
    void ResetGestures(const Component* handler, GestureType type = GestureType::None);
    void RefreshGestures();    // cancels all

    /// From pixels to the units of the canvas.
    Vector2 Scale();

    void OnPointerDown(PointerEvent& event) override;
    void OnPointerUp(PointerEvent& event) override;
    void OnDrag(PointerEvent& event) override;
    void Update() override;
    void OnApplicationPause(bool isPaused) override;

private:
    Gestures _gestures;
    Vector2 _scale;    // zero until it was asked for
};

}    // namespace Client::Control
