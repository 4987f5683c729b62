#pragma once

#include <string>

#include "engine/animation/tween.h"
#include "engine/core/event.h"
#include "engine/core/text.h"
#include "engine/ui/graphic.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "engine/ui/pointers.h"

namespace Engine {

/// What makes an object clickable. While it is not interactable it still takes presses, so that
/// nothing behind it gets them.
class PressControl : public Component, public TakesPointerDown, public TakesPointerUp, public TakesPointerClick {
public:
    bool IsInteractable() const { return _isInteractable; }
    void SetInteractable(bool isInteractable) { _isInteractable = isInteractable; }
    Event<>& OnClick() { return _onClick; }

    /// The graphic that shows the control's state; the one on the same object when none was given.
    Ref<Graphic> TargetGraphic() const;

    void OnPointerDown(PointerEvent&) override {}
    void OnPointerUp(PointerEvent&) override {}
    void OnPointerClick(PointerEvent& event) override;

private:
    bool _isInteractable = true;
    Event<> _onClick;
};

/// A switch. Its knob slides to the side and its back changes colour; both may be missing.
class Toggle : public Component, public TakesPointerClick {
public:
    bool IsOn() const { return _isOn; }
    void SetOn(bool isOn);          // tells when it changes
    void SetSilently(bool isOn);    // tells nobody
    bool IsInteractable() const { return _isInteractable; }
    void SetInteractable(bool isInteractable) { _isInteractable = isInteractable; }
    Event<bool>& OnChanged() { return _onChanged; }

    void SetKnob(const Ref<Rectangle>& knob);    // it stands where it belongs when the switch is off
    void SetBack(const Ref<Graphic>& back, Color on, Color off);

    void OnPointerClick(PointerEvent& event) override;

private:
    void Show(float share);

    bool _isOn = false, _isInteractable = true;
    float _shown = 0;           // 0 off, 1 on
    float _knobDistance = 0;    // from either side
    Ref<ValueTween<float>> _slide;
    Event<bool> _onChanged;
    Handle<Rectangle> _knob;
    Handle<Graphic> _back;
    Color _backOn, _backOff;
};

/// A line to type in. One has the keyboard at a time; a tap elsewhere ends the editing.
class TextInput : public Component, public TakesPointerClick {
public:
    const std::string& Written() const { return _text; }
    void SetText(const Text& text);
    void SetCharacterLimit(int limit);
    void SetLabels(const Ref<Label>& text, const Ref<Label>& placeholder);    // tags are shown as they are typed

    Event<const std::string&>& OnSelected() { return _onSelected; }
    Event<const std::string&>& OnChanged() { return _onChanged; }
    Event<const std::string&>& OnSubmitted() { return _onSubmitted; }
    Event<const std::string&>& OnEditingEnded() { return _onEditingEnded; }

    void Select();
    void EndEditing();
    bool IsEditing() const;
    /// The one that has the keyboard, or none. The window hands it what is typed.
    static TextInput* Editing();
    void Type(std::string_view text);
    void EraseLast();
    void Submit();

    void OnPointerClick(PointerEvent&) override { Select(); }
    void OnActivated() override { Show(); }
    void OnDeactivated() override { EndEditing(); }

private:
    void Write(std::u32string letters);
    void Show();
    void OnPress(SceneObject* element);

    std::string _text;
    int _limit = 0;
    Handle<Label> _label, _placeholder;
    Event<const std::string&> _onSelected, _onChanged, _onSubmitted, _onEditingEnded;
};

/// Shows a place in something longer than its window, and moves it by its handle.
class ScrollBar : public Component, public TakesPointerDown, public TakesDrag {
public:
    enum class Direction { LeftToRight, RightToLeft, BottomToTop, TopToBottom };

    float Value() const { return _value; }    // 0…1
    void SetValue(float value);               // tells also when code sets it
    float HandleSize() const { return _size; }
    void SetHandleSize(float size);
    void SetDirection(Direction direction);
    void SetHandle(const Ref<Rectangle>& handle);
    Event<float>& OnValueChanged() { return _onValueChanged; }

    void OnPointerDown(PointerEvent&) override {}
    void OnDrag(PointerEvent& event) override;

private:
    void Show();

    float _value = 0, _size = 1;
    Direction _direction = Direction::LeftToRight;
    Handle<Rectangle> _handle;
    Event<float> _onValueChanged;
};

}    // namespace Engine

using Engine::PressControl;
using Engine::ScrollBar;
using Engine::TextInput;
using Engine::Toggle;
