/*
 * Passes a button's state on to its children. A linked object shows, paints, scales and raises an
 * event for itself, while a styled one hands colours to its PaintedTargets, which also give the
 * own colours back.
 */
#include "ui/framework/controls/button_linked_objects.h"

namespace UISystem {

void UIButtonLinkedObject::ApplyButtonState(ButtonState state) {
    switch (state) {
        case ButtonState::Pressed:
            ToPressedState(true);
            break;
        case ButtonState::Disabled:
            ToDisabledState(true);
            break;
        case ButtonState::Selected:
            ToSelectedState(true);
            break;
        // Normal, Locked and None all take the deselected look.
        default:
            ToDeselectedState(true);
    }
    // Comes last so that it overrules ShowOnlyOnSelect. Normal | Selected is 5: Selected (4)
    // shares a bit with it and shows the object, Pressed (2) shares none and hides it. The events
    // above are raised before this is settled.
    if (ShowInStates != ButtonState::None) Host().SetActive(Has(ShowInStates, state));
}

void UIButtonLinkedObject::ToSelectedState(bool withEvent) {
    if (ShowOnlyOnSelect) Host().SetActive(true);
    if (Style) Paint(Style->Selected.Image, Style->SelectedScale);
    if (withEvent) OnSelect.Raise();
}
// Leaves ShowOnlyOnSelect alone, so an object shown by a selection stays visible during a press.
void UIButtonLinkedObject::ToPressedState(bool withEvent) {
    if (Style) Paint(Style->Pressed.Image, Style->PressedScale);
    if (withEvent) OnPress.Raise();
}
void UIButtonLinkedObject::ToDisabledState(bool withEvent) {
    if (ShowOnlyOnSelect) Host().SetActive(false);
    if (Style) Paint(Style->Disabled.Image, Style->DisabledScale);
    if (withEvent) OnDisable.Raise();
}
void UIButtonLinkedObject::ToDeselectedState(bool withEvent) {
    if (ShowOnlyOnSelect) Host().SetActive(false);
    if (Style) Paint(Style->Normal.Image, Style->NormalScale);
    if (withEvent) OnDeselect.Raise();
}

// Colour and size are switched separately; without a graphic the size still changes.
void UIButtonLinkedObject::Paint(const Color& color, const Vector3& scale) {
    if (ChangeColor && _sourceGraphic) _sourceGraphic->SetTint(color);
    if (ChangeScale) Host().SetLocalScale(scale);
}

// Stores the default style in Style at first use, so later calls keep to it. Callers still check
// the result for null.
const UIButtonStyle* UIButtonStyledLinkedObject::CheckedStyle() {
    if (!Style) Style = UIButtonStyle::DefaultStyle();
    return Style.Get();
}

/// In the normal and selected states the texts take the picture's colour, mixed with their own.
void UIButtonStyledLinkedObject::ApplyToAll(const Color& color) { _targets.Apply({color, color}, MixColors); }

void UIButtonStyledLinkedObject::ApplyNormalColor() {
    if (const UIButtonStyle* style = CheckedStyle()) ApplyToAll(style->Normal.Image);
}
void UIButtonStyledLinkedObject::ApplySelectedColor() {
    if (const UIButtonStyle* style = CheckedStyle()) ApplyToAll(style->Selected.Image);
}
// Passes the whole look, unlike the normal and selected states, so a text colour set in the style
// counts here.
void UIButtonStyledLinkedObject::ApplyPressedColor() {
    if (const UIButtonStyle* style = CheckedStyle()) _targets.Apply(style->Pressed, MixColors);
}
void UIButtonStyledLinkedObject::ApplyLockedColor() {
    if (const UIButtonStyle* style = CheckedStyle()) _targets.Apply(style->Locked, MixColors);
}
void UIButtonStyledLinkedObject::ApplyInitialColor() { _targets.Restore(); }

}    // namespace UISystem
