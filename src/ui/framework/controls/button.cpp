/*
 * Turns pointer events and state changes into a button's colours, effects, sounds and linked
 * objects. Two things run side by side: the lasting state from `SetState`, and a press that only
 * covers it and is taken back on release, on leaving or on deactivation. Whether the button can be
 * pressed is kept by its `PressControl` alone. Clicks, selecting and deselecting go on to the
 * command object. Colour targets are collected once, on first need, and reused from then on.
 */
#include "ui/framework/controls/button.h"

#include <algorithm>

#include "foundation/sound/sound_behaviour.h"
#include "ui/framework/controls/button_linked_objects.h"
#include "ui/framework/windows/effect_view.h"

namespace UISystem {

// `None` has no look of its own and gets the normal one.
const UIButtonStyle::Look& UIButtonStyle::For(ButtonState state) const {
    switch (state) {
        case ButtonState::Pressed:
            return Pressed;
        case ButtonState::Selected:
            return Selected;
        case ButtonState::Locked:
            return Locked;
        case ButtonState::Disabled:
            return Disabled;
        default:
            return Normal;
    }
}

/// Pressed buttons darken and shrink a little, those that cannot be pressed fade.
const Ref<UIButtonStyle>& UIButtonStyle::DefaultStyle() {
    // Made on first use and shared by the buttons that have no style of their own, so changing it
    // would change them all.
    static const Ref<UIButtonStyle> style = [] {
        const Ref<UIButtonStyle> made = Make<UIButtonStyle>();
        made->Pressed.Image = {0.8f, 0.8f, 0.8f, 1};
        made->Locked.Image = made->Disabled.Image = {0.6f, 0.62f, 0.75f, 0.55f};
        made->PressedScale = {0.95f, 0.95f, 1};
        return made;
    }();
    return style;
}

UIButton::UIButton() : _command(Make<UIButtonCommand>()) {}

Ref<PressControl> UIButton::Control() const { return Host().GetOrAdd<PressControl>(); }

void UIButton::SetText(const Text& text) {
    if (Caption) Caption->SetText(text);
}

// ---------------------------------------------------------------- colours

void UIButton::CollectTargets() {
    // Set at the start, so the lists and the hierarchy are read only once; objects added later are
    // not coloured.
    if (_hasTargets) return;
    _hasTargets = true;
    if (!_style) _style = UIButtonStyle::DefaultStyle();
    // Objects listed by hand are targets even when the search through the children is switched
    // off.
    for (const Handle<SceneObject>& object : OnPressChangeColorObjects) {
        if (object) AddTarget(*object);
    }
    if (!CollectPressChangeColorObjects) return;
    AddTarget(Host());
    for (const Ref<SceneObject>& child : Host().Children()) CollectBelow(*child);
}

/// What lies below a styled group belongs to that group, but for further groups.
void UIButton::CollectBelow(SceneObject& object) {
    if (object.Find<UIButtonStyledLinkedObject>()) {
        for (const Ref<UIButtonStyledLinkedObject>& group : object.FindAllBelow<UIButtonStyledLinkedObject>())
            _styledTargets.push_back(group);
        return;
    }
    AddTarget(object);
    for (const Ref<SceneObject>& child : object.Children()) CollectBelow(*child);
}

void UIButton::AddTarget(SceneObject& object) {
    const auto& ignored = IgnoreChangingColorObjects;
    // Only the object itself is left out. `CollectBelow` still goes through its children.
    if (std::find(ignored.begin(), ignored.end(), Handle<SceneObject>(&object)) != ignored.end()) return;

    // A styled group colours itself, so its own image and label must not become plain targets too.
    if (const Ref<UIButtonStyledLinkedObject> group = object.Find<UIButtonStyledLinkedObject>()) {
        _styledTargets.push_back(group);
        return;
    }
    if (const Ref<Image> image = object.Find<Image>()) _targets.Add(image);
    if (const Ref<Label> label = object.Find<Label>()) _targets.AddText(label);
}

void UIButton::ApplyColors(ButtonState state) {
    CollectTargets();
    if (!_style) return;
    for (const Handle<UIButtonStyledLinkedObject>& group : _styledTargets) {
        if (!group) continue;
        switch (state) {
            case ButtonState::Normal:
                group->ApplyNormalColor();
                break;
            case ButtonState::Pressed:
                group->ApplyPressedColor();
                break;
            case ButtonState::Selected:
                group->ApplySelectedColor();
                break;
            default:
                group->ApplyLockedColor();    // disabled looks like locked
        }
    }
    _targets.Apply(_style->For(state), MixColors);
}

void UIButton::ApplyInitialColor() {
    CollectTargets();
    for (const Handle<UIButtonStyledLinkedObject>& group : _styledTargets) {
        if (group) group->ApplyInitialColor();
    }
    _targets.Restore();
}

void UIButton::SwitchGrayscale(bool isGrey) {
    // The material is made on the first call and kept; later calls only change its amount, 1 for
    // grey and 0 for colour. Without a target graphic nothing is kept, and the next call tries
    // again.
    if (!_grayscale) {
        const Ref<Graphic> graphic = Control()->TargetGraphic();
        if (!graphic) return;
        _grayscale = Make<Material>("Custom/SH_UIGrayscale");
        graphic->SetLook(_grayscale);
        _grayscaleMask = graphic->Host().Find<Clip>();
    }
    // A clip that is on keeps what it has drawn; off and on again makes it look anew.
    const bool wasClipping = _grayscaleMask && _grayscaleMask->IsEnabled();
    if (wasClipping) _grayscaleMask->SetEnabled(false);
    _grayscale->SetFloat("_GrayscaleAmount", isGrey ? 1 : 0);
    if (wasClipping) _grayscaleMask->SetEnabled(true);
}

// ---------------------------------------------------------------- state

void UIButton::SetState(ButtonState state) {
    // The state has to be stored first, because `RefreshEffects` and the handlers of the event
    // read it. `None` still reaches linked objects and effects but leaves the colours as they are.
    _state = state;
    TellLinkedObjects(state);
    if (!DisableEffectsOnInactive || Enable())
        RefreshEffects();
    else
        StopEffects(false);
    if (state != ButtonState::None) ApplyColors(state);
    _onStateChanged.Raise(state);
}

bool UIButton::Enable() const { return Control()->IsInteractable(); }

void UIButton::SetEnable(bool isEnabled) {
    // The state is not touched here. A selected button that is switched off and on again gets its
    // selected idle effect back through `RefreshEffects`.
    Control()->SetInteractable(isEnabled);
    if (_style && UseStyle && UseLockedColorOnInactive) {
        if (isEnabled)
            ApplyInitialColor();
        else
            ApplyColors(ButtonState::Locked);
    }
    if (!DisableEffectsOnInactive) return;
    if (isEnabled)
        RefreshEffects();
    else
        StopEffects(false);
}

void UIButton::TellLinkedObjects(ButtonState state) {
    // The loop runs over a copy, so a linked object may change the list while it is told.
    for (const Handle<UIButtonLinkedObject>& linked : std::vector(LinkedObjects)) {
        if (linked) linked->ApplyButtonState(state);
    }
}

void UIButton::RefreshEffects() {
    // The two idle effects exclude each other. Every state but `Selected`, locked and disabled
    // among them, shows the plain one.
    if (IdleEffect) IdleEffect->Host().SetActive(_state != ButtonState::Selected);
    if (SelectedIdleEffect) SelectedIdleEffect->Host().SetActive(_state == ButtonState::Selected);
}

void UIButton::StopEffects(bool isForced) {
    for (const Handle<EffectView>& effect : {IdleEffect, SelectedIdleEffect, SelectedTapEffect, TapEffect}) {
        if (effect) effect->StopEffect(isForced);
    }
}

// ---------------------------------------------------------------- presses

void UIButton::ShowPressedLook() {
    if (UseStyle) ApplyColors(ButtonState::Pressed);
    TellLinkedObjects(ButtonState::Pressed);
}
void UIButton::ShowNormalLook() {
    if (UseStyle) ApplyInitialColor();
    // Linked objects get the stored state, not `Normal`, so those of a selected button go back to
    // their selected look.
    TellLinkedObjects(_state);
}

void UIButton::OnPress() {
    if (_isPressed) return;
    // Both flags last from press to release; leaving the button clears neither. That is how
    // `OnPointerEnter` knows that a finger sliding back still holds this button.
    _isPressed = _isHowered = true;
    ShowPressedLook();
}
void UIButton::OnReturnToNormalFromPressed() {
    if (!_isPressed) return;
    _isPressed = _isHowered = false;
    ShowNormalLook();
}

void UIButton::OnPointerDown(PointerEvent&) {
    // A button that is switched off ignores the press, so the later enter, exit and release find
    // no flags set and leave its look alone.
    if (!Enable()) return;
    _command->HandleSelect(*this);
    OnPress();
}
void UIButton::OnPointerUp(PointerEvent&) {
    // The command hears of a release only while the button is enabled. The look is restored below
    // in either case.
    if (Enable())
        _command->HandleDeselect(*this);
    else if (_isPressed)
        _onResetState.Raise(*this);    // it was switched off under the finger
    OnReturnToNormalFromPressed();
}
void UIButton::OnPointerExit(PointerEvent&) {
    // Without a press, moving over the button does nothing. Press, slide off and back, then
    // release gives pressed, normal, pressed and normal looks, with false and true raised in
    // between.
    if (!_isHowered) return;
    ShowNormalLook();
    _onHowerChanged.Raise(*this, false);
}
void UIButton::OnPointerEnter(PointerEvent&) {
    if (!_isHowered) return;
    ShowPressedLook();
    _onHowerChanged.Raise(*this, true);
}

void UIButton::HandleClick() {
    const Handle<EffectView>& effect = _state == ButtonState::Selected ? SelectedTapEffect : TapEffect;
    // The tap effect is kept to the normal and selected states, while sound and command follow
    // every click that arrives.
    if ((_state == ButtonState::Normal || _state == ButtonState::Selected) && effect) effect->PlayOnceEffect({});
    if (UseDefaultTapSound) {
        // A sound type of `None` falls back to the common button press.
        if (const Ref<SoundBehaviour> sound = Host().Find<SoundBehaviour>())
            sound->Play(sound->DefaultSoundType == SoundTypes::None ? SoundTypes::ButtonPress : sound->DefaultSoundType,
                        false);
    }
    _command->HandleClick(*this);
}

// ---------------------------------------------------------------- life

void UIButton::OnCreated() {
    Control();
    Host().GetOrAdd<SoundBehaviour>();
    // If a colour change came before this, the targets are collected already and are not captured
    // here.
    if (!UseStyle || _hasTargets) return;
    CollectTargets();
    _targets.Capture();
}

void UIButton::OnActivated() {
    // Attached here and detached in `OnDeactivated`, so that switching the button off and on does
    // not make one click count twice.
    Control()->OnClick().Append(Bind<&UIButton::HandleClick>(this));
    if (!DisableEffectsOnInactive || Enable())
        RefreshEffects();
    else
        StopEffects(true);
    for (const Handle<UIButtonLinkedObject>& linked : std::vector(LinkedObjects)) {
        if (!linked) continue;
        linked->Host().SetActive(true);
        linked->ApplyButtonState(_state);
    }
}

void UIButton::OnDeactivated() {
    Control()->OnClick().Detach(Bind<&UIButton::HandleClick>(this));
    // A press cut off by deactivation must be forgotten, or `OnPress` would take the next one for
    // a repeat and ignore it.
    _isPressed = _isHowered = false;
    StopEffects(true);
    if (UseStyle) {
        if (UseLockedColorOnInactive && !Enable())
            ApplyColors(ButtonState::Locked);
        else
            ShowNormalLook();
        _onResetState.Raise(*this);
    }
    // Linked objects go off with the button. `OnActivated` switches them on and tells them the
    // state again, which covers changes made in the meantime.
    for (const Handle<UIButtonLinkedObject>& linked : std::vector(LinkedObjects)) {
        if (linked) linked->Host().SetActive(false);
    }
}

}    // namespace UISystem
