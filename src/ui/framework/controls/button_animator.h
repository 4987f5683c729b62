#pragma once

#include "engine/animation/tween.h"
#include "engine/scene/component.h"
#include "ui/framework/controls/button_style.h"

namespace UISystem {

class UIButton;

/// Gives a button its movement: it shrinks under the finger, springs back, and bounces when clicked or
/// when its state changes. Sizes come from the button's style.
class UIButtonAnimator : public Component {
public:
    // Settings of its layout.
    bool HandlePress = true, HandleRelease = true, HandleClick = true, HandleHower = true;
    /// Bounce when the state changes to this; that also takes the place of release and click there.
    bool HandleNormal = false, HandleSelect = false;

    void Setup();
    void SetButton(const Ref<UIButton>& button);
    void PauseAnimations();

    void OnCreated() override;
    void OnActivated() override { SwitchHandles(true); }
    void OnDeactivated() override;

private:
    struct Movement {
        Vector3 UIButtonStyle::*Size;
        float Seconds;
        Easing Curve;
        Ref<ValueTween<Vector3>> Tweener;
    };

    void SwitchHandles(bool isOn);
    void Play(Movement& movement);
    bool HandleButtonEvent(UIButton& button);    // the state's own movement takes over
    void HandlerPress(UIButton& button);
    void HandlerDeselect(UIButton& button);
    void HandlerClick(UIButton& button);
    void HandlerSelected();
    void HandlerNormal();
    void HowerChanged(UIButton& button, bool isHowered);
    void StateChanged(ButtonState state);
    void ResetViewState(UIButton& button);
    void ShowNormalSize();

    static Curve Bounce();
    Handle<UIButton> _button;
    Ref<UIButtonStyle> _style;
    Movement _press{&UIButtonStyle::PressedScale, 0.08f, Ease::InCubic, {}};
    Movement _release{&UIButtonStyle::NormalScale, 0.08f, Ease::OutCubic, {}};
    Movement _click{&UIButtonStyle::NormalScale, 0.1f, Bounce(), {}};
    Movement _select{&UIButtonStyle::SelectedScale, 0.1f, Bounce(), {}};
    Movement _normal{&UIButtonStyle::NormalScale, 0.1f, Bounce(), {}};
};

}    // namespace UISystem

using UISystem::UIButtonAnimator;
