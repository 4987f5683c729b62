/*
 * Turns pointers and keys into taps, long presses and drags for handlers. The controller passes
 * its events and frames on to its gestures; Gesture keeps a slot for each finger and calls the
 * hooks that the kinds override. The kinds for keys read the keyboard in OnUpdate instead. A slot
 * goes from down through moves to up or cancel and is then emptied, and an empty slot is
 * recognised by its invalid id.
 */
#include "gameplay/input/gesture.h"

#include <algorithm>

#include "engine/scene/time.h"
#include "engine/ui/interface.h"
#include "engine/ui/keys.h"

namespace Client::Control {

// ---- All gestures

PointerData* Gesture::Find(int id) {
    // Asked for INVALID_TOUCH_ID, this finds an empty slot, which is how PointerDown gets one.
    const auto found = std::find_if(_pointers.begin(), _pointers.end(), [id](const auto& p) { return p.Id == id; });
    return found == _pointers.end() ? nullptr : &*found;
}

void Gesture::PointerDown(const PointerEvent& event) {
    PointerData* free = Find(PointerData::INVALID_TOUCH_ID);
    // Fingers beyond the number of slots are ignored, and so are those that land while the gesture
    // is off; their later moves find no slot.
    if (!free || !_isActive) return;
    *free = {};
    free->Id = event.Id;
    free->StartPosition = free->PrevPosition = free->CurrentPosition = event.Position;
    free->StartTime = Time::Now();
    free->Camera = event.PressCamera;
    OnPointerDown(*free);
}

void Gesture::PointerMoved(const PointerEvent& event) {
    PointerData* pointer = Find(event.Id);
    if (!pointer) return;
    pointer->PrevPosition = std::exchange(pointer->CurrentPosition, event.Position);
    OnPointerMoved(*pointer);
    pointer->MoveTick();
}

void Gesture::PointerUp(const PointerEvent& event) {
    // The last position counts as a move first, so a finger lifted too far away still fails its
    // tap.
    PointerMoved(event);
    // Looked up again, as a handler told of the move may have cancelled this pointer.
    PointerData* pointer = Find(event.Id);
    if (!pointer) return;
    OnPointerUp(*pointer);
    *pointer = {};
}

void Gesture::Update(float seconds, bool isAnythingTouched) {
    bool isHeld = false;
    for (PointerData& pointer : _pointers) {
        if (pointer.IsFree()) continue;
        isHeld = true;
        pointer.TouchTime += seconds;
        pointer.Tick();
    }
    // Runs after the times have grown, so a long press is told in the very frame in which it is
    // due.
    OnUpdate();
    // A slot still held while nothing is touched has missed its end, and would otherwise stay
    // taken.
    if (isHeld && !isAnythingTouched) Cancel();
}

void Gesture::Cancel() {
    for (PointerData& pointer : _pointers) {
        if (pointer.IsFree()) continue;
        const PointerData cancelled = std::exchange(pointer, {});    // its handler may cancel again
        OnPointerCanceled(cancelled);
    }
}

void Gesture::SetActive(bool isActive) {
    // Comes before the flag changes, so handlers hear of the cancelling while the gesture still
    // counts as active.
    if (!isActive) Cancel();
    _isActive = isActive;
}

// ---- Kinds

void TapGesture::OnPointerMoved(const PointerData& pointer) {
    // Measured from the start and remembered: a finger that strays and comes back is no tap.
    // Comparing squares spares the root.
    const Vector2 way = pointer.CurrentPosition - pointer.StartPosition;
    if (way.SquaredLength() > _failRadius * _failRadius) _hasFailed = true;
}

void TapGesture::OnPointerUp(const PointerData& pointer) {
    if (_hasFailed || pointer.TouchTime > _tapTime) return;
    if (auto* handler = HandlerAs<ITapGestureHandler>()) handler->OnTap(pointer.CurrentPosition, pointer.Camera);
}

void LongPressGesture::OnUpdate() {
    for (const PointerData& pointer : Pointers()) {
        // Told while the finger is still down; _isTold keeps it from being told again in the next
        // frame.
        if (pointer.IsFree() || _isTold || pointer.TouchTime < _pressTime) continue;
        _isTold = true;
        if (auto* handler = HandlerAs<ILongPressGestureHandler>())
            handler->OnLongPress(pointer.CurrentPosition, pointer.Camera);
    }
}

void MetaGesture::OnPointerDown(const PointerData& pointer) {
    if (auto* handler = HandlerAs<IMetaGestureHandler>()) handler->OnTouchBegan(pointer.StartPosition, pointer.Camera);
}
void MetaGesture::OnPointerMoved(const PointerData& pointer) {
    if (auto* handler = HandlerAs<IMetaGestureHandler>())
        handler->OnTouchMoved(pointer.CurrentPosition, pointer.Camera);
}
void MetaGesture::OnPointerUp(const PointerData& pointer) {
    if (auto* handler = HandlerAs<IMetaGestureHandler>())
        handler->OnTouchEnded(pointer.CurrentPosition, pointer.Camera);
}
void MetaGesture::OnPointerCanceled(const PointerData& pointer) {
    if (auto* handler = HandlerAs<IMetaGestureHandler>())
        handler->OnTouchCanceled(pointer.CurrentPosition, pointer.Camera);
}
void MetaGesture::OnUpdate() {
    // Moves come as events, and a resting finger sends none, so its last place is told again each
    // frame.
    for (const PointerData& pointer : Pointers())    // a finger that rests still steers
        if (!pointer.IsFree() && !pointer.Moved()) OnPointerMoved(pointer);
}

// ---- By keys

void KeyboardTapGesture::OnUpdate() {
    // Counts as held only while active. If the gesture is switched off with the key down, the hold
    // is forgotten without a tap, and a tap is told when the key is let go.
    const bool wasHeld = std::exchange(_isHeld, IsActive() && Keys::Current().IsDown(_key));
    if (!wasHeld || _isHeld || !IsActive()) return;
    if (auto* handler = HandlerAs<ITapGestureHandler>()) handler->OnTap({}, nullptr);
}

void KeyboardMetaGesture::OnUpdate() {
    const Keys& keys = Keys::Current();
    const auto isDown = [&](char letter, Keys::Arrow arrow) {
        return keys.IsDown(_keys == KeySet::Letters ? int(letter) : int(arrow));
    };
    Vector2 way;
    if (IsActive()) {
        // With both keys of a pair down, left wins over right and down over up.
        way.X = isDown('a', Keys::Left) ? -1 : isDown('d', Keys::Right) ? 1 : 0;
        way.Y = isDown('s', Keys::Down) ? -1 : isDown('w', Keys::Up) ? 1 : 0;
    }
    auto* handler = HandlerAs<IMetaGestureHandler>();
    if (!handler) return;

    // Being switched off leaves way at zero, so a hold under way ends here like one whose keys
    // were let go.
    const bool wasHeld = std::exchange(_isHeld, way != Vector2::Zero());
    if (_isHeld) {
        if (!wasHeld) handler->OnTouchBegan({}, nullptr);
        // Normalized, so two keys at once reach no farther than one: (1, 1) becomes about (0.71,
        // 0.71) before the power. The place is kept because the end is told with it.
        _place = way.Normalized() * _power;
        handler->OnTouchMoved(_place, nullptr);
    } else if (wasHeld) {
        handler->OnTouchEnded(_place, nullptr);
    }
}

// ---- The element

GestureController::Gestures GestureController::GetGesturesForHandler(const Component* handler, GestureType type) const {
    // None as the type matches all types. The result is a list of its own, so callers may remove
    // gestures while they walk through it.
    Gestures found;
    std::copy_if(_gestures.begin(), _gestures.end(), std::back_inserter(found), [=](const Ref<Gesture>& gesture) {
        return gesture->Handler() == handler && (type == GestureType::None || gesture->Type == type);
    });
    return found;
}

void GestureController::RemoveGesturesForHandler(const Component* handler, GestureType type) {
    for (const Ref<Gesture>& gesture : GetGesturesForHandler(handler, type)) RemoveGesture(gesture);
}

void GestureController::ChangeGesturesActiveState(const Component* handler, bool isActive) {
    for (const Ref<Gesture>& gesture : GetGesturesForHandler(handler)) gesture->SetActive(isActive);
}

void GestureController::ResetGestures(const Component* handler, GestureType type) {
    for (const Ref<Gesture>& gesture : GetGesturesForHandler(handler, type)) gesture->Cancel();
}

void GestureController::RefreshGestures() {
    for (const Ref<Gesture>& gesture : Gestures(_gestures)) gesture->Cancel();
}

Vector2 GestureController::Scale() {
    // Zero means not worked out yet; after the first call the value is kept.
    if (_scale != Vector2::Zero()) return _scale;
    const Ref<CanvasScaler> scaler = Host().FindAbove<CanvasScaler>();
    const Vector2 screen = Engine::Interface::Current().ScreenSize();
    if (!scaler || screen.X <= 0 || screen.Y <= 0) return _scale = Vector2::One();
    // From screen pixels to the canvas's units: a reference width of 1920 on a screen 960 wide
    // gives 2.
    return _scale = scaler->ReferenceResolution() * Vector2{1 / screen.X, 1 / screen.Y};
}

// Gestures may come and go while they are told, so each round runs over a copy.
void GestureController::OnPointerDown(PointerEvent& event) {
    for (const Ref<Gesture>& gesture : Gestures(_gestures)) gesture->PointerDown(event);
}
void GestureController::OnPointerUp(PointerEvent& event) {
    for (const Ref<Gesture>& gesture : Gestures(_gestures)) gesture->PointerUp(event);
}
void GestureController::OnDrag(PointerEvent& event) {
    for (const Ref<Gesture>& gesture : Gestures(_gestures)) gesture->PointerMoved(event);
}

void GestureController::Update() {
    if (_gestures.empty()) return;
    // Keys count as touches here, so a gesture is cancelled only when no finger and no key is
    // down.
    const bool isAnythingTouched = Engine::Pointers::Current().TouchCount() > 0 || Keys::Current().IsAnyDown();
    for (const Ref<Gesture>& gesture : Gestures(_gestures))
        gesture->Update(Time::RealFrameSeconds(), isAnythingTouched);
}

void GestureController::OnApplicationPause(bool isPaused) {
    // Pausing cancels what is held, through SetActive, and coming back makes each gesture active.
    for (const Ref<Gesture>& gesture : Gestures(_gestures)) gesture->SetActive(!isPaused);
}

}    // namespace Client::Control
