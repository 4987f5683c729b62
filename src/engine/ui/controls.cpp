#include "engine/ui/controls.h"

namespace Engine {

Ref<Graphic> PressControl::TargetGraphic() const { return Host().Find<Graphic>(); }

void PressControl::OnPointerClick(PointerEvent&) {
    if (_isInteractable) _onClick.Raise();
}

// ---------------------------------------------------------------- toggle

void Toggle::SetOn(bool isOn) {
    if (isOn == _isOn) return;
    SetSilently(isOn);
    _onChanged.Raise(isOn);
}
void Toggle::SetSilently(bool isOn) {
    _isOn = isOn;
    if (_slide) _slide->Pause();
    Show(isOn ? 1 : 0);
}
void Toggle::SetKnob(const Ref<Rectangle>& knob) {
    _knob = knob;
    _knobDistance = knob ? knob->OffsetMin().X : 0;
    Show(_shown);
}
void Toggle::SetBack(const Ref<Graphic>& back, Color on, Color off) {
    _back = back;
    _backOn = on;
    _backOff = off;
    Show(_shown);
}

void Toggle::OnPointerClick(PointerEvent&) {
    if (!_isInteractable) return;
    constexpr float Seconds = 0.12f;
    const float before = _shown;
    SetOn(!_isOn);
    if (_shown == before) return;    // a handler has switched it back
    if (!_slide)
        _slide = TweenValue<float>(
            this, [this] { return _shown; }, [this](float share) { Show(share); }, 1, Seconds);
    _slide->SetStart(before);
    _slide->SetEnd(_isOn ? 1 : 0);
    _slide->Restart();
    Show(before);
}

void Toggle::Show(float share) {
    _shown = share;
    if (_knob) {
        _knob->SetPivot({share, _knob->Pivot().Y});
        _knob->SetAnchors({share, _knob->AnchorMin().Y}, {share, _knob->AnchorMax().Y});
        _knob->SetAnchoredPosition({_knobDistance * (1 - 2 * share), _knob->AnchoredPosition().Y});
    }
    if (_back) _back->SetTint(Lerp(_backOff, _backOn, share));
}

// ---------------------------------------------------------------- text input

namespace {
Handle<TextInput> editing;
}

TextInput* TextInput::Editing() { return editing.Get(); }
bool TextInput::IsEditing() const { return editing == this; }

void TextInput::SetLabels(const Ref<Label>& text, const Ref<Label>& placeholder) {
    _label = text;
    _placeholder = placeholder;
    if (text) {
        TextStyle style = text->Style();
        style.IsPlain = true;
        text->SetStyle(std::move(style));
    }
    Show();
}
void TextInput::SetText(const Text& text) { Write(DecodeUtf8(text.OrEmpty())); }
void TextInput::SetCharacterLimit(int limit) {
    _limit = limit;
    Write(DecodeUtf8(_text));
}

void TextInput::Select() {
    if (IsEditing()) return;
    if (editing) editing->EndEditing();
    editing = this;
    Pointers::Current().OnPress().Attach(Bind<&TextInput::OnPress>(this));
    Show();
    _onSelected.Raise(_text);
}

void TextInput::EndEditing() {
    if (!IsEditing()) return;
    editing = nullptr;
    Pointers::Current().OnPress().Detach(Bind<&TextInput::OnPress>(this));
    Show();
    _onEditingEnded.Raise(_text);
}

void TextInput::OnPress(SceneObject* element) {
    if (!element || !element->IsBelow(Host())) EndEditing();
}

void TextInput::Type(std::string_view text) {
    std::u32string letters = DecodeUtf8(_text);
    for (const char32_t letter : DecodeUtf8(text)) {
        if (letter >= U' ' && letter != 127) letters += letter;
    }
    Write(std::move(letters));
}

void TextInput::EraseLast() {
    std::u32string letters = DecodeUtf8(_text);
    if (!letters.empty()) letters.pop_back();
    Write(std::move(letters));
}

void TextInput::Submit() {
    const Ref<TextInput> kept = this;
    _onSubmitted.Raise(_text);
    EndEditing();
}

void TextInput::Write(std::u32string letters) {
    if (_limit > 0 && letters.size() > std::size_t(_limit)) letters.resize(_limit);
    std::string text = EncodeUtf8(letters);
    if (text == _text) return;
    _text = std::move(text);
    Show();
    _onChanged.Raise(_text);
}

void TextInput::Show() {
    if (_label) _label->SetText(IsEditing() ? _text + "|" : _text);
    if (_placeholder) _placeholder->SetEnabled(_text.empty() && !IsEditing());
}

// ---------------------------------------------------------------- scroll bar

void ScrollBar::SetValue(float value) {
    value = Clamp01(value);
    if (value == _value) return;
    _value = value;
    Show();
    _onValueChanged.Raise(value);
}
void ScrollBar::SetHandleSize(float size) {
    _size = Clamp01(size);
    Show();
}
void ScrollBar::SetDirection(Direction direction) {
    _direction = direction;
    Show();
}
void ScrollBar::SetHandle(const Ref<Rectangle>& handle) {
    _handle = handle;
    Show();
}

void ScrollBar::OnDrag(PointerEvent& event) {
    const Rect area = Rectangle::On(Host())->WorldArea();
    const bool isAcross = _direction == Direction::LeftToRight || _direction == Direction::RightToLeft;
    const float room = (isAcross ? area.Width() : area.Height()) * (1 - _size);
    if (room <= 0) return;

    const float way = isAcross ? event.Delta.X : event.Delta.Y;
    const bool isForward = _direction == Direction::LeftToRight || _direction == Direction::BottomToTop;
    SetValue(_value + (isForward ? way : -way) / room);
}

void ScrollBar::Show() {
    if (!_handle) return;
    const bool isForward = _direction == Direction::LeftToRight || _direction == Direction::BottomToTop;
    const float start = (isForward ? _value : 1 - _value) * (1 - _size);
    if (_direction == Direction::LeftToRight || _direction == Direction::RightToLeft)
        _handle->SetAnchors({start, 0}, {start + _size, 1});
    else
        _handle->SetAnchors({0, start}, {1, start + _size});
}

}    // namespace Engine
