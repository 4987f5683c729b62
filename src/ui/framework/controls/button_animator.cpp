/*
 * Moves its host's scale in answer to the events of one button. SwitchHandles hooks the handlers
 * up while the component is active. A handler then picks one of five movements, and Play runs it
 * from the present size to a size of the style. All five write the same scale, so only one may run
 * at a time.
 */
#include "ui/framework/controls/button_animator.h"

#include "ui/framework/controls/button.h"

namespace UISystem {

/// Halfway it has moved twice as far as it should, then it settles.
Curve UIButtonAnimator::Bounce() { return Curve::Smooth({{0, 0}, {0.6f, 2}, {1, 1}}); }

void UIButtonAnimator::OnCreated() {
    if (!_button) _button = Host().Find<UIButton>();
    Setup();
}

// Reads the style just once, so it has to be called again after the button gets another one.
void UIButtonAnimator::Setup() {
    if (_button) _style = _button->Style() ? _button->Style() : UIButtonStyle::DefaultStyle();
}

void UIButtonAnimator::SetButton(const Ref<UIButton>& button) {
    // The old button's handlers must go before _button changes, since SwitchHandles reaches only
    // the present button.
    if (IsLive()) SwitchHandles(false);
    _button = button;
    Setup();
    if (IsLive()) SwitchHandles(true);
}

// Each switch on needs one switch off: Append adds a second copy of a handler, which would then
// play its movement twice.
void UIButtonAnimator::SwitchHandles(bool isOn) {
    if (!_button) return;
    const auto change = [isOn](auto& event, const auto& handler) {
        isOn ? event.Append(handler) : event.Detach(handler);
    };
    UIButtonCommand& command = _button->Command();
    change(command.OnClick(), Bind<&UIButtonAnimator::HandlerClick>(this));
    change(command.OnSelect(), Bind<&UIButtonAnimator::HandlerPress>(this));
    change(command.OnDeselect(), Bind<&UIButtonAnimator::HandlerDeselect>(this));
    change(_button->OnStateChanged(), Bind<&UIButtonAnimator::StateChanged>(this));
    change(_button->OnResetState(), Bind<&UIButtonAnimator::ResetViewState>(this));
    change(_button->OnHowerChanged(), Bind<&UIButtonAnimator::HowerChanged>(this));
}

void UIButtonAnimator::OnDeactivated() {
    SwitchHandles(false);
    if (_button) ShowNormalSize();
}

void UIButtonAnimator::PauseAnimations() {
    for (const Movement* movement : {&_press, &_release, &_click, &_select, &_normal}) {
        if (movement->Tweener) movement->Tweener->Pause();
    }
}

void UIButtonAnimator::Play(Movement& movement) {
    if (!_style) return;
    PauseAnimations();
    // Size is a pointer to a member of the style, so it is read anew at each play, also for a
    // tween that was made earlier.
    const Vector3 size = (*_style).*movement.Size;
    if (!movement.Tweener) movement.Tweener = TweenScale(Host(), size, movement.Seconds, movement.Curve);
    // Starting at the present scale keeps a cut-off movement from jumping: a press stopped at 0.95
    // is released from 0.95.
    movement.Tweener->SetStart(Host().LocalScale());
    movement.Tweener->SetEnd(size);
    movement.Tweener->Restart();
}

void UIButtonAnimator::ShowNormalSize() {
    // A tween still running would write over the size set below.
    PauseAnimations();
    if (_style) Host().SetLocalScale(_style->NormalScale);
}

// True means that the state's movement has been played in place of the caller's. With HandleNormal
// on, a click in the Normal state plays _normal and not _click; with it off, _click plays.
bool UIButtonAnimator::HandleButtonEvent(UIButton& button) {
    if (button.State() == ButtonState::Normal) {
        HandlerNormal();
        return HandleNormal;
    }
    if (button.State() == ButtonState::Selected) {
        HandlerSelected();
        return HandleSelect;
    }
    return false;
}

void UIButtonAnimator::HandlerPress(UIButton&) {
    if (HandlePress) Play(_press);
}
void UIButtonAnimator::HandlerDeselect(UIButton& button) {
    if (HandleRelease && !HandleButtonEvent(button)) Play(_release);
}
void UIButtonAnimator::HandlerClick(UIButton& button) {
    if (HandleClick && !HandleButtonEvent(button)) Play(_click);
}
void UIButtonAnimator::HandlerSelected() {
    if (HandleSelect) Play(_select);
}
void UIButtonAnimator::HandlerNormal() {
    if (HandleNormal) Play(_normal);
}
void UIButtonAnimator::HowerChanged(UIButton&, bool isHowered) {
    if (HandleHower) Play(isHowered ? _press : _release);
}
void UIButtonAnimator::StateChanged(ButtonState state) {
    if (state == ButtonState::Selected) HandlerSelected();
    if (state == ButtonState::Normal) HandlerNormal();
}
void UIButtonAnimator::ResetViewState(UIButton&) { ShowNormalSize(); }

}    // namespace UISystem
