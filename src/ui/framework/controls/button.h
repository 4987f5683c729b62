#pragma once

#include <vector>

#include "engine/core/text.h"
#include "engine/ui/controls.h"
#include "ui/framework/controls/button_command.h"
#include "ui/framework/controls/painted_targets.h"
#include "ui/framework/windows/base_view.h"

class SoundBehaviour;

namespace UISystem {

class UIButtonLinkedObject;
class UIButtonStyledLinkedObject;

/// The button of the game. A press changes its look only; its state is set by the game.
class UIButton : public BaseView,
                 public Engine::TakesPointerDown,
                 public Engine::TakesPointerUp,
                 public Engine::TakesPointerEnter,
                 public Engine::TakesPointerExit {
public:
    // Settings of its layout.
    bool UseDefaultTapSound = true;
    bool DisableEffectsOnInactive = true;
    bool UseLockedColorOnInactive = false;    // while it is not interactable
    bool UseStyle = true;                     // for presses; a new state paints in any case
    bool MixColors = false;                   // multiply the style with each target's own colour
    bool CollectPressChangeColorObjects = true;
    std::vector<Handle<SceneObject>> OnPressChangeColorObjects;
    std::vector<Handle<SceneObject>> IgnoreChangingColorObjects;
    std::vector<Handle<UIButtonLinkedObject>> LinkedObjects;
    Handle<EffectView> IdleEffect, TapEffect, SelectedIdleEffect, SelectedTapEffect;
    Handle<Label> Caption;

    UIButton();

    UIButtonCommand& Command() const { return *_command; }
    ButtonState State() const { return _state; }
    void SetState(ButtonState state);    // paints and tells also when it is the present one
    virtual bool Enable() const;         // can it be pressed?
    virtual void SetEnable(bool isEnabled);
    const Ref<UIButtonStyle>& Style() const { return _style; }
    void SetStyle(Ref<UIButtonStyle> style) { _style = std::move(style); }
    void SetText(const Text& text);
    void SwitchGrayscale(bool isGrey);

    // A handler added twice runs twice.
    Event<ButtonState>& OnStateChanged() { return _onStateChanged; }
    Event<UIButton&, bool>& OnHowerChanged() { return _onHowerChanged; }    // a press left or came back
    Event<UIButton&>& OnResetState() { return _onResetState; }

    virtual void HandleClick();
    virtual void OnPress();
    virtual void OnReturnToNormalFromPressed();

    void OnPointerDown(PointerEvent& event) override;
    void OnPointerUp(PointerEvent& event) override;
    void OnPointerExit(PointerEvent& event) override;
    void OnPointerEnter(PointerEvent& event) override;
    void OnCreated() override;
    void OnActivated() override;
    void OnDeactivated() override;

private:
    Ref<PressControl> Control() const;
    void CollectTargets();
    void CollectBelow(SceneObject& object);
    void AddTarget(SceneObject& object);
    void ApplyColors(ButtonState state);
    void ApplyInitialColor();
    void ShowPressedLook();
    void ShowNormalLook();
    void TellLinkedObjects(ButtonState state);
    void RefreshEffects();
    void StopEffects(bool isForced);

    Ref<UIButtonCommand> _command;
    Ref<UIButtonStyle> _style;
    ButtonState _state = ButtonState::Normal;
    Event<ButtonState> _onStateChanged;
    Event<UIButton&, bool> _onHowerChanged;
    Event<UIButton&> _onResetState;

    PaintedTargets _targets;
    std::vector<Handle<UIButtonStyledLinkedObject>> _styledTargets;
    bool _hasTargets = false;
    bool _isPressed = false;
    bool _isHowered = false;    // the press is followed in and out
    Ref<Material> _grayscale;
    Handle<Clip> _grayscaleMask;
};

}    // namespace UISystem

using UISystem::UIButton;
