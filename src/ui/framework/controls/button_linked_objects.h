#pragma once

#include "engine/core/event.h"
#include "engine/ui/graphic.h"
#include "ui/framework/controls/painted_targets.h"

namespace UISystem {

/// A child of a button that follows its state: with a colour, a size, by being shown or by events.
class UIButtonLinkedObject : public Component {
public:
    bool ShowOnlyOnSelect = false;
    bool ChangeColor = false;
    bool ChangeScale = false;
    ButtonState ShowInStates = ButtonState::None;    // when set, decides alone where it is shown
    Ref<UIButtonStyle> Style;
    Event<> OnSelect, OnPress, OnDeselect, OnDisable;

    void ApplyButtonState(ButtonState state);
    void ToSelectedState(bool withEvent);
    void ToPressedState(bool withEvent);
    void ToDisabledState(bool withEvent);
    void ToDeselectedState(bool withEvent);

    void OnCreated() override { _sourceGraphic = Host().Find<Graphic>(); }

private:
    void Paint(const Color& color, const Vector3& scale);

    Handle<Graphic> _sourceGraphic;
};

/// A group of a button's children with a style of their own.
class UIButtonStyledLinkedObject : public Component {
public:
    Ref<UIButtonStyle> Style;    // the default one when none was given
    bool MixColors = false;

    void AddImage(const Ref<Graphic>& image) { _targets.Add(image); }
    void AddText(const Ref<Graphic>& text) { _targets.AddText(text); }

    // Called by the button.
    void ApplyNormalColor();
    void ApplyPressedColor();
    void ApplySelectedColor();
    void ApplyLockedColor();
    void ApplyInitialColor();

private:
    const UIButtonStyle* CheckedStyle();
    void ApplyToAll(const Color& color);

    PaintedTargets _targets;
};

}    // namespace UISystem

using UISystem::UIButtonLinkedObject;
using UISystem::UIButtonStyledLinkedObject;
